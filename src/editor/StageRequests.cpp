// The stage scene's requests: save, load, score, publish and rating.
#include "community/boards/KeijibanMenuMainScript.h"
#include "core/CommonFunc.h"
#include "core/status/Version.h"
#include "editor/FieldCustomMainScript.h"
#include "editor/StagePost.h"
#include "editor/StageRecord.h"
#include "engine/net/Http.h"
#include "menu/TojiruPopupScript.h"
#include "online/FailedRequest.h"
#include "online/JsonHelper.h"

namespace {

using Action = std::function<void()>;
using stageRequests::post;
using stageRequests::RepeatedCall;

/// Writes the head post of the stage's comment thread. The stage is published whether or not that works.
void toukouAfterSend(const CustomMapDetail& detail, const Action& then) {
  const Form form = {{"admin_flg", "0"},
                     {"sure_id", detail.StageID},
                     {"resu_no", "1"},
                     {"kakikomi_num", "1"},
                     {"title", detail.StageName},
                     {"naiyou", "【自動メッセージ】\n＞＞1がステージを投稿しました"},
                     {"keijiban_kind", std::to_string(KeijibanMenuMainScript::KEIJIBAN_KIND_CUSTOM_STAGE)}};
  const auto success = [then](const std::string&) { then(); };
  // Both outcomes lead to the same step, so the caller goes on even when the thread could not be
  // made.
  post("FreeKeijiban/ResuCreate_v2.php", "resuCreate", form, success, [then](const Http::Error&) { then(); });
}

// A parser error and the at(0) of an empty list both end as an empty result, which
// RequestLoadStageData() handles like a failed request.
std::optional<StageData> firstRecordOf(const std::string& res) {
  try {
    return JsonHelper::ListFromJson<StageData>(res).at(0);
  } catch (const std::exception& error) {
    log::warning("the reply holds no stage: {}", error.what());
    return {};
  }
}

// The first missing thing decides the message, so the player is told one reason at a time. "S" is
// the start's id and "G" the goal's; null means that the stage may be saved.
const char* reasonNotToSave(const CustomMapDetail& detail) {
  if (detail.CustomCellList.empty()) return "オブジェクトを配置してください(´・ω・｀)";
  if (!detail.findCell("S")) return "スタート地点を作成してください";
  return detail.findCell("G") ? nullptr : "ゴール地点を作成してください";
}

}  // namespace

bool FieldCustomMainScript::isSaveable() const {
  const char* reason = reasonNotToSave(detail());
  if (reason) TojiruPopupScript::create(reason);
  return !reason;
}

// Goes from the detail to a record and then to the form. The id is checked first, since the
// service gets it as "stage_id"; isSaveable() shows its own popup, so a refusal needs nothing more
// here.
void FieldCustomMainScript::SaveStageData() {
  if (detail().StageID.empty())
    TojiruPopupScript::create("セーブ中にエラーが発生しました。製作者に教えて下さい。\nStageIDなし");
  else if (isSaveable())
    requestSaveStageData(stageRecord::write(detail()));
}

// Sends the record's fields as text, numbers included. The record is taken as it is, so the checks
// have to come before, as in SaveStageData().
void FieldCustomMainScript::requestSaveStageData(const StageData& stageData) {
  const Form form = {{"stage_id", stageData.stage_id},
                     {"id_data", stageData.id_data},
                     {"pos_data", stageData.pos_data},
                     {"detail_data", stageData.detail_data},
                     {"stage_name", stageData.stage_name},
                     {"stage_setsumei", stageData.stage_setsumei},
                     {"stage_chara_type", stageData.stage_chara_type},
                     {"stage_soubi_type", stageData.stage_soubi_type},
                     {"life_num", std::to_string(stageData.life_num)},
                     {"life_max_num", std::to_string(stageData.life_max_num)},
                     {"stage_bg_type", stageData.stage_bg_type},
                     {"stage_bgm_type", stageData.stage_bgm_type},
                     {"camera_distance", stageData.camera_distance},
                     {"thumbnail_id_data", stageData.thumbnail_id_data},
                     {"thumbnail_pos_data", stageData.thumbnail_pos_data},
                     {"stage_version", std::to_string(stageData.stage_version)},
                     {"kind", std::to_string(stageData.kind)}};
  const auto failure = [](const Http::Error& error) {
    TojiruPopupScript::create(failedRequest::textOf(error, "【通信エラー】\n保存できませんでした(´・ω・｀)"));
  };
  // A request that went through can still carry a refusal: "many" means that the player has no
  // room for another stage. Any other unknown text is shown as a failed save, with an empty error
  // because the transport reported none.
  const auto success = [failure](const std::string& res) {
    if (res == "success")
      TojiruPopupScript::create("保存しました(｀・ω・´)b");
    else if (res == "many")
      TojiruPopupScript::create("これ以上ステージを作ることができません(´・ω・｀)");
    else
      failure({});
  };
  post("Stage/SaveStageData_v2.php", "stageSave", form, success, failure);
}

