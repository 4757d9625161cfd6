/*
 * Connects a text field, and a label, to strings in the SG_COMMON save under a key set on each
 * component. The field loads its text at the start and checks it whenever editing ends; it is then
 * either written at once or answered with a balloon that names the reason. The label only reads.
 */
#include "menu/SettingInputBoxScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "engine/Strings.h"
#include "save/SaveManager.h"

static const Register<SettingInputBoxScript> inputBox;
static const Register<SettingLabelScript> settingLabel;

static const DefineTemplate checkError("Setting/CheckError", [](GameObject& root) {
  const auto ground = look::plate(root, "Ground", {0, 96, 460, 70}, look::Skin::Balloon);
  look::text(ground, "Text", {0, 0, 420, 50}, "", look::Type::Small, Align::Center)->color = palette::blood;
  look::picture(root, "Tip", {0, 58, 11 * look::pixel, 7 * look::pixel}, "Icon/balloon-tip");
  // The balloon removes itself after two seconds, so whoever creates it needn't keep it.
  after(root, 2, [&root] { root.destroy(); });
});

void SettingInputBoxScript::started() {
  inputField->setText(SaveManager::secureLoadString(saveKey, defaultValue, SG_COMMON));
  inputField->onEnd.listen(*this, [this](const std::string&) { saveInputFieldText(); });
}

// Returns the first objection, or an empty string for accepted input. Eleven letters in a number
// field are therefore called too long, not wrong. Only the digits 0 to 9 pass as numbers, so a
// minus sign doesn't. Empty input is refused only under CHECK_TYPE_NONE.
std::string SettingInputBoxScript::rejectionOf(const std::string& input) const {
  if (text::length(input) > 10) return "10文字以内にしてください";
  if (checkType == CHECK_TYPE_INT_ONLY && input.find_first_not_of("0123456789") != std::string::npos)
    return "数値を入力してください";
  if (checkType == CHECK_TYPE_NONE && input.empty()) return "何も入力されていません";
  return "";
}

void SettingInputBoxScript::saveInputFieldText() {
  const std::string input = inputField->text(), rejection = rejectionOf(input);
  if (rejection.empty()) {
    SaveManager::secureSave(saveKey, input, SG_COMMON);
    SaveManager::saveExec(SG_COMMON);
    // Rejected input never gets this far: it stays in the field while the save keeps the earlier
    // value.
    return;
  }
  const Vec3 at = object().worldPosition();
  if (const auto error = CommonFunc::createPrefab(World::find("Boad"), "Setting/CheckError", {at.x, at.y, 0}))
    error->getBelow<Text>()->text = rejection;
}

void SettingInputBoxScript::describe(Description& d) {
  d.field("checkType", &SettingInputBoxScript::checkType);
  d.field("saveKey", &SettingInputBoxScript::saveKey);
  d.field("inputField", &SettingInputBoxScript::inputField);
  d.field("defaultValue", &SettingInputBoxScript::defaultValue);
  d.operation("saveInputFieldText", &SettingInputBoxScript::saveInputFieldText);
}

// Read once, so a value saved later doesn't show until the label is created anew.
void SettingLabelScript::started() { label->text = SaveManager::secureLoadString(saveKey, defaultValue, SG_COMMON); }

void SettingLabelScript::describe(Description& d) {
  d.field("saveKey", &SettingLabelScript::saveKey);
  d.field("label", &SettingLabelScript::label);
  d.field("defaultValue", &SettingLabelScript::defaultValue);
}
