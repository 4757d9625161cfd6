#include "screens/party/MemberTourokuPopupScript.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBox.h"
#include "online/FailedRequest.h"
#include "online/ServiceCall.h"

namespace {

const DefineTemplate popup("MemberTouroku/MemberTourokuPopup", [](GameObject& root) {
  using Script = MemberTourokuPopupScript;
  const auto script = root.add<Script>();
  const auto window = look::popup(root, "MemberTourokuWindow", {0, 60, 820, 1000}, "メンバー登録");
  look::text(window, "NameLabel", {0, 400, 720, 50}, "メンバー名", look::Type::Heading);
  script->menberNameIF = look::input(window, "MemberNameInput", {0, 315, 740, 100}, "16文字まで", 16);
  look::text(window, "SetsumeiLabel", {0, 215, 720, 50}, "説明", look::Type::Heading);
  script->memberSetsumeiIF = look::input(window, "MemberSetsumeiInput", {0, 40, 740, 280},
                                         "作戦やこだわり（200文字まで）", 200, InputField::Kind::Lines);
  look::text(window, "KoukaiLabel", {-240, -190, 240, 50}, "公開範囲", look::Type::Heading);
  script->koukaiDropdown =
      look::dropdown(window, "KoukaiDropdown", {130, -190, 480, 100}, {"自分のみ公開", "友達まで公開", "全員に公開"});
  screens::backButton(window, "MemberTourokuTojiruButton", {-215, -390, 310, 110}, "とじる")
      ->listen(script.get(), &Script::pushTojiruButton);
  look::button(window, "MemberTourokuButton", {165, -390, 410, 110}, "登録する", look::Skin::Primary)
      ->listen(script.get(), &Script::pushTourokuButton);
});

}  // namespace

void MemberTourokuPopupScript::started() {
  menberNameIF->setText(memberName);
  memberSetsumeiIF->setText(memberSetsumei);
  koukaiDropdown->setValue(koukaiType);
}

void MemberTourokuPopupScript::pushTourokuButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  if (mss->GetCharaList().empty())
    TojiruPopupScript::create("メンバーが１体もいません（ ・∀・）");
  else if (menberNameIF->text().empty())
    TojiruPopupScript::create("メンバー名を入力してください（ ・∀・）");
  else
    YesNoPopupScript::create("公開範囲：" + koukaiDropdown->options().at(size_t(koukaiDropdown->value())) +
                                 "\n登録後の編集はできません（削除はできます）\n登録してよろしいですか？",
                             [this] { touroku(); });
}

void MemberTourokuPopupScript::touroku() {
  ServiceCall call{.path = "Member/CreateMemberData_v2.php",
                   .accessCode = "memberCreate",
                   .newId = "member_id",
                   .message = "通信に失敗しました(´・ω・｀)",
                   .giveUp = failedRequest::stay};
  CharaBox::partyString(mss->GetCharaList()).each([&](const char* key, const std::string& text) {
    call.form.emplace_back(key, text);
  });
  const std::string description = memberSetsumeiIF->text();
  call.form.insert(call.form.end(), {{"member_id", CommonFunc::GenerateRandomStr(10)},
                                     {"member_name", menberNameIF->text()},
                                     {"koukai_type", std::to_string(koukaiDropdown->value())},
                                     {"data_type", std::to_string(int(mss->dataType))},
                                     {"member_setsumei", description.empty() ? "説明なし" : description}});
  call.send([self = Ref(this)](const std::string& res) {
    return [self, res] {
      if (self) self->tourokuSuccess(res);
    };
  });
}

void MemberTourokuPopupScript::tourokuSuccess(const std::string& res) {
  if (res != "success") {
    TojiruPopupScript::create(res == "record_max" ? "登録数が上限を超えています(´・ω・｀)"
                                                  : "サーバーエラー\n登録に失敗しました(´・ω・｀)");
    return;
  }
  TojiruPopupScript::create("登録が完了しました！（ ・∀・）", [this] {
    memberName.clear();
    memberSetsumei.clear();
    koukaiType = 0;
    object().destroy();
    AudioScript::startSE_Select1();
  });
}

void MemberTourokuPopupScript::pushTojiruButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  memberName = menberNameIF->text();
  memberSetsumei = memberSetsumeiIF->text();
  koukaiType = koukaiDropdown->value();
  AudioScript::startSE_Modoru1();
  object().destroy();
}
