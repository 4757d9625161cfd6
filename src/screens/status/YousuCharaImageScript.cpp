/*
 * Runs the status screen: shows the chosen creature, trains it by taps and opens the popups for
 * its moves, equipment and items. The creature passes through the shared selectChara, which open
 * and step set and init reads before the companion scripts redraw themselves from it. A tap adds
 * EXP in memory only and notes the creature's class name as unsaved; a level-up, a step to another
 * creature or the back button then saves it. Each frame moves the pulse on and lifts the block
 * that a save puts on further taps.
 */
#include "screens/status/YousuCharaImageScript.h"

#include "core/CommonFunc.h"
#include "core/KoukokuAdfurikunScript.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/Strings.h"
#include "engine/draw/Animator.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/CollectFunc.h"
#include "save/SaveManager.h"
#include "screens/creatures/Portrait.h"
#include "screens/status/MochimonoPopupScript.h"
#include "screens/status/WazaPopupScript.h"
#include "screens/status/YousuItemSelectPopupScript.h"

Ref<YousuCharaImageScript> YousuCharaImageScript::open(const std::shared_ptr<CharaBase>& chara, CharaList sortCharas,
                                                       std::function<void()> closeAct) {
  // The choice must be stored before the popup starts, since init reads the creature from there.
  // closeAct goes to the back button and runs only from its push, whereas onDestroyAct runs
  // whenever this script is destroyed.
  CommonStatus::charaBox->selectChara = chara;
  const auto screen = screens::openPopup("Yousu/YousuBox")->getBelow<YousuCharaImageScript>();
  screen->sortCharas = std::move(sortCharas);
  screen->ymbs->closeAct = std::move(closeAct);
  return screen;
}

// init comes first because it sets the creature that the checks below look at. For a creature of
// another player, everything to do with EXP, favourites and items disappears, while moves and
// equipment can still be opened.
void YousuCharaImageScript::started() {
  if (CommonStatus::battleFlg) nextExpText2->setActive(false);
  init();
  updateSureikuHukidashiUpdate();
  if (!chara || chara->isMine) return;
  NextExpText->object().parent()->setActive(false);
  nextExpText2->setActive(false);
  favButtonImage->object().parent()->setActive(false);
  for (const auto& button : {SureikuButton, ItemButton, ExpHideButton}) button->object().setActive(false);
}

// Runs at the start and again after each step, so whatever depends on the creature has to be
// refreshed here. If the check of the creature box fails, the screen stays as it was; a box
// without a chosen creature throws.
void YousuCharaImageScript::init() {
  if (!screens::checkCharaBox()) return;
  chara = CommonStatus::charaBox->selectChara;
  if (!chara) throw std::logic_error("no creature is chosen");
  createCharaImage();
  scaleX = 1;
  updateFavButton();
  ytls->init();
  yehbs->init();
  ysts->init();
  ymbs->init(*this);
  charaWindowAnim->play("TemochiCharaRecordAnim", 0);
}

void YousuCharaImageScript::createCharaImage() {
  // The path is remembered so that frame can tell when the picture has to be built again.
  imagePath_ = chara->getImagePath();
  img = portrait->show(*chara, 1);
}

void YousuCharaImageScript::frame() {
  tapAnime();
  // Lifts the block set by saveTapChara, so it lasts until the next frame at most.
  tapLimit = false;
  NextExpText2->setEnabled(chara && chara->lv < CharaBase::LV_MAX);
  // Some equipment changes its holder's picture.
  if (chara && chara->getImagePath() != imagePath_) createCharaImage();
}

void YousuCharaImageScript::destroyed() {
  if (onDestroyAct) onDestroyAct();
}

// Training

void YousuCharaImageScript::charaTap() {
  if (CommonStatus::battleFlg || !chara->isMine || tapLimit) return;
  interCnt++;
  tapBig = true;
  tapSmall = false;
  // Noted before addExp, because the tap that reaches LV_MAX must still count as unsaved or
  // saveTapChara would skip it. Taps at the highest level note nothing.
  if (chara->lv < CharaBase::LV_MAX) tapCharaClassName = chara->className;
  if (!hideExpTextFlg) createExpText();
  if (chara->addExp(CommonStatus::sureRyoku)) {
    createLevelUp();
    AudioScript::startSE_RapaFanfare1();
    saveTapChara();
  }
  ysts->updateStatusText();
}

// The pulse grows by 0.02 a frame from 1 to 1.1, about five frames, and then shrinks back at the
// same pace. Clamping makes the comparisons with the limits end each phase exactly. A tap while it
// shrinks makes it grow again from its present size.
void YousuCharaImageScript::tapAnime() {
  constexpr float scaleXMax = 1.1f, scaleXSpd = 0.02f;
  if (tapBig) {
    scaleX = std::min(scaleX + scaleXSpd, scaleXMax);
    tapBig = scaleX < scaleXMax;
    tapSmall = !tapBig;
  } else if (tapSmall) {
    scaleX = std::max(scaleX - scaleXSpd, 1.0f);
    tapSmall = scaleX > 1;
  }
  object().setScale({scaleX, scaleX, scaleX});
}

