#pragma once

#include <span>

#include "model/Name.h"

// The display names of elements and ailments, indexed by their codes.

inline constexpr Name eleNames[] = {"無", "火", "水", "木", "風",   "氷",        "雷",
                                    "地", "光", "闇", "獣", "伝説", "クリスタル"};
inline constexpr Name ailNames[] = {"",     "まひ", "どく", "寄生", "石化", "呪い",
                                    "封印", "火傷", "凍傷", "廃人", "閉込", "混乱"};

/// Empty for a code outside the table.
inline Name nameOfCode(std::span<const Name> names, int code) {
  return code >= 0 && code < std::ssize(names) ? names[size_t(code)] : Name();
}
