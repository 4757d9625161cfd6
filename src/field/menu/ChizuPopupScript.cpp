/*
 * Shows the world map as one scalable picture with a plate on it for each place, and marks the
 * player's place and the next goal. The template builds the window and the plates; created() then
 * looks up the goal and binds the buttons, and started() turns the last field's scene name into a
 * place and sets the marks. Plates are found by their names, so the goals, the scene table and
 * worldMap::places() have to spell a place alike. Labels depend on the scale and the marks, so
 * they are laid out again after a zoom, while a pan moves everything together and needs no new
 * layout.
 */
#include "field/menu/ChizuPopupScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/look/Motion.h"
#include "core/status/Position.h"
#include "core/status/Story.h"
#include "engine/ui/Region.h"
#include "field/FieldControl.h"
#include "field/menu/WorldMap.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "save/SaveManager.h"

namespace {

/// The first one whose flag is off is the next goal.
constexpr struct {
  // Code and group together address the saved flag; a code with the wrong group would ask for
  // another entry.
  const char* flgCode;
  int saveGroup;
  // Must be the name of a plate, since updateNowField looks the goal up among the picture's
  // children.
  const char* place;
} goals[] = {
    {"FieldEvent00055", 600001, "タビタワー"},         {"FieldEvent00060", 600001, "トンネル"},
    {"FieldEvent00125", 600002, "しぃタワー"},         {"FieldEvent00157", 600002, "おにぎりタワー"},
    {"FieldEvent00189", 600002, "マターリタワー"},     {"FieldEvent00207", 600003, "オワタワー"},
    {"FieldEvent00223", 600003, "モララファクトリー"}, {"FieldEvent00234", 600003, "モララタワー"},
    {"FieldEvent00249", 600003, "ブーンタワー"},       {"FieldEvent00280", 600003, "ドクオタワー"},
    {"FieldEvent00295", 600003, "チャンピオンタワー"}, {"FieldEvent00368", 600004, "ギコタウン"},
};
// The goal once all flags of the table are on.
constexpr const char* lastGoal = "クリスタルタワー";

// At scale 1 the picture is exactly as large as its view. The pan range is multiplied by the
// scale: 500 at scale 1, 1000 at scale 2.
constexpr float minScale = 1, maxScale = 10, panRange = 500;
/// From here on every place shows its full name, as far as there is room.
constexpr float detailScale = 1.45f;
// In units of the screen, not of the map, because the plates undo the map's scale.
constexpr float labelHeight = 36;
const Vec2 mapSize = worldMap::size * look::pixel;

// Builds all parts of a plate, whatever the state of the story. updateNowField later switches the
// figure and the goal mark, and arrangePlates fills in, sizes and places the label, which is why
// it starts without words and width.
void addPlate(GameObject& chizu, const worldMap::Place& place) {
  const Vec2 at = place.foot * look::pixel;
  const auto plate = look::picture(chizu, place.name, {at.x, at.y, 18 * look::pixel, 8 * look::pixel}, "Chizu/here");
  const auto label = look::plate(plate, "Label", {0, 0, 0, labelHeight}, look::Skin::Plain);
  const auto words = look::text(label, "Text", {}, "", look::Type::Small, Align::Center);
  words->size = 25;
  // placeLabel fits the label to its words, so the text stays on one line and must not shrink to
  // fit the label instead.
  words->wraps = false;
  words->color = palette::paper;
  words->get<look::Shrinks>()->remove();
  look::picture(plate, "キャラ", {0, 30, 16 * look::pixel, 20 * look::pixel}, "");
  const auto next = look::group(plate, "Next", {});
  look::picture(next, "NextImage", {0, 0, 11 * 5, 8 * 5}, "Chizu/next")->object().add<look::Bobs>();
}

// Only the back button gets its action here. The other six are kept in the script, and created()
// binds them.
void addControls(ChizuPopupScript& script, const Ref<look::Plate>& window) {
  constexpr float y = -530;
  script.farButton = look::iconButton(window, "FarButton", {-360, y}, "minus");
  script.nearButton = look::iconButton(window, "NearButton", {-245, y}, "plus");
  script.leftButton = look::iconButton(window, "LeftButton", {15, y}, "arrow-left");
  script.upButton = look::iconButton(window, "UpButton", {130, y}, "arrow-up");
  script.downButton = look::iconButton(window, "DownButton", {245, y}, "arrow-down");
  script.rightButton = look::iconButton(window, "RightButton", {360, y}, "arrow-right");
  screens::backButton(window, "TojiruButton", {0, -655, 420, 110}, "とじる")
      ->listen(&script, &ChizuPopupScript::pushTojiruButton);
}

// created() uses the buttons and started() the picture and the heading, so the builder has to fill
// those fields before either runs.
const DefineTemplate popup("Chizu/ChizuPopup", [](GameObject& root) {
  const auto script = root.add<ChizuPopupScript>();
  const auto window = look::popup(root, "ChizuWindow", {0, -10, 880, 1500}, "地図");
  script->FieldNameText =
      look::text(window, "FieldNameText", {0, 640, 780, 70}, "", look::Type::Heading, Align::Center);
  // The view stays fixed and clips, while the picture inside it is moved and scaled. Its dark
  // ground shows where the picture has been moved away.
  const auto view = look::group(window, "ChizuView", {0, 65, mapSize.x, mapSize.y});
  view->add<ClipsDrawing>();
  view->add<Image>()->color = palette::ink;
  script->chizu = look::group(view, "Chizu", {0, 0, mapSize.x, mapSize.y});
  script->chizu->add<Image>()->sprite = sprites::get(worldMap::picture);
  for (const worldMap::Place& place : worldMap::places()) addPlate(*script->chizu, place);
  addControls(*script, window);
});

// Areas that merely touch don't overlap: one that ends at 10 and one that begins at 10 may stand
// side by side.
bool overlap(const Rect& a, const Rect& b) {
  return a.left < b.right && b.left < a.right && a.bottom < b.top && b.bottom < a.top;
}

/// Puts a plate's label below its landmark, or else above it; false where both are taken. `taken` counts in units of
/// the screen from the map's middle.
bool placeLabel(GameObject& plate, const std::string& words, float top, float scale, std::vector<Rect>& taken) {
  const auto label = plate.child("Label");
  const auto text = screens::textOf(*label, "Text");
  text->text = words;
  // The plate's position counts in the unscaled map, so it is multiplied by the scale to compare
  // it with labels, which keep their size.
  const Vec2 size{text->preferredWidth() + 20, labelHeight}, foot = plate.position().xy() * scale;
  // How far the label's middle may be from the map's middle with 4 units left to the edge.
  const Vec2 room = (mapSize * scale - size) / 2 - Vec2{4, 4};
  label->setSize(size);
  // With a height of 36, the lower label begins 10 below the foot (28 - 18), and the upper one
  // ends 4 above the landmark's top (22 - 18), unless the map's edge pushes them back.
  for (const float rise : {-28.0f, top + 22}) {
    const Vec2 middle{std::clamp(foot.x, -room.x, room.x), std::clamp(foot.y + rise, -room.y, room.y)};
    const Rect area = Rect::around(middle, size);
    if (std::ranges::any_of(taken, [&](const Rect& other) { return overlap(other, area); })) continue;
    // The label is a child of the plate, whose scale cancels the map's, so the offset from the
    // foot can be set in screen units.
    label->setPosition(middle - foot);
    taken.push_back(area);
    return true;
  }
  return false;
}

}  // namespace

