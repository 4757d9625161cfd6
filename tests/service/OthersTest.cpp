// What a player with a client of his own can do to the others.
#include <gtest/gtest.h>

#include "Home.h"
#include "drive/CatalogueJson.h"
#include "engine/device/DataFolder.h"
#include "model/CharaBase.h"
#include "service/Parties.h"

namespace {

using nlohmann::json;

const std::string player = "AbCdEfGhIjKlMnOp";

Form with(Form form, const Form& more) {
  form.insert(form.end(), more.begin(), more.end());
  return form;
}

const Form party{{"chara_class_names", "Chara00001"}, {"chara_lvs", "5"},  {"chara_hoseis", "0"},
                 {"chara_rep_skills", "///"},         {"strength", "200"}, {"max_lv", "5"}};

TEST(Others, LabelsAreOneShortLineInEveryList) {
  Home home;
  const std::string endless = "長い\n" + std::string(10'000, 'x');
  const Form labels{{"player_name", endless}, {"platform", endless}, {"app_ver", endless}};
  const struct {
    const char *write, *writeCode;
    Form fields;
    const char *read, *readCode;
    Form query;
  } lists[] = {
      {"Togijo/CreateTogijoData.php",
       "togijoUpload",
       party,
       "Togijo/SelectTogijoData_v2.php",
       "togijoSearch",
       {{"strength", "200"}}},
      {"Togijo/CreateTogijoScoreData.php",
       "togijoBook",
       {{"strength", "1"}, {"max_lv", "1"}, {"plusScore", "900000"}, {"plusWin", "0"}, {"plusLose", "0"}},
       "Togijo/SelectTogijoScoreData_v2.php",
       "togijoRanking",
       {{"date_shift", "0"}}},
      {"Shot/CreateShotScoreData.php",
       "shotUpload",
       {{"stage", "1"}, {"score", "900000"}, {"hp", "1"}, {"power", "1"}, {"bomb", "1"}, {"time", "1"}},
       "Shot/SelectShotScoreData_v2.php",
       "shotRead",
       {{"stage", "1"}, {"date_shift", "0"}}},
      {"Zukan/CreateZukanData.php",
       "zukanUpload",
       {{"found_charas_num", "99999999999"},
        {"collected_charas_num", "99999999999"},
        {"get_charas_num", "1"},
        {"get_items_num", "1"}},
       "Zukan/SelectZukanData_v2.php",
       "zukanRead",
       {{"order", "found_charas_num"}}},
      {"Member/CreateMemberData_v2.php",
       "memberCreate",
       with(party, {{"member_id", "0123456789"}, {"member_name", "a\nb"}, {"koukai_type", "2"}, {"data_type", "0"}}),
       "Member/SelectMemberData_v3.php",
       "memberRead",
       {{"data_type", "0"}, {"koukai_type", "2"}}},
      {"FreeKeijiban/SureCreate_v3.php",
       "sureCreate",
       {{"sure_id", "0123456789"}, {"title", endless}, {"naiyou", "やあ"}, {"keijiban_kind", "0"}},
       "FreeKeijiban/SelectSureListWithBan_v4.php",
       "sureList",
       {{"keijiban_kind", "0"}, {"sort_type", "1"}, {"skip", "0"}}},
  };
  for (const auto& list : lists) {
    SCOPED_TRACE(list.write);
    ASSERT_EQ(home.post(list.write, list.writeCode, player, with(list.fields, labels)), "success");
    const std::string reply = home.post(list.read, list.readCode, "Reader0000000000", list.query);
    EXPECT_LT(reply.size(), 100'000u);
    EXPECT_NE(reply.find("長いxxx"), std::string::npos);
  }
  const json dex =
      json::parse(home.post("Zukan/SelectZukanData_v2.php", "zukanRead", player, {{"order", "found_charas_num"}}));
  EXPECT_EQ(dex[0]["found_charas_num"], INT32_MAX);
}

TEST(Others, BeginnersAreNotOfferedStrongParties) {
  Home home;
  const auto upload = [&](const char* levels, const char* strength) {
    Form form{{"chara_lvs", levels}, {"strength", strength}};
    for (const auto& [name, value] : party)
      if (name != "chara_lvs" && name != "strength") form.emplace_back(name, value);
    return home.post("Togijo/CreateTogijoData.php", "togijoUpload", player, form);
  };
  EXPECT_EQ(upload("100", "2000"), "success");
  for (const auto& [levels, strength] : {std::pair("1000000", "2000"), {"101", "2500"}, {"0", "75"}, {"100", "75"}})
    EXPECT_TRUE(upload(levels, strength).starts_with("failed")) << levels << " " << strength;
}

TEST(Others, NoHonestPartyIsWeakerThanTheServiceBelieves) {
  const auto creatures = catalogueJson("creatures");
  EXPECT_GT(creatures.size(), 400u);
  for (const auto& row : creatures)
    for (const int level : {1, 10, 100}) {
      const std::string name = row.at("className");
      const auto creature = CharaBase::create(name, level);
      creature->items.push_back(ItemBase::create("Item00110", 1));  // takes 100 from the speed
      creature->enh();
      EXPECT_GE(std::max<int64_t>(creature->getStrength(), 0),
                service::parties::leastStrength(name, std::to_string(level)))
          << name << " " << level;
    }
}

TEST(Others, ABanTellsNobodyADevice) {
  Home home;
  service::Database(DataFolder::path() / "service.db")
      .run("INSERT INTO ban(device_id, kani_player_id, type) VALUES('device', 'OtherAA', 'strong')");
  const json bans = json::parse(home.post("Common/Ban/YouFindBanList_v2.php", "ownBan", "OtherAAxxxxxxxxx"));
  ASSERT_EQ(bans.size(), 1u);
  EXPECT_EQ(bans[0]["device_id"], "");
}

}  // namespace
