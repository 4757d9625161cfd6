#include "community/boards/FreeKeijibanSureCreatePopupScript.h"

#include "community/boards/Boards.h"
#include "community/boards/FreeKeijibanSureListScript.h"
#include "core/CommonFunc.h"
#include "core/status/Counters.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

static const DefineTemplate popup("FreeKeijiban/FreeKeijibanSureCreatePopup", [](GameObject& root) {
  using Script = FreeKeijibanSureCreatePopupScript;
  const auto script = root.add<Script>();
  const auto form = boards::postForm(root, "スレを立てる", "作成", true);
  script->title = form.title;
  script->naiyou = form.naiyou;
  form.send->listen(script.get(), &Script::sakuseiPush);
  form.close->listen(script.get(), &Script::pushCloseButton);
});

void FreeKeijibanSureCreatePopupScript::started() {
  title->setText(hozonTitle);
  naiyou->setText(hozonNaiyou);
}

void FreeKeijibanSureCreatePopupScript::sakuseiPush() {
  if (!CommonFunc::singleTouchCheck()) return;
  const std::string titleData = CommonFunc::clearWordForName(title->text());
  const std::string naiyouData = boards::filteredText(naiyou->text());
  if (!boards::checkTitle(titleData) || !boards::checkText(naiyouData)) return;
  AudioScript::startSE_Submit1();
  YesNoPopupScript::create("スレを立てます。よろしいですか？", [self = Ref(this), titleData, naiyouData] {
    if (self) self->createSureRecord(titleData, naiyouData);
  });
}

void FreeKeijibanSureCreatePopupScript::createSureRecord(const std::string& titleData, const std::string& naiyouData) {
  constexpr int idLength = 10;
  ServiceCall{.path = "FreeKeijiban/SureCreate_v3.php",
              .accessCode = "sureCreate",
              .form = {{"admin_flg", "0"},
                       {"sure_id", CommonFunc::GenerateRandomStr(idLength)},
                       {"resu_no", "1"},
                       {"kakikomi_num", "1"},
                       {"title", titleData},
                       {"naiyou", naiyouData},
                       boards::kindField()},
              .newId = "sure_id",
              .message = "スレ立てに失敗しました",
              .brokenReplyMessage = "スレの作成に失敗しました(´・ω・｀)",
              .onFailure = ServiceCall::OnFailure::Report}
      .send([self = Ref(this)](const std::string& reply) -> ServiceCall::Action {
        if (reply != "success") throw records::BrokenReply("no new thread: " + reply);
        return [self] {
          if (self) self->finish();
        };
      });
}

void FreeKeijibanSureCreatePopupScript::finish() {
  hozonTitle.clear();
  hozonNaiyou.clear();
  CommonStatus::addFreeKeijibanSureCnt();
  TojiruPopupScript::create("スレを立てました");
  object().destroy();
  if (fksls) fksls->updateList();
}

void FreeKeijibanSureCreatePopupScript::pushCloseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  hozonTitle = CommonFunc::clearWordForName(title->text());
  hozonNaiyou = boards::filteredText(naiyou->text());
  AudioScript::startSE_Modoru1();
  object().destroy();
}
