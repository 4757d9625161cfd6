#include "community/boards/FreeKeijibanResuCreatePopupScript.h"

#include "community/boards/Boards.h"
#include "community/boards/FreeKeijibanSureListScript.h"
#include "community/boards/FreeKeijibanSureViewPopupScript.h"
#include "community/boards/KeijibanMenuMainScript.h"
#include "core/CommonFunc.h"
#include "core/status/Counters.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

namespace {

const DefineTemplate popup("FreeKeijiban/FreeKeijibanResuCreatePopup", [](GameObject& root) {
  using Script = FreeKeijibanResuCreatePopupScript;
  const auto script = root.add<Script>();
  const auto form = boards::postForm(root, "レスを書く", "書き込む", false);
  script->naiyou = form.naiyou;
  script->sageToggle =
      look::check(form.window, "SageToggle", {-260, form.send->object().position().y, 260, 100}, "sage");
  form.send->listen(script.get(), &Script::sakuseiPush);
  form.close->listen(script.get(), &Script::pushCloseButton);
});

ServiceCall replyCall(const char* path, const char* accessCode, Form form) {
  return {.path = path,
          .accessCode = accessCode,
          .form = std::move(form),
          .message = "レスの書き込みに失敗しました",
          .onFailure = ServiceCall::OnFailure::Report};
}

void updateThreadList() {
  if (KeijibanMenuMainScript::keijibanKind == KeijibanMenuMainScript::KEIJIBAN_KIND_CUSTOM_STAGE) return;
  for (const auto& object : World::findAll("List"))
    if (const auto list = object->get<FreeKeijibanSureListScript>()) list->updateList();
}

}  // namespace

void FreeKeijibanResuCreatePopupScript::started() { naiyou->setText(hozonNaiyou); }

void FreeKeijibanResuCreatePopupScript::sakuseiPush() {
  if (!CommonFunc::singleTouchCheck()) return;
  naiyouData = boards::filteredText(naiyou->text());
  if (!boards::checkText(naiyouData)) return;
  AudioScript::startSE_Submit1();
  YesNoPopupScript::create("書き込みます。よろしいですか？", [self = Ref(this)] {
    if (self) self->selectKeijibanData();
  });
}

void FreeKeijibanResuCreatePopupScript::selectKeijibanData() {
  replyCall("FreeKeijiban/ResuCreateBeforeSelect_v3.php", "sureView",
            {{"sure_id", sureId}, {"limit", "1"}, boards::kindField()})
      .read<FreeKeijibanData>([self = Ref(this)](const std::vector<FreeKeijibanData>& head) {
        if (!self) return;
        hozonNaiyou.clear();
        if (head.empty())
          self->createSureRecord(0, self->fksvp->titleData);
        else
          self->createSureRecord(head.front().kakikomi_num, head.front().title);
      });
}

void FreeKeijibanResuCreatePopupScript::createSureRecord(int kakikomiNum, const std::string& titleData) {
  if (kakikomiNum > boards::fullThread) {
    TojiruPopupScript::create(boards::fullThreadMessage);
    return;
  }
  const int number = kakikomiNum + 1;
  replyCall("FreeKeijiban/ResuCreate_v2.php", "resuCreate",
            {{"admin_flg", "0"},
             {"sure_id", sureId},
             {"resu_no", std::to_string(number)},
             {"kakikomi_num", std::to_string(number)},
             {"title", titleData},
             {"naiyou", naiyouData},
             boards::kindField()})
      .post([self = Ref(this), number] {
        CommonStatus::addFreeKeijibanResuCnt();
        if (!self) return;
        self->updateKakikomiNumTo1noResu(number);
        self->object().destroy();
      });
}

/// The request and its retries outlive the popup.
void FreeKeijibanResuCreatePopupScript::updateKakikomiNumTo1noResu(int kakikomiNum) const {
  ServiceCall{.path = "FreeKeijiban/UpdateKakikomiNumTo1noResu_v3.php",
              .accessCode = "resuCount",
              .form = {{"sure_id", sureId},
                       {"kakikomi_num", std::to_string(kakikomiNum)},
                       {"limit", "1"},
                       boards::kindField(),
                       {"sage", sageToggle->isOn() ? "on" : "off"}},
              .message = "通信エラー"}
      .post([view = fksvp] {
        updateThreadList();
        if (view) view->updateSure();
      });
}

void FreeKeijibanResuCreatePopupScript::pushCloseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  hozonNaiyou = boards::filteredText(naiyou->text());
  object().destroy();
}
