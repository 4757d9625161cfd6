#pragma once

#include "community/BanList.h"
#include "community/boards/FreeKeijibanData.h"
#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

/// One thread of the current board, a hundred posts at a time.
class FreeKeijibanSureViewPopupScript : public OrvithMonoBehaviour {
public:
  static constexpr int RESU_BUNKATSU_NUM = 100;

  /// For a stage's comments, set the board kind to KEIJIBAN_KIND_CUSTOM_STAGE and pass the stage's id, author and name.
  static Ref<FreeKeijibanSureViewPopupScript> open(const std::string& sureId, const std::string& surePlayerId,
                                                   const std::string& titleData, const BanList& banList = {});
  static void build(GameObject& root);

  std::string sureId, surePlayerId, titleData;
  BanList banList;

  /// Loads the thread anew and stays on its page.
  void updateSure();

  void started() override;

private:
  ServiceCall call(const char* path, const char* accessCode, const char* errorCode, Form form);
  void selectKeijibanData();
  void selectSureViewSuccess(const FreeKeijibanData::List& posts);
  void addPost(int number, const FreeKeijibanData& post, const std::vector<std::string>& muted);

  // The links of a post. Each takes the text that was tapped.
  const FreeKeijibanData* linkedPost(const std::string& link) const;
  void copyPost(const std::string& link);
  void changeMute(const std::string& link, bool mutes);

  void updateButton();
  void turnTo(int skip);
  void pushDown();
  void pushResuCreateButton();
  void pushTojiruButton();

  void SelectSureIdFav();
  void pushFavButton();

  Ref<ScrollView> scrollRect;
  Ref<GameObject> listObj, emptyHint;
  Ref<Text> Title, pageText;
  Ref<Button> favButton, maxLeftButton, leftButton, rightButton, maxRightButton;

  /// The posts of the page, by their numbers.
  std::map<int, FreeKeijibanData> shown_;
  /// All posts of the thread, also those of banned players.
  int kakikomiNum = 0;
  /// The player's own posts in a row at the end of the thread.
  int rentouCnt = 0;
  int resuSkipNum = 0;
  bool favFlg = false;
};
