#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/net/NetworkObject.h"
#include "field/CharaChip.h"
#include "field/Direction.h"
#include "versus/live/PartyTexts.h"

class CharaBase;
class FieldPhotonKansenChipScript;
class FieldPhotonTaisenChipScript;

/// A player's figure in a field's room, "FieldPhoton/PhotonPlayer". The own one follows the player and sends its state;
/// a copy appears once its owner's state has come.
class FieldPhotonPlayerScript : public OrvithMonoBehaviour, public RoomScript, public PartyTexts {
public:
  /// Physics layers. Avatars touch nothing but the objects of `sensorLayer`, so nobody works another's field.
  static constexpr int layer = 26, sensorLayer = 27;
  static const std::vector<PlayerChipType> charaChips;

  bool isMine = false;
  Ref<NetworkObject> photonView;
  /// Only on the own avatar.
  std::shared_ptr<std::vector<std::shared_ptr<CharaBase>>> boukenMember;

  // The state that is sent, with the party.
  std::string playerId, playerName, syougouName, enoguName;
  std::string chipFilePath = chip::path(PlayerChipType::TAVI);
  std::string message;
  int64_t maxLv = 0;
  std::string playerIdAndRand;  // new at every join

  bool updatePlayerInfoFlg = true;
  int chipIndex = 0, direct = direction::down;
  bool walkAnime = false;
  /// Hides the name plate for this frame.
  bool skipsNamePlate = false;
  Ref<SpriteRenderer> charaSpriteRenderer;
  Ref<GameObject> photonPlayerName, hukidashi;

  void ForceUpdatePlayerName();
  void everyUpdatePlayerName();
  void createHukidashi(const std::string& text);

  /// The next of `charaChips`.
  void changeCharaChip();
  /// Nothing happens for a type that can't be chosen.
  void changeCharaChip(PlayerChipType playerChipType);
  void changeCharaChipAtIndex(int index);

  bool standsOn(GameObject& tile) const { return std::ranges::count(tiles_, Ref(tile)) > 0; }
  /// Claims the tile with this avatar's party.
  void sendMyPhotonTaisenData(FieldPhotonTaisenChipScript& fptcs);

  void writeState(ValueList& list) override;
  void readState(ValueList& list) override;
  void created() override;
  void started() override;
  void frame() override;
  void late() override;
  void destroyed() override;
  void contactEnter(const Contact& contact) override;
  void contactStay(const Contact& contact) override;
  void contactExit(const Contact& contact) override;

private:
  void appear();
  void updatePlayerInfo();
  void positionUpdate();
  void updateAnim();

  void enterTaisenChip(FieldPhotonTaisenChipScript& tile);
  void leaveTaisenChip(FieldPhotonTaisenChipScript& tile);
  void enterKansenChip(FieldPhotonKansenChipScript& tile);
  void leaveKansenChip(FieldPhotonKansenChipScript& tile);
  void leaveAllChips();
  void updateMemberButton();

  Ref<Text> photonPlayerNameText, photonPlayerSyougouText;
  Ref<GameObject> boukenMemberButton;
  std::string beforeCharaChip, beforeMessage;
  int64_t beforeMaxLv = -1;
  std::vector<Sprite> sprites;
  Vec2 beforePosition;
  int isWalkBufferTimeCnt = 0, walkAnimeCnt = 0, walkAnimeIndex = 0;
  /// The versus and spectator tiles on which it stands.
  std::vector<Ref<GameObject>> tiles_;
  /// A versus tile that was someone else's when he stepped on it.
  Ref<GameObject> awaitedTile_;
};
