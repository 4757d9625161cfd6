#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "screens/party/MemberSelectScript.h"

/// The scene "Bouken": the player picks a party from one of ten member groups and leaves for the field.
class BoukenMainScript : public OrvithMonoBehaviour {
public:
  enum class LastTimeResultType { NonData, Min1Ika, Min1Ijou };
  static constexpr int maxPageNum = 10;

  Ref<MemberSelectScript> mss;
  Ref<Text> titleText, costText, pageText, kouryuRoomButtonText;
  Ref<Button> onlineButton, tutorialButton, extraButton;
  /// The surface, the same at dusk, the other side, the crystal tower.
  std::vector<Ref<GameObject>> bgImages;

  void updateList() { mss->updateList(); }
  /// Rebuilds `CharaBox::boukenMember` from the slots.
  void updateMember();
  /// Whether the party may leave; tells the player why not.
  static bool boukenCheck();
  static LastTimeResultType jikanKaihukuCheck();

  void pushBoukenStartButton();
  void pushBoukenHajimekaraStartButton();
  void pushTutorialButton();
  void pushExtraButton();
  void pushChatRoomButton();
  void pushTogijoButton();
  void pushJikanKaihukuButton();
  void pushOnlineButton();
  void pushRightButton() { turnPage(1); }
  void pushLeftButton() { turnPage(-1); }

  void execResetMapPotisionAndStart();
  void execGoTutorialRoom();
  void execGoCrisTower();
  void execGoChatRoom();

  void changeOnline();
  void switchOnline();

  void created() override;
  void started() override;

private:
  /// The first steps of every way to leave: touch guard, sortie check and sound.
  static bool beginSortie();
  void start();
  void startAt(void (*setPosition)());
  void recover();
  void turnPage(int step);
  void updateOnlineButton();
  void updatePageText();
  void OnReceivedRoomListUpdate();
};

/// The popup "Bouken/ExtraStartPopup" of a player who has cleared the game.
class ExtraStartPopupScript : public OrvithMonoBehaviour {
public:
  Ref<Button> TutorialButton, CrisButton, CancelButton;
};
