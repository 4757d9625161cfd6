/*
 * Checks that the options chosen for a stage object reach the object that is spawned from them.
 * Each test puts objects by id with choices given as label and value, then reads the components
 * below them: colliders, pictures and the fields of action scripts. Where a field alone would
 * prove little, the test runs some frames and watches what moves, plays or fires. The same choices
 * are also spawned as in the editor, where objects carry extra marks and icons that must be absent
 * in play.
 */
#include "action/blocks/ActionFieldTriggerCounter.h"
#include "action/blocks/Electric.h"
#include "action/blocks/Movers.h"
#include "action/gimmicks/ActionFieldHassyadaiScript.h"
#include "action/gimmicks/ActionFieldJumpFlyScript.h"
#include "action/gimmicks/ActionFieldTaruScript.h"
#include "action/gimmicks/ActionFieldWaterScript.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/gimmicks/Footholds.h"
#include "action/music/ActionFieldPlayLineScript.h"
#include "action/music/Notes.h"
#include "action/tools/ActionFieldMagneScript.h"
#include "editor/objects/ObjectTest.h"
#include "field/FieldCameraScript.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"

namespace {

class StageOptions : public ObjectTest {
protected:
  StageOptions() { enter(hall); }

  // Returns the component from the object just put, so a test that puts several objects of one
  // kind does not pick up an earlier one.
  template <class T>
  Ref<T> part(const std::string& id, const Choices& choices = {}) const {
    return put(id, choices)->getBelow<T>();
  }
  Ref<FieldObjStatusScript> block(const std::string& id, const Choices& choices) const {
    return part<FieldObjStatusScript>(id, choices);
  }
  Ref<GameObject> putInEditor(const std::string& id, const Choices& choices) const {
    return put(id, choices, 'c', true);
  }
};

bool isNear(Vec2 a, Vec2 b, float tolerance = 0.01f) { return (a - b).length() < tolerance; }

TEST_F(StageOptions, SizeAndPlaceWhatIsSolid) {
  struct Case {
    std::string id;
    Choices choices;
    Vec2 middle, size;  // from the cell
  };
  // Bounds are aligned to the axes, so the 1 by 5 bar at 45 degrees measures (1 + 5) / √2 = 4.243
  // both ways. For some ids an even width moves the middle by half a cell, so that the edges fall
  // on cell borders: width 4 gives 0.5. Thickness counts in steps of 0.02, 10 being 0.2, and the
  // shifts of MJ3 in tenths of a cell.
  const Case cases[] = {
      {"DNG1", {{"長さ", "5"}}, {0, 2}, {1, 5}},
      {"DNG1", {{"長さ", "5"}, {"角度", "90"}}, {0, 0}, {5, 1}},
      {"DNG1", {{"長さ", "5"}, {"角度", "45"}}, {-1.414f, 1.614f}, {4.243f, 4.243f}},
      {"GDDU1", {{"縦幅", "3"}, {"横幅", "4"}}, {0.5f, 0}, {4, 3}},
      {"GDCA1", {{"縦幅", "2"}, {"横幅", "2"}}, {0.5f, -0.5f}, {2, 2}},
      {"4", {{"サイズ", "3"}}, {0, 0}, {3, 3}},
      {"KA_R", {{"サイズ", "2"}}, {0.5f, 0.5f}, {2, 2}},
      {"DI7", {{"横幅", "7"}}, {0, 0.3125f}, {7, 0.375f}},
      {"DI4", {{"横幅", "7"}, {"公転半径", "3"}, {"公転初期角度", "90"}}, {-3, 0}, {7, 0.375f}},
      {"M14", {{"横幅", "4"}}, {0, 0}, {4, 0.375f}},
      {"M60", {{"横幅", "5"}, {"角度", "90"}, {"位置調整X", "左半マスずらし"}}, {-0.5f, 0}, {0.375f, 5}},
      {"S2", {{"幅", "6"}, {"厚さ", "10"}, {"位置調整Y", "上半マスずらし"}}, {0, 0.5f}, {6, 0.2f}},
      {"S3", {{"横幅", "9"}}, {0, 0}, {9, 0.125f}},
      {"S10", {{"厚さ", "30"}}, {0, 0}, {2, 0.6f}},
      {"SA", {{"サイズ", "4"}}, {0, 0}, {4, 4}},
      {"SC", {{"縦幅", "2"}, {"横幅", "4"}}, {0.5f, -0.5f}, {4, 2}},
      {"MJ4", {}, {0, 0}, {4, 0.5f}},
      {"MJ3", {{"サイズ", "10"}, {"位置シフト・横", "10"}, {"判定シフト縦", "-5"}}, {1, -0.5f}, {5, 1}}};
  for (const Case& c : cases) {
    const auto boxes = put(c.id, c.choices)->getAllBelow<BoxCollider>();
    // Takes the first box that is no trigger, because an object may also have boxes that only
    // sense. Having none ends the test here, before the iterator is used.
    const auto solid = std::ranges::find(boxes, false, [](const auto& box) { return box->trigger; });
    ASSERT_NE(solid, boxes.end()) << c.id;
    const Box bounds = (*solid)->bounds();
    EXPECT_TRUE(isNear((bounds.low + bounds.high) / 2 - at('c'), c.middle)) << c.id;
    EXPECT_TRUE(isNear(bounds.high - bounds.low, c.size)) << c.id;
  }
}

TEST_F(StageOptions, ColourThePicture) {
  struct Case {
    std::string id;
    Choices choices;
    Color color;  // of 255
  };
  // Levels above 255 are expected as they stand, such as 256 or 308: a colour is not clamped on
  // its way to the renderer. For S7 to SD, the channels that are not chosen keep their defaults.
  const Case cases[] = {{"1", {{"色", "天界"}}, {206, 201, 180, 255}},
                        {"GDDU1", {{"色", "ダンジョンレッド"}}, {174, 64, 64, 255}},
                        {"30", {{"星の色", "ブラック"}}, {79, 79, 79, 255}},
                        {"PIP1", {}, {123, 130, 154, 255}},
                        {"PIP8", {{"色", "マリンブルー"}, {"素材", "半透明"}}, {102, 122, 256, 149}},
                        {"T1", {{"素材", "フラット"}}, {246, 260, 308, 255}},
                        {"W6", {{"水の色", "メロンソーダ"}}, {47, 159, 80, 90}},
                        {"WZ2", {{"グループ", "3"}}, {71, 129, 86, 255}},
                        {"BGO1", {{"透明度", "半透明"}}, {255, 255, 255, 127}},
                        {"BGO3", {{"色味", "たなしん"}}, {45, 45, 45, 255}},
                        {"S7", {{"R(赤)", "250"}}, {250, 5, 5, 255}},
                        {"S8", {{"G(緑)", "100"}}, {5, 100, 5, 255}},
                        {"SB", {{"B(青)", "30"}}, {5, 5, 30, 255}},
                        {"SD", {{"A(透明度)", "0"}}, {5, 5, 5, 0}}};
  for (const Case& c : cases) {
    const Color got = part<SpriteRenderer>(c.id, c.choices)->color;
    // Rounding to whole steps of 255 lets the colours be compared exactly in spite of float error.
    const auto byte = [](float level) { return std::round(level * 255); };
    EXPECT_EQ((Color{byte(got.r), byte(got.g), byte(got.b), byte(got.a)}), c.color) << c.id;
  }
}

TEST_F(StageOptions, LeaveAMarkOnTheCellInTheEditorOnly) {
  const std::pair<std::string, Choices> cases[] = {{"GDRE1", {{"横幅", "4"}}},
                                                   {"KA_B", {{"サイズ", "4"}}},
                                                   {"PIP4", {{"位置調整Y", "下半マスずらし"}}},
                                                   {"W9", {{"サイズ", "3"}, {"位置調整X", "左半マスずらし"}}}};
  for (const auto& [id, choices] : cases) {
    const auto mark = putInEditor(id, choices)->child("マーク");
    // The mark shows the cell that the object belongs to, so neither the half-cell shift nor the
    // size may carry over to it.
    EXPECT_TRUE(isNear(where(*mark), at('c'))) << id;
    EXPECT_FLOAT_EQ(mark->worldScale().x, 1) << id;
    EXPECT_FALSE(put(id, choices)->child("マーク")) << id;
  }
}

TEST_F(StageOptions, TuneBlocks) {
  const auto crescent = part<ActionFieldCrescentBlockScript>("CR2", {{"消滅時間", "250"}, {"消滅速度", "20"}});
  EXPECT_EQ(crescent->HideTime, 250);
  // The speed is chosen in hundredths: 20 becomes 0.2 per step, while the time above is taken over
  // unchanged.
  EXPECT_FLOAT_EQ(crescent->AlphaSpd, 0.2f);
  EXPECT_EQ(part<ActionFieldKieruAshibaScript>("5", {{"消滅間隔", "2"}})->deruTime, 40);
  EXPECT_EQ(part<ActionFieldKieruAshibaScript>("30")->displayTime, 0);
  // The label is not the stored number. Speed 3 becomes 60 here, and the force of 20 below becomes
  // 400, a factor of 20 in both.
  EXPECT_EQ(block("YA3", {{"速度", "3"}})->_MoveBlock.moveVelocity, 60);
  EXPECT_EQ(block("YF1", {{"力", "20"}})->_MoveTrigger.moveVelocity, 400);
  EXPECT_EQ(block("KB", {{"回転数", "2"}})->_KururinBlock.kururinTime, 40);
  EXPECT_EQ(block("80", {{"時間", "1250"}})->_PressSwitchBlock.switchOnTime, 1250);
  // Free values stay text, so the number is compared as a string.
  EXPECT_EQ(block("Is", {{"無敵時間", "180"}})->FreeValues.at(0), "180");
  EXPECT_EQ(block("390", {{"没収対象", "タビー砲"}})->FreeValues.at(0), "タビー砲");
  // The spring's values sit on its child "Top" and not on the root object. A strength of 12
  // becomes a force of 1200.
  const SpringBlock spring = put("J1", {{"バネの強さ", "12"}})->child("Top")->get<FieldObjStatusScript>()->_SpringBlock;
  EXPECT_EQ(spring.boundForce, 1200);
  EXPECT_EQ(spring.flyTime, 4);
}

TEST_F(StageOptions, EveryContentAndEveryTargetCanBeShown) {
  for (const char* id : {"IB", "390"}) {
    const auto set = settings(id);
    // The reference advances the selection itself, so each spawn sees the next entry, and the loop
    // ends once the index has left the list. Nothing is compared here; the point is that each
    // entry can be spawned.
    for (int& position = set->numOptions[0]->SelectIndex; set->numOptions[0]->isInRange(); position++)
      spawn(id, set.get(), {100, 100}, true);
  }
  const Choices bomb = {{"中身", "ボム"}, {"叩ける回数", "3回"}, {"タイプ", "隠し"}};
  const auto played = put("IB", bomb), edited = putInEditor("IB", bomb);
  EXPECT_EQ(played->get<FieldObjStatusScript>()->_ItemBlock.itemPrefab, "CustomMap/Cell/Obj/ボム");
  EXPECT_EQ(played->get<FieldObjStatusScript>()->_ItemBlock.panchableCntMax, 3);
  // A hidden block in play is a trigger with an invisible picture. In the editor it is half
  // visible and carries the icon of its content, so that it can still be found.
  EXPECT_TRUE(played->get<Collider>()->trigger);
  EXPECT_EQ(played->get<SpriteRenderer>()->color.a, 0);
  EXPECT_EQ(edited->get<SpriteRenderer>()->color.a, 0.5f);
  EXPECT_EQ(edited->child("CellInfo")->get<SpriteRenderer>()->sprite, findCellItem("B")->GetIconSprite());
}

TEST_F(StageOptions, OnlyAClosedPipeHasItsPlug) {
  EXPECT_FALSE(put("PIP1")->child("RotateParent/詰め物")->isActive());
  const auto closed = put("PIP1", {{"侵入可否", "不可"}});
  EXPECT_TRUE(closed->child("RotateParent/詰め物")->isActive());
  // The extra icon on a closed pipe belongs to the editor; in play only the plug shows the
  // difference.
  EXPECT_FALSE(closed->child("CellInfo"));
  EXPECT_TRUE(putInEditor("PIP1", {{"侵入可否", "不可"}})->child("CellInfo"));
}

TEST_F(StageOptions, NotesGetTheNumbersThatTheirLabelsShow) {
  // Reads the number after the first space of a label and ignores any text behind it. A label
  // without a space makes substr throw, so each label of these options needs one.
  const auto number = [](const std::string& label) { return std::stof(label.substr(label.find(' '))); };
  // The labels come from n0 but are applied to n, so both must offer the same entries.
  for (const std::string& label : findCellItem("n0")->Syousai->numOptions[1]->labels())
    EXPECT_EQ(part<ActionFieldOnpuScript>("n", {{"シフト", label}})->shift->position().x, number(label));
  for (const std::string& label : findCellItem("n0")->Syousai->numOptions[2]->labels())
    for (const char* id : {"n0", "q"})
      EXPECT_EQ(part<ActionFieldOnpuScript>(id, {{"音の長さ", label}})->Length(), number(label));
  EXPECT_EQ(part<ActionFieldOnpuScript>("p", {{"音の強さ", "35"}})->Velocity(), 35);
}

TEST_F(StageOptions, TuneTheSequencer) {
  EXPECT_EQ(part<ActionFieldLoopPrefixScript>("lPr", {{"ループ回数（-1で無限）", "3"}})->LoopNum, 3);
  EXPECT_EQ(part<ActionFieldTempoChange>("TMP", {{"速度（テンポ）", "200"}})->Tempo, 200);
  EXPECT_EQ(part<ActionFieldSenhuScript>("SENW", {{"拍子", "3"}, {"小節数", "8"}})->SyousetsuNum, 8);
  const auto stop = part<ActionFieldLineControlScript>("LGS", {{"判定幅", "60"}, {"判定高", "2"}});
  EXPECT_EQ(stop->boxCol->size, (Vec2{60, 2}));

  const auto line =
      part<ActionFieldPlayLineScript>("SAISEI", {{"足場", "なし"}, {"自動再生", "しない"}, {"再生グループ", "3"}});
  EXPECT_FALSE(line->step->isActive());
  // A trigger of another group must leave the line silent. Only after these 15 frames is the
  // matching one put, so the start can be due to nothing else.
  put("LGP", {{"再生グループ", "2"}});
  driver.frames(15);
  EXPECT_FALSE(line->isPlaying);
  put("LGP", {{"再生グループ", "3"}});
  driver.frames(5);
  EXPECT_TRUE(line->isPlaying);
}

TEST_F(StageOptions, TuneWaterAndMachines) {
  const auto bubbles = part<ActionFieldWaterScript>("W3", {{"描画順", "背面"}, {"半径", "5"}});
  // The back layer is a negative drawing order. The radius below counts in tenths, 5 giving 0.5.
  EXPECT_EQ(bubbles->bubbleOrder, -100);
  EXPECT_TRUE(isNear(bubbles->bubbleSize, {0.5f, 0.5f}));
  EXPECT_FLOAT_EQ(part<FieldTrapWaterSwitchScript>("W5", {{"流入量（L/sec）", "1000"}})->upSpd, 0.1f);
  // Angles grow anticlockwise, so a turn to the right is stored as a negative speed.
  EXPECT_EQ(part<AddRotateForceScript>("W9", {{"自動回転", "50"}, {"自動回転方向", "右回転"}})->RotateVelocity, -50);
  const auto barrel = part<ActionFieldTaruScript>("TR1", {{"自転速度", "-5"}, {"初期角度", "90"}});
  EXPECT_EQ(barrel->RotateDirect, ActionFieldTaruScript::RotateDirectType::Left);
  // The starting angle is chosen clockwise: 90 ends up as 360 - 90 = 270.
  EXPECT_NEAR(barrel->RotateTarget->angle(), 270, 0.01);
  EXPECT_EQ(part<ActionFieldTaruScript>("TR2", {{"自動発射(ミリ秒)", "0"}})->autoBombardMilliSecound, 0);
  EXPECT_FLOAT_EQ(part<ActionFieldSinMoveScript>("DI5", {{"縦移動距離", "10"}, {"縦移動速度", "1"}})->vertSpd, 0.01f);
  const Choices orbit = {{"公転半径", "5"}, {"公転速度", "10"}, {"公転方向", "時計周り"}};
  // Clockwise gives the minus sign here too; a speed of 10 at radius 5 comes out as 2.
  EXPECT_EQ(part<ActionFieldSinMoveScript>("M35", orbit)->koutenSpd, -2);
  EXPECT_EQ(part<ActionFieldMagneScript>("M10", {{"磁場力", "2000"}})->force, 2000);
  EXPECT_NEAR(part<ActionFieldMagneScript>("M12", {{"方向", "右"}})->object().angle(), 270, 0.01);
  const auto knob =
      part<ActionFieldTsudenSwitchScript>("M64", {{"角度4(-1で無し)", "60"}, {"可動針金の初期角度", "角度3"}});
  // Only three of the four angles are in the list, since an angle of -1 means none and takes no
  // place. The index therefore counts the angles that remain.
  EXPECT_EQ(knob->Angles, (std::vector<float>{135, 45, 60}));
  EXPECT_EQ(knob->AngleIndex, 2);
  // With the fourth angle left at its default, starting there falls back to the first entry.
  EXPECT_EQ(part<ActionFieldTsudenSwitchScript>("M64", {{"可動針金の初期角度", "角度4"}})->AngleIndex, 0);
}

TEST_F(StageOptions, TuneEnemies) {
  EXPECT_EQ(part<AddForceTimeSpanScript>("E2", {{"ジャンプ力", "10"}})->addForceTime, 110);
  const auto flyer = part<ActionFieldJumpFlyScript>("E13", {{"落下後待機", "0"}, {"射出物", "なし"}});
  // A chosen wait of 0 is raised to 1, so neither wait is ever empty.
  EXPECT_EQ(flyer->WaitTime, 1);
  EXPECT_EQ(flyer->DropedWaitTime, 1);
  EXPECT_FALSE(flyer->object().getBelow<FieldBeamTrapScript>());
}

TEST_F(StageOptions, SetThingsOffInTheirDirection) {
  struct Case {
    std::string id;
    Choices choices;
    char letter;
    Vec2 way;
  };
  // Movement on a circle counts too: clockwise from the top starts to the right. For 60e the angle
  // runs clockwise from up, so 270 is left.
  const Case cases[] = {{"DI1", {{"方向", "時計回り"}}, 'c', {1, 0}},
                        {"DI3", {{"方向", "↓"}}, 'c', {0, -1}},
                        {"E1", {{"初期方向", "←"}}, 'b', {-1, 0}},
                        {"MJ3", {{"移動距離", "5"}, {"移動方向", "←"}}, 'c', {-1, 0}},
                        {"60e", {{"素直じゃない方向", "270"}, {"進行速度", "10"}}, 'b', {-1, 0}}};
  for (const Case& c : cases) {
    const auto object = put(c.id, c.choices, c.letter);
    driver.frames(12);
    const Vec2 moved = where(*object) - at(c.letter);
    // Dividing by the length leaves only the direction, so the speeds may differ, but the object
    // must have moved. The wide tolerance allows for the bend of a circular path within 12 frames.
    EXPECT_TRUE(isNear(moved / moved.length(), c.way, 0.15f)) << c.id;
    // Several cases share a cell, so each object goes before the next one is put.
    object->destroy();
  }
}

TEST_F(StageOptions, AShiftedBarTurnsAboutItsOwnMiddle) {
  const auto bar = put("M61", {{"位置調整X", "右半マスずらし"}, {"自動回転方向", "右回転"}})->child("Body");
  driver.frames(30);
  EXPECT_TRUE(isNear(where(*bar), at('c') + Vec2{0.5f, 0}, 0.05f));
  // Turning right from 0 by about 50 degrees reads as 310. The position checked above would drift
  // if the bar turned about the cell instead of its shifted middle.
  EXPECT_NEAR(bar->angle(), 310, 5);
}

TEST_F(StageOptions, AFanBlowsToItsSideAsFarAsItReaches) {
  const auto fan = put("M37", {{"向き", "左"}, {"送風量", "2"}}, 'b');
  driver.frames(10);
  EXPECT_NEAR(position().x, at('@').x, 0.01);
  // The weak fan must be gone, so that the push measured next comes from the default one alone.
  fan->destroy();
  put("M37", {{"向き", "左"}}, 'b');
  driver.frames(10);
  EXPECT_LT(position().x, at('@').x - 0.3f);
}

TEST_F(StageOptions, ALauncherFiresItsChoice) {
  put("T1", {{"発射物", "木箱"}, {"発射間隔", "10"}, {"感知半径", "20"}}, 'b');
  EXPECT_GE(framesUntil([] { return bool(World::find("木箱")); }, 30), 0);
}

TEST_F(StageOptions, WarpsOfOneGroupAreConnected) {
  // A warp of another group, which must not draw the player in. The player stands at '@', on one
  // of the two warps of group 5, and has to arrive at the other.
  put("WZ1", {{"グループ", "2"}}, 'a');
  put("WZ2", {{"グループ", "5"}}, 'b');
  put("WZ2", {{"グループ", "5"}}, '@');
  driver.frames(5);
  EXPECT_NEAR(position().x, at('b').x, 0.5);
}

TEST_F(StageOptions, ACameraZoneMovesTheCameraWhileThePlayerIsInside) {
  const auto camera = World::any<FieldCameraScript>();
  const auto zone = put("CZ", {{"範囲X", "3"}, {"範囲Y", "3"}, {"ズーム距離", "4"}}, 'b');
  // First shows that the zone does nothing from afar; the camera's depth must still be exactly 0.
  driver.frames(30);
  EXPECT_EQ(camera->ctrlPosBuf.z, 0);
  EXPECT_FALSE(zone->getBelow<SpriteRenderer>());
  putPlayer(at('b'));
  driver.frames(60);
  // The camera glides to its distance, so after 60 frames it is only expected to be close to -4.
  EXPECT_NEAR(camera->ctrlPosBuf.z, -4, 0.1);
}

TEST_F(StageOptions, DecorationGrowsAndComesToTheFront) {
  const auto cloud = part<SpriteRenderer>("BGO1", {{"奥行き", "10"}, {"拡大", "2"}, {"奥行き方向&描画順", "手前"}});
  // Coming to the front turns the depth of 10 into -10.
  EXPECT_FLOAT_EQ(cloud->object().worldPosition().z, -10);
  // The enlargement is added to the normal size: 1 + 2 = 3.
  EXPECT_FLOAT_EQ(cloud->object().worldScale().x, 3);
  EXPECT_GT(cloud->order, gimmickParts::beforeFigures);
}

}  // namespace
