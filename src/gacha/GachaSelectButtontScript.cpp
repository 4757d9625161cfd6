/*
 * Leafs through the gacha pages in a ring, with one page active at a time.
 */
#include "gacha/GachaSelectButtontScript.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"

void GachaSelectButtontScript::started() {
  for (const auto& page : gachaSelectList) page->setActive(false);
  std::erase_if(gachaSelectList, [](const auto& page) { return HideGachaNames.contains(page->name()); });
  // The index is static and outlives the list, which may have become shorter since.
  if (index >= std::ssize(gachaSelectList)) index = 0;
  show();
}

void GachaSelectButtontScript::turn(int step) {
  if (!CommonFunc::singleTouchCheck() || gachaSelectList.empty()) return;
  AudioScript::startSE_karuiSelect1();
  const int pages = int(gachaSelectList.size());
  gachaSelectList[index]->setActive(false);
  // Adding the count keeps a step back from going negative: of 4 pages, 0 - 1 + 4 gives 3.
  index = (index + step + pages) % pages;
  show();
}

void GachaSelectButtontScript::show() {
  if (gachaSelectList.empty()) return pageShown(0, 0);
  gachaSelectList[index]->setActive(true);
  pageShown(index + 1, int(gachaSelectList.size()));
}
