/*
 * Checks the larger widgets: scroll views and recycling lists, text fields, toggles, sliders,
 * dropdowns, links in text and layouts. The widgets are built from parts on the board of HandTest
 * and driven by its fingers, keys and text events, while their callbacks write to the shared
 * notes. Places and sizes are worked out by hand from a board 900 wide and 1600 high with its
 * origin in the middle, so changing a part's size usually means changing the taps and expected
 * numbers too. Times rest on 30 frames a second.
 */
#include "Hand.h"
#include "engine/Strings.h"
#include "engine/device/Device.h"
#include "engine/draw/Utf16.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Links.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace {

class Widgets : public HandTest {
protected:
  /// 400 wide and 600 high in the middle of the board.
  Ref<ScrollView> scrollView(float contentHeight) {
    const auto view = part("view", {}, {400, 600})->add<ScrollView>();
    view->viewport = part("Viewport", {}, {400, 600}, view->object());
    // Keeps touches from rows that stick out of the viewport; without it a tap above the list
    // would still hit one.
    view->viewport->add<ClipsTouches>();
    view->content = part("Content", {}, {400, contentHeight}, view->viewport);
    frames(1);
    return view;
  }
  Ref<InputField> field(InputField::Kind kind = InputField::Kind::Line, int limit = 0) {
    // A limit of 0 means none. The end of writing is noted as "end:" and the text, so a test can
    // see whether it came before or after a click.
    const auto field = part("field", {}, {600, 100})->add<InputField>();
    field->label = part("label", {}, {600, 100}, field->object())->add<Text>();
    field->kind = kind;
    field->limit = limit;
    field->onEnd.listen(board, [this](const std::string& text) { note("end:" + text); });
    frames(1);
    return field;
  }
};

TEST_F(Widgets, ADragTakesOverFromAButtonInAList) {
  const auto view = scrollView(2000);
  // The content's top is at 1000 and lies at the view's top edge, 300. The row's middle is 100
  // below that, so on the board it is at y 200.
  button("row", {0, 900}, {400, 100}, view->content);
  tap({0, 200});
  EXPECT_EQ(taken(), "row");
  EXPECT_EQ(view->position(), 1);
  down({0, 200}), move({0, 204}), up({0, 204});
  EXPECT_EQ(taken(), "row") << "a finger is never quite still";

  down({0, 200});
  for (float y = 220; y <= 300; y += 20) move({0, y});
  // Twenty frames at rest before the lift, so that no speed is left to throw the list with.
  for (int i = 0; i < 20; i++) move({0, 300});
  const float dragged = view->offset();
  up({0, 300});
  EXPECT_EQ(taken(), "") << "it is no click";
  // The finger went 100 up. The tolerance leaves room for the stretch it has to move before the
  // drag begins.
  EXPECT_NEAR(dragged, 100, 21);
  frames(10);
  EXPECT_NEAR(view->offset(), dragged, 1) << "a finger that rests throws nothing";

  down({0, -200});
  // 100 a frame and then lifted while still moving, which throws the list.
  for (float y = -200; y <= 200; y += 100) move({0, y});
  up({0, 200});
  const float thrown = view->offset();
  frames(5);
  EXPECT_GT(view->offset(), thrown + 50) << "it glides on";
  // Covers the whole content, so a tap that wasn't used up by stopping the list would be noted.
  button("everywhere", {0, 0}, {400, 2000}, view->content);
  tap({0, 0});
  EXPECT_EQ(taken(), "") << "a tap only stops it";
  const float stopped = view->offset();
  frames(5);
  EXPECT_EQ(view->offset(), stopped);
  tap({0, 0});
  EXPECT_EQ(taken(), "everywhere");
  // The view ends at y 300, while the button under it reaches further.
  tap({0, 350});
  EXPECT_EQ(taken(), "") << "what is cut off can't be touched";
}

