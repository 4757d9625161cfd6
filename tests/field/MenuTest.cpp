/*
 * Opens the field's menu and what it leads to, and checks what the player sees and whether he can
 * move. The tests enter a small room, press buttons by name and look for popups in the world; for
 * warps he walks onto a gate, which opens the warp popup and records the gate as found. The found
 * gates are kept as one comma-separated string in the save. Map texts can be replaced by a test,
 * and the page of the warp list is static, so both are restored afterwards.
 */
#include "core/SceneChanger.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "core/status/Story.h"
#include "engine/map/MapFile.h"
#include "field/FieldTest.h"
#include "field/menu/ChizuPopupScript.h"
#include "field/menu/WarpPopupScript.h"
#include "field/menu/WorldMap.h"
#include "save/CollectFunc.h"
#include "save/SaveGroups.h"
#include "save/SaveManager.h"

namespace {

class FieldMenu : public FieldTest {
protected:
  // Without this a later test would read the replaced map texts, or open the warp list on the page
  // that was left.
  ~FieldMenu() override {
    setMapTexts({});
    WarpPopupScript::pages.pageNum = 1;
  }

  const Rows room{"######", "#@.a.#", "######"};

  ChizuPopupScript& openMapIn(const std::string& field) {
    enter(room);
    // Comes after enter(), which leaves the room's own name as the last field, and before the map
    // opens and reads it. So the map shows a field in which he isn't standing.
    CommonStatus::saveLastFieldName(field);
    driver.press("MemberButton");
    driver.press("ChizuButton");
    return *World::any<ChizuPopupScript>();
  }
  static std::string plateWith(const char* mark) {
    // Joins the names of all the plates that carry the mark: none gives an empty string, and a
    // second mark would show up as a longer name.
    std::string names;
    for (const auto& object : World::findAll(mark)) names += object->parent()->name();
    return names;
  }
  void stepOnGate(const std::string& id) {
    enter(room, [this, id] { place("Field/WarpGate", 'a')->get<FieldWarpGateScript>()->warpGateId = id; });
    walk(direction::right, 16);
    driver.untilObject("WarpPopup", 5);
  }
  static std::string found() { return CollectFunc::getAllStr("foundWarpGateIds", SG_WARP_GATE_DATA); }
};

TEST_F(FieldMenu, TheFieldStandsStillUntilTheMenuIsClosed) {
  enter(room);
  driver.press("MemberButton");
  EXPECT_TRUE(CommonStatus::fieldStop);
  EXPECT_FALSE(World::find("MusicPlayer"));
  driver.press("TojiruButton");
  EXPECT_FALSE(CommonStatus::fieldStop || World::find("BoukenSubMenuPopup"));
  // The music player depends on owning this item, and the menu looks for it each time it opens.
  giveItem(driver, "Item16003", 1);
  driver.press("MemberButton");
  EXPECT_TRUE(World::find("MusicPlayer"));
}

TEST_F(FieldMenu, TheBackKeyOpensAndClosesIt) {
  enter(room);
  driver.key("escape");
  driver.frames(20);
  EXPECT_TRUE(World::find("BoukenSubMenuPopup"));
  driver.key("escape");
  driver.frames(20);
  EXPECT_FALSE(World::find("BoukenSubMenuPopup"));
}

TEST_F(FieldMenu, DoesNotOpenDuringATransitionOrBattle) {
  enter(room);
  CommonStatus::battleFlg = true;
  World::find("MemberButton")->get<Button>()->click();
  // Cleared before the second click, so that just the transition can be what keeps the menu shut
  // then.
  CommonStatus::battleFlg = false;
  SceneChanger::reloadSence();
  driver.frames(3);
  World::find("MemberButton")->get<Button>()->click();
  EXPECT_FALSE(World::find("BoukenSubMenuPopup"));
}

TEST_F(FieldMenu, EachButtonOpensItsScreenOverTheMenu) {
  for (const auto& [button, popup] :
       {std::pair{"TavilonButton", "MemberPopup"}, {"SousaButton", "SousaModePopup"}, {"ZukanButton", "ZukanBoad"}}) {
    enter(room);
    driver.press("MemberButton");
    driver.press(button);
    driver.untilObject(popup, 10);
    EXPECT_TRUE(World::find("BoukenSubMenuPopup"));
  }
}

TEST_F(FieldMenu, TheTimelineAsksForAProfileFirst) {
  enter(room);
  driver.press("MemberButton");
  driver.press("FriendButton");
  driver.untilText("先に設定を行ってください", 10);
  // The settings open once the message has been dismissed, not together with it.
  driver.key("escape");
  driver.untilObject("TimelineSettingPopup", 10);
}

TEST_F(FieldMenu, TheMapMarksThePlayersPlaceAndTheFirstOpenGoal) {
  openMapIn("Field00016");
  EXPECT_EQ(driver.text("FieldNameText"), "海水浴場");
  EXPECT_EQ(plateWith("キャラ"), "海水浴場");
  EXPECT_EQ(plateWith("Next"), "タビタワー");

  // With these two events done the mark moves on from the tower to the tunnel, the next goal that
  // is open.
  setFlag(driver, "FieldEvent00055", 600001);
  setFlag(driver, "FieldEvent00125", 600002);
  openMapIn("Field00013");
  EXPECT_EQ(plateWith("Next"), "トンネル");

  // A field without a place on the map gets question marks for a name, and neither the player nor
  // a goal is marked.
  openMapIn("Field00004_u");
  EXPECT_EQ(driver.text("FieldNameText"), "？？？");
  EXPECT_EQ(plateWith("キャラ") + plateWith("Next"), "");
}

TEST_F(FieldMenu, TheMapZoomsAndPansWithinBounds) {
  const GameObject& map = *openMapIn("Field00003").chizu;
  // The holds are long enough to run into the limits, so the result doesn't hang on the exact
  // speed. Going right moves the map itself left, to -500, and going down moves it up, to 500.
  driver.hold("FarButton", 5);
  driver.hold("RightButton", 40);
  driver.hold("DownButton", 40);
  EXPECT_EQ(map.position().xy(), (Vec2{-500, 500}));
  driver.hold("NearButton", 120);
  EXPECT_NEAR(map.scale().x, 10, 0.11f);
  driver.hold("FarButton", 120);
  EXPECT_NEAR(map.scale().x, 1, 0.01f);
}

TEST(WorldMap, HasAPlateForEveryPlaceAndEveryGate) {
  std::set<std::string> places;
  for (const auto& [scene, place] : ChizuPopupScript::fieldDict()) places.insert(place);
  // The set merges fields that share a place. Its size is compared before the gates' places join
  // it, so it covers fieldDict() alone; together with the lookups below this also shows that no
  // plate is left over.
  EXPECT_EQ(places.size(), worldMap::places().size());
  for (const json& gate : json::parse(mapText("warps.json").value())) places.insert(gate.at("place"));
  for (const std::string& place : places) EXPECT_TRUE(worldMap::findPlace(place)) << place;
}

TEST_F(FieldMenu, AGateIsFoundOnceAndHoldsThePlayerUntilHeCancels) {
  stepOnGate("WarpGatePractice1");
  EXPECT_FALSE(player().checkControlable());
  // Nothing is selected yet, so the button asks for a choice. The escape key then closes that
  // message, and Cancel closes the popup and frees him.
  driver.press("WarpButton");
  driver.untilText("ワープポイントを選択してください", 10);
  driver.key("escape");
  driver.press("CancelButton");
  EXPECT_TRUE(player().checkControlable());
  stepOnGate("WarpGatePractice1");
  // The same gate was stepped on twice; a second entry would appear after a comma.
  EXPECT_EQ(found(), "WarpGatePractice1");
}

TEST_F(FieldMenu, OnceTheDoorToTheBackWorldIsGoneAnyGateLeadsThere) {
  CommonStatus::IsZenkuri = true;  // he has reset the story since
  stepOnGate("WarpGatePractice1");
  EXPECT_FALSE(World::find("WarpGate10100"));
  // The one thing that changes between the two visits, so it alone accounts for the new entry in
  // the list.
  CommonStatus::saveEventFlg({.flgCode = "FieldEvent00368", .saveGroup = 600004, .saveInfo = {}}, true);
  stepOnGate("WarpGatePractice1");
  EXPECT_TRUE(World::find("WarpGate10100"));
}

TEST_F(FieldMenu, AGateHoldsWhomACurrentBringsUntilTheMenuIsClosed) {
  tile('>', "ギミックマップ", "CharaMoveTileScript", {{"moveDirect", direction::right}, {"moveSpd", 0.04f}});
  enter({"###########", "#@>>>>>>>>#", "###########"}, [] {
    place("Field/WarpGate", Vec2{5.5f, 1.5f})->get<FieldWarpGateScript>()->warpGateId = "WarpGatePractice1";
  });
  walk(direction::right, 8);
  driver.press("MemberButton");
  // At 0.06 a frame the current would carry him some seven cells in this time, well past the gate
  // at 5.5. That the popup still comes after closing the menu shows that he was held there.
  driver.frames(120);
  EXPECT_FALSE(World::find("WarpPopup"));
  driver.press("TojiruButton");
  driver.untilObject("WarpPopup", 10);
}

TEST_F(FieldMenu, AWarpEndsBelowTheGateWhereItsMapPlacesIt) {
  enter(room);
  // Written before the popup opens, since a gate he hasn't found isn't offered.
  CollectFunc::write("WarpGatePractice2", "foundWarpGateIds", SG_WARP_GATE_DATA);
  stepOnGate("WarpGatePractice1");
  driver.press("WarpGatePractice2");
  driver.press("WarpButton");
  driver.untilScene("FieldPractice", 30);
  driver.frames(30);
  const Vec2 gate = World::findAll("WarpGate").back()->worldPosition().xy();
  // He arrives 0.6 below the middle of the gate and can move at once, so the warp doesn't leave
  // him held by the gate he comes to.
  EXPECT_NEAR((position() - (gate - Vec2{0, 0.6f})).length(), 0, 0.01f);
  EXPECT_EQ(CommonStatus::playerDirect, direction::down);
  EXPECT_TRUE(player().checkControlable());
}

TEST_F(FieldMenu, TheWarpListPagesItsKnownGatesAndKeepsUnknownIds) {
  // Two found ids must stay off the list: this one, whose scene has no map file below, and
  // "../Unknown", which warps.json doesn't have.
  json gates{{"Unbuilt", {{"title", ""}, {"scene", "FieldUnbuilt"}, {"place", "洞窟"}}}};
  enter(room);
  CollectFunc::writeAll("../Unknown,Unbuilt", "foundWarpGateIds", SG_WARP_GATE_DATA);
  // Runs downwards so that the order of finding is the reverse of the order on the list. Gate26 to
  // Gate11 are found here, 16 in all; Gate10 is left for the walk below.
  for (int i = 26; i >= 10; i--) {
    const std::string id = fmt::format("Gate{}", i);
    gates[id] = {{"title", id}, {"scene", "FieldBuilt"}, {"place", "洞窟"}};
    if (i > 10) CollectFunc::write(id, "foundWarpGateIds", SG_WARP_GATE_DATA);
  }
  setMapTexts([&](const std::string& file) -> std::optional<std::string> {
    if (file == "warps.json") return gates.dump();
    return file == "FieldBuilt.tmj" ? std::optional("{}") : std::nullopt;
  });

  stepOnGate("Gate11");
  // 16 gates fill one page. If an unlisted id were counted there would be a second page.
  EXPECT_EQ(driver.text("PageText"), "1 / 1");
  // Finding Gate10 makes 17: Gate10 to Gate25 on the first page and Gate26 alone on the second.
  // Going left from the first page wraps round to it and drops the selection.
  stepOnGate("Gate10");
  driver.press("Gate25");
  EXPECT_EQ(driver.text("SelectSSTitle"), "Gate25");
  driver.press("LeftButton");
  EXPECT_EQ(driver.text("PageText"), "2 / 2");
  EXPECT_EQ(driver.text("WarpList"), "Gate26");
  EXPECT_EQ(driver.text("SelectSSTitle"), "行きたい場所を選択してね");
  stepOnGate("Gate10");
  // The page is remembered although the room was entered anew.
  EXPECT_EQ(driver.text("PageText"), "2 / 2");
  // The ids that aren't shown are still in the save, at the front, after new gates were added.
  EXPECT_TRUE(found().starts_with("../Unknown,Unbuilt,"));
}

}  // namespace
