#include <gmock/gmock.h>

#include "game/hud/DelayCounters.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace delay_counters_test {

using namespace game;
using namespace game::ui;

struct DelayCounters : TouchedScreen {
  const std::string& Text(const engine::Component& view) const {
    return view.Owner().Child("Count")->Find<engine::Label>()->GetText();
  }
  template <class View>
  View& Counter(const char* name, const auto&... more) {
    auto& view = Show<View>(std::string(R"({"active": false, "use": "Widgets/)") + name + "\"}");
    engine::All<IDelayCounter> counters;
    counters.push_back(&dublons);
    counters.push_back(&chests);
    view.Inject(counters, more...);
    view.Owner().SetActive(true);
    Frame();
    return view;
  }

  core::DublonSignals::Subtract subtract;
  core::DublonSignals::DelayedSubtract delayed;
  core::DublonSignals::Add add;
  core::DublonSignals::DublonsRefresh refresh;
  core::DublonSignals signals{subtract, delayed, add, refresh};
  construction::BuildNow buildNow;
  world::DropContainersOnDoveManager containers;
  const startup::ExtraSettings settings{.MaxBuiltDublonChests = 3};
  hud::DublonCounterManager dublons{signals};
  hud::ChestCounterManager chests{buildNow, containers, settings};
};

TEST_F(DelayCounters, TheBalanceRollsToItsNewValue) {
  const auto& view = Counter<hud::DelayCounterView>("DublonCounter");
  for (const auto& [from, to] : {std::pair(0, 150), std::pair(150, 100)}) {
    refresh.Fire(from, to);
    Play(0.6);
    const int underWay = std::stoi(Text(view));
    EXPECT_GT(underWay, std::min(from, to));
    EXPECT_LT(underWay, std::max(from, to));
    Play(1.5);
    EXPECT_EQ(Text(view), std::to_string(to));
  }
}

TEST_F(DelayCounters, EveryPlayerHasTwoMoreChests) {
  const auto& view = Counter<hud::DelayCounterViewForChests>("ChestCounter", settings);
  EXPECT_EQ(Text(view), "5/5");
  engine::Object& built = engine::Object::Make("Built");
  buildNow.Fire(built, {.Uid = "DublonChest2"});
  buildNow.Fire(built, {.Uid = "Campfire"});
  Play(3);
  EXPECT_EQ(Text(view), "4/5");
}

}  // namespace delay_counters_test
