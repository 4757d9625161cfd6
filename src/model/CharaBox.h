#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/CharaBase.h"
#include "model/PartyString.h"

/// Every creature that the player owns, at most one of each class, and the lists that battles work on.
class CharaBox {
public:
  /// Loads what is owned.
  CharaBox();
  /// An empty box, for battles without owned creatures.
  struct Empty {};
  explicit CharaBox(Empty) {}

  bool loading = false, initComplete = false;
  CharaList charas;
  std::shared_ptr<CharaBase> selectChara;

  // Lists that other code fills and replaces. They may hold nulls until they are compacted. A battle uses these lists,
  // not copies.
  using List = std::shared_ptr<CharaList>;
  List boukenMember = std::make_shared<CharaList>(), boukenEnemys = std::make_shared<CharaList>(),
       onlineMember = std::make_shared<CharaList>();
  List battleMember = std::make_shared<CharaList>(), battleEnemys = std::make_shared<CharaList>();

  /// The boost of the next arena match, and percentages on top of its points.
  static inline int togijoKyokaBai = 0, togijoScoreBai = 0;

  void loadCharaData();
  void loadCharaDataForPref();
  void loadFavData();

  /// A class that is owned already raises that creature's bonus instead, which `chara` then shows too.
  void addCharaData(const std::shared_ptr<CharaBase>& chara);
  void updateCharaData(const std::shared_ptr<CharaBase>& chara);
  void levelupUpdateCharaData(const std::shared_ptr<CharaBase>& chara) { updateCharaData(chara); }
  void levelupUpdateCharaDataForPref(const std::shared_ptr<CharaBase>& chara) { updateCharaData(chara); }

  // Regenerates HP and PP by elapsed real time.
  void updateHpData();
  void updatePPData();

  void optimumBoukenMember();
  void optimumBattleMember();
  void applyBattleDataForBouken();
  void applyBattleDataForTesting(const List& mikatas, const List& enemys);
  void initStatusBoukenMember();
  void initStatusOnlineMember();
  void enhNoHpToCharas();
  int getSeizonBattleMember() const;
  void zenmetsu(const CharaList& list);
  void zenmetsuByBattle() { zenmetsu(*battleMember); }
  void saveBattleMemberAndMochimono();

  int64_t getBoukenMemberStrength() const;
  int getBoukenMemberCost() const;
  int getBoukenMemberItemsCost() const;
  int64_t getBoukenMemberMaxLv() const;
  int64_t getBoukenEnemysMaxLv() const;
  int64_t getTogijoLoseScore() const;
  int64_t getTogijoWinScore() const;
  std::string getEnoguStr() const;

  static void hpZenkaihukuNoSave(const CharaList& targetCharas);
  static void ppZenkaihukuNoSave(const CharaList& targetCharas);
  static void zenkaihukuNoSave(const CharaList& targetCharas);
  static void hpZenkaihukuAndSave(const CharaList& targetCharas);
  static void ppZenkaihukuAndSave(const CharaList& targetCharas);
  static void zenkaihukuAndSave(const CharaList& targetCharas);
  static void zenkaihukuMochimonoPP(const CharaList& targetCharas);

  // Parties as texts

  static PartyString partyString(const CharaList& member);
  template <class Request>
  static void setMemberRequestData(Request& request, const CharaList& member) {
    partyString(member).each([&](const char* key, const std::string& text) { request.setData(key, text); });
  }
  template <class Request>
  void setBoukenMemberRequestData(Request& request) const {
    setMemberRequestData(request, *boukenMember);
  }

  struct CreateMemberParam {
    /// -1: each has its own.
    int64_t overide_level = -1;
    std::string chara_hps, chara_pps;
  };
  /// Creatures that are not the player's. What can't be rebuilt is replaced by a creature of level 1.
  static CharaList createUnmineMember(const PartyString& party, const CreateMemberParam* param = nullptr,
                                      bool isDisableHosei = false);
  /// For the service's records that carry a party beside other fields.
  template <class Member>
  static CharaList CreateUnmineMember(const Member& data, const CreateMemberParam* param = nullptr) {
    return createUnmineMember({.chara_class_names = data.chara_class_names,
                               .chara_lvs = data.chara_lvs,
                               .chara_hoseis = data.chara_hoseis,
                               .chara_rep_skills = data.chara_rep_skills,
                               .chara_mochimonos = data.chara_mochimonos,
                               .item_class_names = data.item_class_names,
                               .item_hoseis = data.item_hoseis,
                               .chara_hps = "",
                               .chara_pps = ""},
                              param);
  }
  /// One of the arena parties in a reply, and the name of its player. Throws when there is none.
  static CharaList createEnemysForDBData(const std::string& res, std::string& enemyPlayerName);

private:
  void addNew(const std::shared_ptr<CharaBase>& chara);
};
