#pragma once

#include "screens/party/MemberSelectScript.h"

/// "MemberTouroku/MemberTourokuPopup": registers an editor's party on the service.
class MemberTourokuPopupScript : public OrvithMonoBehaviour {
public:
  /// Set by the opener.
  Ref<MemberSelectScript> mss;
  Ref<InputField> menberNameIF, memberSetsumeiIF;
  Ref<Dropdown> koukaiDropdown;

  void pushTourokuButton();
  void pushTojiruButton();

  void started() override;

private:
  void touroku();
  void tourokuSuccess(const std::string& res);

  // What was typed when the popup was closed, so that the player can change the party and come back.
  static inline std::string memberName, memberSetsumei;
  static inline int koukaiType = 0;
};
