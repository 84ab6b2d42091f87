/*
 * Runs the whole game on the map and at an enemy's anchor, and prints states, piece counts and
 * frame costs for a person to read, beside a few firm checks. The fixture enters the game first; a
 * test may then put other data into the store and enter again, so that loading, boarding and the
 * way home all meet it. Two of the tests measure and hold no expectations of their own.
 */
#include <gmock/gmock.h>

#include <ctime>

#include "game/core/SettingsPrefs.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/quests/QuestManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace eyes_test {
using namespace game;
using core::MapPointType, core::PositionType;

// Processor time of this process in milliseconds, so time spent asleep or waiting does not count.
double Cpu() { return double(std::clock()) / CLOCKS_PER_SEC * 1000; }

struct Eyes : GameFixture {
  Eyes() { Enter("Game"); Play(1); }
  static PositionType Where() { return Get<map::PlayerPositionManager>().GetState(); }
  static void Board(int anchor = 1) {
    Get<map::StartPlace>().Fire({MapPointType::EnemyAnchor, anchor}, nullptr);
    Play(2);
  }
};

TEST_F(Eyes, Damaged) {
  // Well-formed text with impossible values, such as a negative time to birth, or a least
  // durability of 10 above a greatest of 4.
  const std::string wild = R"({"Bots":[{"Level":99,"Name":"X","TimeToBorn":-5,"DoveLevel":77,"DoveIndex":-3,"DoveOnMap":1,"IsDoveLooted":false,"Cloth":{"Cloth":["Nonsense"],"MinDurability":10,"MaxDurability":4},"Weapon":{"Weapon":"Nonsense","MinDurability":10,"MaxDurability":40},"IsAlive":true,"Type":1},{"Level":99,"DoveOnMap":1},{"Level":5,"DoveOnMap":55}]})";
  Get<map::MultiBotGenerator>().GetInfo();
  const std::vector<std::pair<std::string, std::vector<std::string>>> bad = {
      {"multi.save.data", {"", "{", "[]", "{\"Bots\":null}", wild}},
      {"bot.generator.wave", {"", "{", "{\"Index\":-7,\"EndTimeId\":1}", "{\"Index\":99,\"NeedRegeneration\":true}"}},
      {"save.dove.key.by.level.bot.1", {"", "[", "{\"Sections\":[{\"Uid\":\"a\",\"Element\":\"Nonsense\"}]}", "{\"Sections\":[{\"Uid\":\"a\",\"Element\":\"SmallChest\"}]}"}},
      {"remoter.dove.drop.dictionary", {"", "x", "{\"Values\":[{\"BotLevel\":1,\"Id\":\"DoveChest1\",\"Items\":[{\"Uid\":\"Nonsense\",\"Quantity\":-3}]}]}"}},
      {core::SettingsPrefs::GetKey("PlayerPositionManager"), {"", "x", "{\"Kelvar\":{\"Point\":{\"Type\":1,\"Id\":77},\"InMove\":false}}", "{\"Kelvar\":{\"Point\":{\"Type\":9,\"Id\":1},\"InMove\":true},\"Dove\":{\"Point\":{\"Type\":0,\"Id\":3},\"InMove\":true}}"}},
      {core::SettingsPrefs::GetKey("PathController"), {"", "x", "{\"Datas\":[{\"Owner\":7,\"End\":{\"Type\":0,\"Id\":99},\"StartTime\":1,\"FinishTime\":-5}]}"}},
      {core::SettingsPrefs::GetKey("AvailablePlacesManager"), {"", "x", "{\"_islands\":[]}"}}};
  // The values range from no text at all, through broken text, to readable text with wrong
  // contents. The store is not emptied in between, so a value also meets what earlier rounds have
  // left under the other keys.
  for (const auto& [key, values] : bad)
    for (const std::string& value : values) {
      SCOPED_TRACE(key + " = " + value);
      std::printf("---- %s = %s\n", key.c_str(), value.c_str());
      Get<core::IDataService>().SetString(key, value);
      // An exception fails this value alone, and the loop goes on to the next.
      try {
        Enter("Game");
        Play(0.5);
        std::printf("  begins as %d\n", int(Where()));
        Board();
        std::printf("  boards as %d, pieces %zu\n", int(Where()), Get<map::RemoteDoveBuilder>().GetInstances().size());
        Get<map::ExitFromRemoteDoveManager>().ReturnFromDove();
        Play(1);
        Get<ui::WindowsController>().CloseAllWindows();
        // Whatever was stored, the player must be able to come home. The printed lines above help
        // to find the step at which a value did its harm.
        Get<map::StartPlace>().Fire({MapPointType::PlayerAnchor, 1}, nullptr);
        Play(1);
        EXPECT_EQ(Where(), PositionType::Anchor);
      } catch (const std::exception& e) {
        ADD_FAILURE() << e.what();
      }
    }
}

