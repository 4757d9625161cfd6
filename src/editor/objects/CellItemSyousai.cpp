/*
 * Turns the selections and text of an option set into a stored string and back, copies them
 * between sets, and hands them to the binder. Reading accepts positions outside a list; they fail
 * later, when value() or label() goes through checkedIndex(). A set with both kinds of setting is
 * stored as positions, "^" and escaped text, such as "3|0^text".
 */
#include "editor/objects/CellItemSyousai.h"

#include <stdexcept>

#include "core/CommonFunc.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"

namespace {

size_t checkedIndex(const CellItemSyousaiOption& option) {
  if (!option.isInRange()) throw std::out_of_range(fmt::format("the option \"{}\" has no such entry", option.Label));
  return size_t(option.SelectIndex);
}

}  // namespace

int CellItemSyousaiOption::value() const {
  const size_t index = checkedIndex(*this);
  return Indexes.empty() ? OptionLabelAndValues[index].Value : Indexes[index];
}

std::string CellItemSyousaiOption::label() const { return labels()[checkedIndex(*this)]; }

std::vector<std::string> CellItemSyousaiOption::labels() const {
  std::vector<std::string> result;
  for (const auto& choice : OptionLabelAndValues) result.push_back(choice.Label);
  // One of the two lists is empty, so an entry's place here is its SelectIndex.
  for (const int number : Indexes) result.push_back(std::to_string(number));
  return result;
}

std::shared_ptr<CellItemSyousai> CellItemSyousai::Clone() const {
  Options options;
  // Each option is copied too, so a selection made on the clone leaves the catalogue's option
  // alone.
  for (const auto& option : numOptions) options.push_back(std::make_shared<CellItemSyousaiOption>(*option));
  auto clone = std::make_shared<CellItemSyousai>(number, BindAction, std::move(options));
  clone->TextName = TextName;
  clone->TextInput = TextInput;
  return clone;
}

void CellItemSyousai::CopyDetail(const CellItemSyousai& copyBase) {
  TextInput = copyBase.TextInput;
  // Writes into the existing options, so sets that share them change as well. A `copyBase` with
  // fewer options throws at the first one it lacks.
  for (size_t i = 0; i < numOptions.size(); i++) numOptions[i]->SelectIndex = copyBase.numOptions.at(i)->SelectIndex;
}

void CellItemSyousai::bind(GameObject& cell, const BindContext& stage) const {
  guarded(cell, "options", [&] { BindAction(*this, cell, stage); });
}

void CellItemSyousai::LoadAction(const std::string& detail) {
  if (!TextInput) return LoadNumOptions(detail);
  if (numOptions.empty()) {
    TextInput = CommonFunc::RecoverFromDataBaseStr(detail);
    return;
  }
  const auto parts = text::split(detail, '^');
  // The positions are applied before the text is looked for, so they stay changed when the next
  // line throws.
  LoadNumOptions(parts.front());
  if (parts.size() < 2) throw std::invalid_argument("the stored options have no text");
  TextInput = CommonFunc::RecoverFromDataBaseStr(parts[1]);
}

std::string CellItemSyousai::SaveAction() const {
  if (!TextInput) return SaveNumOptions();
  const std::string escaped = CommonFunc::ConvertToDataBaseStr(*TextInput);
  return numOptions.empty() ? escaped : SaveNumOptions() + "^" + escaped;
}

void CellItemSyousai::LoadNumOptions(const std::string& detail) {
  size_t next = 0;
  for (const std::string& part : text::split(detail, '|')) {
    // An empty part uses up no option: "2||5" sets the first two options to 2 and 5.
    if (part.empty()) continue;
    const auto position = numbers::readInt(text::trimmed(part));
    if (!position || next == numOptions.size()) {
      log::warning("option set {}: stored option {} can't be read", number, next + 1);
      return;
    }
    numOptions[next++]->SelectIndex = *position;
  }
}

std::string CellItemSyousai::SaveNumOptions() const {
  std::vector<std::string> positions;
  for (const auto& option : numOptions) positions.push_back(std::to_string(option->SelectIndex));
  return text::join(positions, "|");
}