TEST_F(Widgets, AListComesBackFromBeyondItsEnds) {
  const auto view = scrollView(1000);
  // Position counts from 1 at the top to 0 at the end, offset from 0 downwards: 1000 of content in
  // a view of 600 leaves 400.
  view->setPosition(0);
  EXPECT_EQ(view->offset(), 400);
  down({0, -100});
  for (float y = -100; y <= 300; y += 50) move({0, y});
  // The finger pulls 400 past the end, yet the offset grows by less than 200: the list resists.
  // The position stays within its range at 0.
  EXPECT_GT(view->offset(), 420);
  EXPECT_LT(view->offset(), 600);
  EXPECT_EQ(view->position(), 0);
  up({0, 300});
  frames(40);
  EXPECT_EQ(view->offset(), 400);
  view->scrollTo(100, 0.2f);
  // 0.2 s are 6 frames, so after three it is still under way and after seven it has arrived.
  frames(3);
  EXPECT_GT(view->offset(), 100);
  frames(4);
  EXPECT_EQ(view->offset(), 100);

  // Lower than the view, so there is nothing to scroll and even the old offset of 100 has to go.
  view->content->setSize({400, 300});
  down({0, 0}), move({0, 60}), up({0, 60});
  frames(20);
  EXPECT_EQ(view->offset(), 0) << "what fits stays";
}

TEST_F(Widgets, AListOfTenThousandRowsKeepsFewCells) {
  const auto view = scrollView(0);
  const auto list = view->object().add<ScrollList>();
  // One counts the cells that are created, the other how often a cell is given a row; far more
  // rows than cells means that cells are used again.
  int made = 0, filled = 0;
  list->setCells(
      [&](const Ref<GameObject>& content) -> Ref<GameObject> {
        made++;
        const auto cell = part("cell", {}, {400, 90}, content);
        cell->add<Button>();
        cell->add<Text>();
        return cell;
      },
      [&](GameObject& cell, int index) {
        filled++;
        cell.get<Text>()->text = std::to_string(index);
      });
  list->onPressed.listen(board, [this](int index) { note(std::to_string(index)); });
  list->show(10000);
  // Each row takes 90 and a gap of 10, with no gap after the last; what the view itself shows,
  // 600, is taken off.
  EXPECT_EQ(view->range(), 10000 * 100 - 10 - 600);
  frames(1);
  EXPECT_EQ(filled, 6);
  // Row 5 starts 500 below the view's top at 300, so it spans -200 to -290.
  tap({0, -250});
  EXPECT_EQ(taken(), "5");
  EXPECT_EQ(list->selected(), 5);

  list->scrollTo(9999, 0);
  frames(1);
  EXPECT_EQ(list->cell(9999)->get<Text>()->text, "9999");
  EXPECT_FALSE(list->cell(0));
  tap({0, -250});
  EXPECT_EQ(taken(), "9999");
  // Steps of 37 also stop between rows, where up to seven are in sight at once.
  for (int i = 0; i < 300; i++) view->setOffset(float(i) * 37), frames(1);
  EXPECT_LE(made, 8);
  // Two rows fit in the view, so the list returns to its start and row 2 no longer has a cell.
  list->show(2);
  frames(1);
  EXPECT_EQ(view->offset(), 0);
  EXPECT_FALSE(list->cell(2));
}

