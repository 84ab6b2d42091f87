// Every test begins as if it were the first, in whatever order they run.
#include <gtest/gtest.h>

#include "engine/base/Clock.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/input/Input.hpp"

namespace {

struct FreshTests : testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    engine::clock::Reset();  // the last frame's length, too
    engine::LastingValue::ResetAll();
    engine::Input::SetByTouch(false);
  }
};

[[maybe_unused]] const bool kListens = [] {
  testing::UnitTest::GetInstance()->listeners().Append(new FreshTests);
  return true;
}();

}  // namespace
