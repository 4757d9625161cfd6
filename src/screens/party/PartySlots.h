#pragma once

#include <string>

#include "model/CharaBase.h"

/// The six slots of one party in the save store. Each holds a class name, or an empty text.
class PartySlots {
public:
  static constexpr int count = 6;

  explicit PartySlots(std::string keyPrefix) : keyPrefix_(std::move(keyPrefix)) {}
  /// Those of the current member group.
  static PartySlots adventure();

  /// The owned creature of that class, or nothing.
  static std::shared_ptr<CharaBase> findOwned(std::string_view className);
  /// Name, level, HP and cost, one a line.
  static std::string describe(const CharaBase& chara);

  /// Nothing for an empty slot, and for a class that is no longer owned.
  std::shared_ptr<CharaBase> load(int slot) const;
  /// The same, but a creature that has fainted gets 1 HP.
  std::shared_ptr<CharaBase> loadRevived(int slot) const;
  /// No creature empties the slot.
  void save(int slot, const std::shared_ptr<CharaBase>& chara) const;
  /// Both slots are written in one go.
  void swap(int first, int second) const;

private:
  void store(int slot, const std::shared_ptr<CharaBase>& chara) const;

  std::string keyPrefix_;
};
