/*
 * Builds the battle popups and controls their short life. A template creates the texts or plates
 * and in most cases adds BattlePopupScript, which takes a free slot among its kind under the same
 * parent, pops up, fades and destroys itself. Flags such as isNumber are set after the script is
 * added, so created must run later, because it chooses the slot by them.
 */
#include "battle/BattlePopups.h"

#include <cmath>

#include "core/look/Look.h"
#include "core/look/Motion.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Region.h"

// Placing

namespace {

/// The slots that other popups of the same kind occupy.
std::vector<int> taken(const BattlePopupScript& popup) {
  std::vector<int> places;
  const GameObject* board = popup.object().parent();
  // Numbers and words are counted separately, and cards not at all. A popup still waiting has a
  // negative place and holds no slot.
  for (const auto& other : board ? board->children() : std::vector<Ref<GameObject>>())
    if (const auto script = other->get<BattlePopupScript>())
      if (script.get() != &popup && !script->isCard && script->isNumber == popup.isNumber && script->place >= 0)
        places.push_back(script->place);
  return places;
}

constexpr int rows = 7;
constexpr float rowHeight = 62;

/// What the popup covers, around its own place.
Rect covered(const GameObject& popup) {
  Rect all;
  for (const auto& part : popup.children()) {
    const auto text = part->get<Text>();
    // Texts count by their laid-out area, as their boxes can be much wider than the words.
    const Rect own = (text ? text->layout().area() : Rect::around({}, part->size())) + part->position().xy();
    all = {std::min(all.left, own.left), std::min(all.bottom, own.bottom), std::max(all.right, own.right),
           std::max(all.top, own.top)};
  }
  return all;
}

}  // namespace

void BattlePopupScript::created() {
  // frame fades the popup through this tint, so it must exist. The zero scale hides the popup
  // until its delay is over.
  if (!get<Tint>()) object().add<Tint>();
  object().setScale({0, 0, 1});
  takePlace();
}

/// With all rows taken it waits: a second column would hide what is over the other creature.
void BattlePopupScript::takePlace() {
  const auto others = taken(*this);
  // Finds the lowest gap: with 0, 1 and 3 taken, it is 2.
  int free = 0;
  while (std::ranges::count(others, free)) free++;
  // place stays negative here, which makes frame try again. Numbers and cards never wait.
  if (free >= rows && !isNumber && !isCard) return;
  place = free;
  object().setPosition(home());
}

Vec2 BattlePopupScript::home() const {
  constexpr float margin = 16, plateTop = 640;  // of the player's plate, which is drawn over the popups
  const GameObject* board = object().parent();
  const Vec2 at = slot(), scale = board ? board->worldScale().xy() : Vec2();
  // Without a usable scale the divisions below would fail, so the plain slot is used.
  if (scale.x <= 0 || scale.y <= 0) return at;
  const Rect own = covered(object());
  const Vec2 middle = board->worldPosition().xy(), reach = canvas::size() / 2;
  // The limits are screen edges converted to the parent's units. On a canvas 900 wide, with the
  // parent at x = 200, scale 1 and a popup reaching 240 to each side, right is -6, which leaves
  // the margin of 16 at the edge.
  const float left = (margin - reach.x - middle.x) / scale.x - own.left;
  const float right = (reach.x - margin - middle.x) / scale.x - own.right;
  const float lowest = (plateTop - reach.y - middle.y) / scale.y - own.bottom;
  // The inner max keeps the range valid for a popup wider than the screen, which then lines up on
  // the left. Only cards are lifted above the plate.
  return {std::clamp(at.x, left, std::max(left, right)), isCard ? std::max(at.y, lowest) : at.y};
}

Vec2 BattlePopupScript::slot() const {
  if (isCard) return {0, 60};
  // Numbers climb in a zigzag: (0, 410), (90, 500), (0, 590).
  if (isNumber) return {float(place % 2) * 90, 410 + float(place) * 90};
  const auto others = taken(*this);
  // Older words move up as new ones arrive: with places 0 to 2 taken, the first stands at 184 and
  // the third at 60.
  const int last = std::max(place, others.empty() ? 0 : *std::max_element(others.begin(), others.end()));
  // The last one stands lowest, so that the faces stay free.
  return {0, 60 + float(last - place) * rowHeight};
}

void BattlePopupScript::frame() {
  // The clock does not run while the popup waits for a row, so it still gets its full time
  // afterwards.
  if (place < 0) takePlace();
  if (place < 0) return;
  // Popups created in the same frame are staggered.
  const float wait = isNumber ? 0 : 0.04f * float(place);
  time_ += Time::delta();
  const float time = time_ - wait;
  if (time <= 0) return;
  if (time >= seconds) return object().destroy();
  const float in = std::min(time / 0.16f, 1.0f), out = std::clamp((seconds - time) / 0.2f, 0.0f, 1.0f);
  // Grows slightly past full size before resting: in = 0.5 gives 0.75, 0.85 gives about 1.04, and
  // 1 gives 1.
  const float bounce = in < 1 ? in * (1 + 0.5f * std::sin(in * 3.14159f)) : 1;
  object().setScale({bounce, bounce, 1});
  const float jump = isNumber ? 70 * std::sin(std::min(time / 0.3f, 1.0f) * 3.14159f) : 0;
  const Vec2 target = home() + Vec2{0, jump + (1 - out) * 30};
  const Vec2 now = object().position().xy();
  // Words cover 40% of the remaining way each frame, so they slide when the stack shifts. Numbers
  // are set directly, since easing would flatten their jump.
  object().setPosition(isNumber ? target : now + (target - now) * 0.4f);
  get<Tint>()->color.a = out;
}

