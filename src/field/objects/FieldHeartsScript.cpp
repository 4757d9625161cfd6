/*
 * Keeps the player's hit points, shows them as a row of hearts and carries out death. Contacts
 * pass through damageAtari, which filters them, lowers `hp` and starts the blinking; healing and
 * damage then meet in updateHp, which clamps at 0, redraws the row and lets hpJudge look for
 * death. The blink doubles as the time in which no further hit counts, and tick() ends it. The row
 * has to be on the board before initHp runs, or the hearts are counted without being shown.
 */
#include "field/objects/FieldHeartsScript.h"

#include "core/CommonFunc.h"
#include "core/FieldEvent.h"
#include "core/FieldMenuItems.h"
#include "core/look/Look.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "engine/physics/Contact.h"
#include "field/FieldControl.h"
#include "field/FieldHooks.h"
#include "field/FieldPause.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/GameOver.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"
#include "model/ItemBox.h"

namespace {

constexpr int storyHearts = 3, rowLength = 10;
constexpr float knockBackForce = 4000;
constexpr const char* heartPictures[] = {"Item/その他/いのちのかたまり", "Item/その他/いのちのかたまり_2",
                                         "Item/その他/いのちのかたまり_3"};
constexpr float heartSize = 16 * look::pixel;

const Register<FieldHeartsScript> registered;

const DefineTemplate heart("FieldCommon/Heart", [](GameObject& root) {
  root.setSize({heartSize, heartSize});
  root.add<look::PixelImage>();
});

/// Two rings of orbs that fly apart.
const DefineTemplate owataDeath("DeathPrefab/PlayerOwataDeathPrefab", [](GameObject& root) {
  for (int i = 0; i < 16; i++) {
    const auto orb = objectParts::standing(root, "Orb", "FieldObjects/orb");
    // The angle goes round twice: orbs 0 to 7 form the slow ring at speed 3, and orbs 8 to 15 take
    // the same eight directions at speed 6.
    const float angle = radians(45.0f * float(i)), speed = i < 8 ? 3 : 6;
    const Vec2 velocity = Vec2{std::cos(angle), std::sin(angle)} * speed;
    eachFrame(orb, [orb, velocity] { orb->object().setPosition(orb->object().position() + velocity * Time::delta()); });
  }
  after(root, 4, [&root] { root.destroy(); });
});

int heartItemsOwned() {
  if (!CommonStatus::itemBox) return 0;
  // Counts entries, not pieces: an entry with a `num` of 3 still adds one heart.
  return int(std::ranges::count_if(CommonStatus::itemBox->items,
                                   [](const auto& item) { return item->isHeartClass && item->num > 0; }));
}

bool wearsRubberBoots() {
  return FieldMenuItems::selectItemRed && FieldMenuItems::selectItemRed->className == "Item00048";
}

}  // namespace

void FieldHeartsScript::addRow(GameObject& board) {
  const auto row = look::anchored(board, "Hearts", 24, 24, Anchor::loose, Anchor::loose);
  row->setSize({rowLength * heartSize, heartSize});
  const auto stack = row->add<Stack>();
  stack->isAcross = true;
  stack->fits = false;
}

void FieldHeartsScript::created() {
  if (!fieldControl) fieldControl = FieldControl::find();
  fieldControl->fhs = this;
  if (!playerImage) playerImage = World::find("PlayerImage")->get<SpriteRenderer>();
}

void FieldHeartsScript::started() {
  damageAnimCntMax = CommonFunc::castTime(60);
  initHp();
  // The event is fetched and prepared in advance, because hpJudge runs it without a check for
  // null.
  deathFieldEvent = fieldHooks.event("FieldEvent_FieldDeath");
  deathFieldEvent->fieldControl = fieldControl;
  deathFieldEvent->ManualConstractor();
  updateHp();
}

void FieldHeartsScript::initHp() {
  if (maxHp == 0) maxHp = 1;
  if (!gameOver::isPlayerStage()) {
    const bool isMainStory = CommonStatus::getStoryMode() == CommonStatus::StoryMode::Bouken;
    // Outside player stages both values are set anew. In Bouken mode with four heart entries
    // owned, that makes 3 + 4 = 7; in other modes it stays at 3.
    hp = maxHp = storyHearts + (isMainStory ? heartItemsOwned() : 0);
  }
  hp = std::max(hp, 1);

  // Emptied before the row is looked up, so that without a row no images of an earlier one remain
  // and updateHeartImages has nothing to do.
  heartImages.clear();
  const auto row = World::find("Hearts");
  if (!row) return;
  CommonFunc::DestroyChildren(row);
  for (int i = 0; i < rowLength; i++)
    heartImages.push_back(CommonFunc::createPrefab(row, "FieldCommon/Heart")->get<Image>());
}

