// The small screens that only story events open.
#include "core/CommonFunc.h"
#include "core/FieldEventCreatePrafabParamScript.h"
#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "engine/ui/Region.h"
#include "menu/AudioScript.h"

namespace {

/// Shows the last error that a battle has caught.
class ErrorLogPopupScript : public FieldEventCreatePrafabParamScript {
public:
  Ref<Text> text;

  // Reads `text`, which the template below assigns only after it has added this script.
  void started() override { text->text = CommonStatus::getLastBattleErrorLog(); }

  // Listens to the close button. A tap that fails the single-touch check is dropped before the
  // sound, so it neither closes the window nor ends the event.
  void end() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_compute2();
    destoryPrefabAndEventEnd();
  }
};

// The script sits on the root, and as a `FieldEventCreatePrafabParamScript` it is the one that
// `createToBoad` finds and gives its event. Closing the window can then end that step.
const DefineTemplate errorLog("FreeKeijiban/BattleErrorLogPopup", [](GameObject& root) {
  const auto script = root.add<ErrorLogPopupScript>();
  const auto window = look::popup(root, "ErrorLogWindow", {0, 0, 840, 1000}, "error.log");
  const auto screen = look::plate(window, "Screen", {0, -30, 770, 860}, look::Skin::Field);
  // The log can be longer than the screen, so the paragraph goes into a list instead of straight
  // onto the plate.
  const auto lines = look::list(screen, "Lines", {0, 0, 710, 810});
  script->text = look::paragraph(lines, "LogText", {0, 0, 710, 0}, "", look::Type::Small);
  script->text->color = palette::lime;
  script->text->tags = false;
  look::closeButton(window)->listen(script.get(), &ErrorLogPopupScript::end);
});

// One picture of a photograph. Its area is relative to the view, not to the paper around it.
struct Figure {
  const char* picture;
  look::Area area;
};

/// A photograph above the message window. It takes no taps, so the talk goes on.
std::function<void(GameObject&)> snapshot(const char* scenery, std::vector<Figure> figures) {
  // Captures by copy, because the builder runs long after `snapshot` has returned. The scenery and
  // picture names are copied as bare pointers, so they must be string literals or live just as
  // long.
  return [=](GameObject& root) {
    const auto paper = look::plate(root, "Paper", {0, 230, 660, 720}, look::Skin::Parchment);
    const auto view = look::plate(paper, "View", {0, 30, 590, 590}, look::Skin::Field);
    // Cuts off what reaches beyond the 590 by 590 view, such as scenery larger than the frame.
    view->object().add<ClipsDrawing>();
    // An empty name leaves the bare plate as the background, as in the first two snapshots.
    if (*scenery) look::scenery(view, scenery, 0.45f);
    for (const auto& [picture, area] : figures) look::picture(view, "Figure", area, picture);
  };
}

// Each entry is registered under its path when the program starts. The figures are added in the
// order listed.
const DefineTemplate snapshots[] = {
    {"Snap/SnapPopup001", snapshot("", {{"AA/タビー", {0, 50, 300, 300}}, {"Icon/play", {0, -190, 90, 90}}})},
    {"Snap/SnapPopup002", snapshot("", {{"AA/ギコ", {130, 130, 250, 250}}, {"AA/タビー", {-130, -130, 250, 250}}})},
    {"Snap/SnapPopup003", snapshot("meadow", {{"CharaChip/タビーチップ", {0, -150, 100, 120}}})},
    {"Snap/SnapPopup004", snapshot("menu", {{"AA/さいたま", {-150, 130, 240, 240}},
                                            {"AA/さいたま", {150, 130, 240, 240}},
                                            {"AA/さいたま", {0, -140, 240, 240}}})},
    {"Snap/SnapPopup005", snapshot("hall", {{"AA/かべのなかにいる", {0, 0, 420, 420}}})},
    {"Snap/SnapPopup006", snapshot("shore", {{"AA/ギコ", {-180, 90, 190, 190}},
                                             {"AA/しぃ", {180, 90, 190, 190}},
                                             {"AA/ブーン", {-170, -150, 210, 190}},
                                             {"AA/おにぎり", {170, -150, 190, 190}},
                                             {"AA/タビー", {0, -20, 210, 210}}})},
};

}  // namespace
