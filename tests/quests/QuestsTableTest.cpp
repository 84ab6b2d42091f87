// What the table of quests gets wrong is named, and the other quests go on.
#include <gmock/gmock.h>

#include "game/quests/QuestsDatabase.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using testing::HasSubstr;
using testing::UnorderedElementsAre;

struct QuestsTable : Authoring {};

TEST_F(QuestsTable, NamesWhatNobodyWouldEverCount) {
  Write("settings/QuestsDatabase.json", R"({"_quests": [
    {"Uid": "Whole", "Conditions": ["level.up3", "Campfire.Take.FishFried", "quest.end.Typo"]},
    {"Uid": "Typo", "Conditions": ["levle.up3"], "EventStart": ["quest.end.Lost", "item.add.Trumpet"]}]})");
  EXPECT_EQ(engine::Asset<game::quests::QuestsDatabase>("QuestsDatabase").GetAll().size(), 2u);
  EXPECT_THAT(log, UnorderedElementsAre(HasSubstr("Typo waits for levle.up3, which nobody counts"),
                                        HasSubstr("quest.end.Lost"), HasSubstr("Trumpet")));
}

}  // namespace
