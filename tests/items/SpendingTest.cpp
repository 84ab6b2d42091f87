// What the analytics are told when things are got and spent, and what missing things cost.
#include "engine/services/ServiceStubs.hpp"
#include "game/items/ItemsAnalyticManager.hpp"
#include "game/items/ResourceCategoryManager.hpp"
#include "tests/items/ItemsFixture.hpp"

namespace spending_test {

using namespace game;
using namespace game::items;
using testing::ElementsAre;

struct Spending : ItemsFixture {
  /// What the analytics were told since the last question.
  std::vector<std::string> Told() {
    std::vector<std::string> told;
    const auto notes = run->Get<engine::ServiceStubs>().Notes();
    for (; heard < notes.size(); ++heard)
      if (notes[heard].find("resources.") != std::string::npos) told.push_back(notes[heard]);
    return told;
  }
  size_t heard = 0;
};

TEST_F(Spending, IsToldOnceForEachThing) {
  Get<core::AddItemGroup>().Fire({.Items = {{"Log", 3}, {"Dublon", 2}}, .Placement = "sea"});
  EXPECT_THAT(Told(), ElementsAre(testing::HasSubstr(R"(resources.get {"Log":{"sea":3}})")));
  auto& removed = Get<RemoveItemsSuccess>();
  removed.Fire({"Log", "Rope", "Log"}, {2, 1, 3}, "");
  EXPECT_THAT(Told(), ElementsAre(testing::HasSubstr(R"(resources.spend {"Log":5,"Rope":1})")));
  removed.Fire({"Dublon"}, {2}, "sea");
  removed.Fire({"Log", "Rope"}, {2}, "sea");
  EXPECT_THAT(Told(), ElementsAre());
}

TEST_F(Spending, PutsMissingThingsIntoACategory) {
  auto& categories = Get<ResourceCategoryManager>();
  const int cost = items.Get("Steel").Cost;
  const auto ofSteel = [](int amount) {
    return std::vector<core::Ingredient>{{{"Steel"}, nullptr, amount, 0}};
  };
  EXPECT_EQ(categories.GetSummValue(ofSteel(3)), 3 * cost);
  EXPECT_EQ(categories.GetCategory({}), "Video");
  EXPECT_EQ(categories.GetCategory(ofSteel(12 / cost + 1)), "missing_1");
  EXPECT_EQ(categories.GetCategory({{{"Moonbeam"}, nullptr, 1, 0}}), "");
  EXPECT_EQ(categories.GetPrice("Video"), "Video");
  EXPECT_EQ(categories.GetPrice(""), "");
}

}  // namespace spending_test
