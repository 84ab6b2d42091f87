// Mistakes in the table of quests are logged, and the other quests go on.
#include <gmock/gmock.h>

#include <regex>

#include "game/quests/QuestsDatabase.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using testing::HasSubstr;
using testing::UnorderedElementsAre;

struct QuestsTable : Authoring {
  const game::quests::QuestsDatabase& Read(const std::string& rows) const {
    Write("tables/quests.tsv", rows);
    return engine::Asset<game::quests::QuestsDatabase>("QuestsDatabase");
  }

  const std::string table = *engine::files::Read(engine::files::Authored("tables/quests.tsv"));
};

TEST_F(QuestsTable, HasNoSlip) {
  engine::Asset<game::quests::QuestsDatabase>("QuestsDatabase");
  EXPECT_THAT(log, testing::IsEmpty());
}

TEST_F(QuestsTable, HasEveryQuestThatOtherTablesWaitFor) {
  const auto& quests = engine::Asset<game::quests::QuestsDatabase>("QuestsDatabase");
  const std::regex waiting("(?:quest\\.end|start\\.quest)\\.([\\w.]+)");
  for (const std::string& file : engine::files::AuthoredIn("tables")) {
    const std::string rows = *engine::files::Read(engine::files::Authored("tables/" + file));
    for (std::sregex_iterator found(rows.begin(), rows.end(), waiting), end; found != end; ++found)
      EXPECT_TRUE(quests.Get((*found)[1])) << file << ": " << found->str();
  }
}

TEST_F(QuestsTable, NamesWhatNobodyWouldEverCount) {
  const auto& quests = Read(table +
                            "Whole\t\t\t\t\t\tlevel.up3|Campfire.Take.FishFried|quest.end.Typo\n"
                            "Typo\t\t\t\t\t\tlevle.up3\t\tquest.end.Lost|item.add.Trumpet\n"
                            "Hunt\t\t\t\tIsland:99\t\tkill.Gaot|kill.Shark|enter.island.98\n");
  EXPECT_TRUE(quests.Get("Typo") && quests.Get("Hunt"));
  EXPECT_THAT(log, UnorderedElementsAre(HasSubstr("Typo waits for levle.up3, which nobody counts"),
                                        HasSubstr("quest.end.Lost"), HasSubstr("Trumpet"),
                                        HasSubstr("Hunt waits for island 99"), HasSubstr("island 98"),
                                        HasSubstr("Hunt waits for kill.Gaot")));
}

TEST_F(QuestsTable, NamesWhatOnlyTheCodeStillKnows) {
  Read(std::regex_replace(table, std::regex("RemoteDoveRun"), "DoveRun"));
  EXPECT_THAT(log, testing::Contains("quests.tsv: there is no quest RemoteDoveRun, which the code names"));
}

}  // namespace
