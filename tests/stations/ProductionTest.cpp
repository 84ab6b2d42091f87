#include <gtest/gtest.h>

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/stations/Production.hpp"

using namespace game::stations;

namespace {

/// A new station with the entries of its table row, outside of any scene.
struct ProductionTest : testing::Test {
  ProductionTest() {
    engine::clock::Detach(now);
    stations.Inject(items);
  }

  Production& Place(const std::string& type) {
    station.Type = stations.Find(type);
    for (const auto& entry : station.Type->Entries)
      station.Data.push_back(std::make_shared<game::save::LongEntry>(entry));
    for (const auto& entry : station.Type->StringEntries)
      station.StringData.push_back(std::make_shared<game::save::StringEntry>(entry));
    station.StorageOutput = std::make_shared<game::items::Storage>(station.Type->Containers.back());
    production = ProductionOf(station);
    return *production;
  }
  void Pass(int seconds) { engine::clock::Set(now += seconds * engine::clock::kTicksPerSecond); }
  /// "=" is being made, "." waits, "+" is ready, "_" is free, "x" locked and "/" isn't there.
  std::string Places() const {
    std::string places;
    for (int place = 0; place < Production::kPlaces; ++place) {
      places += "/x_=+."[static_cast<int>(production->State(place)) + 1];
      places += production->Product(place).Thing.Uid.substr(0, 1);
    }
    return places;
  }

  engine::clock::Ticks now = engine::clock::kUnixEpoch;
  game::items::Items& items = engine::Asset<game::items::Items>("Items");
  Stations& stations = engine::Asset<Stations>("Stations");
  engine::Container services;
  engine::Owned<StationInstance> made = services.New<StationInstance>();
  StationInstance& station = *made;
  std::unique_ptr<Production> production;
};

}  // namespace

TEST_F(ProductionTest, AQueueGoesOnWhileNobodyLooks) {
  Production& stove = Place("Stove");
  stove.Open(1), stove.Open(2), stove.Open(3);
  for (const char* recipe : {"Bread1", "FishSoup1", "Stew1", "Coffee1"})
    stove.Start(*stations.GetRecipe(recipe));  // 300, 300, 600 and 300 seconds
  EXPECT_EQ(Places(), "=B.F.S.C");

  Pass(299);
  EXPECT_FALSE(stove.Advance());
  Pass(500);
  EXPECT_TRUE(stove.Advance());
  EXPECT_EQ(Places(), "=S.C+F+B");
  EXPECT_EQ(stove.Remaining(0), 401 * engine::clock::kTicksPerSecond);

  stove.SpeedUp(0, stove.Remaining(0));
  EXPECT_EQ(stove.Remaining(0), 300 * engine::clock::kTicksPerSecond) << "coffee begins now";
  Pass(30 * 24 * 60 * 60);
  stove.Advance();
  EXPECT_EQ(stove.Count(CellState::Ready), 4);
  stove.Clear(2);
  EXPECT_EQ(stove.Count(CellState::Ready), 3);
  EXPECT_EQ(stove.State(0), CellState::Empty) << "the next thing can begin";
}

TEST_F(ProductionTest, AQueueCanBeDoneAtOnce) {
  Production& stove = Place("Stove");
  stove.Open(1), stove.Open(2);
  for (const char* recipe : {"Bread1", "Stew1"}) stove.Start(*stations.GetRecipe(recipe));
  stove.SpeedUpAll();
  EXPECT_EQ(stove.Count(CellState::Ready), 2);
}

TEST_F(ProductionTest, PlacesWorkSideBySide) {
  Production& sawmill = Place("Sawmill");
  sawmill.Open(0), sawmill.Open(1);
  sawmill.Start(*stations.GetRecipe("Beam1"));   // 180 seconds
  sawmill.Start(*stations.GetRecipe("Plank1"));  // 40 seconds
  EXPECT_EQ(station.Find("Recipie")->Value, 1) << "markers show what comes next";
  Pass(40);
  EXPECT_TRUE(sawmill.Advance());
  EXPECT_EQ(Places(), "=B+Px/");
  sawmill.Clear(1);
  Pass(-100'000);
  sawmill.Advance();
  EXPECT_EQ(sawmill.Remaining(0), 180 * engine::clock::kTicksPerSecond) << "the clock was set back";
}

TEST_F(ProductionTest, WhatASaveCantMeanDoesNoHarm) {
  Production& stove = Place("Stove");
  stove.Open(1);
  stove.Open(2);
  for (int place = 0; place < 3; ++place) {
    stove.Start(*stations.GetRecipe("Bread1"));
    station.StringData[place]->Value = place < 2 ? "Ambrosia1" : "Bread1";
  }
  station.Find("Status0")->Value = 77;
  stove.Advance();
  EXPECT_EQ(Places(), "=B__x");
}
