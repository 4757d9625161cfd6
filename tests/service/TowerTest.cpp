/*
 * Earns and spends points through the tower's endpoints and then reads the row back, to show that
 * each receipt counts once and that the balance can't be overdrawn.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "Home.h"

namespace {

TEST(TowerService, AReceiptIsBookedOnceAndPointsNeverGoBelowZero) {
  const std::string player = "AbCdEfGhIjKlMnOp";
  Home home;
  const auto earn = [&](const std::string& receipt, const std::string& points, const std::string& floor) {
    Form form{{"receipt", receipt}, {"give_bp", points}, {"total_bp", points}, {"floor", floor}};
    // The request carries these fields as well; their values don't matter here.
    for (const char* field : {"win_cnt", "encounted_cnt", "current_floor", "current_floor_bp", "current_total_bp",
                              "current_floor_win_cnt", "current_all_win_cnt"})
      form.emplace_back(field, "0");
    return home.post("Cris/UpdateCrisUserData.php", "crisUpdate", player, form);
  };
  const auto spend = [&](const std::string& receipt, const std::string& points) {
    return home.post("Cris/BuyCrisItem.php", "crisBuy", player, {{"receipt", receipt}, {"syouhi_bp", points}});
  };
  EXPECT_EQ(spend("a", "1"), "No Data Error");
  EXPECT_EQ(earn("b", "100", "5"), "success");
  // A repeated receipt is answered with "same" and adds nothing.
  EXPECT_EQ(earn("b", "100", "5"), "same");
  EXPECT_EQ(earn("c", "20", "2"), "success");
  EXPECT_TRUE(earn("d", "-20", "2").starts_with("failed"));
  // The balance is 100 + 20 = 120, so 121 is one too many.
  EXPECT_EQ(spend("e", "121"), "Minus Error");
  EXPECT_EQ(spend("e", "-5"), "Minus Error");
  // Refusals don't use up the receipt, so "e" still works.
  EXPECT_EQ(spend("e", "70"), "success");
  EXPECT_EQ(spend("e", "70"), "same");

  const auto row = nlohmann::json::parse(home.post("Cris/SelectCrisUserData.php", "crisRead", player)).at(0);
  EXPECT_EQ(row["bp"], 50);
  // 120 - 70 leaves 50, while the maxima keep the higher of the two reports.
  EXPECT_EQ(row["max_bp"], 100);
  EXPECT_EQ(row["max_floor"], 5);
}

}  // namespace
