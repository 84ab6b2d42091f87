#include <gmock/gmock.h>

#include "game/stations/Stations.hpp"
#include "tests/scene/Authoring.hpp"

using game::stations::Stations;

struct StationsTest : Authoring {
  Stations& Read() {
    auto& stations = engine::Asset<Stations>("Stations");
    stations.Inject(items);
    return stations;
  }

  game::items::Items& items = engine::Asset<game::items::Items>("Items");
};

TEST_F(StationsTest, AllRowsOfTheGameWork) {
  const Stations& stations = Read();
  EXPECT_THAT(log, testing::IsEmpty());
  EXPECT_EQ(stations.GetRecipeWithResult("FishFried")->Station, "Campfire");
  EXPECT_EQ(stations.GetStationWithRecipe("Beam1"), "Sawmill");
  EXPECT_EQ(stations.GetStationWithRecipe("Gold1"), "");
}

TEST_F(StationsTest, RowsThatCantWorkAreToldAndLeftOut) {
  Write("tables/station-recipes.tsv",
        "Station\tUid\tConsume\tResult\tBaseDuration\n"
        "Campfire\tFishFried1\tFish:1|Log:1\tFishFried:1\t-5\n"
        "Campfire\tGold1\tMoonstone:1\tLog:1\t20\n"
        "Moon\tFish1\tLog:1\tFish:1\t20\n"
        "Sawmill\tPlank1\tLog:2\tPlank:3\t20\n"
        "Sawmill\tLog1\tPlank:1\tLog:2\t20\n"
        "Sawmill\tPlank1\tLog:1\tPlank:3\t20\n"
        "Sawmill\tAir1\tLog:1\t\t20\n");
  Write("tables/station-upgrades.tsv",
        "Station\tLevel\tIngredients\tRecipes\nCampfire\t2\tLog:1\tFishFried1:10|FishFryed1:10\n");
  const Stations& stations = Read();
  ASSERT_EQ(stations.Find("Campfire")->Recipes.size(), 1u);
  EXPECT_EQ(stations.GetRecipe("FishFried1")->Duration(), 1);
  EXPECT_EQ(stations.Find("Sawmill")->Recipes.size(), 1u);
  for (const char* row : {"expected an item that there is, found \"Moonstone\"",
                          "Fish1: no station is called Moon", "Log1 needs itself", "Plank1 is there twice",
                          "Air1 makes nothing", "level 2 of Campfire: it has no recipe called FishFryed1"})
    EXPECT_THAT(log, testing::Contains(testing::HasSubstr(row)));
}
