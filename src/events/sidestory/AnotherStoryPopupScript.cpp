// The two lists of stories on the rewards screen, and the dialog that starts one.
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "events/sidestory/AnotherStory.h"
#include "field/FieldControl.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBox.h"
#include "save/CollectFunc.h"
#include "save/SaveManager.h"

using screens::buttonOf;
using screens::textOf;

namespace {

using StoryMode = CommonStatus::StoryMode;
using Story = std::shared_ptr<AnotherStory>;

// Shows one row per story and leads from there to the dialog and into the story. Side stories and
// anniversary stories share it; `storyMode` sets the wording and the place where progress is
// looked up.
class AnotherStoryPopupScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> list;
  // buildList() sets these after adding the script, and they are first read in started().
  std::vector<std::string> storyClassNames;
  StoryMode storyMode = StoryMode::AnotherStory;

  void started() override {
    // The titles are read once for all rows. A story counts as achieved when its own title is
    // among them; an unknown class name gives no row.
    const auto titles = CollectFunc::getList("syougouClassNames", SG_SYOUGOU_DATA);
    for (const std::string& className : storyClassNames)
      if (const Story story = AnotherStory::create(className))
        addRow(story, std::ranges::count(titles, story->syougouClassName) > 0);
  }

  void pushClose() {
    object().destroy();
    AudioScript::startSE_Modoru1();
  }

private:
  void addRow(const Story& story, bool isAchieved) {
    const auto row = CommonFunc::createPrefab(list, "Hosyu/AnotherStoryRecord");
    row->child("HeroImage")->get<Image>()->sprite =
        CommonFunc::getSprite(FieldControl::GetPlayerChipPath(story->playerCharaChipType), 7);
    textOf(*row, "StatusText")->text = isAchieved ? "達成！" : "未達成";
    textOf(*row, "StatusText")->color = isAchieved ? Color{0, 0, 1, 1} : Color{1, 0, 0, 1};
    textOf(*row, "Texts/TitleText")->text = story->name;
    // A difficulty of 0 is shown as "--", and 3 as "★★★".
    std::string stars = story->nanido == 0 ? "--" : "";
    for (int i = 0; i < story->nanido; i++) stars += "★";
    textOf(*row, "Texts/NanidoText")->text = "難易度：" + stars;
    // The handler shares ownership of the story, which therefore lives as long as the row can be
    // tapped. go() later makes this same object the current story.
    screens::onTap(buttonOf(*row, "Button"), [this, story] { openDialog(story); });
  }

  void openDialog(const Story& story) {
    // startDateCheck() has already told the player why, so nothing more is shown.
    if (!story->startDateCheck()) return;
    const auto dialog = screens::openPopup("Hosyu/AnotherStoryStartPopup");
    textOf(*dialog, "Frame/Text")->text = story->name;
    textOf(*dialog, "Frame/SetsumeiText")->text = story->setsumei + "\n" + story->setsumei2;
    const auto button = [&](const std::string& name) { return buttonOf(*dialog, "Frame/Buttons/" + name); };
    // Each of the two kinds keeps its place in a save group of its own, so going on with one
    // doesn't touch the other's.
    const int placeGroup = storyMode == StoryMode::EventStory ? SG_EVENT_LEVEL_POSITION : SG_ANOTHER_LEVEL_POSITION;
    const auto saved = [placeGroup](const char* key) { return SaveManager::secureLoadString(key, placeGroup); };

    screens::onTap(button("HajimeButton"), [this, story] { askToBegin(story); });
    // The group holds a single place for all stories of the kind. If the last one played was
    // "AnotherStory10102", the dialog of "AnotherStory10101" can't be continued and offers just
    // the fresh start.
    button("TsuzukiButton")->interactable =
        !saved("lastFieldName").empty() && saved("lastStoryName") == story->className;
    screens::onTap(button("TsuzukiButton"), [this, story] { go(story, false); });
    button("ModoruButton")->listen([dialog] {
      dialog->destroy();
      AudioScript::startSE_Modoru1();
    });
    AudioScript::startSE_Submit1();
  }

  // Asks first, because a fresh start also throws away the progress of the other stories of this
  // kind.
  void askToBegin(const Story& story) {
    const char* kind = storyMode == StoryMode::EventStory ? "記念イベント" : "アナザーストーリー";
    YesNoPopupScript::create(
        fmt::format(
            "この{0}を最初から開始します。よろしいですか？\n※他の{0}を進行している場合、その進行状況が破棄されます",
            kind),
        [self = Ref(this), story] {
          // The list may have been closed before the player answers, and then there is nothing
          // left to start from.
          if (self) self->go(story, true);
        });
    AudioScript::startSE_Submit1();
  }

