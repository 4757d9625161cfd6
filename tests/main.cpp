#include <gtest/gtest.h>

#include "core/art/Art.h"
#include "drive/LoggedErrors.h"
#include "game/Product.h"

namespace {

class FailOnLoggedErrors : public testing::EmptyTestEventListener {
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
  testing::UnitTest::GetInstance()->listeners().Append(new FailOnLoggedErrors);
  return RUN_ALL_TESTS();
}
