/*
 * Carries chat lines through the room and shows them in a panel that slides in from the top. A
 * line goes out by logSend(), comes back to the sender as to the others through
 * InRoomChat::called(), is checked there and stored, and raises a flag that the next frame() turns
 * into new text. Battle results take the same way as system lines. The slide itself moves only
 * animGroup; late() derives from its position where the frame, the panel and the field's controls
 * belong, so it has to run while the group moves.
 */
#include "versus/live/FieldPhotonMessageLogScript.h"

#include "core/CommonFunc.h"
#include "core/behaviours/MoveScripts.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Player.h"
#include "engine/Strings.h"
#include "engine/draw/Canvas.h"
#include "engine/net/RoomMessages.h"
#include "online/RequestBase.h"
#include "versus/live/AvatarLabels.h"
#include "versus/live/FieldPhotonManager.h"

namespace {

constexpr size_t logLines = 9;
constexpr float smallestLetters = 22;
constexpr int longestInput = 49;
// The group travels 260 while the panel needs 510, so late() scales the one to the other.
constexpr float closedY = 260, panelHeight = 510;
constexpr std::string_view slidingControls[] = {"Hearts", "BoukenSubMenu", "SoubiShortcut", "CrisBoad", "PlayHud"};
// These endings serve both for sending a result and for recognising it in checkedLine(), so
// devices with different wording would not accept each other's results.
constexpr const char* won = "は勝利した(｀・ω・´)";
constexpr const char* lost = "は敗北した(´・ω・｀)";
constexpr const char* gaveUp = "はギブアップした(´・ω・｀)";
constexpr const char* timedOut = "はタイムアウトした(´・ω・｀)";

const DefineTemplate chatCanvas("FieldPhoton/FieldChatCanvas", [](GameObject& root) {
  root.add<Canvas>()->order = -1;
  GameObject::make("FieldChatBoad", root);
});

void buildPanel(GameObject& frame, FieldPhotonMessageLogScript& chat) {
  // The top lies at 10 - 510 = -500 and the panel is 500 high, so it ends exactly at the upper
  // edge of the frame. Moved down by 510, it stands 10 below that edge.
  const auto panel = look::anchored(frame, "Panel", 10, 10 - panelHeight, 10, Anchor::loose);
  look::asPlate(panel, {880, panelHeight - 10}, look::Skin::Window);
  panel->add<TouchTarget>();
  chat.logText = look::text(panel, "LogText", {0, 55, 820, 340}, "", look::Type::Small);
  chat.logText->color = palette::paper;
  chat.logText->rise = Rise::Bottom;
  chat.logInputField =
      look::input(panel, "LogInputField", {-100, -174, 630, 96}, "つぶやく（49文字まで）", longestInput);
  chat.logSendButton = look::button(panel, "LogSendButton", {325, -174, 180, 96}, "送信", look::Skin::Primary);
  chat.logSendButton->listen(&chat, &FieldPhotonMessageLogScript::pushLogSendButton);
}

const DefineTemplate window("FieldPhoton/FieldPhotonMessageLog", [](GameObject& root) {
  root.add<NetworkObject>()->sceneId = FieldPhotonMessageLogScript::sceneId;
  const auto lines = root.add<InRoomChat>();
  const auto chat = root.add<FieldPhotonMessageLogScript>();
  chat->inRoomChat = lines;
  chat->animGroup = look::group(root, "AnimGroup", {0, closedY, 0, 0});
  // The offset cancels the group's closedY, so the closed frame covers the screen and its buttons
  // stand in their places.
  const auto frame = look::group(chat->animGroup, "Frame", {0, -closedY, canvas::size().x, canvas::size().y});
  buildPanel(*frame, *chat);

  const auto buttons = look::anchored(frame, "Buttons", Anchor::loose, 20, 20, Anchor::loose);
  buttons->setSize({100, 100});
  const auto log = look::iconButton(buttons, "LogButton", {}, "speech", look::Skin::Quiet);
  log->listen(chat.get(), &FieldPhotonMessageLogScript::pushLogButton);
  look::plate(log, "UnreadMark", {34, 34, 40, 40}, look::Skin::Badge)->object().setActive(false);
  chat->changeCharaButton = look::iconButton(buttons, "ChangeCharaButton", {0, -116}, "people", look::Skin::Quiet);
});

std::string systemLine(std::string_view message) { return fmt::format("<color=yellow>システム：{}</color>", message); }

/// A peer can send anything. His own words and the results of his own battles stay as they are; any other line gets
/// the name under which he entered the room put before it, and loses its tags.
std::string checkedLine(const std::string& line, const rooms::PlayerInfo& sender) {
  constexpr int longest = 120;
  const auto plain = [](const std::string& words) { return CommonFunc::clearWordForName(text::first(words, longest)); };
  const auto property = sender.properties.find("userName");
  const std::string name =
      property != sender.properties.end() && text::isUtf8(property->second) ? property->second : "";
  // Compared as a whole with the sender's own name, so a result that names someone else falls
  // through to the signed form below. The line is then built anew, with only the name cleaned.
  for (const char* result : {won, lost, gaveUp, timedOut})
    if (line == systemLine(name + result)) return systemLine(plain(name) + result);
  const std::string signature = name + "：";
  // From the sender "Aki", "Aki：hi" keeps its form, and "hi" becomes "Aki：hi". The signature
  // counts towards the 120 characters.
  return plain(line.starts_with(signature) ? line : signature + line);
}

void battleMessage(const char* result) {
  // Uses the same name source as the "userName" property at entry, and the receivers' check relies
  // on the two being equal.
  if (!CommonStatus::kansenFlg) FieldPhotonMessageLogScript::createSystemLog(CommonStatus::getPlayerName() + result);
}

}  // namespace