TEST_F(Widgets, WrittenTextKeepsItsLimit) {
  const auto name = field(InputField::Kind::Line, 5);
  name->onChanged.listen(board, [this](const std::string& text) { note(text); });
  write("x");
  EXPECT_EQ(name->text(), "") << "nobody writes in it yet";
  tap({});
  // The limit counts UTF-16 units: two kana are 2 and 𠮷 is 2 more, which makes 4 of 5. The emoji
  // needs 2 and is refused whole, while of the next three kana the first still fits.
  write("タビ"), write("𠮷"), write("😀");
  EXPECT_EQ(taken(), "タビ タビ𠮷") << "the last would be half a character too many";
  write("ーロン");
  EXPECT_EQ(name->text(), "タビ𠮷ー");
  // The caret goes before the last kana, and one backspace takes both units of 𠮷.
  press(SDLK_LEFT), press(SDLK_BACKSPACE);
  EXPECT_EQ(name->text(), "タビー");
  press(SDLK_HOME), press(SDLK_DELETE);
  EXPECT_EQ(name->text(), "ビー");
  name->setText("ながいなまえ");
  EXPECT_EQ(name->text(), "ながいなま");
  taken();
  // Only the press and a single frame, because isPressed() holds just for the frame in which the
  // key went down.
  key(SDL_KEYDOWN, SDLK_RETURN);
  frames(1);
  EXPECT_EQ(taken(), "end:ながいなま");
  EXPECT_FALSE(Input::isPressed("return")) << "the field's keys are its own";
  write("x");
  EXPECT_EQ(name->text(), "ながいなま");
}

TEST_F(Widgets, AnInputMethodFinishesItsWordsFirst) {
  const auto text = field(InputField::Kind::Lines);
  tap({});
  // Text that is still being composed is shown by the label but isn't part of text() yet.
  write("きょう", SDL_TEXTEDITING);
  EXPECT_EQ(text->text(), "");
  EXPECT_EQ(text->label->text, "きょう");
  // During a composition these keys belong to the input method, so the field neither deletes nor
  // breaks the line. After the commit, the same return key adds a line.
  press(SDLK_BACKSPACE), press(SDLK_RETURN);
  write("今日");
  press(SDLK_RETURN);
  write("は");
  EXPECT_EQ(text->text(), "今日\nは");
  button("elsewhere", {0, 400});
  tap({0, 400});
  EXPECT_EQ(taken(), "end:今日\nは elsewhere") << "a tap beside it ends the writing first";
}

TEST_F(Widgets, LinesThatAreWrittenStayAsTheyAre) {
  const auto text = field(InputField::Kind::Lines);
  tap({});
  std::vector<size_t> before;
  for (const char32_t c :
       utf16::characters("昨日はじめて塔の上まで登りました。支配者が強くて、二回も負けてしまいました。")) {
    write(utf16::text(std::u32string(1, c)).c_str());
    frames(1);
    std::vector<size_t> starts;
    for (const auto& line : text->label->layout().lines()) starts.push_back(line.first);
    // The comparison below reads as many starts as there were before, so there must not be fewer
    // now.
    ASSERT_GE(starts.size(), before.size());
    // A new character may add a line, but the lines before it must begin where they did, or the
    // text would jump while it is written.
    EXPECT_TRUE(std::equal(before.begin(), before.end(), starts.begin())) << text->text();
    before = starts;
  }
  // Makes sure that the text did wrap; on a single line the checks above would prove nothing.
  EXPECT_EQ(before.size(), 2u);
}

TEST_F(Widgets, ACompositionIsKeptWhenTheWritingEnds) {
  const auto text = field(InputField::Kind::Lines);
  text->limit = 4;
  tap({});
  write("a");
  // One unit is taken by "a" and three are left: き needs 1 and the first 𠮷 needs 2, so the second
  // one is dropped.
  write("き𠮷𠮷", SDL_TEXTEDITING);
  text->leave();
  EXPECT_EQ(text->text(), "aき𠮷") << "cut to the limit in UTF-16 units";
}

