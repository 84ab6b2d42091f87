// Mistakes in the table of quests are logged, and the other quests go on.
#include <gmock/gmock.h>

#include "game/quests/QuestsDatabase.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using testing::HasSubstr;
using testing::UnorderedElementsAre;

struct QuestsTable : Authoring {};

TEST_F(QuestsTable, HasNoSlip) {
  engine::Asset<game::quests::QuestsDatabase>("QuestsDatabase");
  EXPECT_THAT(log, testing::IsEmpty());
}

TEST_F(QuestsTable, NamesWhatNobodyWouldEverCount) {
  Write("settings/QuestsDatabase.json", R"({"_quests": [
    {"Uid": "Whole", "Conditions": ["level.up3", "Campfire.Take.FishFried", "quest.end.Typo"]},
    {"Uid": "Typo", "Conditions": ["levle.up3"], "EventStart": ["quest.end.Lost", "item.add.Trumpet"]},
    {"Uid": "Hunt", "QuestTypes": ["Island:99"], "Conditions": ["kill.Gaot", "kill.Shark", "enter.island.98"]}]})");
  EXPECT_EQ(engine::Asset<game::quests::QuestsDatabase>("QuestsDatabase").GetAll().size(), 3u);
  EXPECT_THAT(log, UnorderedElementsAre(HasSubstr("Typo waits for levle.up3, which nobody counts"),
                                        HasSubstr("quest.end.Lost"), HasSubstr("Trumpet"),
                                        HasSubstr("Hunt waits for island 99"), HasSubstr("island 98"),
                                        HasSubstr("Hunt waits for kill.Gaot")));
}

}  // namespace
