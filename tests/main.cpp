/*
 * Starts the test program with two listeners that run around every test: one fails a test for
 * unexpected logged errors, the other clears global state.
 */
#include <gtest/gtest.h>

#include "core/art/Art.h"
#include "drive/LoggedErrors.h"
#include "engine/Replacements.h"
#include "game/Product.h"
#include "save/SaveManager.h"

namespace {

/// No test sees what another has replaced or saved.
class ForgetTest : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo&) override {
    engine::endReplacements();
    SaveManager::forgetStores();
  }
};

class FailOnLoggedErrors : public testing::EmptyTestEventListener {
  // Drops what was logged before the test, so that it is not blamed for it.
  void OnTestStart(const testing::TestInfo&) override { takeUnexpectedErrors(); }
  void OnTestEnd(const testing::TestInfo&) override {
    const std::string errors = takeUnexpectedErrors();
    if (!errors.empty()) ADD_FAILURE() << "errors were logged that no ExpectedError covers:" << errors;
  }
};

}  // namespace

int main(int count, char** arguments) {
  nameProduct();
  testing::InitGoogleTest(&count, arguments);
  registerArt();
  // GoogleTest owns the listeners and calls their OnTestEnd in reverse order, so errors logged
  // while ForgetTest cleans up still count.
  testing::UnitTest::GetInstance()->listeners().Append(new FailOnLoggedErrors);
  testing::UnitTest::GetInstance()->listeners().Append(new ForgetTest);
  return RUN_ALL_TESTS();
}
