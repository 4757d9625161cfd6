/*
 * Builds the backdrop of a gacha and animates its build-up from a single number that runs from 0
 * to 1. The kind decides whether a gate or a machine is built, and from then on a set machine_
 * tells the other methods which of the two they have. For each frame, play derives shake and light
 * from the knocks, applies them to the set, halo and caption, and hands them on to moveGate or
 * moveMachine. The point of the previous call is kept in part_, so that a sound starts when its
 * moment is crossed and not on every later frame.
 */
#include "gacha/GachaStage.h"

#include "menu/AudioScript.h"

using namespace gacha;

namespace {

constexpr Vec2 gateSize{440, 550};

/// When each knock comes, and the highest rarity that its light gives away.
constexpr struct {
  float part;
  int highestRare;
  const char* sound;
} knocks[] = {{0.2f, 2, "ガチャ予告１"}, {0.43f, 4, "ガチャ予告２"}, {0.66f, 7, "ガチャ予告３"}};
constexpr float knockLength = 0.12f, opening = 0.9f;

struct Set {
  const char* picture;
  /// At first, and from the last one on.
  const char* lines[2];
};
// In the order of the values of charaGachaType, which setOf uses as an index.
constexpr Set sets[] = {{"classroom", {"今日は転校生を紹介します", "さあ、入ってきなさい！"}},
                        {"heaven", {"天の門が ふるえている…", "いま、降臨のとき！"}},
                        {"theatre", {"まもなく開演です", "期待の新人、登場！"}}};
constexpr Set arcade{"arcade", {"なにが出るかな？", "ガチャ、ガチャ…！"}};

const Set& setOf(Kind kind) {
  if (kind.isItem()) return arcade;
  const size_t index = size_t(kind.charaGachaType);
  // A type beyond the end of the list gets the first set.
  return sets[index < std::size(sets) ? index : 0];
}

}  // namespace

Ref<GachaStage> GachaStage::build(look::Parent parent, Vec2 at, Kind kind) {
  const auto stage = look::group(parent, "GachaStage", {at.x, at.y})->add<GachaStage>();
  const Set& set = setOf(kind);
  // Only a view of the two lines; it stays valid because the sets are constants that live as long
  // as the program.
  stage->lines_ = set.lines;
  stage->set_ = prop(stage, "Set", {0, -150}, set.picture);
  if (!kind.isItem()) stage->buildGate(set.picture);
  stage->halo_ = halo(stage, {}, 760, 1);
  stage->halo_->strength = 0;
  stage->halo_->gathers = true;
  if (kind.isItem()) stage->buildMachine();
  const auto band = look::plate(stage, "Caption", {0, -450, 720, 110}, look::Skin::Window);
  stage->caption_ = look::text(band, "CaptionText", {0, 0, 660, 70}, "", look::Type::Heading, Align::Center);
  band->object().setActive(false);
  return stage;
}

void GachaStage::buildGate(const std::string& set) {
  const auto gate = look::group(*this, "Gate", {0, 0, gateSize.x, gateSize.y});
  gate->add<ClipsDrawing>();
  doorway_ = look::anchored(gate, "Doorway", 0, 0, 0, 0)->add<Image>();
  const auto leaves = look::group(gate, "Leaves", {});
  dimmed_ = leaves->add<Tint>();
  leftLeaf_ = &prop(leaves, "LeftLeaf", {}, set + "-leaf")->object();
  const auto right = prop(leaves, "RightLeaf", {}, set + "-leaf");
  right->flipX = true;
  rightLeaf_ = &right->object();
  moveGate(0, 0);
}

void GachaStage::buildMachine() {
  using namespace palette;
  machine_ = &prop(*this, "Machine", {0, 10}, "machine")->object();
  constexpr Color colors[] = {coral, butter, lime, orchid, sky, peach, white};
  constexpr Vec2 places[] = {{-70, 25}, {0, 22},   {70, 27},   {-108, 85}, {-36, 86},
                             {38, 90},  {108, 88}, {-66, 150}, {6, 152},   {74, 150}};
  for (const Vec2 place : places) {
    // The parent holds the spot, so moveMachine can let the ball hop around 0 without knowing
    // where it lies.
    const auto ball = prop(look::group(machine_, "Place", {place.x, place.y}), "Ball", {}, "ball");
    // The number of balls so far picks colour and angle: the third gets lime and 140 degrees, the
    // eighth starts again with coral.
    ball->color = colors[heap_.size() % std::size(colors)];
    ball->object().setAngle(float(heap_.size()) * 70);
    heap_.push_back(&ball->object());
  }
  crank_ = &prop(machine_, "Crank", {0, -118}, "crank")->object();
}

