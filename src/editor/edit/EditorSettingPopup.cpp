#include "core/status/Settings.h"
#include "editor/edit/SettingsForm.h"
#include "editor/edit/SettingsPopups.h"
#include "editor/objects/OptionSets.h"
#include "engine/Numbers.h"

namespace {

/// `save` stores what was typed and answers the number to show. Text that is no number changes nothing.
void addNumber(SettingsForm& form, const std::string& name, const std::string& label, int shown, int (*save)(int)) {
  const auto field = form.input(name, label, std::to_string(shown));
  field->onEnd.listen(field, [field, save](const std::string& typed) {
    if (const auto number = numbers::readInt(typed)) field->setText(std::to_string(save(*number)));
  });
}

int saveMoveValue(int cells) {
  CommonStatus::SaveEditorMoveValue(cells >= 1 && cells <= 100 ? cells : 10);
  return CommonStatus::EditorMoveValue;
}

/// Stored as a way to the left, shown without the sign.
int savePreviewValue(int cells) {
  CommonStatus::SaveEditorPreviewValue(cells >= -100 && cells <= 100 ? -std::abs(cells) : -16);
  return -CommonStatus::EditorPreviewValue;
}

int savePreviewTempo(int tempo) {
  CommonStatus::SaveEditorPreviewTempo(tempo >= 20 && tempo <= 260 ? tempo : 120);
  return CommonStatus::EditorPreviewTempo;
}

/// Those that a play line offers for vanilla notes.
std::vector<std::string> instrumentNames() {
  constexpr int playLineSet = 24, instrumentOption = 3;
  return makeOptionSets().at(playLineSet)->numOptions.at(instrumentOption)->labels();
}

}  // namespace

void openEditorSettingPopup(const Ref<GameObject>& board) {
  SettingsForm form(board, "EditorSettingPopup", "エディタ設定");
  addNumber(form, "MoveValue", "高速移動のマス数\n(1〜100)", CommonStatus::EditorMoveValue, saveMoveValue);
  addNumber(form, "PreviewValue", "プレビューの開始\n(0〜100マス手前)", -CommonStatus::EditorPreviewValue,
            savePreviewValue);
  addNumber(form, "PreviewTempo", "プレビューのテンポ\n(20〜260)", CommonStatus::EditorPreviewTempo, savePreviewTempo);
  form.dropdown("VanillaNoteInst", "バニラノートの\n音色", instrumentNames(), CommonStatus::EditorVanillaNoteInst,
                CommonStatus::SaveEditorVanillaNoteInst);
  form.finish();
}
