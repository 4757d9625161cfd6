/*
 * Turns what the player's foot trigger touches into encounters, doors, slides and falls.
 * `contactEnter` and `contactExit` keep the counts and lists, while `contactStay` does the work
 * that repeats each tick. A successful roll passes from `encount` through `encountExec` to
 * `battle::start`; `encountMaskCreate` then raises `encountAnimeFlg`, and `tick` opens the battle
 * once the mask has had its time. Contacts made while the field is stopped are not lost: the
 * player is held and the door or cliff acts afterwards.
 */
#include "field/FieldPlayerFootAtariScript.h"

#include "battle/BattleStage.h"
#include "battle/BattleStart.h"
#include "battle/FieldBattle.h"
#include "catalogue/encounters/Encounters.h"
#include "core/CommonFunc.h"
#include "core/FieldEvent.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Numbers.h"
#include "engine/physics/Contact.h"
#include "field/FieldControl.h"
#include "field/FieldEncountScript.h"
#include "field/FieldHooks.h"
#include "field/FieldMainScript.h"
#include "field/FieldPause.h"
#include "field/FieldTransitions.h"
#include "field/GoFieldScript.h"
#include "field/objects/ObjectParts.h"
#include "field/tiles/TileScripts.h"
#include "menu/AudioScript.h"
#include "model/CharaBox.h"
#include "model/ItemBase.h"

static const Register<FieldPlayerFootAtariScript> registered;

namespace {

constexpr int ticksWithoutRoll = 60;

bool isSlippery(const Contact& contact) {
  return contact.behaviour<IceTileScript>() || contact.behaviour<IceStopTileScript>();
}

}  // namespace

void FieldPlayerFootAtariScript::created() {
  if (!player) player = World::find("Player");
  fieldControl = player->get<FieldControl>();
  encountAnimeFlg = false;
  refreshColider();
  sumBonuses();
}

void FieldPlayerFootAtariScript::refreshColider() {
  if (fieldControl->playerChip != PlayerChipType::YOUKANMAN) return;
  const auto box = get<BoxCollider>();
  box->offset = {};
  box->size = {0.5f, 0.76f};
}

// Adds to the public totals, so a second call would count the party twice. Empty slots among
// members and items are skipped.
void FieldPlayerFootAtariScript::sumBonuses() {
  if (!CommonStatus::charaBox || !CommonStatus::charaBox->boukenMember) return;
  for (const auto& member : *CommonStatus::charaBox->boukenMember) {
    if (!member) continue;
    if (member->passiveSkill) encountPlusPar += member->passiveSkill->encountPlusPar;
    for (const auto& item : member->items)
      if (item) encountPlusMax += item->encountPlusMax;
  }
}

void FieldPlayerFootAtariScript::tick() {
  if (CommonStatus::fieldStop || isFieldTransition()) return;
  endSlideOffIce();
  // The counter advances only while the field runs, so a stop also delays the battle.
  if (!encountAnimeFlg || encountAnimeTimeCnt_++ < CommonFunc::castTime(35)) return;
  encountAnimeFlg = false;
  encountAnimeTimeCnt_ = encountWalkBuffer = 0;
  fieldControl->endTouch();
  // Has to be set before the battle opens, from the spot where he stands now.
  if (const auto main = FieldMainScript::find())
    BattleStageScript::scenery = main->sceneryAt(player->worldPosition().xy());
  battle::openOverField();
}

// Encounters

void FieldPlayerFootAtariScript::encount(const Contact& contact) {
  if (!FieldControl::encountFlg || !fieldControl->walking || !fieldCanBegin()) return;
  // An area destroyed under him would otherwise stay in the list and go on silencing the tiles.
  std::erase_if(areas_, [](const auto& area) { return !area; });
  // Inside an area the tile layers do not roll, so one tick does not count twice.
  if (contact.layer && !areas_.empty()) return;
  // The first 60 ticks after a battle only fill the buffer; the 61st is the first to roll.
  if (encountWalkBuffer < ticksWithoutRoll) {
    encountWalkBuffer++;
    return;
  }
  const auto roll = [this](const auto& source, bool nigerarenai) {
    // With 5 in 100 from the ground, 1 from abilities and 20 from items, the bounds are 1 and 120
    // and a result up to 6 starts a battle. Items thus make encounters rarer by widening the
    // range. A bound below 1 means no encounter.
    const int bound = source.encountParMax + encountPlusMax;
    if (bound >= 1 && random::range(1, bound) <= source.encountPar + encountPlusPar)
      encountExec(source.encountClassName, nigerarenai);
  };
  if (const auto area = contact.get<FieldEncountScript>())
    roll(*area, area->nigerarenai);
  else if (const auto tile = contact.behaviour<FieldEncountTileScript>())
    roll(*tile, false);
}

bool FieldPlayerFootAtariScript::encountExec(const std::string& encountClassName, bool nigerarenai) {
  // True here means only that no table is missing, not that a battle begins.
  if (CommonStatus::battleFlg || encountLimited) return true;
  encountWalkBuffer = 0;
  // A table without a limit is created anew each time, by the name of the ground. A limited one is
  // kept with its count, even if the next ground names another.
  if (!FieldEncount || FieldEncount->encountLimit == 0) FieldEncount = FieldEncountBase::create(encountClassName);
  if (!FieldEncount) return false;
  if (FieldEncount->encountLimit > 0) {
    // With a limit of 3, counts 0, 1 and 2 each lead to a battle. The fourth hit shows the notice
    // and sets `encountLimited`, which silences later ones.
    if (FieldEncount->encountLimitCnt >= FieldEncount->encountLimit) {
      encountLimited = true;
      CommonFunc::ViewEncountFinishNotification("フロアの敵はもういないようだ");
      return true;
    }
    FieldEncount->encountLimitCnt++;
  }
  const bool isTower = Scenes::active().starts_with("Cris");
  battle::start({.mode = isTower ? CommonStatus::BATTLE_MODE_CRISTAL : CommonStatus::BATTLE_MODE_YASEI,
                 .enemies = {createEnemy(*FieldEncount)},
                 .music = AudioScript::startBGM_Taisen,
                 .canFlee = !nigerarenai});
  return true;
}