// Several scenes may share a place: "Field00015" to "Field00018" all give the same beach. The
// value is both the heading and the name by which the plate is found.
const std::map<std::string, std::string>& ChizuPopupScript::fieldDict() {
  static const std::map<std::string, std::string> places{
      {"Field00001", "タビーの家～裏道"},
      {"Field00001b", "タビーの家～裏道"},
      {"Field00001c", "先祖の墓"},
      {"Field00002", "さんぽみち～タビタウン"},
      {"Field00003", "タビーの家"},
      {"Field00003b", "さんぽみち～タビタウン"},
      {"Field00004", "洞窟"},
      {"Field00005", "サバーク砂漠"},
      {"Field00006", "サバーク砂漠"},
      {"Field00008", "北の砂漠洞窟"},
      {"Field00009", "北の砂漠洞窟"},
      {"Field00010", "モララ山脈ふもと"},
      {"Field00011", "タビタワー周辺"},
      {"Field00012", "タビタワー"},
      {"Field00013", "トンネル"},
      {"Field00014", "トンネル寄り道"},
      {"Field00015", "海水浴場"},
      {"Field00016", "海水浴場"},
      {"Field00017", "海水浴場"},
      {"Field00018", "海水浴場"},
      {"Field00019", "モララ山脈"},
      {"Field00020", "モララ山脈頂上"},
      {"Field00021", "モララ研究所前"},
      {"Field00022", "モララ研究所"},
      {"Field00023", "ムーン"},
      {"Field00024", "しぃタワー"},
      {"Field00025", "ヤシの木ロード"},
      {"Field00025b", "ヤシの木ロード"},
      {"Field00026", "ひえひえトンネル"},
      {"Field00027", "雪原～スノータウン"},
      {"Field00027b", "雪原～スノータウン"},
      {"Field00027c", "雪原～スノータウン"},
      {"Field00028", "おにぎりタワー"},
      {"Field00029", "マターリタウン周辺"},
      {"Field00029b", "マターリタウン周辺"},
      {"Field00029c", "マターリタウン周辺"},
      {"Field00030", "マターリタワー"},
      {"Field00031", "樹海"},
      {"Field00032", "オワタワー"},
      {"Field00033", "モララファクトリー前"},
      {"Field00034", "モララファクトリー"},
      {"Field00035", "シークレットダンジョン1"},
      {"Field00036", "モララタワー"},
      {"Field00037", "天空～ブーンの里"},
      {"Field00037b", "天空～ブーンの里"},
      {"Field00037c", "星の降る丘"},
      {"Field00038", "マーズ"},
      {"Field00039", "ブーンタワー"},
      {"Field00040", "ドクオタウン周辺"},
      {"Field00040b", "ドクオタウン周辺"},
      {"Field00041", "ドクオタワー"},
      {"Field00041b", "ドクオタワー"},
      {"Field00041c", "ドクオタワー"},
      {"Field00042", "ギコタウン"},
      {"Field00042b", "ギコタウン"},
      {"Field00042c", "1さんの家"},
      {"Field00042d", "ア゛"},
      {"Field00043", "祝福の路"},
      {"Field00044", "チャンピオンタワー"},
      {"Field00045", "モララ遺跡"},
      {"Field00048", "クリスタルタワー"},
      {"Field10001", "交流部屋"},
      {"Field10002", "チュートリアル"},
      {"Field20001", "パーティ部屋"},
      {"Field30001", "1万ダウンロード記念"},
  };
  return places;
}

