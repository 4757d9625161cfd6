#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/net/Http.h"
#include "online/VersionRule.h"

/// The first scene: reads the admin records. An outdated version stays here, and so does everyone during maintenance.
class RezodeInitMainScript : public OrvithMonoBehaviour {
public:
  bool adDBInfoLoaded = false, appUpdateCheckFlg = false, nexting = false;

  void loadAdDBInfo();
  void selectWhiteUrlListData();
  void SelectBannerBan();
  void goNextScene();

  void created() override;
  void started() override;
  void frame() override;

private:
  void selectAdminDataSuccess(const std::string& res);
  void selectAdminDataError(const Http::Error& error);
  void selectUrlWhiteListSuccess(const std::string& res);
  void selectUrlWhiteListError(const Http::Error& error);
  void SelectBannerBanSuccess(const std::string& res);
  void SelectBannerBanError(const Http::Error& error);
};

/// What the admin records switch, apart from the versions. Throws when a number can't be read.
void applyAdminRecord(const AdminData& record);
/// Players of some names see other adverts; then at most one network shows banners, and one is chosen for rewards.
void chooseAdvertNetworks();
