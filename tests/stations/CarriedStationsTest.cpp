// Stations that are moved by hand keep what lies in them, and removed ones give it back.
#include "game/core/PlayerSignals.hpp"
#include "game/hud/ReplacePanel.hpp"
#include "game/player/Movement.hpp"
#include "tests/stations/Homestead.hpp"

namespace {

using namespace game;
using stations::StationInstance;

struct CarriedStationsTest : Homestead {
  CarriedStationsTest() {
    // Five columns by three rows, 15 foundations 1.5 apart, give the stations that don't stand in
    // water a floor at both ends of their move.
    for (const float x : {-1.5f, 0.f, 1.5f, 3.f, 4.5f})
      for (const float z : {4.5f, 6.f, 7.5f})
        Get<construction::INewBuild>().Build({.Uid = "WoodenFoundation", .Position = {x, 0, z}});
    for (const char* const inTheWay : {"LotteryBox", "LeadersBoard"}) TakeAway(inTheWay);
  }

  // Returns the first building with this uid, or null when none stands. Callers that dereference
  // the result need the building to be there.
  static engine::Object* Built(const std::string& uid) {
    for (const auto& each : Get<construction::NewBuildProxyHelper>().GetAll())
      if (each.Value->Uid == uid) return each.Object;
    return nullptr;
  }
  /// Removes a building, even one that players can't remove.
  static void TakeAway(const std::string& uid) {
    // Does nothing when no such building stands, so it can be called before and after each round
    // without checking.
    if (const engine::Object* const built = Built(uid)) Get<construction::INewBuild>().Destroy(built->Id());
  }
  static engine::Object& Button(const char* name) { return *Get<hud::ReplacePanel>().Owner().At(name); }
  // The player is put on the same spot each time, so what is aimed at depends on `point` alone and
  // not on earlier steps.
  static void LookAt(const glm::vec3& point) {
    Get<player::Movement>().SetPosition({1.5f, 0.81f, 2.3f});
    Get<core::PlayerLookAt>().Fire(point, 0);
    Play(0.1);
  }
  static void Take(const std::string& uid) {
    Get<construction::InitReplace>().Fire();
    LookAt(Built(uid)->Find<engine::Collider>()->Bounds().center);
    Get<hud::ReplacePanel>().Act();
    Play(0.1);
  }
  // Adds up the stacks of each item, so two cells with 2 logs each give Log = 4. Comparing such
  // maps ignores which cell a thing lies in.
  static std::map<std::string, int> Contents(const std::string& type) {
    std::map<std::string, int> contents;
    for (const auto& item : Station(type).GetContents().Items) contents[item.Uid] += item.Quantity;
    return contents;
  }
};

TEST_F(CarriedStationsTest, NothingInThemIsLost) {
  for (const stations::Station& type : engine::Asset<stations::Stations>("Stations").List) {
    SCOPED_TRACE(type.Uid);
    const bool isInWater = Get<construction::NewConstructions>().Get(type.Uid)->Type ==
                           construction::NewConstructionTypes::InWater;
    // These two can be moved but not removed: they get no Remove button and must still stand at
    // the end of the round.
    const bool isSpare = type.Uid != "LotteryBox" && type.Uid != "LeadersBoard";
    const glm::vec3 from = isInWater ? glm::vec3(-1.5f, 0, 3) : glm::vec3(-0.4f, 0, 5.7f);
    const glm::vec3 to = isInWater ? glm::vec3(4.5f, 0, 3) : glm::vec3(3.12f, 0, 5.77f);
    TakeAway(type.Uid);
    Get<construction::INewBuild>().Build({.Uid = type.Uid, .Position = from});
    for (const auto& storage : Station(type.Uid).Storages) Put(*storage, 0, "Log", 2);
    if (stations::ProductionOf(Station(type.Uid))) Make(Station(type.Uid), type.Recipes.front().Uid);
    const auto contents = Contents(type.Uid);

    Take(type.Uid);
    EXPECT_EQ(Button("Remove").IsActive(), isSpare);
    LookAt(to);
    Get<hud::ReplacePanel>().Act();
    // Moving ends with the stroke of the hammer.
    for (int tenth = 0; tenth < 30 && *construction::ReplaceSignals::IsReplace; ++tenth) Play(0.1);
    EXPECT_LT(glm::distance(Built(type.Uid)->Position(), to), 0.1f);
    EXPECT_EQ(Contents(type.Uid), contents);

    // With the backpack emptied, what the player owns after the removal can be compared directly
    // with what the station held.
    Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Clear();
    Take(type.Uid);
    if (isSpare) {
      Get<construction::RemoveBuilding>().Fire();
      EXPECT_EQ(Owned(), contents);
    }
    // Also ends the replacing of a station that couldn't be removed and is still taken up.
    Get<construction::ResetReplace>().Fire();
    Play(1.5);  // until the hammer is put away
    EXPECT_EQ(!Built(type.Uid), isSpare);
    // Clears away those that can't be removed, so that the next type finds the place free.
    TakeAway(type.Uid);
  }
}

}  // namespace
