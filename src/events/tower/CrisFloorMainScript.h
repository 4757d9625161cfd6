#pragma once

#include <functional>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/net/Fields.h"

class FieldEncountScript;

/// A player's row at the service: his points, his records, and the run as it was when he reached its last floor.
class CrisUserDataTable {
public:
  int bp = 0, max_bp = 0, max_floor = 0, max_win_cnt = 0;
  std::string chara_class_names, chara_lvs, chara_hoseis, chara_rep_skills, chara_mochimonos, item_class_names,
      item_hoseis, chara_hps, chara_pps, encount_indeies;
  int encounted_cnt = 0, current_floor = 0, current_floor_bp = 0, current_total_bp = 0, current_floor_win_cnt = 0,
      current_all_win_cnt = 0;
  FIELDS(bp, max_bp, max_floor, max_win_cnt, chara_class_names, chara_lvs, chara_hoseis, chara_rep_skills,
         chara_mochimonos, item_class_names, item_hoseis, chara_hps, chara_pps, encount_indeies, encounted_cnt,
         current_floor, current_floor_bp, current_total_bp, current_floor_win_cnt, current_all_win_cnt)
};

/// The way to the next floor, which opens after enough wins.
class CrisNextWarpScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> offObject, onObject;
  /// The wins that it needs.
  int nextKindNumOption = 3;

  void CheckWinCount(int winNumInFloor);

  void created() override;
  static void describe(Description& d);
};

/// A floor of the crystal tower. It draws the floor's foes, and reports the run to the service on arrival.
class CrisFloorMainScript : public OrvithMonoBehaviour {
public:
  using Action = std::function<void()>;

  Ref<FieldEncountScript> fieldEncount;
  int floorNum = 1;
  int WinNumInFloor = 0;

  /// 1 outside the floors.
  static int GetFloorNum();
  static void WinUpdate();
  void UpdateText();

  // Requests; see CrisRequests.cpp. A retry sends the same receipt, which the service books once.
  static std::string newReceipt();
  static void LoadCrisMyData(Action loadedAct);
  /// Banks the points earned since the last call. A floor below 2 leaves nothing to resume.
  static void UpdateCrisUserData(const std::string& receipt, int floor, int winCountInFloor, Action updatedAct);
  /// `unpaidAct` runs where the points don't suffice, and `refusedAct` after a refusal.
  static void BuyCrisItem(const std::string& receipt, int syouhiBP, Action updatedAct, Action unpaidAct,
                          Action refusedAct);
  /// The same for one that was begun earlier; the player's row need not be loaded.
  static void FinishPurchase(const std::string& receipt, int syouhiBP, Action updatedAct, Action unpaidAct,
                             Action refusedAct);

  void created() override;
  void started() override;
  static void describe(Description& d);

private:
  static inline Ref<CrisFloorMainScript> running_;
  Ref<Text> winCountText_;
};

/// Leaves the tower for the lobby, where the party is healed and the run is settled.
void EndTower();