std::shared_ptr<CharaBase> FieldPlayerFootAtariScript::createEnemy(const FieldEncountBase& fieldEncount) {
  const CristalStatus& tower = CommonStatus::_CristalStatus;
  const int count = fieldEncount.encountLimitCnt;
  // `encountExec` has already raised the count, so the first battle has count 1 and takes index 0.
  // Without a floor, or past the end of the list, the table draws freely.
  const bool isPreDrawn = tower.Floor >= 1 && count >= 1 && int(tower.EncountIndeies.size()) >= count;
  auto enemy =
      isPreDrawn ? fieldEncount.createEnemy(tower.EncountIndeies[size_t(count - 1)]) : fieldEncount.createEnemy();
  if (!enemy) throw std::runtime_error("the encounter table has nobody to draw");
  return enemy;
}

void FieldPlayerFootAtariScript::encountMaskCreate() {
  // An open popup would keep `fieldStop` set, and `tick` would then never reach the opening of the
  // battle.
  FieldPause::closeAll();
  CommonFunc::createPrefab(World::find("Boad"), "Encount/EncountMask");
  encountAnimeFlg = true;
  fieldControl->stand();
}

// The ground

bool FieldPlayerFootAtariScript::takesContacts() const {
  return !isFieldTransition() && !CommonStatus::battleFlg && !fieldControl->battleAyeMoveFlg;
}

void FieldPlayerFootAtariScript::contactEnter(const Contact& contact) {
  // Counted before the guard, here and in `contactExit`. If a transition or battle swallowed one
  // of the pair, the count would stay wrong and a slide would end too early or not at all.
  if (isSlippery(contact)) slipperyContacts_++;
  if (const auto area = contact.get<FieldEncountScript>(); area && !area->isSymbolEncount) areas_.push_back(area);
  if (!takesContacts()) return;
  if (fieldControl->checkControlable()) fieldHooks.footEnters(contact.object(), object());
  enterDoor(contact);
  if (const auto ice = contact.behaviour<IceTileScript>(); ice && fieldControl->checkControlable()) {
    fieldControl->setSlip(true);
    ice->touch(*fieldControl);
  }
}

void FieldPlayerFootAtariScript::enterDoor(const Contact& contact) {
  const auto tile =
      contact.object().name() == "イベントマップ" ? contact.behaviour<GoFieldTileScript>() : Ref<GoFieldTileScript>();
  const auto door = contact.get<GoFieldScript>();
  if (!tile && !door) return;
  // Behind a stop the door is only remembered and the player held; `contactStay` comes back here
  // until the stop is over.
  awaitedDoor_ = CommonStatus::fieldStop ? contact.other : nullptr;
  if (awaitedDoor_) return fieldControl->await();
  if (tile) tile->goNextScene();
  if (!door) return;
  fieldControl->endTouch();
  door->goNextScene();
}

void FieldPlayerFootAtariScript::contactStay(const Contact& contact) {
  // The fall happens once, although the cliff is still touched on later ticks.
  if (cllifed) return;
  // Before the guard: a cliff kills during transitions and battles too.
  if (objectParts::isCliff(contact)) return CommonStatus::fieldStop ? fieldControl->await() : fallFromCliff();
  if (!takesContacts()) return;
  if (awaitedDoor_ == contact.other) enterDoor(contact);
  if (contact.object().name() == "エンカウントマップ" || contact.get<FieldEncountScript>()) encount(contact);
  // A held player is not carried on, or he would drift off what he waits for.
  if (const auto conveyor = contact.behaviour<CharaMoveTileScript>(); conveyor && !fieldControl->isAwaited())
    conveyor->moveTarget(*player);
  if (const auto ice = contact.behaviour<IceTileScript>()) {
    ice->touch(*fieldControl);
    ice->moveTarget(*fieldControl);
  }
  if (const auto stopTile = contact.behaviour<IceStopTileScript>()) stopTile->enterApply(*fieldControl);
}

void FieldPlayerFootAtariScript::contactExit(const Contact& contact) {
  if (isSlippery(contact)) slipperyContacts_--;
  // Off the door again, he must not be taken through it later.
  if (awaitedDoor_ == contact.other) awaitedDoor_ = nullptr;
  std::erase(areas_, contact.get<FieldEncountScript>());
  if (!takesContacts()) return;
  if (const auto ice = contact.behaviour<IceTileScript>()) ice->exit(*fieldControl);
  if (const auto stopTile = contact.behaviour<IceStopTileScript>()) stopTile->exist(*fieldControl);
}

/// No tile ends a slide that runs out onto plain ground.
void FieldPlayerFootAtariScript::endSlideOffIce() {
  // A count and not a flag, because neighbouring tiles can be touched at the same time: leaving
  // one does not end the slide while another still holds him.
  if (fieldControl->slip && slipperyContacts_ == 0) fieldControl->setSlip(false);
}

void FieldPlayerFootAtariScript::fallFromCliff() {
  cllifed = true;
  // Only the pictures go. The player object stays, as the death event works with his
  // `fieldControl`.
  for (const auto& picture : player->getAllBelow<SpriteRenderer>()) picture->setEnabled(false);
  AudioScript::startSE_Syoumetsu2();
  const auto death = fieldHooks.event("FieldEvent_CliffDeath");
  death->fieldControl = fieldControl;
  death->exec();
}
