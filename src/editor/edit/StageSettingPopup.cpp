/*
 * Builds the form for the settings of a whole stage. Each field is bound to a reference into the
 * stage's detail and writes there as soon as the player changes it, so the detail has to outlive
 * the form. The lists pair a shown label with the stored value, and `addChoice` translates between
 * that value and a position in the dropdown.
 */
#include "core/CommonFunc.h"
#include "editor/edit/SettingsForm.h"
#include "editor/edit/SettingsPopups.h"
#include "engine/Numbers.h"

namespace {

// The order is that of the dropdown. The value is stored, not the position, so entries can be
// moved or added without changing what an existing stage means.
template <class T>
using Choices = std::vector<LabelAndValue<std::string, T>>;

// clang-format off
Choices<PlayerChipType> characters() {
  using enum PlayerChipType;
  return {{"タビー", TAVI}, {"オワタ", OWATA}, {"しぃ", SHI}, {"ギコ", GIKO}, {"しょぼーん", SYOBON}};
}

Choices<SoubiType> equipment() {
  using enum SoubiType;
  return {{"武器＆ジャンプ", OriginalAtk_Jump}, {"武器のみ", OriginalAtk}, {"ジャンプのみ", Jump}, {"装備なし", None}};
}

Choices<BGType> backgrounds() {
  using enum BGType;
  return {{"単色・空", Mizuiro}, {"単色・空2", Mizuiro2}, {"単色・空3", Green}, {"単色・夕", Orange},
          {"単色・白", White}, {"単色・黒", Black}, {"地上1", Sky_1}, {"海中1", Kaityu1}, {"海中2", Kaityu2},
          {"海中（夕焼け1）", KaityuYuyake1}, {"海中（夕焼け2）", KaityuYuyake2}, {"洞窟3", Doukutsu3},
          {"洞窟4", Doukutsu4}, {"山1", Yama1}, {"川1", Kawa1}, {"氷洞窟", IceDoukutsu1}, {"夜空", Yozora},
          {"宇宙1", Planet1}, {"宇宙2", Planet2}, {"夕焼け", Yuyake}, {"雲の上（夕焼け）", Beju}};
}

/// As `FieldMainScript::StartBGM` numbers them.
Choices<int> tracks() {
  return {{"無音", 12}, {"Zuvedor", 1}, {"Abyss", 3}, {"洞窟", 4}, {"Snowy Cloud", 11}, {"石板", 17},
          {"Poseidon", 19}, {"Secret Cave", 15}, {"帰らずの森", 20}, {"導きの神殿", 21}, {"毎夜", 7},
          {"砂漠洞窟", 2}, {"Bossa Tavi", 6}, {"みぞれ吹雪", 18}, {"退廃", 14}, {"裏天空", 22},
          {"裏天空(Piano)", 23}, {"Qeri", 24}, {"おにぎり山（没曲）", 26}, {"Void", 28}, {"Cris", 29}};
}

Choices<StageKind> genres() {
  using enum StageKind;
  return {{"ジャンルなし", NoneKind}, {"ふつう", Normal}, {"むずかしい", Hard}, {"ネタ", Neta}, {"ドット絵", Dot},
          {"ストーリー", Story}, {"音楽", Ongaku}};
}
// clang-format on

Choices<int> hearts() {
  Choices<int> choices;
  for (int count = 1; count <= 30; count++) choices.push_back({std::to_string(count), count});
  return choices;
}

Choices<float> cameraDistances() {
  Choices<float> choices;
  // Gives -10, -10.5 and so on to -80, 141 choices. Halves are exact in a float, so the loop
  // reaches -80 itself and a stored -30.5 is found again by plain comparison.
  for (float z = -10; z >= -80; z -= 0.5f) choices.push_back({numbers::text(z), z});
  return choices;
}

void addText(SettingsForm& form, const std::string& name, const std::string& label, std::string& setting) {
  const auto field = form.input(name, label, setting);
  field->onChanged.listen(field, [field, &setting](std::string typed) {
    // The text is stored as it is after this call, and the field is then set to the same text, so
    // that the player sees what the stage holds.
    CommonFunc::DeleteDataBaseStr(typed, 20);
    setting = typed;
    field->setText(typed);
  });
}

/// A value that is not offered stays until the player picks another.
template <class T>
void addChoice(SettingsForm& form, const std::string& name, const std::string& label, const Choices<T>& choices,
               T& setting, std::function<void()> onChanged = {}) {
  std::vector<std::string> labels;
  for (const auto& choice : choices) labels.push_back(choice.Label);
  // A value that is not in the list gives the position after the last: track 5 is not among the 21
  // tracks, so the dropdown gets 21, while the last entry is 20.
  const auto current = std::ranges::find(choices, setting, &LabelAndValue<std::string, T>::Value);
  // The list is copied into the callback, because the caller's one is a temporary that is gone
  // when the player picks. The setting is held by reference, so that the stage itself changes.
  form.dropdown(name, label, labels, int(current - choices.begin()), [choices, &setting, onChanged](int position) {
    // Written before `onChanged` runs, as the background's callback reads the new value back from
    // the detail.
    setting = choices.at(size_t(position)).Value;
    if (onChanged) onChanged();
  });
}

}  // namespace

void openStageSettingPopup(FieldCustomMainScript& stage) {
  CustomMapDetail& detail = stage.detail();
  SettingsForm form(stage.board, "StageSettingPopup", "ステージ設定");
  addText(form, "StageName", "ステージ名", detail.StageName);
  addText(form, "Setsumei", "説明", detail.StageSetsumei);
  addChoice(form, "SousaChara", "操作キャラ", characters(), detail._PlayerChipType);
  addChoice(form, "Soubi", "初期装備", equipment(), detail.SoubiType);
  addChoice(form, "Life", "初期ライフ", hearts(), detail.Life);
  addChoice(form, "LifeMax", "最大ライフ", hearts(), detail.LifeMax);
  // The one choice with a callback: the editor shows the new background at once, while the others
  // are just stored.
  addChoice(form, "BG", "背景", backgrounds(), detail.BGType, [&stage] { stage.updateBG(stage.detail().BGType); });
  addChoice(form, "BGM", "BGM", tracks(), detail.StageBgmType);
  addChoice(form, "CameraDistance", "カメラ距離", cameraDistances(), detail.CameraDistance);
  addChoice(form, "Kind", "ジャンル", genres(), detail.Kind);
  form.finish();
}