Ref<GameObject> YousuCharaImageScript::createFloating(std::string_view path, Vec2 position) {
  const auto floating = Templates::create(path, charaTouch);
  floating->setPosition(position);
  // The text lies over the window and would catch the taps meant for it, so it passes them on to
  // the same handler.
  floating->add<Button>()->listen(this, &YousuCharaImageScript::charaTap);
  return floating;
}

void YousuCharaImageScript::createExpText() {
  createFloating("Yousu/ExpText", {0, 0})->getBelow<Text>()->text = fmt::format("{} EXP↑", CommonStatus::sureRyoku);
}

void YousuCharaImageScript::createLevelUp() { createFloating("Yousu/LevelUp", {0, 100}); }

// Does nothing unless the noted name is that of the creature shown, so callers needn't check
// whether there is anything to save. Clearing the name marks the EXP as saved.
void YousuCharaImageScript::saveTapChara() {
  if (CommonStatus::battleFlg || !chara->isMine || chara->className != tapCharaClassName) return;
  chara->save();
  tapLimit = true;
  tapCharaClassName.clear();
}

// Buttons

bool YousuCharaImageScript::checkUsable() const {
  // When both reasons apply, only the one about ownership is shown.
  if (!chara->isMine)
    TojiruPopupScript::create("あなたのタビロンではないためこのボタンを使えません");
  else if (CommonStatus::battleFlg)
    TojiruPopupScript::create("バトル中は押せません(;´Д｀)");
  return chara->isMine && !CommonStatus::battleFlg;
}

void YousuCharaImageScript::pushItemButton() {
  // The touch check stands first because checkUsable opens a popup when it refuses; a rejected
  // touch must not cause one.
  if (!CommonFunc::singleTouchCheck() || !checkUsable()) return;
  const auto popup = screens::openPopup("Yousu/ItemSelectPopup")->get<YousuItemSelectPopupScript>();
  popup->chara = chara;
  popup->ycis = this;
  AudioScript::startSE_Select1();
}

void YousuCharaImageScript::pushSureikuButton() {
  if (!CommonFunc::singleTouchCheck() || !checkUsable()) return;
  screens::openPopup("Keijiban/KeijibanPopup");
  AudioScript::startSE_Select1();
}

void YousuCharaImageScript::wazaButtonPush() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  screens::openPopup("Yousu/WazaPopup")->get<WazaPopupScript>()->chara = chara;
}

void YousuCharaImageScript::mochimonoButtonPush() {
  constexpr int tapsBeforeAdvert = 500;
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  MochimonoPopupScript::open(chara);
  // The advert needs more than 500 taps, so the 501st is the first that counts. Taps are counted
  // over the whole life of the screen, whichever creature got them.
  if (interCnt > tapsBeforeAdvert) KoukokuAdfurikunScript::_ShowInter(KoukokuAdfurikunScript::KeijibanInter);
}

void YousuCharaImageScript::pushFavButton() {
  constexpr const char* key = "FavCharaData";
  if (!CommonFunc::singleTouchCheck() || !checkUsable()) return;
  AudioScript::startSE_karuiSelect1();
  // An index of -1 means not a favourite. A new favourite gets the stored count plus one: with
  // three stored, it gets 4.
  const int stored = int(CollectFunc::getList(key, SG_FAV_CHARA_DATA).size());
  chara->setFavIndex(chara->getFavIndex() == -1 ? stored + 1 : -1);
  // The stored list is rebuilt from all owned creatures rather than edited, so the index has to be
  // changed before this loop.
  std::vector<std::string> favourites;
  for (const auto& owned : CommonStatus::charaBox->charas)
    if (owned->getFavIndex() != -1) favourites.push_back(owned->className);
  CollectFunc::writeAll(text::join(favourites, ","), key, SG_FAV_CHARA_DATA);
  updateFavButton();
}

void YousuCharaImageScript::updateFavButton() {
  favButtonImage->color = {1, 1, 1, chara->getFavIndex() == -1 ? 0.3f : 1};
}

void YousuCharaImageScript::step(int by) {
  if (!CommonFunc::singleTouchCheck() || sortCharas.empty()) return;
  // Must come before the choice changes, as it saves the creature still shown.
  saveTapChara();
  AudioScript::startSE_karuiSelect1();
  const int count = int(sortCharas.size());
  int index = int(std::ranges::find(sortCharas, chara) - sortCharas.begin());
  // From a creature that is not in the list, next goes to the first and previous to the last.
  if (index == count && by > 0) index = -1;
  // Adding count keeps the sum from going negative. With three creatures, previous from index 0
  // gives (0 - 1 + 3) % 3 = 2, and next from 2 gives 0. For one not listed, next gives (-1 + 1 +
  // 3) % 3 = 0 and previous (3 - 1 + 3) % 3 = 2.
  CommonStatus::charaBox->selectChara = sortCharas[size_t((index + by + count) % count)];
  init();
}

