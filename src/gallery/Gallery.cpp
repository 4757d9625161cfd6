/*
 * Builds a scene of pages that can be leafed through, each filled with widgets and sample data. A
 * table pairs every page with a title, a backdrop and a builder function; Gallery::show() empties
 * the body, sets the title and backdrop and calls the builder, so a page starts afresh each time
 * it is opened. What a page has to remember lives in its listeners or components. The header's
 * arrows step through the table, while the bottom bar jumps to the first page of a chapter.
 */
#include "core/look/Look.h"
#include "engine/ui/Links.h"
#include "gallery/GalleryBehaviours.h"

// The scene "Gallery": every widget with realistic content, for judging the look.

namespace {

using namespace look;

// Parts

void typePage(Parent page) {
  const auto box = window(page, "Type", {0, 330, 840, 560}, "お話");
  look::text(box, "A", {0, 170, 740, 80}, "タビーの冒険", Type::Title);
  look::text(box, "B", {0, 90, 740, 60}, "見出し：はじまりの草原", Type::Heading);
  look::text(box, "C", {0, 20, 740, 60}, "本文：タビロンをなかまにしよう(´∀｀)", Type::Body);
  look::text(box, "D", {0, -40, 740, 50}, "そえ書き：最終セーブ 2026/01/31 12:00", Type::Small);
  look::text(box, "E", {0, -110, 740, 60}, "1,234,567", Type::Number);
  look::text(box, "F", {0, -190, 740, 60},
             "<color=#f0b354>レア</color>と<color=red>警告</color>、<size=48>大きく</size>と<size=26>小さく</size>");
  const auto letter = plate(page, "Letter", {0, -130, 840, 300}, Skin::Parchment);
  paragraph(letter, "Words", {0, 0, 720, 220},
            "はじめまして、しぃです。\nきのう森の奥で、光る石を見つけました。こわくて近づけなかったので、いっしょに見に"
            "行ってくれませんか？");
  look::text(page, "OnPicture", {0, -360, 800, 60}, "風景の上でも、文字は読めること。", Type::Body, Align::Center);
  const auto row = line(page, "Counters", {0, -460, 820, 80}, 20);
  counter(row, "StoneText", {0, 0, 260, 76}, "moon-stone", "1,250");
  counter(row, "CoinText", {0, 0, 260, 76}, "coin", "98,300");
  counter(row, "ThreadText", {0, 0, 260, 76}, "speech", "42");
}

void buttonPage(Parent page) {
  const auto box = window(page, "Buttons", {0, 330, 840, 520}, "出撃");
  button(box, "Start", {-200, 150, 380, 120}, "冒険に出る", Skin::Primary, "sword");
  button(box, "Party", {200, 150, 380, 120}, "編成");
  button(box, "Back", {-200, 10, 380, 120}, "もどる", Skin::Quiet, "arrow-left");
  button(box, "Delete", {200, 10, 380, 120}, "データ削除", Skin::Danger);
  button(box, "Locked", {-200, -130, 380, 120}, "闘技場", Skin::Primary, "lock")->interactable = false;
  iconButton(box, "Gear", {60, -130}, "gear");
  iconButton(box, "Search", {190, -130}, "search", Skin::Primary);
  iconButton(box, "Trash", {320, -130}, "trash", Skin::Danger);

  // As scripts colour them.
  const auto tinted = line(page, "Tinted", {0, -10, 840, 100}, 10);
  const struct {
    const char* words;
    Color color;
  } colors[] = {{"ON", {0.43f, 0.63f, 0.95f}}, {"OFF", {0.49f, 0.5f, 0.53f}},   {"入替", {0.1f, 1, 0.3f}},
                {"適用中", {0, 1, 1}},         {"付替", {0.86f, 0.43f, 0.08f}}, {"順", {0.69f, 0.59f, 0.93f}}};
  for (const auto& [words, color] : colors) button(tinted, words, {0, 0, 130, 100}, words)->get<Plate>()->color = color;

  const auto tabs = look::tabs(page, "Tabs", {0, -180, 840, 100}, {"武器", "防具", "アクセ", "材料"});
  const auto said = look::text(page, "Said", {0, -290, 800, 60}, "武器の一覧", Type::Body, Align::Center);
  tabs->onChosen.listen(said, [said](int i) {
    // In the order of the tabs above, since the index from onChosen picks the word.
    static const char* const names[] = {"武器", "防具", "アクセ", "材料"};
    said->text = std::string(names[i]) + "の一覧";
  });
  const auto pages = pager(page, {0, -420});
  // The counter is shared, so the copies of turn held by both arrows move the same number. It runs
  // from 1 to 10 and wraps: adding 9 instead of taking 1 away keeps the left side of % from going
  // negative. From 1, a step back gives (1 - 1 + 9) % 10 + 1 = 10; from 10, a step on gives 20 %
  // 10 + 1 = 1.
  const auto turn = [text = pages.text, now = std::make_shared<int>(1)](int by) {
    *now = (*now + by + 9) % 10 + 1;
    text->text = fmt::format("{} / 10", *now);
  };
  turn(0);
  pages.left->listen([turn] { turn(-1); });
  pages.right->listen([turn] { turn(1); });
}

// Lists

struct Sample {
  // The folder does double duty: it is part of the picture's path and the word that itemPage()
  // filters by.
  const char *name, *folder, *line;
  int number, rare;
};
constexpr Sample samples[] = {
    {"ぷっちぷプリン", "消費", "HPを100回復する", 12, 1},
    {"モララチョコ", "消費", "HPを300回復する", 3, 3},
    {"食べごたえキノコ", "消費", "HPを500回復する", 99, 4},
    {"解毒草", "消費", "どくを治す", 7, 1},
    {"世界樹の葉", "消費", "PPを10回復する", 2, 3},
    {"レッドポーション", "アクセ", "HPが半分以下になる攻撃を受けたとき、HP10%回復・力10%上昇", 1, 1},
    {"蹄鉄", "アクセ", "地属性の攻撃を半減する", 1, 5},
    {"鉄の剣", "武器", "力 +12　コスト 10", 1, 2},
    {"ヘルメット", "防具", "ぼうぎょ +8　コスト 5", 1, 2},
    {"石炭", "材料", "よく燃える", 143, 1},
};

RowContent contentOf(const Sample& s) {
  return {fmt::format("Item/{}/{}", s.folder, s.name), s.name, s.line, fmt::format("x{}", s.number),
          s.rare >= 5 ? "レア" : ""};
}

void itemPage(Parent page) {
  // The first entry stands for no filter. No sample has the folder その他, so the last tab brings up
  // the empty hint; アクセ has no tab, and its items appear under the first one alone.
  static const std::vector<std::string> kinds = {"すべて", "消費", "武器", "防具", "材料", "その他"};
  const auto [head, middle] = strips(page, {100, 0});
  const auto filter = tabs(head, "FilterButtons", {0, 0, 860, 100}, kinds);
  const auto rows = list(middle, "ItemList");
  // Rows and hint have different parents, so each is cleared on its own before the list is filled.
  // The hint is decided last, from whether any row was added.
  const auto show = [rows, middle](int kind) {
    for (const auto& old : rows->children()) old->destroy();
    if (const auto hint = middle->child("EmptyHint")) hint->destroy();
    for (const Sample& s : samples)
      if (kind == 0 || s.folder == kinds[size_t(kind)]) row(rows, s.name, contentOf(s));
    if (rows->children().empty()) emptyHint(middle, "まだ何も持っていません。\nお店や宝箱をさがしてみましょう。");
  };
  filter->onChosen.listen(rows, show);
  show(0);
}

struct Owned {
  const char* name;
  int element, level, hp, max, rare;
};

void creatureRow(Parent rows, const Owned& owned) {
  const auto card = plate(rows, "CharaRecord", {0, 0, 860, 190});
  creatureCard(card, "Card", {-325, 0, 176, 160}, fmt::format("AA/{}", owned.name), owned.element);
  look::text(card, "Name", {-55, 56, 320, 50}, owned.name, Type::Heading);
  look::text(card, "Level", {115, 56, 140, 50}, fmt::format("Lv.{}", owned.level), Type::Number, Align::Right)->size =
      34;
  meter(card, "Hp", {-15, -2, 400, 70}, Gauge::Hp, owned.hp, owned.max);
  element(card, "Element", {-160, -60}, owned.element);
  stars(card, "Stars", {100, -60}, owned.rare);
  // The listener outlives owned, which is an element of a local vector in CreatureList::show(), so
  // it keeps its own copy of the name.
  button(card, "YousuButton", {305, 0, 200, 110}, "ようす", Skin::Primary)->listen([name = std::string(owned.name)] {
    notice(name + "はごきげんだ！", "heart");
  });
}

/// Owned creatures, five on a page, in an order that one can choose.
class CreatureList : public Component {
public:
  Pager pages;
  Ref<GameObject> rows;