TEST_F(Widgets, AnInputMethodThatCommitsWhatWasKeptIsNotHeard) {
  const auto first = field(InputField::Kind::Lines), second = field(InputField::Kind::Lines);
  // The second text has 16 kana, 48 bytes, which is more than one SDL text event holds. It tests a
  // commit that comes in several pieces.
  for (const std::string composed : {"たび", "ながいながいへんかんまえのことば"}) {
    first->setText(""), second->setText("");
    first->focus();
    SDL_Event event{};
    event.type = SDL_TEXTEDITING_EXT;
    // SDL hands out this text as a copy to be released with SDL_free, so the event gets one from
    // SDL's own allocator.
    event.editExt.text = SDL_strdup(composed.c_str());
    App::onEvent.fire(event);
    // Moving the focus leaves the composed text in the first field. The input method then still
    // commits it, and that must not end up in the second.
    second->focus();
    EXPECT_EQ(first->text(), composed);
    write("", SDL_TEXTEDITING);
    // 30 bytes are ten whole kana, so no character is cut apart.
    for (size_t at = 0; at < composed.size(); at += 30) write(composed.substr(at, 30).c_str());  // as SDL cuts it
    EXPECT_EQ(second->text(), "");
    // In the first round this is the very text that was ignored just before, so text can't be
    // ignored merely because it is the same.
    write("たび", SDL_TEXTEDITING), write("たび");
    EXPECT_EQ(second->text(), "たび") << "what is written anew counts";
  }
}

TEST_F(Widgets, ACompositionIsKeptWhenTheWindowLosesTheFocus) {
  const auto text = field(InputField::Kind::Line);
  text->focus();
  write("いぬ", SDL_TEXTEDITING);
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
  // The composition is taken into the text when the focus goes, so the commit that follows must
  // not add it a second time.
  App::onEvent.fire(event);
  write("", SDL_TEXTEDITING);
  EXPECT_EQ(text->text(), "いぬ");
  write("いぬ");
  EXPECT_EQ(text->text(), "いぬ");
}

TEST_F(Widgets, TheCaretStaysWhenAListenerCorrectsTheText) {
  const auto name = field(InputField::Kind::Line);
  name->onChanged.listen(name, [name](const std::string& now) { name->setText(text::replaced(now, "x", "")); });
  name->focus();
  write("あいうえお");
  // Leaves three characters with the caret before them. If setText() in the listener moved the
  // caret to the end, "き" would land behind "お" instead of after "か".
  press(SDLK_HOME), press(SDLK_DELETE), press(SDLK_DELETE);
  write("かx"), write("き");
  EXPECT_EQ(name->text(), "かきうえお");
}

TEST_F(Widgets, PastedTextLosesItsControlCharacters) {
  const auto text = field(InputField::Kind::Lines);
  tap({});
  // A line break of two characters becomes one, the tab a space, and the escape character goes.
  // The second text is not valid UTF-8 and adds nothing.
  for (const char* copied : {"あ\r\nい\tう\x1b", "\xff\xfe"}) {
    device::setClipboard(copied);
    // Built by hand because key() sets no modifier, and pasting needs Ctrl.
    SDL_Event paste{};
    paste.type = SDL_KEYDOWN;
    paste.key.keysym.sym = SDLK_v;
    paste.key.keysym.mod = KMOD_CTRL;
    SDL_PushEvent(&paste);
    frames(1);
  }
  EXPECT_EQ(text->text(), "あ\nい う");
}

TEST_F(Widgets, APasswordIsNotShown) {
  const auto secret = field(InputField::Kind::Password);
  tap({});
  // Three UTF-16 units but two characters, and the label shows one dot for each character.
  write("a𠮷");
  EXPECT_EQ(secret->text(), "a𠮷");
  EXPECT_EQ(secret->label->text, "●●");
}

