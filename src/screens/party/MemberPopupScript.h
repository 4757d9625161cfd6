#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"
#include "model/CharaBox.h"

/// A party as a list, with the way to each member's status screen.
class MemberPopupScript : public OrvithMonoBehaviour {
public:
  enum Mode {
    /// The party of the running adventure. Swaps change that very list, never the saved slots.
    MODE_BOUKEN,
    /// Somebody's registered party; no swaps.
    MODE_TESTING_TAISEN
  };

  /// Creates "MemberTaisen/MemberPopup" on the scene's "Boad" and fills it.
  static Ref<MemberPopupScript> open(Mode mode, CharaBox::List member);

  Mode mode = MODE_BOUKEN;
  CharaBox::List member = std::make_shared<CharaList>();
  /// After the close button.
  std::function<void()> CloseAct;
  /// However the popup ends.
  std::function<void()> onDestoryAct;

  Ref<Text> titleText;
  Ref<GameObject> list;
  Ref<Button> closeButton;

  void updateList();
  /// One of the two presses of a swap.
  void irekae(const std::shared_ptr<CharaBase>& chara);
  void pushCloseButton();

  void started() override;
  void destroyed() override;

private:
  void openStatus(const std::shared_ptr<CharaBase>& chara);

  std::string baseTitleText;
  std::shared_ptr<CharaBase> irekaeTarget1;
};
