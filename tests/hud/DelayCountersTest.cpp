#include <gmock/gmock.h>

#include "game/hud/DelayCounters.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace delay_counters_test {

using namespace game;

struct DelayCounters : TouchedScreen {
  DelayCounters() {
    scene.Bind<core::DublonSignals::Subtract>();
    scene.Bind<core::DublonSignals::DelayedSubtract>();
    scene.Bind<core::DublonSignals::Add>();
    scene.Bind<core::DublonSignals::DublonsRefresh>();
    scene.Bind<core::DublonSignals>();
    scene.Bind<construction::BuildNow>();
    scene.Bind<world::DropOnDoveEmptied>();
    scene.BindValue(core::ExtraSettings{.MaxBuiltDublonChests = 3});
    scene.Bind<hud::DublonCounterManager, hud::IDelayCounter>();
    scene.Bind<hud::ChestCounterManager, hud::IDelayCounter>();
  }
  const std::string& Text(const engine::Component& view) const {
    return view.Owner().Child("Count")->Find<engine::Label>()->GetText();
  }
  template <class View>
  View& Counter(const char* name) {
    auto& view = Show<View>(std::string(R"({"active": false, "use": "Widgets/)") + name + "\"}");
    engine::Inject(scene, view.Owner());
    view.Owner().SetActive(true);
    Frame();
    return view;
  }

  engine::Container scene;
};

TEST_F(DelayCounters, TheBalanceRollsToItsNewValue) {
  const auto& view = Counter<hud::DelayCounterView>("DublonCounter");
  for (const auto& [from, to] : {std::pair(0, 150), std::pair(150, 100)}) {
    scene.Get<core::DublonSignals>().Refresh.Fire(from, to);
    Play(0.6);
    const int underWay = std::stoi(Text(view));
    EXPECT_GT(underWay, std::min(from, to));
    EXPECT_LT(underWay, std::max(from, to));
    Play(1.5);
    EXPECT_EQ(Text(view), std::to_string(to));
  }
}

TEST_F(DelayCounters, EveryPlayerHasTwoMoreChests) {
  const auto& view = Counter<hud::DelayCounterViewForChests>("ChestCounter");
  EXPECT_EQ(Text(view), "5/5");
  engine::Object& built = engine::Object::Make("Built");
  auto& buildNow = scene.Get<construction::BuildNow>();
  buildNow.Fire(built, {.Uid = "DublonChest2"});
  buildNow.Fire(built, {.Uid = "Campfire"});
  Play(3);
  EXPECT_EQ(Text(view), "4/5");
}

}  // namespace delay_counters_test
