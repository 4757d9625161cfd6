#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"
#include "model/CharaBase.h"

class Portrait;
class YousuCharaImageScript;
namespace engine {
class Animator;
}

/// The values of `CharaBox::selectChara`, on the object "StatusWindow".
class YousuStatusTextScript : public OrvithMonoBehaviour {
public:
  Ref<Text> leftHeaderText, leftText, rightHeaderText, rightText, nextExpLabel, passiveText;
  Ref<Slider> expBar;

  void init();
  void updateStatusText();
};

class YousuTitleLabelScript : public OrvithMonoBehaviour {
public:
  Ref<Text> label;
  void init();
};

/// Switches the floating EXP texts off and on.
class YousuExpHideButtonScript : public OrvithMonoBehaviour {
public:
  Ref<Button> button;
  Ref<Text> text;

  void init();
  void changeColor();
  void pushExpHideButton();
};

class YousuModoruButtonScript : public OrvithMonoBehaviour {
public:
  /// A status screen was closed; whoever reacts to that clears it.
  static inline bool tojita = false;

  Ref<YousuCharaImageScript> ycis;
  std::function<void()> closeAct;
  Ref<Text> text;
  Ref<GameObject> yousuBox;

  void init(YousuCharaImageScript& screen) { ycis = screen; }
  void push();
  void frame() override;
};

/// The status screen "Yousu/YousuBox": shows `CharaBox::selectChara`, which gains EXP from taps.
class YousuCharaImageScript : public OrvithMonoBehaviour {
public:
  /// Equipment that changes a creature's cost can't be changed, as during an adventure.
  static inline bool noCostChange = false;
  static inline bool hideExpTextFlg = false;

  /// Opens the screen on the scene's "Boad". `closeAct` runs after its back button has closed it.
  static Ref<YousuCharaImageScript> open(const std::shared_ptr<CharaBase>& chara, CharaList sortCharas,
                                         std::function<void()> closeAct = {});
  /// Removes the hint at the thread-game button when there is nothing to do there.
  static void updateSureikuHukidashiUpdate();

  std::shared_ptr<CharaBase> chara;
  /// What previous and next step through.
  CharaList sortCharas;
  /// However the screen ends.
  std::function<void()> onDestroyAct;
  /// Taps since the screen opened.
  int interCnt = 0;
  /// The creature whose tapped EXP is not saved yet.
  std::string tapCharaClassName;

  Ref<Portrait> portrait;
  Ref<GameObject> charaTouch, img, nextExpText2;
  Ref<YousuTitleLabelScript> ytls;
  Ref<YousuExpHideButtonScript> yehbs;
  Ref<YousuStatusTextScript> ysts;
  Ref<YousuModoruButtonScript> ymbs;
  Ref<Animator> charaWindowAnim;
  Ref<Text> NextExpText, NextExpText2;
  Ref<Button> SureikuButton, ItemButton, ExpHideButton;
  Ref<Image> favButtonImage;

  void init();
  void charaTap();
  void saveTapChara();
  void pushItemButton();
  void pushSureikuButton();
  void wazaButtonPush();
  void mochimonoButtonPush();
  void pushFavButton();
  void pushPrevButton() { step(-1); }
  void pushNextButton() { step(1); }

  void started() override;
  void frame() override;
  void destroyed() override;

private:
  void createCharaImage();
  void tapAnime();
  void createExpText();
  void createLevelUp();
  Ref<GameObject> createFloating(std::string_view path, Vec2 position);
  void updateFavButton();
  void step(int by);
  /// Tells the player why a button can't be used.
  bool checkUsable() const;

  /// A tap has saved the creature in this frame.
  bool tapLimit = false;
  /// The phases of the pulse after a tap.
  bool tapBig = false, tapSmall = false;
  float scaleX = 1;
  std::string imagePath_;
};
