/*
 * Defines the boards in one table and gives their screens shared lookups, text checks and widgets.
 * `Menu::keijibanKind` is the state behind it: it decides the current board, the field sent with
 * requests and whether a text is filtered. The widget functions build windows, buttons and the
 * form for writing a post, and leave it to the caller to connect the form's send and close
 * buttons.
 */
#include "community/boards/Boards.h"

#include "community/boards/KeijibanMenuMainScript.h"
#include "core/CommonFunc.h"
#include "engine/Strings.h"
#include "engine/draw/Canvas.h"
#include "menu/TojiruPopupScript.h"

namespace boards {
namespace {

using Menu = KeijibanMenuMainScript;

// The order of the rows is the order in which the board buttons are created.
constexpr Board table[] = {
    {Menu::KEIJIBAN_KIND_FREE, "自由板", "自由に書き込んでね。ゲームと関係ない話題でもいいよ(´・ω・`)", "speech"},
    {Menu::KEIJIBAN_KIND_KOURYAKU, "攻略板", "タビロンのゲーム攻略用です。情報を共有しましょう（ ・∀・）", "map"},
    {Menu::KEIJIBAN_KIND_TAISEN, "対戦板", "交流部屋の待ち合わせや対戦募集などに( ´∀｀)", "sword"},
    {Menu::KEIJIBAN_KIND_SOUSAKU, "創作板", "物語スレなどの創作系はここに書き込んでネ(*ﾟーﾟ)", "pencil"},
    {Menu::KEIJIBAN_KIND_GEMUBARA, "ゲームバランス審議板", "製作者に承認された決議は、次のアプデで反映されます",
     "flag"},
    {Menu::KEIJIBAN_KIND_TEIAN, "要望・提案板", "ｺﾝﾅﾉｱｯﾀﾗｲｲﾅ('A`)　ｺﾝﾅﾉﾊﾄﾞｳ!?(ﾟ∀ﾟ)", "mail"},
    {Menu::KEIJIBAN_KIND_TEST, "テスト板", "おためしで書き込みましょう", "question"},
};

// Returns false after showing the complaint, so the caller has to stop there. A text of spaces
// alone passes.
bool check(const std::string& text, const char* complaint) {
  if (text.empty()) TojiruPopupScript::create(complaint);
  return !text.empty();
}

}  // namespace

std::span<const Board> all() { return table; }

const Board& current() {
  // Used when no row has the current kind. It is static because the function returns a reference
  // to it.
  static constexpr Board unknown{-1, "???板", "", "question"};
  const auto found = std::ranges::find(table, Menu::keijibanKind, &Board::kind);
  return found == std::end(table) ? unknown : *found;
}

engine::Form::value_type kindField() { return {"keijiban_kind", std::to_string(Menu::keijibanKind)}; }

std::string filteredText(const std::string& typed) {
  return Menu::keijibanKind == Menu::KEIJIBAN_KIND_SOUSAKU ? typed : CommonFunc::clearWordForKeijiban(typed);
}

bool checkTitle(const std::string& title) { return check(title, "タイトルを入れてね"); }
bool checkText(const std::string& text) { return check(text, "内容を入れてね"); }

// The comparison is exact, and an administrator may use the name.
bool isImpostor(const std::string& playerName, bool isAdmin) { return !isAdmin && playerName == "ORVITH"; }

std::string maskedId(const std::string& playerId) { return text::first(playerId, 5) + "XXXXXX"; }

void logSkippedRecord(const std::exception& error) {
  log::warning("{}\nレコードの取得に1件失敗しました", error.what());
}

void addBoardButtons(look::Parent parent, std::function<void(int kind)> pushed) {
  constexpr float gap = 10;
  const float width = parent.object->size().x;
  const auto area = look::group(parent, "BoardButtons", {0, 0, width, boardButtonsHeight});
  const auto grid = area->add<Grid>();
  grid->columns = 2;
  grid->spacing = {gap, gap};
  // Six boards remain without the test board, which makes three rows with two gaps: (356 - 20) / 3
  // = 112 high. Another board would need a fourth row and a new `boardButtonsHeight`.
  grid->cell = {(width - gap) / 2, (boardButtonsHeight - 2 * gap) / 3};
  for (const Board& board : table)
    if (board.kind != Menu::KEIJIBAN_KIND_TEST)
      look::button(area, fmt::format("Board{}Button", board.kind), {0, 0, grid->cell.x, grid->cell.y}, board.title,
                   look::Skin::Primary, board.icon)
          ->listen([pushed, kind = board.kind] { pushed(kind); });
  // Every button was created at the same position, so this must follow the loop.
  grid->arrange();
}

// The button must have been made with an icon, since the child "Icon" is used without a check.
void tintFavButton(Button& button, bool isOn) {
  using CommonFunc::getFloatColorFor255;
  button.get<Image>()->color = isOn ? getFloatColorFor255(255, 255, 80) : getFloatColorFor255(120, 120, 120);
  button.object().child("Icon")->get<Image>()->sprite = sprites::get(isOn ? "Icon/star" : "Icon/star-empty");
}

Ref<GameObject> tallPopup(GameObject& root, const std::string& name, const std::string& title) {
  // Rounded down to a multiple of 20. On a canvas 1334 high, a window with a title gets 1220 and
  // one without gets 1300.
  const float height = std::floor((canvas::size().y - (title.empty() ? 30 : 100)) / 20) * 20;
  const auto window = look::popup(root, name, {0, title.empty() ? 0.0f : -20.0f, 890, height}, title);
  return look::anchored(window, "Inside", 28, title.empty() ? 28 : 56, 28, 26);
}

Ref<GameObject> tallWindow(look::Parent body) {
  const auto window = look::anchored(body, "BoardWindow", -15, -6, -15, -10);
  look::asPlate(window, window->size(), look::Skin::Window);
  return look::anchored(window, "Inside", 28, 28, 28, 26);
}

Ref<Image> adminBadge(GameObject& row) {
  // Placed from the row's present width, so the row needs its final size first: a row of 800 puts
  // the centre at 330.
  const auto badge = look::plate(row, "Kengen", {row.size().x / 2 - 70, 0, 96, 48}, look::Skin::Badge);
  look::text(badge, "Text", {0, 0, 80, 40}, "運営", look::Type::Small, Align::Center)->color = palette::white;
  return badge;
}

PostForm postForm(GameObject& root, const std::string& heading, const std::string& sendWords, bool hasTitle) {
  PostForm form;
  // High on the screen, above a phone's keyboard.
  form.window = look::popup(root, "PostWindow", {0, 240, 860, hasTitle ? 940.0f : 820.0f}, heading);
  if (hasTitle) form.title = look::input(form.window, "TitleInput", {0, 340, 780, 100}, "タイトル", longestTitle);
  // Without a title the window is 120 lower in height, 60 at each end, so everything below the
  // title moves up by 60. The text field then stays 80 from the top edge, where the title would
  // be, and the send button's centre stays 100 from the bottom edge.
  const float y = hasTitle ? 10 : 70;
  form.naiyou = look::input(form.window, "NaiyouInput", {0, y, 780, 520}, "内容", longestText, InputField::Kind::Lines);
  // Text art must line up here as it will in the thread.
  form.naiyou->label->font = Font::Art;
  form.naiyou->label->size = look::style(look::Type::Art, form.naiyou).size;
  const auto counter =
      look::text(form.window, "CountText", {240, y - 284, 300, 40}, "", look::Type::Small, Align::Right);
  const auto count = [counter](const std::string& typed) {
    counter->text = fmt::format("{} / {}", text::length(typed), longestText);
  };
  form.naiyou->onChanged.listen(counter, count);
  // Shows "0 / 1000" at once; the listener runs only when the text changes.
  count("");
  // With no title field the button stands to the right instead of in the middle.
  form.send = look::button(form.window, "SakuseiButton", {hasTitle ? 0.0f : 180.0f, y - 380, 420, 110}, sendWords,
                           look::Skin::Primary, "pencil");
  form.close = look::closeButton(form.window);
  return form;
}

}  // namespace boards
