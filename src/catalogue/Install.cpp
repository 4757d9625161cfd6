/*
 * Checks the catalogue's names and save groups, then gives the map checker its picture report and
 * the core its title lookup.
 */
#include "catalogue/Install.h"

#include "catalogue/Catalogue.h"
#include "catalogue/Checks.h"
#include "catalogue/titles/Titles.h"
#include "core/CoreHooks.h"
#include "core/SyougouBase.h"
#include "engine/map/MapChecker.h"

namespace {

// Builds a new title on each call; an unknown name gives null.
std::shared_ptr<SyougouBase> titleOf(const std::string& className) {
  const auto* row = catalogue::findRow<SyougouRow>(className);
  if (!row) return nullptr;
  auto title = std::make_shared<SyougouBase>();
  title->className = row->className;
  title->name = row->name;
  title->setsumei = row->setsumei;
  title->display = row->display;
  return title;
}

}  // namespace

void installCatalogue() {
  // Both checks throw, so bad rows stop the installation before a hook is set.
  catalogue::checkNames();
  catalogue::checkSaveGroups();
  engine::maps::checkContent([] { return catalogue::missingPictures(); });
  coreHooks.title = titleOf;
}