void BattlePopupScript::describe(Description& d) {
  d.field("isNumber", &BattlePopupScript::isNumber);
  d.field("isCard", &BattlePopupScript::isCard);
  d.field("seconds", &BattlePopupScript::seconds);
}

// The look

namespace {

Ref<Text> words(GameObject& root, const char* name, const std::string& text, Color color, float size) {
  const auto words = look::text(root, name, {0, 0, 480, size * 1.4f}, text, look::Type::Title, Align::Center);
  words->size = size;
  words->color = color;
  words->outline = size * 0.11f;
  // Long texts run past the box on one line instead of breaking into the row below.
  words->wraps = false;
  return words;
}

void say(GameObject& root, const char* text, Color color, float size = 44) {
  words(root, "Text", text, color, size);
  root.add<BattlePopupScript>();
}

const DefineTemplate damage("Battle/Damage", [](GameObject& root) {
  const auto shadow = words(root, "DamageTextShadow", "", palette::ink.withAlpha(0.7f), 88);
  shadow->outlineColor = palette::ink.withAlpha(0.5f);
  shadow->object().setPosition({6, -8});
  // Both texts start empty, so the number has to be written into each for the shadow to match.
  words(root, "DamageText", "", palette::white, 88);
  const auto popup = root.add<BattlePopupScript>();
  popup->isNumber = true;
  popup->seconds = 1.2f;
});
const DefineTemplate miss("Battle/Miss", [](GameObject& root) { say(root, "ミス！", palette::ice, 64); });
const DefineTemplate critical("Battle/Kyusyo",
                              [](GameObject& root) { say(root, "急所に当たった！", palette::butter, 46); });
const DefineTemplate strong("Battle/BigDamage", [](GameObject& root) {
  say(root, "こうかバツグン！", Color::mix(palette::peach, palette::white, 0.45f), 50);
});
const DefineTemplate weak("Battle/SmallDamage", [](GameObject& root) { say(root, "いまひとつ…", palette::mist, 42); });
const DefineTemplate level("Battle/LevelUp", [](GameObject& root) {
  words(root, "Text", "レベルアップ！", palette::butter, 56);
  const auto popup = root.add<BattlePopupScript>();
  // The flag gives this text the higher slots and the jump of the damage numbers, and spares it
  // from waiting for a row.
  popup->isNumber = true;
  popup->seconds = 2;
});

/// Colours negative values differently.
class ColorsLoss : public Component {
public:
  void started() override {
    // Read in started because the template leaves the text empty; it must be filled in before
    // then. A minus sign anywhere turns it from lime to peach.
    const auto text = object().getBelow<Text>();
    if (text->text.find('-') != std::string::npos) text->color = palette::peach;
  }
};
const DefineTemplate change("Battle/Fluct", [](GameObject& root) {
  say(root, "", palette::lime, 38);
  root.add<ColorsLoss>();
});

/// Names the ability or item that took effect.
void acts(GameObject& root, const char* icon, look::Skin skin) {
  const auto band = look::plate(root, "Band", {0, 0, 400, 58}, skin);
  look::icon(band, "Icon", {-170, 0}, icon, 0.75f);
  look::text(band, "Text", {18, 0, 320, 48}, "", look::Type::Body, Align::Center);
  root.add<BattlePopupScript>()->seconds = 1.6f;
}
const DefineTemplate ability("Battle/PassiveMessage", [](GameObject& root) { acts(root, "star", look::Skin::Sign); });
const DefineTemplate item("Battle/ItemEffectMessage",
                          [](GameObject& root) { acts(root, "bag", look::Skin::Parchment); });

const DefineTemplate spied("Battle/Toutyou", [](GameObject& root) {
  // Beside the creature.
  const bool isEnemy = root.parent() && root.parent()->position().x > 0;
  // A parent right of the middle gets its card on the left and any other on the right. home can
  // still shift the card to keep it on the screen.
  const auto card = look::plate(root, "Card", {isEnemy ? -400.0f : 420.0f, 40, 380, 320}, look::Skin::Parchment);
  look::text(card, "MovesText", {0, -24, 340, 220}, "", look::Type::Body, Align::Center);
  look::text(card, "TitleText", {0, 122, 330, 44}, "おぼえている技", look::Type::Small, Align::Center);
  const auto popup = root.add<BattlePopupScript>();
  popup->isCard = true;
  popup->seconds = 2.6f;
});

const DefineTemplate empty("Battle/PPBusoku", [](GameObject& root) {
  const auto band = look::plate(root, "Band", {0, 0, 400, 76}, look::Skin::Window);
  look::text(band, "Text", {0, 0, 360, 60}, "技の回数が足りない！", look::Type::Body, Align::Center);
  root.add<BattlePopupScript>();
});

// Has no BattlePopupScript, so it takes no slot and does not remove itself after a set time.
const DefineTemplate dropped("Battle/DropItem/DropItemBox", [](GameObject& root) {
  look::picture(root, "Image", {0, 110, 170, 170}, "");
  root.add<look::Appears>();
  root.add<look::Bobs>()->height = 14;
});

}  // namespace
