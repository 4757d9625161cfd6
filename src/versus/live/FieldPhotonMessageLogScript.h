#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"
#include "engine/net/NetworkObject.h"

class FieldPhotonManager;

/// The lines of a room's chat. Every line comes through the room, the player's own too.
class InRoomChat : public Component, public RoomScript {
public:
  std::vector<std::string> messages;
  Signal<> onLine;

  void send(const std::string& line) { get<NetworkObject>()->callAll("Chat", line); }
  void called(const std::string& name, ValueList& arguments, const rooms::PlayerInfo& sender) override;
};

/// The chat window, "FieldPhoton/FieldPhotonMessageLog": a button, and the panel that it slides in from the top. The
/// field's controls at the top slide with it.
class FieldPhotonMessageLogScript : public OrvithMonoBehaviour {
public:
  static constexpr int sceneId = 50;
  static constexpr int logSendButtonPushTime = 200;  // frames between two lines

  /// Empty where the field is offline.
  static Ref<FieldPhotonMessageLogScript> getFieldPhotonMessageLogScript();
  static void createSystemLog(const std::string& mes);
  // How a versus battle has ended. A spectator says nothing.
  static void battleWinMessage();
  static void battleLoseMessage();
  static void battleGiveupMessage();
  static void battleTimeoutMessage();

  Ref<FieldPhotonManager> fpm;
  Ref<InRoomChat> inRoomChat;
  Ref<Text> logText;
  Ref<InputField> logInputField;
  Ref<GameObject> animGroup;
  Ref<Button> changeCharaButton, logSendButton;
  bool logSendButtonPushable = true, logViewFlg = false;

  void pushLogButton();
  void pushLogSendButton();
  void logSend(const std::string& message, const std::optional<std::string>& hikidashiText);
  /// Keeps a control that is anchored at the top of the screen below the panel.
  void slideWithPanel(const GameObject& control);

  void created() override;
  void frame() override;
  void late() override;

private:
  struct Control {
    Ref<Anchor> anchor;
    float top;  // while the panel is closed
  };

  void showLog();
  void collectControls();

  int logSendButtonPushTimeCnt = 0;
  bool hasNewLine_ = false;
  Ref<GameObject> frame_, unreadMark_;
  std::vector<Control> controls_;
};
