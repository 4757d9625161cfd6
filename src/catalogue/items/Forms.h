#pragma once

#include "catalogue/Catalogue.h"

// Helpers for families of nearly identical items.

constexpr ItemRow material(Name className, Name name, int rare) {
  return {className, name, "アイテム合成の材料", {.itemType = ITEM_TYPE_MATERIAL, .rare = rare}};
}

/// A move cartridge for one of the slots 0 to 3.
constexpr ItemRow rom(Name className, Name name, int rare, Name skill, int replaceSkillIndex) {
  constexpr Name places[] = {"1番目の技を上書きすることができる", "2番目の技を上書きすることができる",
                             "3番目の技を上書きすることができる", "4番目の技を上書きすることができる"};
  return {className,
          name,
          places[replaceSkillIndex],
          {.itemType = ITEM_TYPE_ROM,
           .rare = rare,
           .overrideFileName = "S-ROM",
           .replaceSkillIndex = replaceSkillIndex,
           .repSkillClassName = skill}};
}

/// A cartridge for the jukebox.
constexpr ItemRow music(Name className, Name name, Name setsumei, int musicTitle) {
  return {className,
          name,
          setsumei,
          {.popupSetsumei = "【非消費アイテム】\n音楽用PCで曲情報が表示されるようになる",
           .musicTitle = musicTitle,
           .overrideFileName = "M-ROM"}};
}
