/*
 * Moves the battle figures and spawns the pictures that accompany moves. addMotions registers a
 * side's clips under state names, motionOf picks the attacker's state, and settle glides the
 * figure home after a clip that ends elsewhere. The show functions pick pictures and sounds by the
 * move's element and create effects in the stage's EffectBox. Each effect then waits, plays and
 * destroys itself, so callers need not track it.
 */
#include "battle/BattleMotions.h"

#include <cmath>

#include "battle/BattleBaseScript.h"
#include "battle/BattleStage.h"
#include "core/CommonFunc.h"
#include "core/look/Elements.h"
#include "core/look/Look.h"
#include "engine/ui/Region.h"
#include "menu/AudioScript.h"

namespace battle {
namespace {

constexpr float frameTime = 1.0f / 60;

/// Glides to its place from a distance.
class SettlesBack : public Component {
public:
  // The place is read once, so begin must not be called before created; every glide ends here.
  void created() override { home_ = object().position(); }
  void begin(Vec3 distance) {
    distance_ = distance;
    object().setPosition(home_ + distance_);
  }
  void frame() override {
    if (distance_ == Vec3()) return;
    // The decay depends on elapsed time, not on the number of frames: at 60 frames per second
    // about 80% of the distance is left after each one. Below one unit it becomes zero, which puts
    // the object exactly home and stops the glide.
    const Vec3 left = distance_ * std::exp(-13 * Time::delta());
    begin(left.length() < 1 ? Vec3() : left);
  }

private:
  Vec3 home_, distance_;
};

/// A fallen figure gets flatter until nothing is left of it.
class SizeDeltaChangeScript : public OrvithMonoBehaviour {
public:
  float heightSpd = 0;
  void started() override {
    heightSpd = CommonFunc::castSpd(heightSpd);
    // With the aspect kept, the picture would shrink in width too instead of going flat.
    if (const auto image = get<Image>()) image->keepsAspect = false;
  }
  void frame() override {
    const Vec2 size = object().size();
    const float left = std::max(size.y - heightSpd, 0.0f);
    // Moving down by half of the lost height keeps the lower edge still: going from 200 to 180
    // lowers the centre by 10.
    object().setPosition(object().position() - Vec3{0, (size.y - left) / 2, 0});
    object().setSize({size.x, left});
  }
};

}  // namespace

// Figures

void addMotions(GameObject& side, bool isMikata) {
  // One set of clips serves both sides. For the enemy, offsets passed through at() are negated on
  // both axes and state names get an "E", as in "PanchiE".
  const float way = isMikata ? 1 : -1;
  const std::string end = isMikata ? "" : "E";
  const auto at = [way](float x, float y) { return Vec3{x * way, y * way, 0}; };
  const auto add = [&](const char* state, Clip clip) { side.getBelow<Animator>()->add(state + end, std::move(clip)); };
  // The animator must be there before the first add, which looks it up on the side.
  side.add<Tint>();
  side.add<Animator>();
  add("Idle",
      Clip(2.4f).loop().scale("", {{0, {1, 1}, Ease::Smooth}, {1.2f, {0.985f, 1.025f}, Ease::Smooth}, {2.4f, {1, 1}}}));
  // The hop of 26 is added outside at(), which would send the enemy downwards.
  add("Ready", Clip(0.7f)
                   .scale("", {{0, {1, 1}, Ease::Smooth},
                               {0.12f, {1.08f, 0.9f}, Ease::Smooth},
                               {0.3f, {0.97f, 1.04f}, Ease::Smooth},
                               {0.5f, {1, 1}}})
                   .move("", {{0, {}, Ease::Smooth}, {0.3f, at(0, 0) + Vec3{0, 26, 0}, Ease::Smooth}, {0.5f, {}}}));
  // Draws back until frame 20, then lunges by frame 28. It ends 262 across and 316 up from its
  // start, so settle is needed to bring the figure back.
  add("Panchi",
      Clip(34 * frameTime)
          .move("", {{0, {}, Ease::Smooth},
                     {14 * frameTime, at(-50, -24), Ease::Smooth},
                     {20 * frameTime, at(-54, -26)},
                     {28 * frameTime, at(250, 300)},
                     {34 * frameTime, at(262, 316)}})
          .scale("", {{0, {1, 1}, Ease::Smooth}, {16 * frameTime, {1.05f, 0.94f}}, {26 * frameTime, {0.96f, 1.05f}}})
          .turn("", {{0, 0, Ease::Smooth}, {16 * frameTime, 5 * way}, {28 * frameTime, -9 * way}}));
  // Returns to its starting place by itself, unlike the lunge.
  add("Cast", Clip(34 * frameTime)
                  .move("", {{0, {}, Ease::Smooth},
                             {12 * frameTime, at(-46, -16), Ease::Smooth},
                             {16 * frameTime, at(40, 30), Ease::Smooth},
                             {34 * frameTime, {}}})
                  .scale("", {{0, {1, 1}, Ease::Smooth},
                              {12 * frameTime, {1.08f, 0.9f}, Ease::Smooth},
                              {16 * frameTime, {0.94f, 1.09f}, Ease::Smooth},
                              {34 * frameTime, {1, 1}}})
                  .tint("", {{0, {}}, {12 * frameTime, {1.5f, 1.5f, 1.5f, 1}}, {34 * frameTime, {}}}));
  add("Suffer",
      Clip(0.36f)
          .loop()
          .move("", {{0, {}}, {0.09f, {9, 0}}, {0.27f, {-9, 0}}, {0.36f, {}}})
          .tint("", {{0, {0.82f, 0.7f, 0.95f, 1}}, {0.18f, {1, 0.92f, 1, 1}}, {0.36f, {0.82f, 0.7f, 0.95f, 1}}}));
  // Mirrored like the lunge, so each side is knocked backwards. The last key leaves the figure 30
  // units off its place.
  add("Damage",
      Clip(0.2f)
          .move("",
                {{0, at(-10, 0)}, {0.05f, at(-44, -6)}, {0.1f, at(-24, 0)}, {0.15f, at(-40, -4)}, {0.2f, at(-30, 0)}})
          .tint("", {{0, {3, 3, 3, 1}}, {0.07f, {2.6f, 1.4f, 1.3f, 1}}, {0.2f, {1.2f, 1, 1, 1}}}));
}

void addEntrance(GameObject& board) {
  // The glide belongs to the parent while the clips move the figure itself, so the two do not
  // overwrite each other's position.
  board.add<SettlesBack>();
  board.add<Animator>()->add("TemochiCharaRecordAnim", Clip(0.34f).scale("", {{0, {0, 0, 1}, Ease::Smooth},
                                                                              {0.2f, {1.1f, 1.12f, 1}, Ease::Smooth},
                                                                              {0.28f, {0.98f, 0.96f, 1}, Ease::Smooth},
                                                                              {0.34f, {1, 1, 1}}}));
}

void standOnFeet(GameObject& image, int element) {
  const auto picture = image.get<Image>();
  if (!picture || !picture->sprite) return;
  // Small drawings stay smaller than large ones.
  const Vec2 own = picture->sprite.pixels();
  // The longer side is fitted to creatureSide, but nothing grows by more than half: a drawing of
  // 100 by 80 becomes at most 150 by 120.
  const float scale = std::min(look::creatureSide / std::max(own.x, own.y), 1.5f);
  image.setSize(own * scale);
  // The position is the picture's centre, so a height of 120 gives 48 and the lower edge lies 12
  // below the origin.
  image.setPosition({0, own.y * scale / 2 - 12});
  if (element != ELE_NONE) picture->color = look::creatureTone(element);
}

std::string motionOf(const SkillBase& move) {
  // Only a PHY_BUTSURI move with power may lunge. "Panchi" on any other move becomes "Cast", and
  // other motion names pass unchanged. The enemy's "E" is not added here.
  const bool strikes = move.phy == PHY_BUTSURI && move.power != 0;
  return !strikes && move.motionName == "Panchi" ? "Cast" : std::string(move.motionName);
}

void settle(GameObject& side) {
  // The parent takes over the figure's present offset, so this must be called before the figure
  // itself is put back; after that there is no distance left to glide.
  if (const auto board = side.getUpwards<SettlesBack>()) board->begin(side.position());
}

// Move effects

namespace {

struct ElementLook {
  const char *picture, *sound;
};
// Rows are picked by the element's value, so their order must follow the element constants.
constexpr ElementLook looks[] = {{"hit", "ヒュ1"},           {"fire", "シューッ"},   {"water", "bubble2"},
                                 {"leaf", "ぴゅるん"},       {"slash", "ヒュウ1"},   {"ice", "アイス2"},
                                 {"spark", "beam2"},         {"dust", "ぶつかる音"}, {"ring", "ジリンピアノ"},
                                 {"dark", "ぎゅるぎゅる１"}, {"slash", "ヒュ1"},     {"blast", "beam4"},
                                 {"ring", "ガラス1"}};
const ElementLook& lookOf(const SkillBase& move) {
  // An element outside the table, such as -1, gets the first row.
  return looks[move.ele >= 0 && move.ele < int(std::size(looks)) ? move.ele : 0];
}

/// Plays an effect's frames, in place or flying to a target, then destroys itself.
class EffectScript : public Component {
public:
  std::vector<Sprite> frames;
  Vec3 from, to;
  // The delay comes before the playing time, so an effect lives for the sum of both.
  float seconds = 0.4f, waits = 0;