void YousuCharaImageScript::updateSureikuHukidashiUpdate() {
  const auto balloon = World::find("SureikuHukidashi");
  if (!balloon) return;
  const auto extraSlots = CommonStatus::itemBox ? CommonStatus::itemBox->fiindItemForClassName("Item00002") : nullptr;
  bool isActionable = false;
  // Slot 0 always exists and each "Item00002" adds one, so two of them mean slots 0 to 2. A slot
  // is worth a visit with no replies, which is also the default for one never saved, or with 1000
  // and more. The first such slot ends the search.
  for (int64_t slot = 0; slot <= (extraSlots ? extraSlots->num : 0) && !isActionable; slot++) {
    const int replies = SaveManager::secureLoadInt(fmt::format("keijibanData{}_resuCount", slot), 0, SG_TIME_MEMORY);
    isActionable = replies == 0 || replies > 999;
  }
  if (!isActionable || !SaveManager::secureLoadBool("tutorial_bouken1", false, SG_SUB_DATA)) balloon->destroy();
}

// The companions

void YousuStatusTextScript::init() {
  // The order and number of these lines must match the values in updateStatusText, which are set
  // beside them line by line.
  leftHeaderText->text = "Lv.\nHP\nレア度\nコスト\n属性";
  rightHeaderText->text = "ちから\nぼうぎょ\nはやさ\nまりょく\nまほうぼうぎょ";
  updateStatusText();
}

void YousuStatusTextScript::updateStatusText() {
  const CharaBase& chara = *CommonStatus::charaBox->selectChara;
  const std::string bonus = chara.hosei >= 1 ? fmt::format("　(+{})", chara.hosei) : "";
  leftText->text =
      fmt::format("{}{}\n{} / {}\n<color=yellow>{}</color>\n{}\n{}", chara.lv, bonus, chara.hp, chara.maxHp,
                  CommonFunc::createLoopString(chara.rare, "★"), chara.getCost(), std::string_view(chara.getEleStr()));
  rightText->text =
      fmt::format("{}\n{}\n{}\n{}\n{}", chara.getStr(), chara.getDef(), chara.getSpd(), chara.getMgc(), chara.getMdf());
  const bool isHighest = chara.lv >= CharaBase::LV_MAX;
  nextExpLabel->text = isHighest ? "レベルMAX" : fmt::format("次のレベルまであと{} EXP", chara.nextExp - chara.exp);
  // With 30 of 120 EXP the label says 90 are left and the bar stands at 0.25. The test of nextExp
  // avoids a division by zero.
  expBar->setValue(isHighest ? 1 : chara.nextExp > 0 ? float(chara.exp) / float(chara.nextExp) : 0);
  // "PassiveSkill00000" stands for having no ability: the text stays empty, and that in turn shows
  // the "None" label.
  const PassiveSkillBase& ability = *chara.passiveSkill;
  passiveText->text = ability.className == "PassiveSkill00000"
                          ? ""
                          : "<color=yellow>" + ability.name() + "</color>：　" + ability.setsumei();
  object().child("Ability/None")->setActive(passiveText->text.empty());
}

void YousuTitleLabelScript::init() { label->text = CommonStatus::charaBox->selectChara->name + " のようす"; }

void YousuExpHideButtonScript::init() {
  // Taps do nothing in battle, so the button goes and the setting isn't loaded.
  if (CommonStatus::battleFlg) return object().setActive(false);
  YousuCharaImageScript::hideExpTextFlg = SaveManager::secureLoadBool("hideExpTextFlg", false, SG_SETTING);
  changeColor();
}

void YousuExpHideButtonScript::changeColor() {
  button->get<Image>()->color = YousuCharaImageScript::hideExpTextFlg ? Color() : Color{0.5f, 0.5f, 0.5f, 1};
}

void YousuExpHideButtonScript::pushExpHideButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // The flag is static and charaTap reads it directly, so the change applies from the next tap;
  // saving it lets init restore it.
  YousuCharaImageScript::hideExpTextFlg = !YousuCharaImageScript::hideExpTextFlg;
  changeColor();
  SaveManager::secureSave("hideExpTextFlg", YousuCharaImageScript::hideExpTextFlg, SG_SETTING);
  SaveManager::saveExec(SG_SETTING);
}

void YousuModoruButtonScript::frame() {
  // The extra line shows as long as tapped EXP is unsaved, telling the player that going back will
  // save it.
  text->text = !ycis || ycis->tapCharaClassName.empty() ? "もどる" : "もどる\n<size=24>(EXPセーブ)</size>";
}

void YousuModoruButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  // Saving comes before the screen is destroyed, because it needs the screen's creature. tojita is
  // set ahead of closeAct, so the callback already finds it true.
  if (ycis) ycis->saveTapChara();
  tojita = true;
  yousuBox->destroy();
  if (closeAct) closeAct();
}
