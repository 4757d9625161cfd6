/*
 * Shows one randomly picked piece of text art that can be copied, above buttons that open the
 * boards. The template builds the window and wires its buttons to the script; started() then picks
 * the art, so the label is created empty. The art is also kept as a plain string, which the copy
 * button hands to the clipboard, so the copied text is the art on show.
 */
#include "community/boards/Boards.h"
#include "community/boards/KeijibanMenuMainScript.h"
#include "core/CommonFunc.h"
#include "core/FieldEventCreatePrafabParamScript.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/device/Device.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"

namespace {

/// The terminal in the field: a piece of text art to copy, and the boards as popups.
class KeijibanHomePopupScript : public FieldEventCreatePrafabParamScript {
public:
  Ref<Text> aaLabel;

  /// One of the files of assets/text-art/.
  void changeAA() {
    const auto names = resources::names("text-art");
    const std::string& name = names.at(size_t(engine::random::range(0, int(names.size()))));
    aaText = resources::read(*resources::file("text-art", name));
    // One trailing newline is dropped, so that neither the label nor the clipboard gets an empty
    // last line. Further blank lines stay, as they may belong to the picture.
    if (aaText.ends_with('\n')) aaText.pop_back();
    aaLabel->text = aaText;
    // The lines stay aligned at the left; the whole stands in the middle.
    aaLabel->object().setSize({aaLabel->preferredWidth(), aaLabel->object().size().y});
  }

  static void push(int kind) {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_karuiSelect2();
    // Set before the popup opens, because the kind is the shared value that tells which board is
    // meant.
    KeijibanMenuMainScript::keijibanKind = kind;
    screens::openPopup("FreeKeijiban/FreeKeijibanPopup");
  }

  void copyButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    device::setClipboard(aaText);
    TojiruPopupScript::create("アスキーアートをクリップボードにコピーしました！");
  }

  void end() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_compute2();
    destoryPrefabAndEventEnd();
  }

  void started() override { changeAA(); }

private:
  std::string aaText;
};

const DefineTemplate popup("FreeKeijiban/KeijibanHomePopup", [](GameObject& root) {
  using Script = KeijibanHomePopupScript;
  const auto script = root.add<Script>();
  const auto window = look::popup(root, "KeijibanHomeWindow", {0, 0, 880, 1120}, "タビちゃんねる");
  const auto [art, copy, buttons] =
      look::strips(look::anchored(window, "Inside", 36, 76, 36, 40), {0, 100, boards::boardButtonsHeight});
  const auto sheet = look::plate(art, "AAs", {0, 0, art->size().x, art->size().y}, look::Skin::Board);
  script->aaLabel = look::text(sheet, "AAText", {0, 0, art->size().x - 40, art->size().y - 40}, "", look::Type::Art);
  script->aaLabel->size = 40;
  // A wrapped line would tear the picture apart, and art may hold angle brackets that must show as
  // they are instead of being read as tags.
  script->aaLabel->wraps = false;
  script->aaLabel->tags = false;
  look::button(copy, "CopyButton", {0, 0, 460, 100}, "AAをコピー")->listen(script.get(), &Script::copyButton);
  boards::addBoardButtons(buttons, Script::push);
  look::closeButton(window)->listen(script.get(), &Script::end);
});

}  // namespace
