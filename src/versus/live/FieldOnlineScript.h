#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/net/Http.h"

/// Takes a field online: it checks the player's ban, then creates the room manager and the chat window. Every field
/// base has one.
class FieldOnlineScript : public OrvithMonoBehaviour {
public:
  /// The ban list is asked at the next field; at most once a minute.
  static inline bool banCheck = true;

  /// Seen from the side. A field with the side-view player is that by itself.
  bool actionModeFlg = false;
  /// The player is always alone here.
  bool isOffline = false;

  static void changableChara();
  void youFindBanList();
  void selectBanListSuccess(const std::string& res);
  static void selectBanListError(const engine::Http::Error& error);
  static void createFieldPhotons();

  void created() override;
  void started() override;
  void destroyed() override;
  static void describe(Description& d);
};
