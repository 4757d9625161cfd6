/*
 * Builds the object tree of a battle as one template: a camera, and a canvas with the stage for
 * the two figures under a board of plates, command panel, message window and touch blockers. The
 * behaviour comes from the scripts attached here. Those of the two sides look up bars, texts and
 * boards by name, so a renamed object must be renamed there too. Later siblings are drawn in front
 * of earlier ones, which makes the order of the calls part of the layout.
 */
#include "battle/BattleEnemyScript.h"
#include "battle/BattleGiveup.h"
#include "battle/BattleIrekae.h"
#include "battle/BattleItem.h"
#include "battle/BattleMarks.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMessageScript.h"
#include "battle/BattleMikataScript.h"
#include "battle/BattleMotions.h"
#include "battle/BattleStage.h"
#include "core/look/Look.h"
#include "core/look/NeedsReading.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Region.h"

// The battle's object tree, used both as an overlay on a field and in its own scene.

namespace {

using namespace look;

// The stage reaches 20 below the panel's top, so no gap shows between them, and the player's plate
// sits 6 above the panel.
constexpr float panelHeight = 440;

/// Hides its object while its text is empty.
class HidesEmpty : public Component {
public:
  Ref<Text> text;
  void created() override { late(); }
  // Only the alpha changes and the object stays active, so this keeps running and can show it
  // again. It needs a Tint on the same object.
  void late() override { get<Tint>()->color.a = text->text.empty() ? 0 : 1; }
};

// The groups are nested so that two animations don't disturb each other: the entrance plays on the
// outer image board, the battle motions on the inner group that has the side's script. The shadow
// is created first, behind the figure, and is given both.
template <class Side>
void figure(Parent view, const std::string& side, const char* board) {
  const auto boad = group(view, board, {});
  const auto shadow = group(boad, "Shadow", {0, 20, 330, 60})->add<BattleShadow>();
  const auto image = group(boad, side + "ImageBoad", {});
  battle::addEntrance(*image);
  const auto own = group(image, side, {});
  shadow->board = image;
  shadow->side = own;
  battle::addMotions(*own, side == "Mikata");
  own->add<Side>();
}

void stage(Parent canvas) {
  const auto stage = anchored(canvas, "Stage", 0, 0, 0, panelHeight - 20);
  const auto view = group(stage, "View", {});
  group(view, "Ground", {})->add<BattleGround>();
  // The player's side is created first, so that it also updates first; it is drawn in front.
  figure<BattleMikataScript>(view, "Mikata", "MikataBoad");
  figure<BattleEnemyScript>(view, "Enemy", "EnemyBoad");
  // Puts the enemy behind the player and leaves the order of creation alone: the ground keeps 0,
  // the enemy takes 1, and the player slides to 2.
  view->child("EnemyBoad")->setSiblingIndex(1);
  group(view, "WeatherBox", {});
  group(view, "EffectBox", {});
  // The player's side finds this board and the next one by name in its frame().
  group(view, "EnemyFluctBoad", {});
  group(view, "MikataFluctBoad", {});
  stage->add<BattleStageScript>()->view = view;
}

/// A bar whose fill image has the name that the side scripts look up.
void namedBar(Parent parent, const std::string& name, Area area, Gauge kind) {
  // findParts() looks for the fill by this name and takes the Slider from its parent.
  look::bar(parent, name + "Slider", area, kind)->object().child("Bar")->setName(name);
}

void plates(Parent board) {
  const auto enemy = anchored(board, "EnemyPlate", 16, 16, Anchor::loose, Anchor::loose);
  asPlate(enemy, {546, 118}, Skin::Window);
  // The size is known only after asPlate(), and the loose edges depend on it, so the anchor is
  // worked out again.
  enemy->get<Anchor>()->arrange();
  text(enemy, "EnemyNameText", {0, 20, 496, 50}, "", Type::Heading)->size = 32;
  namedBar(enemy, "EnemyHPBar", {0, -26, 496, 28}, Gauge::Hp);

  // Over an online field the chat's button has the corner.
  const float chatWidth = World::find("FieldPhotonMessageLog") ? 120 : 0;
  // Beside the chat's button the band sits 120 further in and is 120 narrower, so its left edge
  // stays: 136 + 180 and 16 + 300 are both 316 from the right.
  const auto rival = anchored(board, "RivalBand", Anchor::loose, 16, 16 + chatWidth, Anchor::loose);
  rival->add<Tint>();
  asPlate(rival, {300 - chatWidth, 118}, Skin::Window);
  rival->get<Anchor>()->arrange();
  const auto who = text(rival, "TaisenAite", {0, 0, 264 - chatWidth, 92}, "", Type::Small, Align::Center);
  who->color = palette::paper;
  who->object().add<BattleEnemyPlayerNameScript>();
  rival->add<HidesEmpty>()->text = who;

  // Below the enemy's plate: 16 + 118 and a gap of 12 make 146.
  const auto sky = anchored(board, "WeatherPlate", 16, 146, Anchor::loose, Anchor::loose);
  sky->add<Tint>();
  asPlate(sky, {470, 60}, Skin::Balloon);
  sky->get<Anchor>()->arrange();
  const auto weather = text(sky, "WeatherText", {0, 0, 430, 46}, "", Type::Small, Align::Center);
  sky->add<HidesEmpty>()->text = weather;

  const auto mikata = anchored(board, "MikataPlate", Anchor::loose, Anchor::loose, 16, panelHeight + 6);
  // Beside the figure, however wide it is.
  asPlate(mikata, {396, 182}, Skin::Window);
  mikata->get<Anchor>()->arrange();
  text(mikata, "MikataNameText", {0, 54, 350, 46}, "", Type::Heading)->size = 32;
  namedBar(mikata, "MikataHPBar", {0, 12, 350, 30}, Gauge::Hp);
  text(mikata, "HpName", {-145, -28, 60, 40}, "HP", Type::Small)->color = palette::gold;
  const auto left = text(mikata, "MikataHpText", {30, -28, 290, 44}, "", Type::Heading, Align::Right);
  left->size = 34;
  namedBar(mikata, "MikataExpBar", {0, -64, 350, 16}, Gauge::Exp);
}

/// A button with its icon above its label.
template <class Script>
void command(Parent menu, const char* name, Area area, const char* words, Skin skin, const char* icon) {
  const auto button = look::button(menu, name, area, words, skin);
  button->object().child("Text")->setPosition({0, -36});
  button->object().child("Text")->setSize({area.width - 30, 60});
  look::icon(button, "Icon", {0, 34}, icon, 1.5f);
  button->object().add<Script>();
}

/// Spectators get a notice and no give-up button.
void watchersParts(Parent board, const Ref<GameObject>& giveup) {
  // The button is made by menus(), which must have run before.
  giveup->add<BattleKansenHideScript>();
  const auto sign = anchored(board, "KansenSign", Anchor::loose, 146, 16, Anchor::loose);
  asPlate(sign, {200, 60}, Skin::Sign);
  sign->get<Anchor>()->arrange();
  text(sign, "Text", {0, 0, 160, 46}, "観戦中", Type::Small, Align::Center);
  sign->add<BattleKansenOnlyScript>();
}

void menus(Parent panel) {
  const auto menu = group(panel, "Menu", {0, 0, 880, 400});
  menu->add<BattleMenuScript>();
  const auto fight = look::button(menu, "TatakauButton", {0, 92, 850, 190}, "たたかう", Skin::Primary);
  fight->object().child("Text")->get<Text>()->size = 56;
  fight->object().child("Text")->setPosition({50, look::pixel});
  look::icon(fight, "Icon", {-130, look::pixel}, "sword", 2);
  fight->object().add<BattleTatakauButtonScript>();
  command<BattleIrekaeButtonScript>(menu, "IrekaeButton", {-287, -104, 276, 170}, "いれかえ", Skin::Normal, "people");
  command<BattleItemButtonScript>(menu, "ItemButton", {0, -104, 276, 170}, "どうぐ", Skin::Normal, "bag");
  command<BattleGiveupButtonScript>(menu, "GiveupButton", {287, -104, 276, 170}, "にげる", Skin::Quiet, "flag");

  // Lies over the menu in the same area of the panel, as the message window does after it.
  const auto moves = group(panel, "WazaMenu", {0, 0, 880, 400});
  moves->add<NeedsReading>();
  // Two rows of two, with 0 and 1 above and even numbers on the left. Centres 432 and 156 apart
  // leave gaps of 6 between plates of 426 by 150.
  for (int i = 0; i < 4; i++) {
    const std::string name = "Waza" + std::to_string(i);
    const auto plate =
        look::plate(moves, name, {i % 2 ? 216.0f : -216.0f, i < 2 ? 122.0f : -34.0f, 426, 150}, Skin::Normal);
    plate->isSilent = true;
    plate->object().add<Button>();
    text(plate, name + "Text", {0, 30, 390, 56}, "", Type::Heading, Align::Center)->size = 42;
    const auto figures = text(plate, name + "PPText", {0, -32, 386, 44}, "", Type::Heading, Align::Center);
    figures->size = 30;
    figures->wraps = false;
    plate->object().add<BattleWazaButtonScript>()->index = i;
  }
  const auto back = look::button(moves, "WazaBackButton", {0, -160, 858, 86}, "もどる", Skin::Quiet);
  back->takesBackKey = true;
  back->get<Plate>()->isSilent = true;
  back->object().add<BattleWazaBackButtonScript>();
}

void messageWindow(Parent panel) {
  const auto root = group(panel, "Message", {0, 0, 880, 400});
  const auto script = root->add<BattleMessageScript>();
  script->messageBG = plate(root, "MessageBG", {0, 0, 850, 380}, Skin::Card)->object();
  const auto words = text(root, "MessageText", {0, 0, 770, 300}, "", Type::Heading);
  words->size = 54;
  words->rise = Rise::Top;
  // Names appear as written, even if something in them looks like a tag.
  words->tags = false;
  words->lineSpacing = 1.2f;
  script->messageText = words->object();
  // Created after the card and the text, so it lies over them and gets the touches.
  script->messageTouchPanel = group(root, "MessageTouchPanel", {0, 0, 880, 400});
  script->messageTouchPanel->add<TouchTarget>();
}

const DefineTemplate battleBox("Battle/BattleBox", [](GameObject& root) {
  group(root, "BattleCamera", {})->add<BattleCameraScript>();
  const auto canvas = group(root, "Canvas", {0, 0, canvas::size().x, canvas::size().y});
  canvas->add<Canvas>();
  stage(canvas);
  const auto board = anchored(canvas, "Boad", 0, 0, 0, 0);
  plates(board);
  const auto panel = anchored(board, "Panel", 0, Anchor::loose, 0, 0);
  panel->setSize({canvas::width, panelHeight});
  panel->get<Anchor>()->arrange();
  // Reaches 10 past the panel on both sides and 20 below it, which keeps those edges of the window
  // off the screen. The top still meets the panel's: -10 + 230 is 220, half of 440.
  plate(panel, "PanelGround", {0, -10, canvas::width + 20, panelHeight + 20}, Skin::Window);
  menus(panel);
  watchersParts(board, panel->child("Menu/GiveupButton"));
  messageWindow(panel);
  // As the last child of the board it covers the plates and the panel while it is active.
  const auto blocker = anchored(board, "NoClickBoad", 0, 0, 0, 0);
  blocker->add<TouchTarget>();
  board->add<BattleNoClickScript>()->noClickBoad = blocker;
  anchored(canvas, "BattleNoTouchBoad", 0, 0, 0, 0);
  anchored(canvas, "StrongBoad", 0, 0, 0, 0);
});

const DefineScene scene("Battle", [] { Templates::create("Battle/BattleBox"); });

}  // namespace