  // Fills one page anew. The list is rebuilt and sorted from its fixed order on each call, so
  // equal keys fall back to that order whatever was chosen before. Wrapping takes two pages for
  // granted: (page + 2) % 2 turns -1 into 1 and 2 into 0, and the eight creatures make one page of
  // five and one of three. More than ten would need a higher page count here and in the label.
  void show(int order, int page) {
    std::vector<Owned> all = {{"タビー", 0, 12, 54, 54, 1},     {"ギコ", 10, 11, 21, 60, 1},
                              {"しぃ", 3, 9, 5, 38, 1},         {"モララー", 9, 24, 120, 131, 3},
                              {"ギコエル", 8, 35, 260, 260, 5}, {"ブーン", 4, 18, 80, 92, 2},
                              {"ドクオ", 9, 7, 12, 30, 1},      {"おにぎり", 7, 3, 15, 15, 1}};
    // The numbers follow the tabs in creaturePage(): level, highest HP, HP lost, and rarity for
    // anything else. By HP lost, ギコ leads with 60 - 21 = 39 and しぃ follows with 38 - 5 = 33.
    const auto key = [order](const Owned& o) {
      return order == 0 ? o.level : order == 1 ? o.max : order == 2 ? o.max - o.hp : o.rare;
    };
    std::stable_sort(all.begin(), all.end(), [&](const Owned& a, const Owned& b) { return key(a) > key(b); });
    order_ = order, page_ = (page + 2) % 2;
    for (const auto& old : rows->children()) old->destroy();
    for (size_t i = size_t(page_) * 5; i < std::min(all.size(), size_t(page_ + 1) * 5); i++) creatureRow(rows, all[i]);
    pages.text->text = fmt::format("{} / 2", page_ + 1);
  }
  void sort(int order) { show(order, page_); }
  void turn(int by) { show(order_, page_ + by); }

private:
  int order_ = 0, page_ = 0;
};

void creaturePage(Parent page) {
  const auto [head, middle, foot] = strips(page, {100, 0, 110});
  const auto creatures = middle->add<CreatureList>();
  // rows and pages have to be set before the first show(), which uses both.
  creatures->rows = list(middle, "CharaList");
  creatures->pages = pager(foot, {});
  creatures->pages.left->listen([creatures] { creatures->turn(-1); });
  creatures->pages.right->listen([creatures] { creatures->turn(1); });
  tabs(head, "SortButtons", {0, 0, 860, 100}, {"レベル", "最大HP", "負傷", "レア"})
      ->onChosen.listen(creatures, [creatures](int order) { creatures->sort(order); });
  creatures->show(0, 0);
}

void longPage(Parent page) {
  const auto [middle, foot] = strips(page, {0, 110});
  const auto make = [](const Ref<GameObject>& content) -> Ref<GameObject> {
    return row(content, "Cell", {"Icon/star", "-", "-", "-", "-"})->object();
  };
  // The fill function needs rows, which exists only once longList() has returned, so the list
  // starts with an empty one and gets the real pair through setCells() before show().
  const auto rows = longList(middle, "LongList", {}, make, {});
  const auto fill = [rows](GameObject& cell, int i) {
    auto content = contentOf(samples[size_t(i) % std::size(samples)]);
    content.title = fmt::format("{}. {}", i + 1, content.title);
    fillRow(cell, content);
    // Written for chosen and unchosen rows alike, so a cell filled a second time loses its old
    // mark.
    cell.get<Plate>()->isChosen = rows->selected() == i;
  };
  rows->setCells(make, fill);
  rows->show(10000);
  button(foot, "ToTop", {-220, 0, 420, 110}, "1番へ")->listen([rows] { rows->scrollTo(0); });
  button(foot, "ToEnd", {220, 0, 420, 110}, "10000番へ")->listen([rows] { rows->scrollTo(9999); });
}

// Fields

void settingPage(Parent page) {
  const auto box = window(page, "Settings", {0, 280, 840, 660}, "音と画面");
  slider(box, "Music", {0, 200, 740, 90}, "音楽", 0, 100, 50);
  slider(box, "Effects", {0, 100, 740, 90}, "効果音", 0, 100, 80);
  const auto column = look::column(box, "Checks", {0, -100, 740, 250}, 16);
  check(column, "Weather", {0, 0, 740, 96}, "天候を表示する", true);
  check(column, "Touch", {0, 0, 740, 96}, "タッチのきらめき");
  check(column, "Messages", {0, 0, 740, 96}, "ゲームオーバーのメッセージ", true);
  const auto group = radioGroup(page, "Ways", {0, -310, 840, 320}, 12);
  radio(group, "StickRight", {0, 0, 840, 96}, "スティック（右側）", true);
  radio(group, "StickLeft", {0, 0, 840, 96}, "スティック（左側）");
  radio(group, "Cross", {0, 0, 840, 96}, "十字キー（右側）");
}

void writingPage(Parent page) {
  const auto box = window(page, "Writing", {0, 100, 840, 1040}, "書く・選ぶ");
  look::text(box, "NameLabel", {-250, 410, 240, 50}, "なまえ", Type::Heading);
  input(box, "NameField", {0, 330, 740, 100}, "10文字まで", 10);
  search(box, "SearchField", {0, 210, 740, 100}, "タビロンをさがす");
  input(box, "PasswordField", {0, 90, 740, 100}, "パスワード", 16, InputField::Kind::Password);
  dropdown(box, "RaceDropdown", {0, -30, 740, 100},
           {"全種族", "タビー族", "しぃ族", "ギコ族", "モララー族", "兄者族", "母者族", "ソフト族", "ブーン族",
            "やきう民", "ハゲ族", "さいたま族", "ドクオ族", "メロン族", "てぃむぽっぽ族", "食べ物", "野生動物"});
  input(box, "LetterField", {0, -240, 740, 280}, "掲示板に書きこむ…", 200, InputField::Kind::Lines);
  button(box, "SendButton", {0, -450, 420, 110}, "書きこむ", Skin::Primary, "pencil");
}

void boardPage(Parent page) {
  static constexpr const char* posts[] = {
      "【1】 <color=#008800>名無しのタビロン</color> 2026/01/31 "
      "12:00\nクリスタルタワーの5階が越えられません。どうすれば？",
      "【2】 <color=#008800>しぃ</color> 2026/01/31 12:03\n【>>1】 まずは落ちついて、おにぎりを食べましょう。",
      "【3】 <color=#008800>名無しのタビロン</color> 2026/01/31 12:10\n"
      "　 ∧＿∧\n　（　´∀｀）　おにぎりうめえ\n　（　　　　つ△\n　｜　｜　|\n　（_＿）＿）",
      "【4】 <color=#008800>ギコ</color> 2026/01/31 12:11\nくわしくは https://example.com/tower を見ろゴルァ！"};
  const auto [head, middle, foot] = strips(page, {80, 0, 110});
  look::text(head, "ThreadTitle", {0, 0, 820, 70}, "5階が越えられない人あつまれ(4)", Type::Heading, Align::Center);
  const auto thread = list(middle, "ResuList");
  for (const char* post : posts) {
    const auto ground = plate(thread, "Post", {0, 0, 860, 100}, Skin::Board);
    const auto stack = ground->object().add<Stack>();
    stack->padding = {0, 26};
    const auto words = paragraph(ground, "Text", {0, 0, 800, 0}, post, Type::Art);
    const auto links = words->object().add<Links>();
    // Matches a reference such as 【>>1】 in the second post; the 【1】 at the head of a post lacks
    // the >> and stays plain.
    links->add("【>>\\d{1,4}】", palette::coral, [](const std::string& text) { notice(text + "へ", "speech"); });
    // An address ends at the first character that is not a word character, dot or slash, such as
    // the space in the fourth post.
    links->add("https?://[\\w./]+", palette::sea, [](const std::string& text) { notice(text, "map"); });
  }
  button(foot, "Reply", {-220, 0, 420, 110}, "書きこむ", Skin::Primary, "pencil");
  button(foot, "Reload", {220, 0, 420, 110}, "更新");
}

// A creature

void statusPage(Parent page) {
  creatureCard(page, "CharaWindow", {0, 400, 840, 460}, "AA/タビー", 3);
  const auto box = window(page, "StatusWindow", {0, -190, 840, 620}, "タビー のようす");
  const auto hp = meter(box, "Hp", {-200, 200, 350, 80}, Gauge::Hp, 54, 54);
  meter(box, "Pp", {200, 200, 350, 80}, Gauge::Pp, 12, 30);
  meter(box, "Exp", {0, 110, 750, 80}, Gauge::Exp, 310, 420);
  look::element(box, "Element", {-310, 40}, 3);
  ailment(box, "Ailment", {-170, 40}, 2);
  stars(box, "Stars", {20, 40}, 5);
  static const char* const names[] = {"ちから", "ぼうぎょ", "はやさ", "まりょく"};
  for (int i = 0; i < 4; i++) {
    // Two columns, two rows: i = 3 gives x = 200 and y = -100, and its value is 20 + 3 * 7 = 41.
    const float x = i % 2 ? 200.0f : -200.0f, y = -40 - float(i / 2) * 60;
    look::text(box, names[i], {x - 60, y, 230, 50}, names[i]);
    look::text(box, "Value", {x + 110, y, 130, 50}, std::to_string(20 + i * 7), Type::Number, Align::Right);
  }
  // Each hit takes 17 until 10 or less is left, then the bar fills again: 54, 37, 20, 3, 54.
  // Counting from 54 never lands between 11 and 16, where a hit would go below zero. The count is
  // behind a pointer because the listener's own captures are const.
  button(box, "Hit", {-200, -220, 350, 110}, "ダメージ", Skin::Danger)->listen([hp, left = std::make_shared<int>(54)] {
    *left = *left > 10 ? *left - 17 : 54;
    hp->show(*left, 54);
  });
  balloon(page, "Hukidashi", {-110, 540}, "タップして鍛えよう！");
  for (int i = 0; i < 3; i++)
    slot(box, "Slot", {70 + float(i) * 135, -220},
         i < 2 ? fmt::format("Item/武器/{}", i ? "鉄の剣" : "ギコシューズ") : "", i == 1 ? "+3" : "");
}

// Popups

void windowPage(Parent page) {
  const Ref<GameObject> board = World::find("Boad");
  const auto column = look::column(page, "Openers", {0, 100, 700, 1000}, 20);
  // The action is taken by value, since the listener is kept after windowPage() has returned; for
  // the same reason the callbacks below capture board by copy.
  const auto opener = [&](const char* name, const char* words, std::function<void()> open) {
    button(column, name, {0, 0, 700, 110}, words)->listen(open);
  };
  opener("OpenMessage", "おしらせ", [board] {
    // Everything of the popup hangs under root, so destroying root closes it in one go.
    const auto root = group(board, "Closable", {});
    const auto window = dialog(root, "Message", {{"MessageButton", "とじる", Skin::Primary, true}});
    // The child is looked up by the dialog's name with Text added, as QuestionText is below, so
    // renaming the dialog means changing the lookup too.
    window->object().child("MessageText")->get<Text>()->text =
        "【ログインボーナス】\n今日は受け取り済みです。\nまた明日受け取ってね！";
    window->object().child("MessageButton")->get<Button>()->listen([root] { root->destroy(); });
  });
  opener("OpenQuestion", "はい・いいえ", [board] {
    const auto root = group(board, "Question", {});
    const auto window =
        dialog(root, "Question", {{"YesButton", "はい", Skin::Primary}, {"NoButton", "いいえ", Skin::Quiet, true}});
    window->object().child("QuestionText")->get<Text>()->text =
        "交流部屋に入りますか？\n※「続きから」の位置が交流部屋のものに上書きされます";
    for (const char* name : {"YesButton", "NoButton"})
      window->object().child(name)->get<Button>()->listen([root] { root->destroy(); });
  });
  opener("OpenChoices", "ならべかえ", [board] {
    choose(board, "ならべかえ", {"新しい順", "人気順", "評価順", "名前順"},
           [](int) { notice("ならべかえました", "check"); });
  });
  opener("OpenBusy", "通信", [board] {
    const auto overlay = busy(board, "通信中…");
    after(overlay, 1.2, [overlay] { overlay->destroy(); });
  });
  opener("OpenNotice", "通知", [] { notice("プレゼントがとどきました！", "gift"); });
  opener("OpenPlace", "地名", [] { placeName("はじまりの草原"); });
  // Fading in waits for the callback of fadeOut(), so the two follow each other instead of running
  // at once.
  opener("OpenFade", "暗転", [] { fadeOut([] { fadeIn(); }); });
}

void talkPage(Parent page) {
  const auto window = messageWindow(page);
  struct Line {
    const char *who, *picture, *text;
  };
  // Static, so that say can read it without capturing it and after talkPage() has returned.
  static constexpr Line lines[] = {{"しぃ", "CharaChip/しぃチップ",
                                    "あ、タビー！　いいところに来たね。\nこの先の洞くつから、へんな音がするんだって。"},
                                   {"ギコ", "CharaChip/ギコチップ", "ゴルァ！　こわいなら、おれがついて行ってやるぞ。"},
                                   {"", "", "ギコがなかまになりたそうに、こちらを見ている。"}};
  const auto say = [window](int i) { window->say(lines[i].text, lines[i].who, lines[i].picture, 7); };
  const auto tap = anchored(page, "TapArea", 0, 0, 0, 0)->add<Button>();
  // A tap during writing completes the line, and the next one moves on; after the third line the
  // talk starts over, (2 + 1) % 3 = 0.
  tap->listen([window, say, now = std::make_shared<int>(0)] {
    if (!window->isDone()) return window->showAll();
    *now = (*now + 1) % int(std::size(lines));
    say(*now);
  });
  say(0);
}

void controlPage(Parent page) {
  const auto [free, foot] = strips(page, {0, 460});
  placeName("はじまりの草原");
  // Half the height less 180 measures from the top edge, as positions count from the middle: in an
  // area 1000 high this is 320. The hearts so keep their distance from the top at any screen
  // height.
  const auto hearts = line(free, "Hearts", {-240, free->size().y / 2 - 180, 340, 60}, 4);
  for (const char* heart : {"heart", "heart", "heart", "heart-half", "heart-empty"}) icon(hearts, "Heart", {}, heart);
  stick(foot, "Stick", {-250, -40});
  padButton(foot, "TalkButton", {320, 60}, "speech");
  padButton(foot, "AttackButton", {170, -110}, "sword");
  crossKeys(free, {-230, -60});
  padButton(free, "MenuButton", {360, free->size().y / 2 - 70}, "menu", 110);
}

struct Page {
  const char *title, *scenery;
  void (*build)(Parent page);
};
// The order matters: the arrows walk it, and Gallery::firstPages holds indices into it, so a page
// inserted or moved can mean new numbers there.
constexpr Page pages[] = {{"文字", "menu", typePage},
                          {"ボタン", "menu", buttonPage},
                          {"アイテム", "forest", itemPage},
                          {"タビロン", "forest", creaturePage},
                          {"一万行", "forest", longPage},
                          {"設定", "tower", settingPage},
                          {"記入", "tower", writingPage},
                          {"掲示板", "tower", boardPage},
                          {"ようす", "meadow", statusPage},
                          {"窓", "night", windowPage},
                          {"会話", "meadow", talkPage},
                          {"操作", "meadow", controlPage},
                          {"動き", "meadow", gallery::movePage},
                          {"絵と色", "forest", gallery::colorPage},
                          {"文と時", "night", gallery::timePage},
                          {"出入り", "tower", gallery::lifePage},
                          {"指", "menu", gallery::touchPage},
                          {"画面", "forest", gallery::passPage}};

class Gallery : public Component {
public:
  Screen screen;
  Ref<GameObject> bar;
  // Where each chapter of the bottom bar begins, in the order of its buttons. It has to ascend and
  // start with 0, because show() searches it with upper_bound.
  static constexpr int firstPages[] = {0, 2, 5, 8, 9, 12};

