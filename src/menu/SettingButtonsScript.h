#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// The switches of the settings, on two pages. Each change is stored at once.
class SettingButtonsScript : public OrvithMonoBehaviour {
public:
  static constexpr int MOVE_SETTING_TYPE_SWIPE = 0, MOVE_SETTING_TYPE_JUJI_RIGHT = 1, MOVE_SETTING_TYPE_JUJI_LEFT = 2,
                       MOVE_SETTING_TYPE_STICK_RIGHT = 3, MOVE_SETTING_TYPE_STICK_LEFT = 4;
  /// How the player walks; fields build their controls from it.
  static inline int moveSettingType = MOVE_SETTING_TYPE_SWIPE;
  static void loadMoveSettingType();
  static void saveMoveSettingType(int type);

  static inline int pageNum = 1;
  static constexpr int maxPageNum = 2;
  Ref<Text> titleText, pageText;
  Ref<GameObject> page1, page2;

  /// A setting that cycles through states: its label, and what a tap does.
  struct Switch {
    const char *name, *words;
    std::string (*shown)();
    void (*push)();
    int page;
    /// Greyed: only phones have it.
    bool isOfPhones = false;
  };
  static const std::vector<Switch>& switches();

  void pushRightButton();
  void pushLeftButton();
  void pageing();
  void pushChacheDeleteButton();

  void started() override;
};
