/*
 * Builds the bar of menu buttons and moves the player between menu scenes with a sideways slide. A
 * push keeps the old and the new scene's names in static strings, which outlive the bar. frame()
 * then slides the old board out and asks for the new scene, whose own bar reads the names and
 * slides its board in. When the target is no menu or the background object is missing, the scene
 * changes without the slide out.
 */
#include "menu/BottomButtonsScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Motion.h"
#include "menu/AudioScript.h"
#include "save/SaveManager.h"

namespace {

// Both ends of a slide are checked against this list: the target before sliding out, the previous
// scene before sliding in.
constexpr std::string_view bottomMenuSceneNames[] = {
    "MainMenu",          "Bouken",       "Temochi",      "ItemMenu",      "Item",         "ItemGousei", "Shop",
    "Timeline",          "KeijibanMenu", "FreeKeijiban", "Hosyu",         "RankingMain",  "Ranking",    "TogijoRanking",
    "ShotRankingSelect", "ShotRanking",  "ZukanRanking", "Gacha",         "Zukan",        "Sonota",     "Setting",
    "Kisyuhen",          "Goikenbako",   "StageMakeTop", "StageMakeList", "StageMakeMenu"};

bool isMenu(const std::string& sceneName) {
  return std::find(std::begin(bottomMenuSceneNames), std::end(bottomMenuSceneNames), sceneName) !=
         std::end(bottomMenuSceneNames);
}

// The scene name is what push() gets; with "Button" behind it, it is also the name of the button's
// object.
constexpr struct {
  const char *sceneName, *icon, *words;
} places[] = {{"MainMenu", "home", "ホーム"},  {"Bouken", "sword", "冒険"},        {"Temochi", "heart", "なかま"},
              {"ItemMenu", "bag", "アイテム"}, {"KeijibanMenu", "speech", "交流"}, {"Sonota", "menu", "その他"}};

/// The player's stage menu begins with one of two screens.
std::string stageMenu() {
  enum StageHomeType { Menu, NewFavList };
  // Every value other than Menu leads to StageMakeTop.
  return SaveManager::secureLoadInt("StageHomeType", NewFavList, SG_SETTING) == Menu ? "StageMakeMenu" : "StageMakeTop";
}

void mask(GameObject& root) {
  const auto anchor = root.add<Anchor>();
  anchor->left = anchor->right = anchor->top = anchor->bottom = 0;
  anchor->arrange();
  // Invisible at first; slide() raises the alpha.
  root.add<Image>()->color = palette::night.withAlpha(0);
}
const DefineTemplate outMask("MainMenu/SceneChange/BottomMenuChangeBox", mask);
const DefineTemplate inMask("MainMenu/SceneChange/BottomMenuChangeBoxFI", mask);

}  // namespace

Ref<BottomButtonsScript> BottomButtonsScript::build(const look::Screen& screen, const std::string& sceneName) {
  // push(), started() and createMask() look for this object by name, so the slide depends on it.
  look::anchored(screen.under, "SceneChangeBGBoad", 0, 0, 0, 0);
  std::vector<look::BarItem> items;
  // Stays -1 when the scene has no button of its own, as with "Shop".
  int chosen = -1;
  for (const auto& [name, icon, words] : places) {
    if (name == sceneName) chosen = int(items.size());
    items.push_back({std::string(name) + "Button", icon, words});
  }
  const auto bar = look::bottomBar(screen.under, "BottomButtons", items, chosen);
  // The previous name is still set here if another bar led to this scene, since started() clears
  // it later. The bar then has to look as if it had never left.
  if (!prevSceneName.empty()) bar->get<look::Slides>()->remove();
  const auto script = bar->add<BottomButtonsScript>();
  for (const auto& place : places)
    bar->child("Ground/" + (place.sceneName + std::string("Button")))
        ->get<Button>()
        ->calls(script, "push", std::string(place.sceneName));
  // The home button takes the back key only where the screen has no back button and isn't the main
  // menu itself.
  const bool hasOwnWay = sceneName == "MainMenu" || screen.board->child("Header/BackButton");
  bar->child("Ground/MainMenuButton")->get<Button>()->takesBackKey = !hasOwnWay;
  return script;
}

