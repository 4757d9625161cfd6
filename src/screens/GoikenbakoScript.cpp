/*
 * Builds the scene "Goikenbako" and sends the text that the player typed there. The send button
 * refuses when the day's number is used up or the field is empty, and otherwise asks for a yes,
 * which leads to createSureRecord(). Only a successful save raises the count and goes on to
 * "Sonota".
 */
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Counters.h"
#include "engine/Strings.h"
#include "menu/HubMenu.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/Codes.h"
#include "online/BackendRecord.h"
#include "online/FailedRequest.h"
#include "online/ServerCopy.h"

namespace {

constexpr int mostADay = 6, longestText = 300;

/// The scene "Goikenbako": sends a free text to whoever runs the service.
class GoikenbakoScript : public OrvithMonoBehaviour {
public:
  Ref<InputField> inputField;

  void pushSendButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    // Copied before the question is asked, so the text that was checked here is the one that
    // createSureRecord() sends.
    naiyouData = inputField->text();
    // Counts from 0 to 5 pass and 6 is refused.
    if (CommonStatus::getGoikenbakoCnt() >= mostADay)
      TojiruPopupScript::create("今日はいっぱい送ったから、また明日に送ってね( ´∀｀)");
    else if (naiyouData.empty())
      TojiruPopupScript::create("何か書いてから送ってね( ´∀｀)");
    else
      YesNoPopupScript::create("制作者へ送ります。よろしいですか？(・ω・)", [this] { createSureRecord(); });
  }

private:
  void createSureRecord() {
    BackendRecord record("Goikenbako");
    ServerCopy::setPlayer(record);
    record.set("Naiyou", naiyouData);
    const auto thank = [] {
      // Counted only here, so a failed try uses up none of the day's six.
      CommonStatus::addGoikenbakoCnt();
      TojiruPopupScript::create("送りました！！(*´Д`*)", goSonota);
    };
    // The text stays for another try.
    const auto apologize = [](const Http::Error& error) {
      log::warning("feedback: {}", error.text);
      TojiruPopupScript::create(
          failedRequest::textOf(error, "送れませんでした(´・ω・｀)\n電波の良いところで、もう一度送ってね"));
    };
    record.save(*this, thank, apologize);
  }
  static void goSonota() { SceneChanger::goScene("Sonota"); }

  std::string naiyouData;
};

const DefineScene scene("Goikenbako", [] {
  const auto screen = screens::subMenu("ご意見箱", "night", "Sonota");
  const auto script = screen.canvas->add<GoikenbakoScript>();
  const auto [top, middle, bottom] = look::strips(screen.body, {0, 580, 120});
  HubMenu::addHost(top, {"AA/しぃ", "感想でも要望でも、なんでも聞かせてね", ELE_PLANT});
  const auto window = look::window(middle, "Letter", {0, -15, 860, 550}, "制作者へ");
  script->inputField =
      look::input(window, "InputField", {0, 10, 780, 400}, "ここに書いてね", longestText, InputField::Kind::Lines);
  look::text(window, "LimitText", {-190, -220, 400, 40}, fmt::format("1日に{}通まで送れます", mostADay),
             look::Type::Small);
  const auto length = look::text(window, "LengthText", {240, -220, 300, 40}, "", look::Type::Small, Align::Right);
  // The handler outlives this builder, so it holds its own copy of the reference to the label. A
  // length of 12 is shown as "12 / 300".
  const auto showLength = [length](const std::string& typed) {
    length->text = fmt::format("{} / {}", text::length(typed), longestText);
  };
  // Called once by hand, or the label would stay blank until the first change of the text.
  showLength("");
  script->inputField->onChanged.listen(length, showLength);
  look::button(bottom, "SendButton", {0, 0, 460, 110}, "送る", look::Skin::Primary, "mail")
      ->listen(script.get(), &GoikenbakoScript::pushSendButton);
});

}  // namespace