void FieldCustomMainScript::RequestLoadStageData(const std::string& stage_id) {
  // A stage that was deleted after it was listed never arrives, so there is a way back too.
  const auto failure = [this, stage_id](const Http::Error& error) {
    const std::string message = "【通信エラー】\nステージを取得できませんでした(´・ω・｀)";
    const auto leave = [this] { EndPlay(false); };
    // A refusal gets no retry action and no label for one, just the way out. Other failures may be
    // repeated, which calls this method again with the same id.
    if (error.isRefusal()) return failedRequest::offerRetry(error, message, {}, "", leave);
    failedRequest::ask(message, "再通信", [this, stage_id] { RequestLoadStageData(stage_id); }, "戻る", leave);
  };
  const auto success = [this, failure](const std::string& res) {
    auto record = firstRecordOf(res);
    // A reply without a readable stage takes the same way as a failed request, so the player is
    // not left on an empty scene.
    record ? loadStageData(std::move(*record)) : failure({});
  };
  post("Stage/LoadStageData_v2.php", "stageLoad", {{"stage_id", stage_id}}, success, failure);
}

/// This scene only reads; the next one spawns the objects.
void FieldCustomMainScript::loadStageData(StageData record) {
  // The new id goes in before the record is read, so both the detail's StageID and its stored
  // record carry it, and a later save is sent under the new id instead of the source's.
  if (IsCopyCreateStage) record.stage_id = CommonFunc::GenerateRandomPasswordStr(stageIdLength);
  const auto broken = stageRecord::read(record, detail());
  // One broken section is enough to stop here; the scene is reloaded only with a detail that was
  // read in full.
  if (!broken) return reloadScene(mode());
  showFailure("ステージが構築できませんでした。\nステージデータが壊れてるかも？(´・ω・｀)\n原因：" + *broken);
}

// The caller's step follows each way out: at once on "success", after the popup on "none", and as
// the leave step after a refusal.
void FieldCustomMainScript::saveScore(const std::function<void()>& then) {
  const Form form = {{"stage_id", detail().StageID},
                     {"clear_time", std::to_string(TimeNum)},
                     {"hp", std::to_string(hpScore)},
                     {"max_hp", std::to_string(maxHpScore)},
                     {"coin", std::to_string(CoinNum)},
                     {"max_coin", std::to_string(CoinMaxNum)},
                     {"score_season", std::to_string(CommonStatus::custom_stage_score_season)}};
  const auto withdrawn = [then] {
    TojiruPopupScript::create("遊んでる途中でステージ製作者が未投稿状態に変えため、スコアが登録できません(´・ω・｀)",
                              then);
  };
  // Designated initializers must keep the order in which RepeatedCall declares its fields. The
  // call is a temporary, which is fine because send() copies what its callbacks need.
  RepeatedCall{.endpoint = "SaveStageScore.php",
               .accessCode = "stageScore",
               .form = form,
               .answers = {{"success", then}, {"none", withdrawn}},
               .leave = then}
      .send();
}

// Publishes the stage, then opens its comment thread, then shows the popup whose closing ends the
// play. The thread waits for "success", so a stage refused with "many", the day's limit, gets
// none.
void FieldCustomMainScript::requestToukou() {
  const auto leave = [this] { EndPlay(false); };
  const auto published = [this, leave] {
    toukouAfterSend(detail(), [leave] { TojiruPopupScript::create("投稿しました( ´∀｀)", leave); });
  };
  const auto refused = [leave] { TojiruPopupScript::create("今日はこれ以上投稿できません(´・ω・｀)", leave); };
  RepeatedCall{.endpoint = "ToukouStageData.php",
               .accessCode = "stagePublish",
               .form = {{"stage_id", detail().StageID}},
               .answers = {{"success", published}, {"many", refused}},
               .leave = leave}
      .send();
}

// The new rating is set at once and the old one kept in `before`. Going from Good to Bad sets Bad
// right away; an error, or a reply other than "inserted" and "updated", puts Good back.
void FieldCustomMainScript::SendGoodBad(bool isGood, std::function<void()> onRated) {
  const GoodBad rating = isGood ? GoodBad::Good : GoodBad::Bad, before = std::exchange(_GoodBad, rating);
  // The same rating again sends nothing, and onRated doesn't run either.
  if (before == rating) return;
  // The id comes from the record that was loaded, not from the detail's editable StageID.
  const Form form = {{"stage_id", detail().StageData->stage_id},
                     {"stage_version", std::to_string(CommonStatus::custom_stage_version)},
                     {"goodbad", isGood ? "g" : "b"}};
  // _GoodBad is static, so the old value can be put back without capturing the stage.
  const auto failure = [before](const Http::Error& error) {
    _GoodBad = before;
    TojiruPopupScript::create(failedRequest::textOf(error, "通信に失敗しました(´・ω・｀)"));
  };
  const auto success = [failure, onRated = std::move(onRated)](const std::string& res) {
    if (res != "inserted" && res != "updated") return failure({});
    onRated();
    TojiruPopupScript::create("評価しました（ ・∀・）");
  };
  post("Stage/UpdateStageHyouka.php", "stageRate", form, success, failure);
}
