#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"
#include "model/PartyString.h"
#include "screens/party/PartySlots.h"

class Portrait;

/// The editor of a party's six slots. Every change is saved at once, and the rows follow the save store.
class MemberSelectScript : public OrvithMonoBehaviour {
public:
  enum class DATA_TYPE { Testing, Bouken };

  /// Fills `area` with the six rows, below the object "MemberList".
  static Ref<MemberSelectScript> build(look::Parent area);

  /// Opens the choice of registered parties, which lies in a higher layer, for this editor.
  static inline std::function<void(MemberSelectScript&)> openRegistered;

  /// Optional; says "入替モード" during a swap.
  Ref<Text> titleText;
  bool isAwakeUpdateList = false;
  DATA_TYPE dataType = DATA_TYPE::Testing;
  /// The key stem of a testing party.
  std::string saveKey = "Testing";
  int saveIndex = 0;
  Ref<GameObject> list;
  /// After every refresh.
  std::function<void()> updateWithAct;

  void updateList();
  /// Without the empty rows.
  CharaList GetCharaList() const;
  std::string getSaveKey() const;
  void ExecMemberSelect(const std::shared_ptr<CharaBase>& selectChara, int index);
  void DeleteMember(int index);
  /// Rebuilds a registered party from what the player owns, and tells what is missing.
  void ExecemberAutoSelectFromDB(const PartyString& data);
  /// The buttons that register this party on the service, and that load a registered one.
  void MemberAutoSelectSave();
  void MemberAutoSelectFromDB();

  void created() override;

private:
  struct CharaRecord {
    Ref<GameObject> recordObj;
    Ref<Portrait> portrait;
    Ref<Text> statusText;
    Ref<Button> irekaeButton, selectButton, hazusuButton, syousaiButton;
    std::shared_ptr<CharaBase> chara;
  };
  /// A button that a swap has switched off, and how it was before.
  struct DimmedButton {
    Ref<Button> button;
    Color color;
    bool interactable;
  };

  PartySlots slots() const { return PartySlots(getSaveKey()); }
  static void draw(const CharaRecord& record);
  void pushSelectButton(int index);
  void pushHazusuButton(int index);
  void pushSyousaiButton(int index);
  void pushIrekaeButton(int index);
  void markIrekaeTarget(bool isChosen);
  void beginIrekae(int index);
  void endIrekae();

  std::vector<CharaRecord> charaRecords;
  std::string baseTitleText;
  std::optional<int> irekaeTarget1;
  std::vector<DimmedButton> irekaeDisableButtons;
};
