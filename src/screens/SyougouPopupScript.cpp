/*
 * Lets the player choose a title from the owned ones. The popup template creates the script and
 * gives it the list, created() turns saved class names into title objects, and started() shows
 * them. A tap on a row changes CommonStatus::Syougou, saves the class name and fills the rows
 * again, so the mark follows the choice.
 */
#include "core/CoreHooks.h"
#include "core/SavedValue.h"
#include "core/SyougouBase.h"
#include "core/status/Player.h"
#include "menu/AudioScript.h"
#include "menu/ListKit.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"
#include "save/CollectFunc.h"

namespace {

// The fallback is a real class name: created() adds it to the owned titles, and fillRow() gives it
// the star instead of the trophy.
constexpr SavedValue<std::string> currentTitle{"Syougou", "Syougou00000", SG_SUB_DATA};

/// The title chooser, "Hosyu/SyougouPopup".
class SyougouPopupScript : public OrvithMonoBehaviour {
public:
  Ref<lists::RecyclingList> list;
  std::vector<std::shared_ptr<SyougouBase>> syougouList;

  void created() override {
    const auto owned = CollectFunc::getList("syougouClassNames", SG_SYOUGOU_DATA);
    // The set drops duplicates and puts the rows in class name order. Inserting the fallback title
    // changes nothing if it is already owned.
    std::set<std::string> classNames(owned.begin(), owned.end());
    classNames.insert(currentTitle.otherwise);
    for (const std::string& className : classNames) {
      // A name without a title object is logged and skipped, so fillRow() gets no null title.
      if (auto title = coreHooks.title(className))
        syougouList.push_back(std::move(title));
      else
        log::error("there is no title {}", className);
    }
  }

  void started() override { updateList(); }

  void pushClose() {
    object().destroy();
    AudioScript::startSE_Modoru1();
  }

private:
  void updateList() {
    list->show(syougouList.size(), [this](GameObject& row, int index) { fillRow(row, syougouList[size_t(index)]); });
  }

  // Each call writes all the parts that differ between titles, even an empty description, because
  // a row can be filled again with other content.
  void fillRow(GameObject& row, const std::shared_ptr<SyougouBase>& title) {
    const bool isCurrent = title->className == CommonStatus::Syougou->className;
    row.child("Image")->get<Image>()->sprite =
        sprites::get(title->className == currentTitle.otherwise ? "Icon/star-empty" : "Icon/trophy");
    const auto name = screens::textOf(row, "Text");
    name->text = title->name;
    // Without a description the name sits in the row's middle at 0. With one it moves up to 38 and
    // leaves room for the text at -26.
    name->object().setPosition({-40, title->setsumei.empty() ? 0.0f : 38.0f});
    screens::textOf(row, "SetsumeiText")->text = title->setsumei;
    const auto button = screens::buttonOf(row, "Button");
    button->get<look::Plate>()->isChosen = isCurrent;
    screens::textOf(button->object(), "Text")->text = isCurrent ? "適用中" : "適用";
    screens::onTap(button, [this, title, isCurrent] {
      if (isCurrent) return;
      // The current title must change before updateList(), since fillRow() compares each row with
      // it.
      CommonStatus::Syougou = title;
      currentTitle.save(title->className);
      updateList();
      AudioScript::startSE_Submit1();
    });
  }
};

const DefineTemplate record("Hosyu/SyougouRecord", [](GameObject& root) {
  look::asPlate(root, {760, 150});
  look::icon(root, "Image", {-320, 0}, "trophy", 1.5f);
  look::text(root, "Text", {-40, 38, 440, 50}, "", look::Type::Heading);
  look::text(root, "SetsumeiText", {-40, -26, 440, 76}, "", look::Type::Small);
  look::button(root, "Button", {280, 0, 170, 100}, "");
});

const DefineTemplate popup("Hosyu/SyougouPopup", [](GameObject& root) {
  const auto script = root.add<SyougouPopupScript>().get();
  // The list grows by the whole extra height, while the hint and the close button move outwards by
  // half, as positions count from the window's middle. With 100 extra, the list is 1120 high and
  // the two sit at 620 and -620.
  const float more = tallExtra();
  const auto window = look::popup(root, "Frame", {0, 0, 840, 1320 + more}, "称号");
  look::text(window, "HintText", {0, 570 + more / 2, 760, 50}, "称号は　冒険や対戦の活躍で手に入るよ（ ・∀・）",
             look::Type::Small, Align::Center);
  script->list = lists::recycling(window, "SyougouList", {0, 20, 780, 1020 + more}, "Hosyu/SyougouRecord", "");
  screens::onTap(screens::backButton(window, "CloseButton", {0, -570 - more / 2, 420, 110}, "とじる"),
                 [script] { script->pushClose(); });
});

}  // namespace
