#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/InputField.h"

class FreeKeijibanSureListScript;

/// Starts a thread on the current board.
class FreeKeijibanSureCreatePopupScript : public OrvithMonoBehaviour {
public:
  Ref<InputField> title, naiyou;
  Ref<FreeKeijibanSureListScript> fksls;

  void sakuseiPush();
  void pushCloseButton();

  void started() override;

private:
  void createSureRecord(const std::string& titleData, const std::string& naiyouData);
  void finish();

  /// What was typed but not sent, for the next opening.
  static inline std::string hozonTitle, hozonNaiyou;
};