  void show(int page) {
    // Wraps at both ends: with 18 pages, -1 becomes 17 and 18 becomes 0.
    page_ = (page + int(std::size(pages))) % int(std::size(pages));
    for (const auto& part : screen.body->children()) part->destroy();
    screen.board->child("Header/TitleText")->get<Text>()->text = pages[page_].title;
    screen.canvas->child("Scenery")->get<Image>()->sprite =
        sprites::get(std::string("Scenery/") + pages[page_].scenery);
    pages[page_].build(screen.body);
    // The chapter is the last one that begins at or before the page. For page 7 the first greater
    // entry is 8, at index 3, so 2 is chosen.
    chooseInBar(bar, int(std::upper_bound(std::begin(firstPages), std::end(firstPages), page_) - firstPages) - 1);
  }
  void turn(int by) { show(page_ + by); }

private:
  int page_ = 0;
};

const DefineScene scene("Gallery", [] {
  const auto screen = look::screen({.title = "-", .hasBottomBar = true});
  const auto gallery = screen.canvas->add<Gallery>();
  gallery->screen = screen;
  const auto header = screen.board->child("Header");
  iconButton(header, "PrevPage", {-380, -8}, "arrow-left", Skin::Quiet)->listen([gallery] { gallery->turn(-1); });
  iconButton(header, "NextPage", {380, -8}, "arrow-right", Skin::Quiet)->listen([gallery] { gallery->turn(1); });

  gallery->bar = bottomBar(screen.under, "BottomBar",
                           {{"Parts", "star", "部品"},
                            {"Lists", "bag", "一覧"},
                            {"Fields", "pencil", "入力"},
                            {"Status", "heart", "ようす"},
                            {"Windows", "speech", "窓"},
                            {"Behaviours", "play", "動き"}});
  // Pairs the buttons with firstPages by position, so getAllBelow() has to return them in the
  // order given above, and the bar needs as many entries as firstPages. next is read when the
  // capture is made, which fixes each button's own page.
  size_t next = 0;
  for (const auto& button : gallery->bar->getAllBelow<Button>())
    button->listen([gallery, page = Gallery::firstPages[next++]] { gallery->show(page); });
  // Comes last because show() uses screen and bar.
  gallery->show(0);
});

}  // namespace