  // Both ways into a story end here. The order matters: the lent party has to stand before stored
  // values can be laid over it, and the place must be settled before the name of the field is read
  // at the end.
  void go(const Story& story, bool isFromTheBeginning) {
    screens::openPopup("FieldChange/FadeoutMask");
    AudioScript::startSE_Submit1();
    // The half second lets the fade cover the screen before the scene changes.
    after(this, 0.5, [story, isFromTheBeginning] {
      // Checked before the mode, the story and the party are touched, so a refusal leaves them as
      // they were.
      if (!screens::checkSaveData()) return;
      CommonStatus::setStoryMode(story->mode);
      CommonStatus::story = story;
      // Also needed when going on: LoadAnotherStoryMember() changes creatures found in the party
      // but doesn't create them.
      story->InitMember();
      CommonStatus::charaBox->optimumBoukenMember();
      if (isFromTheBeginning) {
        // Clears the old flags and the stored party first; then the position is set to the story's
        // own beginning.
        story->eventFlgReset();
        CommonStatus::setFieldAndMapPosition(*story);
      } else {
        // No position is set here, so the one stored last is used.
        story->LoadAnotherStoryMember();
      }
      SceneChanger::goScene(CommonStatus::loadLastFieldName());
    });
  }
};

void buildList(GameObject& root, const std::string& title, StoryMode mode, std::vector<std::string> classNames) {
  const auto script = root.add<AnotherStoryPopupScript>();
  // The rows are 180 high and get 190 each; the 130 are the list's margins of 100 and 30. Six
  // stories give 1270 and four give 890. This must be reckoned before `classNames` is moved away
  // below.
  const float height = 130 + 190 * float(classNames.size());
  script->storyMode = mode;
  script->storyClassNames = std::move(classNames);
  const auto window = look::popup(root, "StoryWindow", {0, 0, 860, height}, title);
  script->list = look::list(look::anchored(window, "ListArea", 30, 100, 30, 30), "List");
  screens::onTap(look::closeButton(window), [script] { script->pushClose(); });
}

// The rows appear in the order of these names, and the window's height follows from their number.
const DefineTemplate sideStories("Hosyu/AnotherStoryPopup", [](GameObject& root) {
  buildList(root, "アナザーストーリー", StoryMode::AnotherStory,
            {"AnotherStory10101", "AnotherStory10102", "AnotherStory10103", "AnotherStory10104", "AnotherStory10105",
             "AnotherStory10106"});
});

// The mode given here must fit the stories' own: the dialog looks for progress by this one, while
// go() starts the story by the story's.
const DefineTemplate eventStories("Hosyu/EventStoryPopup", [](GameObject& root) {
  buildList(root, "記念イベント", StoryMode::EventStory,
            {"AnotherStory20001", "AnotherStory20002", "AnotherStory20003", "AnotherStory30001"});
});

// One row of the list, left blank. addRow() finds the parts by their names and paths, such as
// "Texts/TitleText", and fills them.
const DefineTemplate record("Hosyu/AnotherStoryRecord", [](GameObject& root) {
  look::asPlate(root, {800, 180});
  const auto card = look::plate(root, "HeroGround", {-320, 0, 130, 160}, look::Skin::Parchment);
  look::picture(root, "HeroImage", {-320, 22, 100, 104}, "");
  const auto status = look::text(root, "StatusText", {-320, -52, 116, 36}, "");
  // The text belongs to the root but lies over the parchment card, so it takes the style made for
  // that ground. Only the style part is assigned, which is why the cast is needed. Alignment
  // follows afterwards, so that the assignment can't undo it; addRow() sets the final colour.
  static_cast<TextStyle&>(*status) = look::style(look::Type::Small, card);
  status->align = Align::Center;
  status->rise = Rise::Middle;
  const auto texts = look::group(root, "Texts", {-15, 0, 440, 160});
  // The title stays on one line, since the difficulty stands right below it.
  look::text(texts, "TitleText", {0, 32, 440, 70}, "", look::Type::Heading)->wraps = false;
  look::text(texts, "NanidoText", {0, -38, 440, 50}, "")->color = palette::gold;
  look::button(root, "Button", {300, 0, 170, 120}, "開始", look::Skin::Primary);
});

// openDialog() reaches the parts by paths such as "Frame/Buttons/HajimeButton", so the names of
// the groups count as much as those of the buttons.
const DefineTemplate startDialog("Hosyu/AnotherStoryStartPopup", [](GameObject& root) {
  const auto frame = look::popup(root, "Frame", {0, 0, 800, 800});
  look::text(frame, "Text", {0, 310, 700, 70}, "", look::Type::Heading, Align::Center)->color = palette::butter;
  look::text(frame, "SetsumeiText", {0, 90, 690, 340}, "");
  const auto buttons = look::group(frame, "Buttons", {0, -235, 700, 240});
  look::button(buttons, "HajimeButton", {-180, 65, 340, 110}, "はじめから", look::Skin::Primary);
  // Whether this one can be tapped is decided in openDialog() for each story.
  look::button(buttons, "TsuzukiButton", {180, 65, 340, 110}, "つづきから", look::Skin::Primary);
  screens::backButton(buttons, "ModoruButton", {0, -65, 400, 100}, "もどる");
});

}  // namespace
