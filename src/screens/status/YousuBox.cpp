/*
 * Registers the templates for the status screen and for the two texts that float up over the
 * creature. Building the screen splits it into strips, fills each one and stores references to the
 * finished parts in the scripts that run them. The creature window has to come first, because it
 * creates the screen script that the later helpers fill in. That script uses its companions
 * without checking them, so they must be set before the template ends. The floating texts need no
 * owner: each plays one clip and then destroys itself.
 */
#include "core/look/Motion.h"
#include "engine/draw/Animator.h"
#include "engine/ui/Region.h"
#include "menu/ScreenKit.h"
#include "screens/creatures/Portrait.h"
#include "screens/status/YousuCharaImageScript.h"

// The layout of the status screen and its floating texts.

namespace {

using look::Skin;
using look::Type;
using Screen = YousuCharaImageScript;

/// The creature in its habitat. The whole window takes the training taps.
Ref<Screen> addCharaWindow(look::Parent strip) {
  const Vec2 size = strip.object->size();
  const auto window = look::group(strip, "CharaWindow", {0, 0, size.x, size.y});
  const auto portrait = Portrait::build(window, {0, 0, size.x, size.y}, "CharaPlace");
  const auto entrance = portrait->holder->add<Animator>();
  entrance->add("TemochiCharaRecordAnim",
                Clip(0.24f).scale("", {{0, {0.6f, 0.6f, 1}}, {0.14f, {1.08f, 1.08f, 1}}, {0.24f, {1, 1, 1}}}));
  // The pulse scales an object of its own, below the one that the entrance scales.
  portrait->holder = look::group(portrait->holder, "CharaImage", {});

  const auto screen = portrait->holder->add<Screen>();
  screen->portrait = portrait;
  screen->charaWindowAnim = entrance;
  // Floating texts are added to the window and not to the picture, so they don't grow and shrink
  // with the pulse.
  screen->charaTouch = window;
  window->add<Button>()->listen(screen.get(), &Screen::charaTap);

  // Positions count from the window's centre, with y upwards. The arrows' centres stay 70 inside
  // the edges: in a window 900 wide, side is 450 - 70 = 380.
  const float side = size.x / 2 - 70, top = size.y / 2 - 70;
  look::iconButton(window, "PrevButton", {-side, 0}, "arrow-left")->listen(screen.get(), &Screen::pushPrevButton);
  look::iconButton(window, "NextButton", {side, 0}, "arrow-right")->listen(screen.get(), &Screen::pushNextButton);
  const auto favourite = look::iconButton(window, "FavButton", {side, top}, "heart", Skin::Quiet);
  favourite->listen(screen.get(), &Screen::pushFavButton);
  screen->favButtonImage = favourite->object().child("Icon")->get<Image>();

  // The centre lies at -size.x / 2 + 125 and half the width is 105, which leaves a gap of 20 to
  // the window's left edge. Presses go to the button's own script, not to the screen.
  screen->ExpHideButton = look::button(window, "ExpHideButton", {-side + 55, top + 10, 210, 80}, "EXP非表示");
  screen->yehbs = screen->ExpHideButton->object().add<YousuExpHideButtonScript>();
  screen->yehbs->button = screen->ExpHideButton;
  screen->yehbs->text = screens::textOf(screen->ExpHideButton->object(), "Text");
  screen->ExpHideButton->listen(screen->yehbs.get(), &YousuExpHideButtonScript::pushExpHideButton);

  screen->NextExpText2 = look::text(window, "NextExpText2", {0, 34 - size.y / 2, 600, 44}, "タップすると経験値が入るよ",
                                    Type::Small, Align::Center);
  screen->NextExpText2->color = palette::white;
  screen->NextExpText2->outline = 4;
  // The hint is kept twice on purpose: frame switches the text component by level, while started
  // switches off the whole object. The switch in each frame therefore can't bring back a hint that
  // was hidden for a battle.
  screen->nextExpText2 = screen->NextExpText2->object();
  return screen;
}

// Headers and values are separate texts that line up only because they share the top edge, type
// size and line spacing set here. A wrapped line would push one column out of step with its
// neighbour.
Ref<Text> addColumn(look::Parent window, const char* name, float x, float width, Align align) {
  const auto text = look::text(window, name, {x, 76, width, 270}, "", Type::Body, align);
  text->wraps = false;
  text->rise = Rise::Top;
  text->lineSpacing = 1.15f;
  if (align == Align::Left) text->color = palette::mist;
  return text;
}

// The EXP label and bar lie in a strip of their own but are driven by the script on
// "StatusWindow". The screen keeps the label as well, since started hides the whole EXP strip
// through the label's parent.
void addStatus(look::Parent expStrip, look::Parent strip, Screen& screen) {
  const auto window = look::window(strip, "StatusWindow", {0, 0, 860, strip.object->size().y});
  const auto status = window->object().add<YousuStatusTextScript>();
  status->leftHeaderText = addColumn(window, "LeftStatusHeaderText", -335, 110, Align::Left);
  status->leftText = addColumn(window, "LeftStatusText", -165, 310, Align::Right);
  // The boxes of this pair overlap, 40 to 290 for the headers and 250 to 390 for the values.
  // Opposite alignment keeps the words apart.
  status->rightHeaderText = addColumn(window, "RightStatusHeaderText", 165, 250, Align::Left);
  status->rightText = addColumn(window, "RightStatusText", 320, 140, Align::Right);
  const auto ability = look::plate(window, "Ability", {0, -114, 800, 130}, Skin::Field);
  status->passiveText = look::text(ability, "PassvieText", {0, 0, 750, 110}, "", Type::Small);
  status->passiveText->color = palette::paper;
  look::text(ability, "None", {0, 0, 760, 60}, "特性なし", Type::Small, Align::Center)->color = palette::slate;

  status->nextExpLabel = look::text(expStrip, "NextExpText", {0, 18, 840, 44}, "", Type::Body, Align::Center);
  status->expBar = look::bar(expStrip, "ExpGauge", {0, -26, 860, 26}, look::Gauge::Exp, 0);
  screen.NextExpText = status->nextExpLabel;
  screen.ysts = status;
}

void addCommands(look::Parent strip, Screen& screen) {
  // Four buttons of 209 and three gaps of 8 fill the 860 exactly, so a fifth button needs new
  // widths.
  const auto line = look::line(strip, "Commands", {0, 0, 860, 110}, 8);
  const auto command = [&](const char* name, const char* words, const char* icon, void (Screen::*push)()) {
    const auto button = look::button(line, name, {0, 0, 209, 110}, "");
    look::icon(button, "Icon", {0, 22}, icon);
    const auto label = screens::textOf(button->object(), "Text");
    label->text = words;
    label->size = 28;
    label->object().setPosition({0, -24});
    button->listen(&screen, push);
    return button;
  };
  command("WazaButton", "技", "sword", &Screen::wazaButtonPush);
  command("MochimonoButton", "持ち物", "bag", &Screen::mochimonoButtonPush);
  screen.ItemButton = command("ItemButton", "アイテム", "gift", &Screen::pushItemButton);
  screen.SureikuButton = command("SureikuButton", "スレ育", "speech", &Screen::pushSureikuButton);
  // Arranging waits until all four buttons are in the line. The name of the balloon below matters:
  // updateSureikuHukidashiUpdate finds it by that name to remove it.
  line->get<Stack>()->arrange();
  look::balloon(screen.SureikuButton, "SureikuHukidashi", {0, 50}, "スレを育ててEXPアップ！");
}

const DefineTemplate box("Yousu/YousuBox", [](GameObject& root) {
  screens::cover(root);
  look::scenery(root, "menu");
  const auto [title, view, exp, status, commands, foot] =
      look::strips(look::anchored(root, "Body", 20, 20, 20, 20), {80, 0, 70, 480, 110, 110});

  const auto screen = addCharaWindow(view);
  const auto label = look::text(title, "TitleLabel", {0, -4, 840, 80}, "", Type::Title, Align::Center);
  label->wraps = false;
  screen->ytls = label->object().add<YousuTitleLabelScript>();
  screen->ytls->label = label;
  addStatus(exp, status, *screen);
  addCommands(commands, *screen);

  // The script gets the root because a press destroys the whole screen, not just the button. Its
  // link to the screen script stays empty until init hands it over.
  const auto back = screens::backButton(foot, "ModoruButton", {0, 0, 420, 110}, "もどる");
  screen->ymbs = back->object().add<YousuModoruButtonScript>();
  screen->ymbs->text = screens::textOf(back->object(), "Text");
  screen->ymbs->yousuBox = root;
  back->listen(screen->ymbs.get(), &YousuModoruButtonScript::push);
});

/// Words that rise and fade. The root stays where it is, so that a tap on it is not lost.
Ref<Text> floating(GameObject& root, Type type, Vec2 way, float seconds) {
  root.setSize({240, 80});
  const auto mover = look::group(root, "Mover", {});
  mover->add<Tint>();
  // Three quarters of the way are covered in the first 40% of the time, and fading starts at 60%.
  // For "LEVEL UP!", with 1.3 seconds and a rise of 90, that is 67.5 after 0.52 seconds and fading
  // from 0.78.
  root.add<Animator>()->add("rise", Clip(seconds)
                                        .move("Mover", {{0, {}}, {seconds * 0.4f, way * 0.75f}, {seconds, way}})
                                        .tint("Mover", {{seconds * 0.6f, Color()}, {seconds, {1, 1, 1, 0}}}));
  after(root, seconds, [&root] { root.destroy(); });
  const auto text = look::text(mover, "Text", {0, 0, 520, 110}, "", type, Align::Center);
  text->outline = 5;
  return text;
}

const DefineTemplate expText("Yousu/ExpText", [](GameObject& root) {
  // They fan out, so that quick taps can be told apart.
  static constexpr float sideways[] = {-210, 190, -130, 240, -250, 120};
  // The counter is shared by all EXP texts and runs on from one to the next; the seventh starts
  // over at -210.
  static size_t count = 0;
  floating(root, Type::Number, {sideways[count++ % std::size(sideways)], 60}, 0.7f)->color = palette::ice;
});

const DefineTemplate levelUp("Yousu/LevelUp", [](GameObject& root) {
  const auto text = floating(root, Type::Title, {0, 90}, 1.3f);
  text->text = "LEVEL UP!";
  text->size = 72;
  text->color = palette::butter;
  text->object().add<look::Appears>();
  for (const float x : {-250.0f, 250.0f}) look::icon(text, "Star", {x, 0}, "star", 1.5f);
});

}  // namespace
