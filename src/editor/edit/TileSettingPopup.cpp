/*
 * Builds the form for one object's text and options, which write into the settings as the player
 * changes them. Closing it settles the cost and respawns a placed object; the settings of a row
 * need no respawn and count from the next put.
 */
#include "editor/edit/SettingsForm.h"
#include "editor/edit/SettingsPopups.h"
#include "engine/Strings.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"

namespace {

constexpr int textLimit = 3000;

/// The object's row goes onto the put button, with the object's settings.
void copySettings(StageEditor& editor, const CustomCell& cell) {
  editor.setRedButton(cell.cellItem->dataID);
  AudioScript::startSE_Tero();
  const CellItem& picked = *editor.RedButtonCellItem();
  // `setRedButton` keeps the old pick if the id has no row. Without this check the settings would
  // overwrite those of another object.
  if (picked.dataID != cell.cellItem->dataID) {
    TojiruPopupScript::create("【TSPC】DataIDエラー");
    return;
  }
  picked.Syousai->CopyDetail(*cell.ClonedSyousai);
  TojiruPopupScript::create("設定をコピーしました（ ・∀・）");
}

}  // namespace

void openTileSettingPopup(StageEditor& editor, const StageEditor::Row& cellItem, const StageEditor::Cell& customCell) {
  // A placed object has its own settings; otherwise these are the row's, which the put button
  // passes to `putCell`.
  const auto syousai = customCell ? customCell->ClonedSyousai : cellItem->Syousai;
  if (!syousai || editor.tileSettingPopup) return;
  SettingsForm form(editor.stage().board, "TileSettingPopup", cellItem->prerabName + "の設定");
  editor.tileSettingPopup = form.root();

  // A text already over the limit raises it to its own length: one of 3200 characters may stay at
  // 3200.
  if (const auto& words = syousai->TextInput) {
    const auto field = form.textArea("TextInput", syousai->TextName, *words, std::max(textLimit, text::length(*words)));
    field->onChanged.listen(field, [syousai](const std::string& typed) { syousai->TextInput = typed; });
  }
  int number = 1;
  for (const auto& option : syousai->numOptions)
    form.dropdown(fmt::format("Option{}", number++), option->Label, option->labels(), option->SelectIndex,
                  [option](int position) { option->SelectIndex = position; });

  // `costBefore` is taken here, before the player can edit. Where text counts, growing from 10 to
  // 25 characters gives a `plusCost` of 15.
  form.finish([&editor, cellItem, syousai, customCell, costBefore = cellItem->Cost(syousai.get())] {
    const int plusCost = cellItem->Cost(syousai.get()) - costBefore;
    // Only growth is checked: in a stage that is already over its budget the popup could never be closed.
    if (plusCost > 0 && !editor.putCheckCost(plusCost)) return false;
    if (customCell) editor.replaceCell(*customCell, plusCost);
    return true;
  });
  if (customCell)
    form.sideButton("CopyButton", "設定をコピー")->listen([&editor, customCell] { copySettings(editor, *customCell); });
  AudioScript::startSE_Button2();
}
