#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/net/Http.h"

/// The scene "Init": loads the player's data. A banned or limited player stays here.
class GameStartScript : public OrvithMonoBehaviour {
public:
  bool limitCheckFlg = false, deviceBanCheckFlg = false, muteDataChecked = false, nexting = false;

  void initCommons();
  void loadSettingData();
  void initCharaBox();
  void initItemBox();
  void initEventFlg();
  void initZukanData();
  void initOtherData();
  void initEnh();
  void checkUserData();
  void youFindBanList();
  void selectBanListSuccess(const std::string& res);
  void selectBanListError(const Http::Error& error);
  void checkMuteData();
  void goNextScene();

  void started() override;
  void frame() override;

private:
  bool isReady() const;

  /// The data folder is not where the server's copy says.
  bool hasMoved_ = false;
};
