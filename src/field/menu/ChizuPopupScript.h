#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

/// The world map, "Chizu/ChizuPopup": where the player is and where the story goes on.
class ChizuPopupScript : public OrvithMonoBehaviour {
public:
  static constexpr float chizuMoveSpd = 25, chizuKakudaiSpd = 0.1f;

  /// The picture; its children are the plates, each named after its place.
  Ref<GameObject> chizu;
  Ref<Text> FieldNameText;
  Ref<Button> nearButton, farButton, upButton, rightButton, downButton, leftButton;
  std::string nextFieldName;

  /// From field scene to place.
  static const std::map<std::string, std::string>& fieldDict();

  void pushTojiruButton();

  void created() override;
  void started() override;

private:
  void setupNextFieldName();
  void updateNowField();
  void zoom(float step);
  void pan(Vec2 way);
  void arrangePlates();

  std::string nowFieldName_;
};
