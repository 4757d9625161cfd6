/*
 * Puts up and removes blocking overlays that are known by their object name alone. While kansenFlg
 * is set, the tusintyu pair does nothing.
 */
#include "core/CommonFunc.h"
#include "core/status/Battle.h"

namespace CommonFunc {
namespace {

void create(const char* parent, const char* path, const std::string& name) {
  // Calls are not counted: after two creates with one name, a single destroy removes the overlay.
  if (World::find(name)) return;
  if (const auto overlay = createPrefab(World::find(parent), path)) overlay->setName(name);
}

void destroy(const std::string& name) {
  if (const auto overlay = World::find(name)) overlay->destroy();
}

}  // namespace

void syorityuCreate(const std::string& objName) { create("Boad", "Syorityu/Syorityu", objName); }
void syorityuDestory(const std::string& objName) { destroy(objName); }

void tusintyuCreate(const std::string& objName) {
  if (!CommonStatus::kansenFlg) create("BattleNoTouchBoad", "Tusintyu/Tusintyu", objName);
}
void tusintyuDestory(const std::string& objName) {
  if (!CommonStatus::kansenFlg) destroy(objName);
}

}  // namespace CommonFunc
