/*
 * Gathers the player's state from the live objects and the save into one JSON line, changing
 * nothing in the party or the items. Each part checks for itself whether its data is loaded, so
 * the status can be asked for before the start-up is over.
 */
#include "drive/Status.h"

#include "core/status/Field.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "engine/Json.h"
#include "field/FieldControl.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/CollectFunc.h"
#include "save/SaveManager.h"

namespace {

using Json = nlohmann::ordered_json;

/// On a field the live position is newer than the stored one.
Json position() {
  // Without a player and without a last field the stored coordinates mean nothing yet, so the list
  // stays empty.
  if (!World::find("Player") && CommonStatus::lastFieldName.empty()) return Json::array();
  const auto player = World::find("Player");
  const Vec3 at =
      player ? player->worldPosition() : Vec3{CommonStatus::playerX, CommonStatus::playerY, CommonStatus::playerZ};
  return {at.x, at.y, at.z};
}

Json party() {
  Json all = Json::array();
  if (!CommonStatus::charaBox) return all;
  for (const auto& chara : *CommonStatus::charaBox->boukenMember) {
    if (!chara) continue;
    // Both begin as lists, so a creature without moves or items shows `[]` and not null. Empty
    // places are skipped, so an index here need not be the place in the game.
    Json moves = Json::array(), items = Json::array();
    for (const auto& move : chara->getBattleSkills())
      if (move) moves.push_back(std::string(move->className));
    for (const auto& item : chara->items)
      if (item) items.push_back(std::string(item->className));
    all.push_back({{"class", std::string(chara->className)},
                   {"level", chara->lv},
                   {"hp", chara->hp},
                   {"exp", chara->exp},
                   {"moves", moves},
                   {"items", items}});
  }
  return all;
}

Json items() {
  Json all = Json::array();
  if (!CommonStatus::itemBox) return all;
  // An item whose number has gone down to 0 can still be in the box, but the player no longer has
  // it.
  for (const auto& item : CommonStatus::itemBox->items)
    if (item && item->num > 0) all.push_back({{"class", std::string(item->className)}, {"num", item->num}});
  return all;
}

/// The events that have happened.
Json flags() {
  Json all = Json::array();
  for (const auto& group : save::groups()) {
    if (!save::isEvent(group.number)) continue;
    for (const std::string& code : SaveManager::loadEventKeys(group.number)) {
      // A stored key alone doesn't prove that the event has happened, so each flag is loaded and
      // its `isFlg` decides.
      EventFlag flag{.flgCode = code, .saveGroup = group.number, .saveInfo = {}};
      SaveManager::secureLoadForEventData(flag);
      if (flag.isFlg) all.push_back(code);
    }
  }
  return all;
}

}  // namespace

std::string playerStatus() {
  const Json all = {{"scene", Scenes::active()},
                    {"field", FieldControl::find() ? Scenes::active() : CommonStatus::lastFieldName},
                    {"position", position()},
                    {"party", party()},
                    {"items", items()},
                    {"stones", CommonStatus::itemBox ? CommonStatus::itemBox->getIshiNum() : 0},
                    {"titles", CollectFunc::getList("syougouClassNames", SG_SYOUGOU_DATA)},
                    {"flags", flags()}};
  // The indent of -1 keeps all on one line. Bytes that aren't valid UTF-8 are replaced, where the
  // default handler would throw and give no status at all.
  return all.dump(-1, ' ', false, Json::error_handler_t::replace);
}
