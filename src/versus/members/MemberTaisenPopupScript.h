#pragma once

#include <optional>

#include "screens/party/MemberSelectScript.h"
#include "versus/members/MemberData.h"

/// "MemberTaisen/MemberTaisenPopup": the two registered parties and the options of a test battle.
class MemberTaisenPopupScript : public OrvithMonoBehaviour {
public:
  enum { MEMBER_DATA_SELECT_MODE_MIKATA, MEMBER_DATA_SELECT_MODE_ENEMY };

  // The choices last as long as the process, like the options in `CommonStatus::testingWeather` and its neighbours.
  /// The side that the picker fills.
  static inline int memberDataSelectMode = -1;
  static inline std::optional<MemberData> mikataData, enemyData;

  struct Side {
    Ref<Text> playerNameText, memberName;
    Ref<Button> syousaiButton;
  };
  Side mikata, enemy;
  Ref<Dropdown> weatherDropdown, damageRandomDropdown, hitDropdown, levelDropdown;
  /// Set by the opener; the pickers first list the parties of its data type.
  Ref<MemberSelectScript> mss;

  void updateMemberInfo();
  void pushMikataMemberSelectButton();
  void pushEnemyMemberSelectButton();
  void pushMikataMemberSyousaiButton() { inspect(mikataData); }
  void pushEnemyMemberSyousaiButton() { inspect(enemyData); }
  void pushTatakauButton();
  void pushTojiruButton();

  void started() override;

private:
  void inspect(const std::optional<MemberData>& data);
  void tatakau();

  static inline int levelChoice = 0;
};