void InRoomChat::called(const std::string& name, ValueList& arguments, const rooms::PlayerInfo& sender) {
  if (name != "Chat") return;
  std::string line;
  arguments.read(line);
  // Dropped before it is stored, because the cutting, cleaning and layout that follow work on
  // text.
  if (!text::isUtf8(line)) return;
  messages.push_back(checkedLine(line, sender));
  onLine.fire();
}

Ref<FieldPhotonMessageLogScript> FieldPhotonMessageLogScript::getFieldPhotonMessageLogScript() {
  const auto window = World::find("FieldPhotonMessageLog");
  return window ? window->get<FieldPhotonMessageLogScript>() : nullptr;
}

// Needs the parts that the template sets and names: inRoomChat, animGroup and the path down to
// UnreadMark.
void FieldPhotonMessageLogScript::created() {
  fpm = FieldPhotonManager::find();
  frame_ = animGroup->child("Frame");
  unreadMark_ = frame_->child("Buttons/LogButton/UnreadMark");
  inRoomChat->onLine.listen(this, [this] { hasNewLine_ = true; });
}

void FieldPhotonMessageLogScript::frame() {
  if (std::exchange(hasNewLine_, false)) showLog();  // once, however many have come
  // Counted in frames. After a line sets the counter to 0, 201 frames raise it to 201, and the
  // next one allows sending again.
  if (logSendButtonPushTimeCnt > logSendButtonPushTime)
    logSendButtonPushable = true;
  else
    logSendButtonPushTimeCnt++;
  // A line that is written before the room is entered, or after it is lost, reaches nobody.
  logSendButton->interactable = logSendButtonPushable && fpm && fpm->fpps;
  changeCharaButton->object().setActive(CommonStatus::fieldCharaChangable && !CommonStatus::onlineFlg &&
                                        !CommonStatus::battleFlg);

  // Over a battle it shows only while there is someone to talk to.
  const bool isOverBattle = bool(CommonStatus::battleBox);
  // The canvas normally lies at -1; the battle needs it raised to 1 for the chat to be seen.
  object().getUpwards<Canvas>()->order = isOverBattle ? 1 : -1;
  frame_->setActive(!isOverBattle || FieldPhotonManager::hasCompany());

  // Beside the field's menu button, below a stage's own buttons, or else in the corner.
  const auto place = frame_->child("Buttons")->get<Anchor>();
  const auto menu = World::find("BoukenSubMenu");
  place->right = menu ? 240 : 20;
  place->top = World::find("PlayingBoad") ? 370 : 20;
  // The back key closes the panel before it opens the field's menu. The panel also changes in battles, which hide that.
  if (menu) menu->getBelow<Button>()->takesBackKey = !logViewFlg;
}

void FieldPhotonMessageLogScript::late() {
  // The panel is higher than the group's way, so the frame goes the rest.
  const float shown = panelHeight * std::clamp(1 - animGroup->position().y / closedY, 0.0f, 1.0f);
  frame_->setSize(canvas::size());
  // Halfway, at a group position of 130, shown is 255 and the frame gets -385; together with the
  // group's 130 that is 255 downwards, just as much as the controls below are moved.
  frame_->setPosition({0, -animGroup->position().y - shown});
  frame_->child("Panel")->setActive(shown > 0);
  for (const Control& control : controls_) {
    if (!control.anchor) continue;
    control.anchor->top = control.top + shown;
    control.anchor->arrange();
  }
}