void FieldHeartsScript::updateHp() {
  hp = std::max(hp, 0);
  updateHeartImages();
  hpJudge();
}

void FieldHeartsScript::zenkaihukuHp() {
  initHp();
  updateHp();
}

void FieldHeartsScript::kaihukuHp(int value) {
  hp = std::min(hp + value, maxHp);
  updateHp();
}

/// Past ten hearts the row begins again, in the next tier's colour.
void FieldHeartsScript::updateHeartImages() {
  for (int slot = 0; slot < int(heartImages.size()); slot++) {
    const Ref<Image>& image = heartImages[size_t(slot)];
    image->object().setActive(slot < hp);
    // With 13 hp, slots 0 to 2 give (12 - slot) / 10 = 1 and take the second picture, while slots
    // 3 to 9 give 0 and take the first. The index stops at 2, so beyond 30 hp the row no longer
    // changes.
    if (slot < hp) image->sprite = sprites::get(heartPictures[std::min((hp - 1 - slot) / rowLength, 2)]);
  }
}

bool FieldHeartsScript::isOwata() const { return fieldControl->playerChip == PlayerChipType::OWATA; }

void FieldHeartsScript::hpJudge() {
  // Remembers the last verdict, so the death steps run once when `hp` reaches 0 and not on each
  // later update. Healing above 0 clears it.
  const bool wasDead = std::exchange(dead_, hp <= 0);
  if (!dead_ || wasDead) return;
  if (gameOver::isPlayerStage() && CommonStatus::gameOverMode == CommonStatus::GameOverMode::Fast)
    gameOver::leaveField();
  else
    deathFieldEvent->exec();

  GameObject& player = fieldControl->object();
  if (isOwata()) {
    CommonFunc::createPrefab(World::find("BeamBox"), "DeathPrefab/PlayerOwataDeathPrefab", player.worldPosition());
    AudioScript::startSE_Tiuntiun();
    player.setActive(false);
  }
  for (const auto& body : player.getAllBelow<Body>()) {
    body->velocity = {};
    body->angularVelocity = 0;
    // Stopping the bodies is not enough; as kinematic ones they are no longer moved by forces or
    // gravity.
    body->type = BodyType::Kinematic;
  }
  CommonStatus::fieldStop = true;
}

void FieldHeartsScript::damageAtari(const Contact& contact) {
  // Called while a contact lasts as well as when it begins, so a player who stays in a hazard is
  // hit again as soon as the blink is over.
  if (Stawaring || damaging || IsMuteki || hp < 1 || !fieldRuns() || !fieldControl->checkControlable()) return;
  // The hearts sit on a trigger below "Player", whose own body must not count as a source of
  // damage.
  if (contact.object().name() == "Player") return;
  const auto hit = FieldHit::of(contact);
  if (!hit || hit->team() == FieldDamageScript::TEAM_MIKATA) return;
  if (hit->team() == FieldDamageScript::TEAM_ELECTRIC && wearsRubberBoots()) return;

  damaging = true;
  damageAnimCnt = 0;
  hp -= hit->damage;
  if (hit->source) hit->source->DamagedCnt();
  // For OWATA at exactly 0 the hit sound is left out, since hpJudge plays the death sound instead.
  if (!isOwata() || hp != 0) AudioScript::startSE_Attack8();
  updateHp();
  knockBack(hit->from);
}

void FieldHeartsScript::knockBack(Vec2 damageObjPosition) {
  if (fieldControl->isSideView()) return;
  const auto body = fieldControl->get<Body>();
  objectParts::pushAway(*body, body->object().worldPosition().xy(), damageObjPosition, knockBackForce);
  after(this, knockBackSec, [this] { knockBackEnd(); });
}

void FieldHeartsScript::knockBackEnd() {
  for (const auto& body : {fieldControl->get<Body>(), get<Body>()})
    if (body) body->velocity = {};
}

void FieldHeartsScript::damageAnim() {
  if (!damaging) return;
  if (damageAnimCnt < damageAnimCntMax) {
    // The alpha alternates between 0 and 1, beginning with 0, so the first tick after a hit hides
    // the picture.
    playerImage->color = Color().withAlpha(float(damageAnimCnt++ % 2));
    return;
  }
  damageAnimCnt = 0;
  damaging = false;
  playerImage->color = {};
  if (World::find("FieldButtons")) knockBackEnd();
}

void FieldHeartsScript::describe(Description& d) {
  d.field("hp", &FieldHeartsScript::hp);
  d.field("maxHp", &FieldHeartsScript::maxHp);
  d.field("knockBackSec", &FieldHeartsScript::knockBackSec);
  d.operation("zenkaihukuHp", &FieldHeartsScript::zenkaihukuHp);
}