void BottomButtonsScript::push(const std::string& sceneName) {
  // A push during either slide is dropped, so the target can't change halfway.
  if (sceneChangeing || fadeIning || !CommonFunc::singleTouchCheck()) return;
  if (!World::withTag("MenuNoClick").empty()) return log::info("ボトムボタンクリック防止");
  const std::string target = sceneName == "StageMakeTop" ? stageMenu() : sceneName;
  if (target == Scenes::active()) return;
  nextSceneName = target;
  prevSceneName = Scenes::active();
  if (isMenu(target) && World::find("SceneChangeBGBoad"))
    startSlideOut();
  else
    SceneChanger::goScene(target);
}

void BottomButtonsScript::startSlideOut() {
  sceneChangeing = true;
  changeTime = CommonFunc::castTime(CHANGE_TIME_BASE);
  changeTimeCnt = 0;
  AudioScript::startSE_karuiSelect2();
  maskObj = createMask("BottomMenuChangeBox");
}

/// The new scene has loaded.
void BottomButtonsScript::started() {
  // Without a bar that led here the previous name is empty, which is no menu, so the screen
  // appears in place.
  if (isMenu(prevSceneName) && World::find("SceneChangeBGBoad")) startSlideIn();
  // Cleared after their use, or a later scene that was reached in another way would slide in too.
  prevSceneName.clear();
  nextSceneName.clear();
}

void BottomButtonsScript::startSlideIn() {
  fadeIning = true;
  fadeInTime = CommonFunc::castTime(CHANGE_TIME_BASE_FI);
  fadeInTimeCnt = 0;
  maskObjFI = createMask("BottomMenuChangeBoxFI");
  // Puts the board a full width to the right at once, before the first frame() moves it.
  slide(1, maskObjFI);
}

void BottomButtonsScript::frame() {
  if (sceneChangeing) {
    if (changeTimeCnt > changeTime) {
      sceneChangeing = false;
      changeTimeCnt = 0;
      return SceneChanger::goScene(nextSceneName);
    }
    // With a changeTime of 16 the part grows from 1/17 to 17/17. Squaring it makes the board start
    // slowly and leave faster, and the minus sends it to the left. The scene changes one frame
    // after the full width is reached.
    const float part = float(++changeTimeCnt) / float(changeTime + 1);
    slide(-part * part, maskObj);
  }
  if (fadeIning) {
    // With a fadeInTime of 16 this runs from 17/18 down to exactly 0 when the counter is 17. The
    // exact 0 matters, because slide() enables the anchor again only then.
    const float left = 1 - float(fadeInTimeCnt + 1) / float(fadeInTime + 2);
    slide(left * left, maskObjFI);
    if (fadeInTimeCnt++ <= fadeInTime) return;
    fadeIning = false;
    if (maskObjFI) maskObjFI->destroy();
  }
}

void BottomButtonsScript::slide(float part, const Ref<GameObject>& mask) {
  // The part is negative on the way out, but the alpha needs its size alone.
  if (mask) mask->get<Image>()->color.a = std::abs(part);
  const auto canvas = World::find("Canvas");
  const auto board = canvas ? canvas->child("Boad") : nullptr;
  if (!board) return;
  if (const auto anchor = board->get<Anchor>()) anchor->setEnabled(part == 0);
  // On a canvas 1000 wide, a part of -0.25 puts the board at -250.
  board->setPosition({part * canvas->size().x, 0});
}

Ref<GameObject> BottomButtonsScript::createMask(const char* name) {
  return CommonFunc::createPrefab(World::find("SceneChangeBGBoad"), std::string("MainMenu/SceneChange/") + name);
}
