#pragma once

#include "community/BanList.h"
#include "community/boards/FreeKeijibanData.h"
#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

/// The threads of the current board, on the object "List" of the scene "FreeKeijiban" and of its popup form.
class FreeKeijibanSureListScript : public OrvithMonoBehaviour {
public:
  static constexpr int pageSize = 100;
  /// The header, the search, the rows and the pager, filling the parent.
  static void build(look::Parent parent, const Ref<Text>& headerTitle);

  /// Loads the ban list and the page anew.
  void updateList();

  void started() override;

private:
  void selectKeijibanData();
  void selectSureListSuccess(const FreeKeijibanData::List& threads);
  void addRow(const FreeKeijibanData& thread, int number);
  void updatePager();

  void pushRightButton();
  void pushLeftButton();
  void pushFavModeButton();
  void releaseSearchHolder();

  Ref<Text> nokori, emptyHint;
  Ref<Button> favModeButton;
  Ref<Dropdown> sortDrop;
  Ref<InputField> searchField;
  look::Pager pager;

  BanList banList;
  bool favMode = false, sureMorePage = false;
  int sureSkipNum = 0;
  std::string searched_;
  /// Counts the loads, so that a late reply to an earlier one is dropped.
  int loads_ = 0;
};
