#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "engine/device/Settings.h"
#include "engine/ui/Links.h"
#include "menu/HubMenu.h"
#include "menu/OutsidePage.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/BackendRecord.h"
#include "online/CheckVersionScript.h"
#include "online/CommonRecords.h"
#include "online/DateFunc.h"
#include "online/FailedRequest.h"
#include "online/ServerCopy.h"
#include "online/ServiceCall.h"
#include "screens/transfer/BackupData.h"
#include "screens/transfer/PasswordShowPopupScript.h"
#include "screens/transfer/TransferRestore.h"

namespace {

constexpr const char* RegexURL = R"(http(s)?://([\w\-]+\.)+[\w\-]+(/[\w\- ./?%&=]*)?)";

/// The scene "Kisyuhen": makes a backup on the old device, and restores it on the new one.
class KisyuhenMainScript : public OrvithMonoBehaviour {
public:
  void pushDataHozon();
  void pushDataHukugen();
  void pushSakusyaHukkyuButton();

  void started() override {
    screens::afterSaveCheck(*this, [] {});
  }

private:
  void youFindBanList();
  void hozonExec();
  void openHukugenPopup();
  void hukugenPopupPushSubmit();

  Ref<InputField> passwordInputField;
};

/// A question's text is centred and would wrap in the middle of a list entry.
void alignAsList(const GameObject& question) {
  const auto text = screens::textOf(question, "YesNoPopupBG/YesNoPopupText");
  text->align = Align::Left;
  text->size *= 0.75f;
}

// Backup

void KisyuhenMainScript::pushDataHozon() {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto popup = YesNoPopupScript::create(
      "以下のデータがサーバに保存されます。保存しますか？\n"
      "　・キャラクターの所持データ、レベル、補正値、覚えた技\n"
      "　・装備の所持データ、補正値\n"
      "　・全てのアイテム\n"
      "　・イベントフラグ\n"
      "　・スレ力",
      [this] { youFindBanList(); });
  alignAsList(*popup);
}

void KisyuhenMainScript::youFindBanList() {
  // With the overlay, or a second backup could replace the password that the first one shows.
  const ServiceCall call{.path = "Common/Ban/YouFindBanList_v2.php",
                         .accessCode = "ownBan",
                         .message = "通信エラーが発生しました。\n電波の良いところで再度お試しください。"};
  call.read<BanData>([this](const auto& bans) {
    if (bans.empty()) return hozonExec();
    TojiruPopupScript::createHideTojiru(
        "アプリの使用が制限されています。これに該当する理由は主に不正課金や他ユーザーへの迷惑です。\n"
        "身に覚えがない場合は製作者に連絡ください");
  });
}

void setBackupData(BackendRecord& record, const std::string& password) {
  ServerCopy::setPlayer(record);
  const BackupData backup = BackupData::current();
  forEachField(backup, [&](std::string_view column, const auto& value) { record.set(std::string(column), value); });
  record.set("BackupDate", DateFunc::getTodayStr());
  record.set("RecoverDate", "");
  record.set("Password", password);
}

void KisyuhenMainScript::hozonExec() {
  const auto failed = [](const Http::Error& error) {
    CommonFunc::endLoad();
    TojiruPopupScript::create(failedRequest::textOf(error, "【通信エラー】\n電波の良いところで再実行してください"));
  };
  const auto save = [this, failed](const std::vector<BackendRecord>& found) {
    BackendRecord record = found.empty() ? BackendRecord("BackupData") : found[0];
    const std::string password = CommonFunc::GenerateRandomPasswordStr(16);
    setBackupData(record, password);
    const auto saved = [password] {
      CommonFunc::endLoad();
      PasswordShowPopupScript::Create(password);
    };
    record.save(*this, saved, failed);
  };
  CommonFunc::startLoad();
  BackendRecord::find(*this, {.table = "BackupData", .column = "PlayerID", .value = CommonStatus::getId(), .limit = 1},
                      save, failed);
}

// Restore

void KisyuhenMainScript::pushDataHukugen() {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto popup = YesNoPopupScript::create(
      "パスワードを入力してデータを復元します。\n※悪用防止のため以下のペナルティが発生します\n"
      "　・ムーンストーンが0個になります",
      [this] { openHukugenPopup(); });
  alignAsList(*popup);
}

bool hasFreshData() {
  const auto hasBonus = [](const auto& owned) { return owned->hosei > 0; };
  const auto& charas = CommonStatus::charaBox->charas;
  const auto& items = CommonStatus::itemBox->items;
  return charas.size() <= 4 && items.size() <= 2 && std::ranges::none_of(charas, hasBonus) &&
         std::ranges::none_of(items, hasBonus);
}

void KisyuhenMainScript::openHukugenPopup() {
  if (!hasFreshData()) {
    TojiruPopupScript::create(
        "復元操作はデータ初期化後のまっさらなデータで行ってください\n"
        "※チュートリアルを終えた直後のデータが必要です（チュートリアルの宝箱も拾わないでください）");
    return;
  }
  const auto window = screens::openPopup("Kisyuhen/HukugenPopup")->child("HukugenWindow");
  passwordInputField = window->child("InputField")->get<InputField>();
  screens::onTap(screens::buttonOf(*window, "HukugenPopupSubmitButton"), [this] { hukugenPopupPushSubmit(); });
}

void KisyuhenMainScript::hukugenPopupPushSubmit() {
  const std::string password = passwordInputField->text();
  if (password.empty())
    TojiruPopupScript::create("パスワードを入力してください");
  else
    YesNoPopupScript::create("復元を実行します。本当によろしいですか？",
                             [password] { TransferRestore::start(password); });
}

// Contact

void openLink(const std::string& address) {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto allows = [&](const std::string& prefix) { return address.starts_with(prefix); };
  if (std::ranges::any_of(CommonStatus::urlWhiteList, allows))
    YesNoPopupScript::create("以下のURLを開こうとしています。よろしいですか？\n" + address,
                             [address] { openOutsidePage(address); });
  else
    TojiruPopupScript::create("許可されていないURLなので開けませんでした");
}

void KisyuhenMainScript::pushSakusyaHukkyuButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto popup = screens::openPopup("Kisyuhen/OtoiawasesakiPopup");
  if (const auto link = popup->child("OtoiawaseWindow/LinkText"))
    link->add<Links>()->add(RegexURL, palette::sky, openLink);
}