// The goal has to be known before started() marks the plates.
void ChizuPopupScript::created() {
  setupNextFieldName();
  const auto bind = [this](const Ref<Button>& button, CommonFunc::Action action) {
    CommonFunc::RegistNagaoshiEnter(*this, *button, std::move(action), {});
  };
  bind(nearButton, [this] { zoom(chizuKakudaiSpd); });
  bind(farButton, [this] { zoom(-chizuKakudaiSpd); });
  // The map moves against the arrow.
  bind(upButton, [this] { pan({0, -1}); });
  // Moving the picture to the left brings what lies on the right into view.
  bind(rightButton, [this] { pan({-1, 0}); });
  bind(downButton, [this] { pan({0, 1}); });
  bind(leftButton, [this] { pan({1, 0}); });
}

void ChizuPopupScript::started() { updateNowField(); }

void ChizuPopupScript::setupNextFieldName() {
  // The order of the table is the order of the story. With the first two flags on and the third
  // off the search stops at the third entry, and later flags aren't even loaded.
  const auto open = std::ranges::find_if(goals, [](const auto& goal) {
    EventFlag flag{.flgCode = goal.flgCode, .saveGroup = goal.saveGroup, .saveInfo = {}};
    CommonStatus::loadEventCodeFlg(flag);
    return !flag.isFlg;
  });
  nextFieldName = open == std::end(goals) ? lastGoal : open->place;
}