void FieldPhotonMessageLogScript::showLog() {
  auto& lines = inRoomChat->messages;
  // Older lines are dropped for good here, while the shortening below touches only the copy.
  if (lines.size() > logLines) lines.erase(lines.begin(), lines.end() - logLines);
  // The text shrinks to fit, so long lines leave room for fewer.
  std::vector<std::string> shown = lines;
  // Measured at the smallest size the text may shrink to: what is too high even so can't fit. The
  // oldest lines go first, and the last one stays however long it is.
  TextStyle smallest = *logText;
  smallest.size = smallestLetters;
  const Vec2 area = logText->object().size();
  const auto fits = [&] { return TextLayout(text::join(shown, "\n"), smallest, {area.x, 0}).height() <= area.y; };
  while (shown.size() > 1 && !fits()) shown.erase(shown.begin());
  logText->text = text::join(shown, "\n");
  unreadMark_->setActive(!logViewFlg);
}

// The panel

void FieldPhotonMessageLogScript::pushLogButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // A press during a slide is ignored, since a second move would start from an end the group has
  // not reached. A finished move is removed before the next is added.
  if (const auto last = animGroup->get<MoveStartScript>()) {
    if (!last->endFlg) return;
    last->remove();
  }
  logViewFlg = !logViewFlg;
  frame_->child("Buttons/LogButton")->get<Button>()->takesBackKey = logViewFlg;
  const auto move = animGroup->add<MoveStartScript>();
  move->startY = logViewFlg ? closedY : 0;
  move->endY = logViewFlg ? 0 : closedY;
  move->down = logViewFlg;
  move->up = !logViewFlg;
  move->spdY = 20;
  unreadMark_->setActive(false);
  // Searched at each press, as controls may have been made since the last one.
  collectControls();
}

/// They stay on the field's board, where popups cover them and a battle hides them. Some are made after the chat.
void FieldPhotonMessageLogScript::collectControls() {
  for (const auto& part : avatarLabels::board()->parent()->descendants())
    if (std::ranges::count(slidingControls, part->name())) slideWithPanel(*part);
}

void FieldPhotonMessageLogScript::slideWithPanel(const GameObject& control) {
  // Controls that were destroyed in the meantime leave empty anchors, which are cleared out first.
  std::erase_if(controls_, [](const Control& known) { return !known.anchor; });
  const auto anchor = control.get<Anchor>();
  // A known control is not taken again: with the panel open its top already includes the shift,
  // and storing that as the closed value would push it down twice. One without a top anchor can't
  // be moved this way.
  if (anchor && anchor->top != Anchor::loose && !std::ranges::count(controls_, anchor, &Control::anchor))
    controls_.push_back({anchor, anchor->top});
}

// Sending

void FieldPhotonMessageLogScript::pushLogSendButton() {
  const int length = text::length(logInputField->text());
  if (!CommonFunc::singleTouchCheck() || !logSendButtonPushable || length < 1 || length > longestInput) return;
  const std::string words = CommonFunc::clearWordForChat(logInputField->text());
  // The room gets the signed line, in the form that checkedLine() accepts unchanged; the speech
  // bubble and the stored log get the bare words.
  logSend(CommonStatus::getPlayerName() + "：" + words, words);
  logInputField->setText("");
}

void FieldPhotonMessageLogScript::logSend(const std::string& message, const std::optional<std::string>& hikidashiText) {
  inRoomChat->send(message);
  // System lines come without bubble text, so no avatar speaks them.
  if (hikidashiText && fpm && fpm->fpps) {
    fpm->fpps->createHukidashi(*hikidashiText);
    FieldPhotonManager::sendablePlayerInfo = true;
  }
  // A system line is sent even during the wait and starts it anew, so the player can't write
  // directly after a battle result. The button is switched off at once and not only at the next
  // frame().
  logSendButton->interactable = logSendButtonPushable = false;
  logSendButtonPushTimeCnt = 0;

  const auto request = CommonFunc::createRequest("Field/ChatLog/InsertFieldChatLog.php", "chatLog");
  request->setData("field_name", CommonStatus::getNowScene());
  request->setData("message", hikidashiText.value_or(message));
  request->setData("type", "1");
  request->setData("memo", "フィールドのつぶやき");
  request->post();
}

void FieldPhotonMessageLogScript::createSystemLog(const std::string& mes) {
  // Without a chat window, as in an offline field, the line is dropped and also not stored.
  if (const auto chat = getFieldPhotonMessageLogScript())
    guarded(*chat, "createSystemLog", [&] { chat->logSend(systemLine(mes), std::nullopt); });
}

void FieldPhotonMessageLogScript::battleWinMessage() { battleMessage(won); }
void FieldPhotonMessageLogScript::battleLoseMessage() { battleMessage(lost); }
void FieldPhotonMessageLogScript::battleGiveupMessage() { battleMessage(gaveUp); }
void FieldPhotonMessageLogScript::battleTimeoutMessage() { battleMessage(timedOut); }