// The screen

Ref<look::Plate> closablePopup(GameObject& root, const std::string& name, look::Area area, const std::string& title) {
  const auto window = look::popup(root, name, area, title);
  screens::onTap(look::closeButton(window), [&root] { root.destroy(); });
  return window;
}

const DefineTemplate hukugenPopup("Kisyuhen/HukugenPopup", [](GameObject& root) {
  const auto window = closablePopup(root, "HukugenWindow", {0, 120, 820, 560}, "データの復元");
  look::text(window, "Guide", {0, 140, 720, 100}, "前の端末でバックアップしたときの\nパスワードを入力してください。",
             look::Type::Body, Align::Center);
  look::input(window, "InputField", {0, 0, 700, 110}, "パスワード（16文字）", 32);
  look::button(window, "HukugenPopupSubmitButton", {0, -160, 420, 110}, "復元する", look::Skin::Primary);
});

const DefineTemplate contactPopup("Kisyuhen/OtoiawasesakiPopup", [](GameObject& root) {
  const std::string community = Settings::text("community.address");
  const bool hasPage = isOutsidePageSet(community);
  const auto window = closablePopup(root, "OtoiawaseWindow", {0, 0, 820, hasPage ? 620.f : 460.f}, "お問い合わせ先");
  const float middle = hasPage ? 0 : -40;
  look::text(window, "Guide", {0, middle + 100, 720, 220},
             "データをもどせないときは、\n名前と下のIDをそえて、サーバーの管理人" +
                 std::string(hasPage ? "か\nコミュニティに" : "に\n") +
                 "相談してください。\n"
                 "<color=yellow>パスワードは誰にも教えないでください。</color>");
  const auto plate = look::plate(window, "IdPlate", {0, middle - 80, 720, 100});
  look::text(plate, "IdText", {0, 0, 680, 60}, "あなたのID：" + CommonStatus::getKaniId(), look::Type::Heading,
             Align::Center);
  if (hasPage) look::text(window, "LinkText", {0, -200, 720, 90}, community + "/", look::Type::Body, Align::Center);
});

const DefineScene scene("Kisyuhen", [] {
  const auto screen = screens::subMenu("機種変更", "night", "Sonota");
  const auto script = screen.canvas->add<KisyuhenMainScript>().get();
  screen.canvas->add<CheckVersionScript>()->appVerCheck = true;
  const auto [top, bottom] = look::strips(screen.body, {0, 270});
  HubMenu menu(top, {"AA/ギコ", "引っ越しならまかせろゴルァ！", ELE_PLANT}, HubMenu::heightOf(3));
  menu.add("DataHozonButton", {"Icon/lock", "バックアップ", "前の端末で：パスワードを発行する"})
      ->listen(script, &KisyuhenMainScript::pushDataHozon);
  menu.add("DataHukugenButton", {"Icon/unlock", "データの復元", "新しい端末で：パスワードを入力する"})
      ->listen(script, &KisyuhenMainScript::pushDataHukugen);
  menu.add("SakusyaHukkyuButton", {"Icon/question", "お問い合わせ", "うまくいかないときは"})
      ->listen(script, &KisyuhenMainScript::pushSakusyaHukkyuButton);
  const auto notes = look::window(bottom, "Notes", {0, -15, 860, 240}, "ご注意");
  look::text(notes, "NotesText", {0, -15, 780, 150},
             "・どちらの端末も、同じサーバーにつないでください\n"
             "・復元すると、前の端末では遊べなくなります\n"
             "・ムーンストーンは引き継がれません",
             look::Type::Small);
});

}  // namespace
