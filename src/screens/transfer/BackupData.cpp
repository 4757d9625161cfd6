#include "screens/transfer/BackupData.h"

#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/Engine.h"
#include "engine/Strings.h"
#include "model/ItemBox.h"
#include "online/ServerCopy.h"

namespace {

/// The lists that a backup and the server copy have in the same form.
constexpr std::pair<std::string BackupData::*, std::string UserDataTable::*> sharedLists[] = {
    {&BackupData::CharaClassNames, &UserDataTable::chara_class_names},
    {&BackupData::CharaLvs, &UserDataTable::chara_lvs},
    {&BackupData::CharaHoseis, &UserDataTable::chara_hoseis},
    {&BackupData::CharaRepSkills, &UserDataTable::chara_rep_skills},
    {&BackupData::ItemClassNames, &UserDataTable::item_class_names},
    {&BackupData::ZukanFoundCharas, &UserDataTable::zukan_found_charas},
    {&BackupData::ZukanCollectedCharas, &UserDataTable::zukan_collected_charas},
    {&BackupData::EventFlg, &UserDataTable::event_flg},
    {&BackupData::FoundWarpGateIds, &UserDataTable::found_warp_gate_ids},
    {&BackupData::SyougouClassNames, &UserDataTable::syougou_class_names},
};

}  // namespace

BackupData BackupData::current() {
  const UserDataTable copy = ServerCopy::summary();
  BackupData backup;
  backup.PlayerID = CommonStatus::getId();
  backup.SureRyoku = copy.sure_ryoku;
  for (const auto& [column, field] : sharedLists) backup.*column = copy.*field;
  std::vector<std::string> values;
  for (const auto& item : CommonStatus::itemBox->items)
    values.push_back(
        std::to_string(item->itemType == ITEM_TYPE_MOCHIMONO ? item->hosei : std::max<int64_t>(item->num, 0)));
  backup.ItemHoseis = text::join(values, ",");
  return backup;
}

std::optional<SaveContents> BackupData::contents() const {
  // Written over a save, an empty one would be a loss.
  if (PlayerID.empty() || CharaClassNames.empty()) return {};
  UserDataTable copy;
  copy.sure_ryoku = SureRyoku;
  for (const auto& [column, field] : sharedLists) copy.*field = this->*column;
  copy.item_nums = copy.item_hoseis = ItemHoseis;
  auto contents = SaveContents::read(copy);
  if (!contents) return {};
  for (auto& item : contents->items) {
    if (ItemBase::create(item.className, 1)->itemType == ITEM_TYPE_MOCHIMONO)
      item.num = 1;
    else
      item.hosei = 0;
  }
  return contents;
}