// The balls become children of the stage, not of the machine, so they neither rock with it nor
// vanish with its children. Their positions come from moveMachine.
void GachaStage::loadBalls(const std::vector<Color>& colors) {
  for (const Color color : colors) {
    const auto name = colors.size() == 1 ? "DropGachaBall" : fmt::format("DropGachaBall{}", drops_.size());
    const auto ball = prop(*this, name, {}, "ball");
    ball->color = color;
    drops_.push_back(&ball->object());
  }
}

void GachaStage::showOpen() {
  if (machine_) return;
  doorway_->color = palette::night;
  moveGate(1, 0);
}

void GachaStage::play(float part, int rare) {
  part = std::min(part, 1.0f);
  // True once, in the call that crosses the point, and only if it lands less than 0.08 behind it.
  // A jump from 0 to 0.5 skips the knock at 0.2 but still sounds the one at 0.43.
  const auto reaches = [&](float point) { return part_ < point && part >= point && part < point + 0.08f; };
  float shake = 0, light = 0;
  for (const auto& knock : knocks) {
    // This relies on the knocks being in rising order.
    if (part < knock.part) break;
    if (reaches(knock.part)) AudioScript::startSE(knock.sound);
    if (reaches(knock.part) && machine_) AudioScript::startSE("ガチャ回す");
    // A result of rarity 5 shows 2 at the first knock, 4 at the second and 5 at the third.
    halo_->rare = std::min(rare, knock.highestRare);
    // Only the latest knock shakes, fading from 1 to 0, while the light adds up to 0.6 over all
    // three.
    shake = 1 - progress(part, knock.part, knock.part + knockLength);
    light += 0.2f;
  }
  if (reaches(opening)) AudioScript::startSE("ガチャ開く");
  // Must follow the last use of reaches, which compares with the previous point.
  part_ = part;

  const bool isOver = part >= 1;
  const float opened = progress(part, opening, 0.98f), brightness = 1 - 0.62f * progress(part, 0.08f, 0.7f);
  set_->color = {brightness, brightness, std::min(brightness + 0.14f, 1.0f), 1};
  // The third knock gives 0.42 + 0.45 = 0.87 and the full opening 0.42 + 0.4 = 0.82, so the
  // strength stays below 1.
  halo_->strength = isOver ? 0 : 0.7f * light + 0.45f * shake + 0.4f * opened;
  caption_->text = lines_[part >= knocks[2].part];
  caption_->object().parent()->setActive(part < opening);
  // A machine has no doorway, leaves or tint, so the lines below are for the gate alone.
  if (machine_) return moveMachine(part, shake);
  dimmed_->color = set_->color;
  doorway_->color = Color::mix(rarityColor(halo_->rare), isOver ? palette::ink : palette::white, 0.7f);
  // The knocks leave the gate ajar by up to 0.06; the larger value keeps that gap until the
  // opening has passed it.
  moveGate(std::max(opened * opened, light * 0.1f), shake);
}

void GachaStage::moveGate(float opened, float shake) {
  // Between 0 and 16, so the leaves rattle apart but do not cross.
  const float rattle = shake * (8 + 8 * std::sin(float(Time::now()) * 70));
  // The middle of a leaf moves from 110 when shut to 330 when open, beyond the gate's edge at 220.
  const float x = gateSize.x / 4 + gateSize.x / 2 * opened + rattle;
  leftLeaf_->setPosition({-x, 0});
  rightLeaf_->setPosition({x, 0});
}

void GachaStage::moveMachine(float part, float shake) {
  const float time = float(Time::now());
  machine_->setAngle(3 * shake * std::sin(time * 45));
  machine_->get<Image>()->color = part < 1 ? Color() : set_->color;
  for (const auto& child : machine_->children()) child->setActive(part < 1);
  float turns = 0;
  // Each knock adds one, so the crank makes half a turn at a time.
  for (const auto& knock : knocks) turns += progress(part, knock.part, knock.part + knockLength);
  crank_->setAngle(-180 * turns);
  for (size_t i = 0; i < heap_.size(); i++)
    heap_[i]->setPosition({0, 30 * shake * std::abs(std::sin(time * 14 + float(i)))});

  // The capsules bounce out of the chute and spread in front of the machine.
  for (size_t i = 0; i < drops_.size(); i++) {
    // Ten balls stand from -4.5 to 4.5 places off the middle. The last one starts at 0.812 and
    // comes to rest at 0.992, just before all are hidden at 1.
    const float place = float(i) - float(drops_.size() - 1) / 2, start = 0.74f + 0.008f * float(i);
    const float rolled = progress(part, start, start + 0.18f);
    // The cosine is 0 when rolled is 0.2, 0.6 and 1, so the ball touches the floor three times,
    // with lower and lower bounces, and ends on it.
    const float bounce = 110 * (1 - rolled) * std::abs(std::cos(rolled * radians(450)));
    drops_[i]->setActive(rolled > 0 && part < 1);
    drops_[i]->setPosition({place * 84 * rolled, bounce - 330});
    drops_[i]->setAngle(-360 * rolled);
  }
}
