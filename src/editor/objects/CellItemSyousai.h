#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"

template <class T, class U>
struct LabelAndValue {
  T Label;
  U Value;
};

/// One setting of a stage object. It has exactly one of the two lists. Stages store `SelectIndex`, so the order of a
/// list is part of the stage format, and a stranger's stage may hold a position outside it.
struct CellItemSyousaiOption {
  std::string Label;
  std::vector<LabelAndValue<std::string, int>> OptionLabelAndValues;
  std::vector<int> Indexes;
  int SelectIndex = 0;

  int count() const { return int(OptionLabelAndValues.size() + Indexes.size()); }
  bool isInRange() const { return SelectIndex >= 0 && SelectIndex < count(); }
  /// Of the selected entry. They throw when the position is outside the list.
  int value() const;
  std::string label() const;
  /// What a drop-down lists.
  std::vector<std::string> labels() const;
};

/// What a binder needs to know of the stage scene.
struct BindContext {
  bool isEdit = false;
  Ref<GameObject> player;
};

/// The settings of a catalogue row, or of one placed object. The catalogue's sets share some of their options with each
/// other; a clone shares none.
class CellItemSyousai {
public:
  using Binder = void (*)(const CellItemSyousai& set, GameObject& cell, const BindContext& stage);
  using Options = std::vector<std::shared_ptr<CellItemSyousaiOption>>;

  CellItemSyousai(int number, Binder binder, Options options)
      : number(number), numOptions(std::move(options)), BindAction(binder) {}
  CellItemSyousai(const CellItemSyousai&) = delete;

  /// 1 to 65, in the order in which the catalogue makes its sets.
  int number;
  std::string TextName;
  /// No value for a set without a text.
  std::optional<std::string> TextInput;
  /// In the order of display and storage.
  Options numOptions;
  Binder BindAction;

  std::shared_ptr<CellItemSyousai> Clone() const;
  /// Takes the text and the selections of another set of the same row.
  void CopyDetail(const CellItemSyousai& copyBase);

  /// The value of the option at a position. Throws when the selection is outside its list.
  int value(int position) const { return numOptions.at(position)->value(); }
  /// Applies the settings to a freshly spawned object. A fault is logged, and the object stays as far as the binder
  /// got.
  void bind(GameObject& cell, const BindContext& stage) const;

  /// Reads one entry of a stage's `detail_data`. Throws when a set with options and a text finds no "^".
  void LoadAction(const std::string& detail);
  std::string SaveAction() const;
  /// Stops at the first part that is no number or has no option. Options that it doesn't reach keep their selection.
  void LoadNumOptions(const std::string& detail);
  std::string SaveNumOptions() const;
};