TEST_F(Eyes, Largest) {
  Get<map::MultiBotGenerator>().GetInfo();
  Get<core::IDataService>().SetString("multi.save.data", R"({"Bots":[{"Level":45,"Name":"X","TimeToBorn":5,"DoveLevel":5,"DoveIndex":2,"DoveOnMap":1,"IsDoveLooted":false,"Cloth":{"Cloth":["PalmHat"],"MinDurability":10,"MaxDurability":40},"Weapon":{"Weapon":"Axe","MinDurability":10,"MaxDurability":40},"IsAlive":true,"Type":1}]})");
  Enter("Game");
  Play(1);
  for (int round = 0; round < 2; ++round) {
    Get<map::StartPlace>().Fire({MapPointType::EnemyAnchor, 1}, nullptr);
    std::vector<std::pair<double, int>> frames;
    // A hundred frames of 0.02 seconds make the same two seconds that Board plays, but timed one
    // by one. Sorting puts the slowest first, and its number tells when it came.
    for (int i = 0; i < 100; ++i) {
      const double at = Cpu();
      engine::RunFrame(0.02);
      frames.emplace_back(Cpu() - at, i);
    }
    std::ranges::sort(frames, std::greater());
    std::printf("boards: %zu pieces;", Get<map::RemoteDoveBuilder>().GetInstances().size());
    for (int i = 0; i < 5; ++i) std::printf(" %.1f ms (%d)", frames[i].first, frames[i].second);
    std::printf("\n");
    Get<map::ExitFromRemoteDoveManager>().ReturnFromDove();
    Play(1);
    Get<ui::WindowsController>().CloseAllWindows();
    Play(0.5);
  }
}

TEST_F(Eyes, MapWindow) {
  quests::QuestManager::IslandQuest = 3;
  // Several rounds tell a cost paid at the first opening from one that comes back.
  for (int round = 0; round < 4; ++round) {
    const double at = Cpu();
    Get<ui::WindowsController>().Window<map::MapComplexManager>().Fire();
    const double open = Cpu();
    engine::RunFrame(0.02);
    std::printf("map: %.1f ms, its first frame %.1f ms\n", open - at, Cpu() - open);
    Play(0.5);
    Get<ui::WindowsController>().CloseAllWindows();
    Play(0.5);
  }
}

TEST_F(Eyes, WaveEndsAboard) {
  Board();
  EXPECT_EQ(Where(), PositionType::EnemyAnchor);
  // More than eleven hours pass in one step while the player is aboard, and the pieces around him
  // must stay.
  engine::clock::Set(engine::clock::Utc() + 40'000 * engine::clock::kTicksPerSecond);
  Play(1);
  EXPECT_GT(Get<map::RemoteDoveBuilder>().GetInstances().size(), 0u);
  Get<map::ExitFromRemoteDoveManager>().ReturnFromDove();
  Play(2);
  std::printf("enter %d\n", bool(Get<map::MapPanelManager>().GetEnter()));
  // Leaving the dove does not leave the enemy's anchor, and a new start must find the player there
  // too.
  Enter("Game");
  Play(1);
  EXPECT_EQ(Where(), PositionType::EnemyAnchor);
}

}  // namespace eyes_test
