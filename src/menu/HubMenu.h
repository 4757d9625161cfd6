#pragma once

#include "core/look/Look.h"

/// A menu that leads on to other screens: a host who greets the player, above a column of large entries.
class HubMenu {
public:
  struct Host {
    std::string picture{}, greeting{};
    int element = 0;  // chooses the landscape behind him
  };
  /// The entries get `entriesHeight` at the bottom of the parent, the host the rest.
  HubMenu(look::Parent parent, const Host& host, float entriesHeight, float rowHeight = entryHeight);
  /// The host alone, filling the parent.
  static void addHost(look::Parent parent, const Host& host);

  Ref<Button> add(const std::string& name, const look::RowContent& content);

  static constexpr float entryHeight = 140, spacing = 14;
  static constexpr float heightOf(int entries, float rowHeight = entryHeight) {
    return float(entries) * (rowHeight + spacing) - spacing;
  }

private:
  Ref<GameObject> entries_;
  float rowHeight_;
};