TEST_F(Widgets, OfAGroupOneToggleIsOn) {
  const auto group = part("group", {}, {900, 900});
  group->add<ToggleGroup>();
  std::vector<Ref<Toggle>> all;
  for (const float x : {-200.0f, 0.0f, 200.0f}) {
    all.push_back(part("toggle", {x, 0}, {100, 100}, group)->add<Toggle>());
    all.back()->onChanged.listen(board, [this, x](bool on) { note((on ? "+" : "-") + std::to_string(int(x))); });
  }
  // The one that was on goes off before the new one tells that it is on. Tapping the one that is
  // on changes nothing, so the third tap isn't noted.
  tap({-200, 0}), tap({200, 0}), tap({200, 0});
  EXPECT_EQ(taken(), "+-200 --200 +200");
  const auto single = part("single", {0, 300}, {100, 100})->add<Toggle>();
  tap({0, 300});
  EXPECT_TRUE(single->isOn());
  tap({0, 300});
  EXPECT_FALSE(single->isOn());
}

TEST_F(Widgets, ASliderFollowsTheFinger) {
  const auto slider = part("slider", {}, {400, 80})->add<Slider>();
  slider->to = 100, slider->isWhole = true;
  slider->onChanged.listen(board, [this](float value) { note(std::to_string(int(value))); });
  tap({0, 0});
  EXPECT_EQ(taken(), "50");
  // 400 wide for 0 to 100: x 30 is 230 of 400, 57.5, rounded to 58. The finger may leave the
  // slider's height, and beyond the end the value stays at 100. Going down at 0 keeps 50, so
  // nothing is noted for it.
  down({0, 0}), move({30, 0}), move({100, 200}), move({900, 0}), up({900, 0});
  EXPECT_EQ(taken(), "58 75 100");
  slider->interactable = false;
  tap({0, 0});
  // Values set by code are clamped too, and taken even while the slider is switched off for
  // fingers.
  slider->setValue(-5);
  EXPECT_EQ(slider->value(), 0);
  slider->to = 0;
  EXPECT_EQ(slider->part(), 0) << "no range, no part";
}

TEST_F(Widgets, ADropdownOpensAListAboveAllElse) {
  const auto dropdown = part("dropdown", {0, -700}, {400, 100})->add<Dropdown>();
  dropdown->caption = part("caption", {}, {400, 100}, dropdown->object())->add<Text>();
  dropdown->list = part("Template", {}, {400, 300}, dropdown->object());
  const auto view = dropdown->list->add<ScrollView>();
  view->viewport = part("Viewport", {}, {400, 300}, dropdown->list);
  const auto anchor = view->viewport->add<Anchor>();
  // With no distance at top and bottom, the viewport keeps the height of the list around it.
  anchor->top = anchor->bottom = 0;
  view->content = part("Content", {}, {400, 0}, view->viewport);
  view->content->add<Stack>();
  const auto item = part("Item", {}, {400, 100}, view->content);
  item->add<Toggle>();
  item->add<Text>();
  dropdown->list->setActive(false);
  // Lies where the list will open. Were it above the list, its name would show up among the notes.
  button("cover", {0, -500}, {900, 200});
  dropdown->setOptions({"火", "水", "木", "風", "氷"});
  dropdown->setValue(3);
  dropdown->onChanged.listen(board, [this](int value) { note(std::to_string(value)); });

  tap({0, -700});
  ASSERT_TRUE(dropdown->isOpen());
  const auto list = World::find("DropdownList");
  frames(1);
  // The dropdown's lower edge is at -750 and the board ends at -800, too little for a list 300
  // high, so it opens upwards from -650.
  EXPECT_GT(World::find("水")->worldPosition().y, -650) << "there is no room below";
  EXPECT_NEAR(World::find("風")->worldPosition().y, -690 + 350 - 100, 60) << "the chosen one is in sight";
  // Choosing the value that is already set closes the list without a call to onChanged; the notes
  // below hold only the 4.
  tap(World::find("風")->worldPosition().xy());
  EXPECT_FALSE(dropdown->isOpen());
  tap({0, -700});
  frames(1);
  tap(World::find("氷")->worldPosition().xy());
  EXPECT_EQ(taken(), "4");
  EXPECT_EQ(dropdown->caption->text, "氷");
  tap({0, -700});
  tap({0, 700});
  EXPECT_FALSE(dropdown->isOpen()) << "a tap beside it closes it";
  tap({0, -700});
  press(SDLK_ESCAPE);
  EXPECT_FALSE(dropdown->isOpen()) << "the back key too";
  EXPECT_EQ(taken(), "");
  // The value was 4, which one option no longer allows, so the caption has to move to what is
  // left.
  dropdown->setOptions({"光"});
  EXPECT_EQ(dropdown->caption->text, "光");
}