// A scene that fieldDict doesn't know gives question marks as the heading and no marks on the map,
// not even the goal; the names are still laid out.
void ChizuPopupScript::updateNowField() {
  const auto known = fieldDict().find(CommonStatus::loadLastFieldName());
  const bool isKnown = known != fieldDict().end();
  nowFieldName_ = isKnown ? known->second : "";
  FieldNameText->text = isKnown ? nowFieldName_ : "？？？";
  for (const auto& plate : chizu->children()) {
    const bool isHere = plate->name() == nowFieldName_;
    plate->get<Image>()->setEnabled(isHere);
    plate->child("キャラ")->setActive(isHere);
    plate->child("Next")->setActive(isKnown && plate->name() == nextFieldName);
  }
  if (isKnown) {
    const auto here = chizu->child(nowFieldName_), goal = chizu->child(nextFieldName);
    const auto player = FieldControl::find();
    // Without a player in the world his figure is loaded by the character type that the story has
    // stored.
    const auto frames =
        player ? player->sprites : CommonFunc::getSprites(chip::path(CommonStatus::story->playerCharaChipType));
    here->child("キャラ")->get<Image>()->sprite = frames.at(chip::walkFrame(direction::down, 1));
    screens::textOf(*goal, "Label/Text")->color = palette::peach;
    // Set after the goal's colour, so that this one wins where the player already stands at the
    // goal.
    screens::textOf(*here, "Label/Text")->color = palette::butter;
    // Later children are drawn above earlier ones and are the first to get room in arrangePlates.
    // The player's place comes last and so has precedence over the goal.
    goal->moveToLast();
    here->moveToLast();
  }
  arrangePlates();
}

// The position is multiplied by the same ratio as the scale: from 1 to 1.1, a picture that was
// moved by 100 is moved by 110.
void ChizuPopupScript::zoom(float step) {
  const float scale = chizu->scale().x;
  // Steps of 0.1 don't add up exactly. Without the tolerance a scale a hair above 1 would allow
  // one more step, to about 0.9, and the picture would no longer fill the view.
  if (step > 0 ? scale >= maxScale : scale <= minScale + 0.001f) return;
  chizu->setScale(chizu->scale() + Vec3{step, step, step});
  // What is in the middle of the view stays there.
  chizu->setPosition(chizu->position() * ((scale + step) / scale));
  arrangePlates();
}

void ChizuPopupScript::pan(Vec2 way) {
  const Vec2 position = chizu->position().xy();
  // Only the distance in the direction of the step counts, so at the limit the way back stays
  // open: at x = 500 and scale 1 a step to the right is refused and one to the left taken.
  if (position.x * way.x + position.y * way.y < panRange * chizu->scale().x)
    chizu->setPosition(position + way * chizuMoveSpd);
}

/// Marks and names keep their size at any scale. Of two names that would overlap, the later plate's is shown.
void ChizuPopupScript::arrangePlates() {
  const float scale = chizu->scale().x;
  std::vector<Rect> taken;
  const auto plates = chizu->children();
  // From the last child to the first, so that the marked plates, which updateNowField moved to the
  // end, choose their label's place before the others.
  for (auto plate = plates.rbegin(); plate != plates.rend(); ++plate) {
    GameObject& object = **plate;
    const worldMap::Place& place = *worldMap::findPlace(object.name());
    // At scale 2 the plate gets 0.5, so that its parts appear at their own size.
    object.setScale({1 / scale, 1 / scale, 1});
    const bool isHere = place.name == nowFieldName_;
    // The landmark grows with the map, but the player's figure doesn't. At his place the top is at
    // least 66, so that the goal mark and an upper label clear his head.
    const float top = std::max(place.height * look::pixel * scale, isHere ? 66.0f : 0);
    object.child("Next")->setPosition({0, top + 24});

    const bool isMarked = isHere || object.child("Next")->isActive();
    // Marked places have their full name at any scale. Others use the short label until there is
    // room, and an empty one shows nothing.
    const std::string& words = isMarked || scale >= detailScale ? place.name : place.label;
    object.child("Label")->setActive(!words.empty() && placeLabel(object, words, top, scale, taken));
    // Reserved only after the plate's own label has been placed, since a label above the landmark
    // lies within this area and would be refused.
    if (isMarked) taken.push_back(Rect::around(object.position().xy() * scale + Vec2{0, top / 2 + 20}, {50, top + 40}));
  }
}

void ChizuPopupScript::pushTojiruButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}
