// Which pages of the diary wait, who finds them, and what is stored of that.
#include <gmock/gmock.h>

#include "game/core/SaveSwitches.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/quests/NewHudQuestManager.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/world/DropContainerManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace diary_test {

using namespace game;
using story::DiaryManager;

// Runs the diary on three pages of its own and checks when each is unlocked, given, stored and
// read. Happen fires a start key, after which a page is either given at once or waits for a
// container, which UseRecordOf or an opened Crate stands for. The listeners write page, notice and
// journal keys into told in the order they come, each followed by a space, and Stored gives the
// raw saved state. Tests clear told before the step they look at.
struct Diary : GameFixture {
  Diary() {
    // Written before Enter, so that the game loads these pages. One key unlocks both Calm, which
    // has no container, and Storm, which has one. Far has a key and a container of its own and
    // names an island.
    Write("settings/DiaryData.json", R"({"_res": [
      {"Uid": "Calm", "StartKey": "calm", "Theme": "Letters"},
      {"Uid": "Storm", "StartKey": "calm", "DropContainers": ["DiaryCrate"], "Theme": "Letters"},
      {"Uid": "Far", "StartKey": "far", "IslandId": "1.8", "DropContainers": ["DiarySafe"]}
    ]})");
    Enter("Game");
    Play(0.1);
    Get<core::StatisticsHappened>().Listen(this, &Diary::OnStatistics);
    Get<core::AlertsShow>().Listen(this, &Diary::OnNotice);
  }
  // Both listeners were registered with this object's address and have to go before its memory
  // does.
  ~Diary() override { engine::AnySignal::Forget(static_cast<Diary*>(this), sizeof(Diary)); }
  void OnStatistics(std::string key, int) {
    // Many other keys are fired during play. Without the filter the exact comparisons of told
    // would fail.
    if (key.starts_with("record.get.") || key.starts_with("journal.tab.")) told += key + " ";
  }
  void OnNotice(const std::string& notice) {
    if (notice == "NewDiaryRecord") told += notice + " ";
  }
  static void Happen(const std::string& key) { Get<core::StatisticsAdd>().Fire(key, 1); }
  static std::string Stored() { return Get<core::IDataService>().GetString("diary.records.state"); }
  static engine::Object& Crate(const std::string& uid) {
    engine::Object& crate = engine::Object::Make(uid);
    auto& box = crate.Add<world::DropContainerComponent>();
    // Set before the container is created, because it ties the crate to the pages that name it in
    // DropContainers.
    box.Uid = uid;
    Get<world::DropContainerManager>().CreateContainer(box, true);
    return crate;
  }

  std::string told;
};

TEST_F(Diary, AMomentUnlocksItsPagesOnceAndEachLiesInThingsOfItsKind) {
  const items::CellRef held = Get<items::ContainersFactory>().Belt()->Cells()[1];
  held->Put(Get<items::Items>().Get("BigAxe"), 1);
  held->Selected = true;
  Happen("calm");
  Happen("calm");
  EXPECT_EQ(told, "record.get.Calm NewDiaryRecord ");
  EXPECT_TRUE(held->Thing());  // only a page that was read leaves the hand, not a tool
  // Records are stored as JSON strings inside a JSON list, hence the escaped quotes, in the order
  // of the settings. Calm was given and has state 2, Storm is unlocked but waits in its crate with
  // 1, and Far still has 0.
  EXPECT_EQ(Stored(), R"({"List":["{\"Uid\":\"Calm\",\"State\":2,\"IsRead\":false}",)"
                      R"("{\"Uid\":\"Storm\",\"State\":1,\"IsRead\":false}",)"
                      R"("{\"Uid\":\"Far\",\"State\":0,\"IsRead\":false}"]})");
  Enter("Game");
  told.clear();
  // Neither gives anything: Calm was already handed out, and Far isn't unlocked, so its safe is
  // opened in vain.
  for (const char* const thing : {"MessageBottle", "DiarySafe"}) Get<DiaryManager>().UseRecordOf(thing);
  EXPECT_EQ(told, "");
  // Used twice to show that the page comes out once. It also shows that state 1 was read back
  // after the new Enter.
  for (int crates = 0; crates < 2; ++crates) Get<DiaryManager>().UseRecordOf("DiaryCrate");
  EXPECT_EQ(told, "record.get.Storm ");
}

TEST_F(Diary, ACrateGivesItsPageOnItsOwnIslandAloneAndMayGoWithIt) {
  engine::Object &crate = Crate("DiaryCrate"), &safe = Crate("DiarySafe");
  // Both keys are needed, or one of the containers would have no page waiting. What Calm told is
  // cleared away afterwards.
  Happen("calm");
  Happen("far");
  told.clear();
  EXPECT_TRUE(crate.IsActive());
  for (engine::Object* const each : {&crate, &safe}) {
    Get<world::DropContainerManager>().Open(*each->Find<world::DropContainerComponent>());
    Play(3);
  }
  EXPECT_THAT(told, testing::StartsWith("record.get.Storm "));
  EXPECT_THAT(told, testing::HasSubstr("record.get.Far"));  // at home the island of a page is ignored
  EXPECT_FALSE(crate.IsActive());
  EXPECT_TRUE(safe.IsActive());
}

TEST_F(Diary, NothingFoundInTheSandboxIsAPageOfIt) {
  // Leaves Storm waiting for just this crate, so outside the sandbox the same call would hand it
  // out and change the stored text.
  Happen("calm");
  const std::string before = Stored();
  core::SaveSwitches::SandboxEnabled = true;
  Enter("Game");
  Get<DiaryManager>().UseRecordOf("DiaryCrate");
  EXPECT_EQ(Stored(), before);
}

TEST_F(Diary, TheJournalsButtonLeadsToAPageUntilItIsRead) {
  Happen("calm");  // gives one page, and hides another one
  // The first press finds Calm unread and opens the diary, which marks it as read. After a new
  // Enter the second press opens the quests instead, so the mark was stored, and Storm, unlocked
  // but not found, doesn't count as unread.
  for (const char* const tab : {"Diary", "MainQuests"}) {
    Enter("Game");
    Play(0.1);
    told.clear();
    Get<quests::NewHudQuestManager>().Press();
    Play(1);
    EXPECT_EQ(told, std::string("journal.tab.open journal.tab.") + tab + ".open ");
  }
  EXPECT_THAT(Stored(), testing::HasSubstr(R"(\"Calm\",\"State\":2,\"IsRead\":true)"));
  EXPECT_THAT(Stored(), testing::HasSubstr(R"(\"Storm\",\"State\":1,\"IsRead\":false)"));
}

}  // namespace diary_test