TEST_F(Widgets, MatchesInATextAreClickable) {
  const auto text = part("text", {}, {600, 200})->add<Text>();
  text->text = "前 http://a.example/x と >>12 後";
  text->wraps = false;
  const auto links = text->object().add<Links>();
  links->add("https?://[\\w./]+", {0, 0, 1}, [this](const std::string& match) { note(match); });
  links->add(">>\\d+", {1, 0, 0}, [this](const std::string& match) { note(match); });
  const auto tapOn = [&](const std::string& words) {
    // The text is in the middle of the board, so a place in its layout can be tapped as it is.
    const Rect place = text->layout().find(words).at(0).places.at(0);
    tap(place.middle());
  };
  tapOn("example"), tapOn("前"), tapOn("12");
  EXPECT_EQ(taken(), "http://a.example/x >>12");
  // The first sign and a space come before the address, so glyph 2 lies inside it and has the
  // link's colour.
  EXPECT_EQ(text->layout().glyphs().at(2).color, (Color{0, 0, 1}));
}

TEST_F(Widgets, StacksIgnoreDestroyedRows) {
  const auto column = part("column", {0, 0}, {400, 0});
  column->add<Stack>()->spacing = 10;
  const auto rows = [&](int count) {
    std::vector<Ref<GameObject>> all;
    for (int i = 0; i < count; i++) all.push_back(part("row", {}, {100, 50}, column));
    return all;
  };
  rows(3);
  frames(1);
  // Three rows of 50 and two gaps of 10. The column had no height at y 0, so with its top kept
  // there its middle moves to -85.
  EXPECT_EQ(column->size().y, 170);
  EXPECT_EQ(column->position().y, -85) << "its top stays";
  // The destroyed rows are still among the children when the new ones are added, as no frame is
  // stepped before the layout is asked for.
  for (const auto& row : column->children()) row->destroy();
  const auto now = rows(2);
  now[0]->setActive(false);
  const auto grid = part("grid", {}, {230, 0}, column);
  const auto cells = grid->add<Grid>();
  cells->spacing = {10, 10};
  for (int i = 0; i < 3; i++) part("cell", {}, {}, grid);
  Layout::arrangeBelow(*column);
  // Two cells of 100 and a gap take 210 of the 230 in width, and a third would need 320. So there
  // are two rows, 210 high.
  EXPECT_EQ(grid->size().y, 210) << "two in a row";
  EXPECT_EQ(column->size().y, 50 + 10 + 210);
  // The column is 270 high and the hidden row takes no place: 135 less half a row is 110.
  EXPECT_EQ(now[1]->position().y, 110) << "at the top at once, before the old ones are gone";
  EXPECT_EQ(grid->children()[2]->position().xy(), Vec2(-55, -55));

  const auto anchored = part("anchored", {}, {0, 100});
  const auto anchor = anchored->add<Anchor>();
  anchor->left = anchor->right = 20, anchor->bottom = 30;
  // The canvas stays 900 wide and becomes 2000 high. Less 20 on each side the part is 860 wide,
  // and its middle is 30 plus half its height above the lower edge.
  App::resize(450, 1000);
  frames(2);
  EXPECT_EQ(anchored->size(), Vec2(860, 100));
  EXPECT_EQ(anchored->position().y, -1000 + 30 + 50) << "the canvas is higher now";
  // The window is shared by the tests of the process, so its size is put back for the next one.
  App::resize(450, 800);
}

}  // namespace
