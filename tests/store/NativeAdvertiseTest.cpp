#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "game/store/NativeAdvertise.hpp"
#include "tests/startup/GameFixture.hpp"

namespace native_advertise_test {

using namespace game;
using engine::NativeValue;
using testing::ElementsAre;

/// A platform that has some advertisements.
struct NativeAdvertisements : GameFixture {
  NativeAdvertisements() {
    native.Provide("currentActivity", [](auto, auto&) { return NativeValue("proxy"); });
    native.Provide("proxy", [](auto, auto&) { return NativeValue("ads"); });
    native.Provide("ads", [this](std::string_view method, const engine::NativeValues& values) -> NativeValue {
      if (method == "isInitialized") return true;
      if (method == "getTotalCount") return total;
      if (method == "getCurrentIndex") return ++index;
      if (method == "getCurrentJSON") return R"({"title": "Rope", "image": "rope.png"})";
      calls.push_back(std::string(method) +
                      (values.empty() ? "" : " " + std::to_string(std::get<std::int64_t>(values[0]))));
      return {};
    });
  }

  engine::Container& scene = Enter("Map");
  engine::Native& native = scene.Get<engine::Native>();
  std::int64_t total = 3, index = 0;
  std::vector<std::string> calls;
};

TEST_F(NativeAdvertisements, ComeInTurnUntilTheyAreSpent) {
  auto& sdk = scene.Get<store::NativeSdk>();
  const auto take = [&](int count) {
    std::vector<int> ids;
    while (count-- > 0) ids.push_back(sdk.Get()->Id);
    return ids;
  };
  EXPECT_THAT(take(5), ElementsAre(0, 1, 2, 0, 1));

  const store::NativeSdk::Entry third = sdk.Get();
  store::NativeAdvertise shown(sdk, nullptr, nullptr, nullptr, third);
  shown.ItVisible();
  shown.ItVisible();
  shown.Click();
  EXPECT_THAT(calls, ElementsAre("sendImpression 2", "sendClick 2"));
  EXPECT_THAT(take(1), ElementsAre(3)) << "in place of the clicked one";

  calls.clear();
  engine::clock::Advance(151);
  EXPECT_THAT(take(1), ElementsAre(4));
  EXPECT_THAT(calls, ElementsAre("loadMore"));
}

TEST_F(NativeAdvertisements, LeaveNoGapWhereTheyAreNotShown) {
  const auto bannersIn = [&] {
    engine::Object& slot = engine::Object::MakeAsleep("Slot");
    slot.Add<store::UINativeBannerInject>();
    engine::Inject(scene, slot);
    slot.Wake();
    const size_t made = slot.Children().size();
    Play(0.1);
    EXPECT_TRUE(slot.Children().empty());
    return made;
  };
  EXPECT_EQ(bannersIn(), 1u);
  total = 0;
  EXPECT_EQ(bannersIn(), 0u);
}

}  // namespace native_advertise_test