  void frame() override {
    time_ += Time::delta();
    // Negative during the delay. With a delay of 0.1 and 0.4 seconds of play, 0.3 seconds give
    // 0.5, which is frame 4 of 8.
    const float part = (time_ - waits) / seconds;
    // Checked before the frame is picked, which keeps the index inside the list. An effect without
    // pictures stays unseen but still ends here.
    if (part >= 1) return object().destroy();
    if (part < 0 || frames.empty()) return;
    const auto image = get<Image>();
    image->setEnabled(true);
    image->sprite = frames[size_t(part * float(frames.size()))];
    object().setPosition(from + (to - from) * part);
  }

private:
  float time_ = 0;
};

Vec3 bodyOf(const BattleBaseScript& side) {
  const GameObject& place = *side.imageBoad;
  // The height of 190 follows the parent's scale, so the point stays on the body of a figure drawn
  // larger or smaller.
  return place.parent()->position() + place.position() + Vec3{0, 190, 0} * place.parent()->scale();
}

Ref<EffectScript> show(const char* picture, Vec3 from, Vec3 to, float width, float waits, float seconds) {
  const auto box = World::any<BattleStageScript>()->view->child("EffectBox");
  const auto image = look::picture(box, "Effect", {from.x, from.y, width, width}, "");
  // Stays hidden until EffectScript enables it after the delay.
  image->setEnabled(false);
  const auto effect = image->object().add<EffectScript>();
  effect->frames = sprites::all(std::string("Effect/") + picture);
  effect->from = from;
  effect->to = to;
  effect->waits = waits;
  effect->seconds = seconds;
  return effect;
}

/// Several effects scattered around a point.
void burst(const char* picture, Vec3 middle, int count, float width, float around) {
  for (int i = 0; i < count; i++) {
    // Steps of 2.4 radians spread the pictures around the point without lining them up. For a
    // count of 5 and a width of 180, the first is 270 wide in the middle, four of 180 surround it,
    // and the last starts after 0.2 seconds.
    const float turn = float(i) * 2.4f, far = i == 0 ? 0 : around;
    const Vec3 at = middle + Vec3{std::cos(turn) * far, std::sin(turn) * far, 0};
    show(picture, at, at, i == 0 ? width * 1.5f : width, float(i) * 0.05f, 0.36f);
  }
}

}  // namespace

void fall(GameObject& side) {
  AudioScript::startSE_Syoumetsu1();
  for (const auto& image : side.children()) image->add<SizeDeltaChangeScript>()->heightSpd = CommonFunc::castSpd(20);
  // Dust flies up to both sides.
  const auto script = side.get<BattleBaseScript>();
  if (!script) return;
  const Vec3 foot = bodyOf(*script) - Vec3{0, 160, 0};
  for (int i = 0; i < 6; i++) {
    // The integer division makes pairs, one puff to each side. For i = 4, way is -1 and far is 2:
    // the puff goes from 80 to 230 left of the foot, rises 82 and starts after 0.34 seconds.
    const float way = i % 2 ? 1 : -1, far = float(i / 2);
    show("dust", foot + Vec3{way * (40 + far * 20), 0, 0}, foot + Vec3{way * (130 + far * 50), 30 + far * 26, 0}, 130,
         0.22f + far * 0.06f, 0.45f);
  }
}

void showCasting(BattleBaseScript& user) {
  const SkillBase& move = *user.skill;
  AudioScript::startSE(lookOf(move).sound);
  // Only PHY_TOKUSYU moves that do not heal send something across; the others just make their
  // sound.
  if (move.skillType == SKILL_TYPE_RECOVER || move.phy != PHY_TOKUSYU) return;
  const Vec3 from = bodyOf(user), to = bodyOf(*user.battleTargetScript);
  // The move's time is counted in frames. If it comes to one second, the four pictures start at
  // 0.36, 0.43, 0.50 and 0.57 and fly for half a second, each smaller than the one before, like a
  // trail.
  const float seconds = float(move.getSkillTime()) / float(CommonFunc::FPS);
  for (int i = 0; i < 4; i++)
    show(lookOf(move).picture, from, to, 210 - float(i) * 30, seconds * (0.36f + 0.07f * float(i)), seconds * 0.5f);
}

void showHit(BattleBaseScript& target, const SkillBase& move) {
  const Vec3 body = bodyOf(target);
  if (move.ele != ELE_NONE) burst(lookOf(move).picture, body, 5, 180, 120);
  // Shown for every element. With a count of 1 only the middle picture appears, 390 wide.
  burst("hit", body, 1, 260, 0);
  if (const auto stage = World::any<BattleStageScript>()) stage->shake(move.kyusyoFlg ? 34 : 16);
}

void showChange(BattleBaseScript& user, const SkillBase& move) {
  // One raised value of the user is enough to place the rings on the user, whatever else the move
  // does; otherwise they appear on the target.
  const bool helpsUser = move.fluctMyStr > 0 || move.fluctMyDef > 0 || move.fluctMySpd > 0 || move.fluctMyMgc > 0 ||
                         move.fluctMyMdf > 0 || move.fluctMyHit > 0 || move.fluctMyAve > 0;
  burst("ring", bodyOf(helpsUser ? user : *user.battleTargetScript), 3, 260, 40);
}

void showRecovery(BattleBaseScript& user) {
  AudioScript::startSE_Zenkaihuku();
  burst("heal", bodyOf(user), 9, 240, 130);
}

void showLevelup(BattleBaseScript& side) {
  Templates::create("Battle/LevelUp", side.chara->taisenGraphicBox);
  for (int i = 0; i < 10; i++) {
    // As 7 and 10 share no factor, i * 7 % 10 takes each value from 0 to 9 once, in mixed order.
    // The ten stars therefore rise from ten different places between -200 and 196.
    const Vec3 foot = bodyOf(side) + Vec3{float(i * 7 % 10) * 44 - 200, -170, 0};
    const auto star = show("heal", foot, foot + Vec3{0, 420, 0}, 150, float(i) * 0.09f, 0.7f);
    star->get<Image>()->color = palette::gold;
  }
}

}  // namespace battle
