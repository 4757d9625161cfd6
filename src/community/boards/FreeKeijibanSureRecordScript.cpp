#include "community/boards/FreeKeijibanSureRecordScript.h"

#include "community/boards/Boards.h"
#include "community/boards/FreeKeijibanSureViewPopupScript.h"
#include "core/CommonFunc.h"
#include "engine/Strings.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"

static const DefineTemplate record("FreeKeijiban/FreeKeijibanSureRecord", FreeKeijibanSureRecordScript::build);

void FreeKeijibanSureRecordScript::build(GameObject& root) {
  look::asPlate(root, {830, 116});
  const auto script = root.add<FreeKeijibanSureRecordScript>();
  root.add<Button>()->listen(script.get(), &FreeKeijibanSureRecordScript::pushButton);
  script->titleText = look::text(root, "TitleText", {0, 17, 780, 62}, "");
  script->titleText->size = 32;
  script->authorText = look::text(root, "AuthorText", {-55, -30, 670, 32}, "", look::Type::Small);
  script->authorText->size = 24;
  script->authorText->color = palette::mist;
  for (const auto& label : {script->titleText, script->authorText}) {
    label->wraps = false;
    label->tags = false;
  }
  script->kengen = boards::adminBadge(root);
  script->kengen->object().setPosition({script->kengen->object().position().x, -28});
}

void FreeKeijibanSureRecordScript::started() {
  titleText->text = line();
  authorText->text = playerName + "　" + createDateTimeStr;
  kengen->object().setActive(adminFlg);
  if (VersionLimit) titleText->color = palette::mist;
}

std::string FreeKeijibanSureRecordScript::line() const {
  constexpr const char* clearMark = "【Clear!】";
  constexpr int longestStageName = 13;
  std::string name = title;
  if (_StageData) {
    for (const char* mark : {clearMark, "【", "】"}) name = text::replaced(name, mark, "");
    name = (_StageData->isCleared ? clearMark : "") + CommonFunc::GetSyouryakuString(name, longestStageName);
  }
  std::string line = fmt::format("{}: {}", recordIndex, name);
  if (kakikomiNum != 0) line += fmt::format(" ({})", kakikomiNum);
  if (favNum != 0) line += fmt::format(" ★{}", favNum);
  if (!_StageData) return line;
  if (_StageData->clear_user_num != 0) line += fmt::format(" 【{}】", _StageData->clear_user_num);
  return line + fmt::format(" {}点", _StageData->good_cnt - _StageData->bad_cnt);
}

void FreeKeijibanSureRecordScript::pushButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  if (_RecordType == RecordType::StageMake)
    showStageDetailPopup();
  else
    FreeKeijibanSureViewPopupScript::open(sureId, playerId, title, banList);
}

void FreeKeijibanSureRecordScript::showStageDetailPopup() {
  if (VersionLimit)
    TojiruPopupScript::create(
        "アプリのバージョンが古いため、このステージは遊べません。\nタビロンをアップデートしてください。");
  else if (openStageDetail)
    openStageDetail(*this);
}
