/*
 * Leads a tournament manager through days of server time, over a table of two tournaments that
 * follow each other, and checks its turns, its prizes and its recovery from impossible records.
 * Begin builds a new manager on the stored data, then At sets the time and reports the state, so a
 * restart can be put between any two moments. The last test writes an authored table instead and
 * looks at which rows were left out.
 */
#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "game/leaderboards/TournamentsManager.hpp"
#include "tests/save/SaveFixture.hpp"
#include "tests/scene/Authoring.hpp"

namespace tournaments_test {

using namespace game::leaderboards;
using engine::clock::Ticks;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr Ticks kHour = 3600 * engine::clock::kTicksPerSecond;
constexpr Ticks kMidnight = engine::clock::kUnixEpoch + 20'000 * 24 * kHour;

// StartAfter tells how long after the end of N a tournament begins: Second comes 5 hours after
// First, and First 24 hours after Second. The prizes do not stand in order of score, and the taken
// ones are known by their place in this list.
constexpr const char* kTable = R"({"_res": [
  {"Uid": 1, "ActionTime": 48, "Name": "First", "StartAfter": [{"N": 2, "Time": 24}],
   "Prizes": [{"Score": 100, "PrizeUid": "Rope", "Quantity": 1}, {"Score": 200, "PrizeUid": "Log", "Quantity": 2},
              {"Score": 50, "PrizeUid": "Nails", "Quantity": 3}]},
  {"Uid": 2, "ActionTime": 30, "Name": "Second", "StartAfter": [{"N": 1, "Time": 5}], "Prizes": []}]})";

struct Tournaments : SaveFixture {
  Tournaments() {
    // The clock is global, so the destructor has to undo this for the tests that follow.
    engine::clock::Detach(kMidnight);
    Begin();
  }
  ~Tournaments() override { engine::clock::Reset(); }

  /// Starts anew from what is stored, as a start of the game does.
  void Begin() {
    Restart();
    services->BindInstance(data);
    services->Bind<SendSignal>();
    services->Bind<TournamentsManager>();
    services->Get<SendSignal>().Listen(this, &Tournaments::OnSend);
    tournaments = &services->Get<TournamentsManager>();
    tournaments->Initialize();
  }
  /// Sets the server's time, in hours since a midnight. Returns the present tournament and the last one.
  std::string At(double hours) {
    tournaments->SetTime(kMidnight + static_cast<Ticks>(hours * kHour));
    return std::to_string(tournaments->CurrentTournament()) + " after " +
           std::to_string(tournaments->LastEndedTournament());
  }
  void OnSend(TypeSenders, std::string number) { sent += number; }

  TournamentsData data = *engine::FromText<TournamentsData>(kTable);
  TournamentsManager* tournaments = nullptr;
  std::string sent;
};

TEST_F(Tournaments, TakeTurnsForEver) {
  // An end counts from the midnight before the start, a pause from the moment the end was noticed.
  // First ends at 48, noticed at 49, so Second is due at 49 + 5 = 54 and ends at 48 + 30 = 78.
  // First is due again at 102 and ends at 96 + 48 = 144, which is 41 hours after 103.
  const struct {
    double hours;
    const char *now, *name, *end, *start;
  } times[] = {{9, "1 after 0", "First", "39:00:00", ""},   {47.9, "1 after 0", "First", "06:00", ""},
               {49, "0 after 1", "First", "", "05:00:00"},  // the end was noticed an hour late
               {54, "0 after 1", "First", "", "00:00"},     {55, "2 after 0", "Second", "23:00:00", ""},
               {78, "0 after 2", "Second", "", "24:00:00"}, {103, "1 after 0", "First", "41:00:00", ""}};
  for (const auto& time : times) {
    Begin();
    EXPECT_EQ(At(time.hours), time.now) << time.hours;
    EXPECT_EQ(tournaments->GetTournamentName(), time.name) << time.hours;
    if (tournaments->IsTournamentNow()) EXPECT_EQ(tournaments->GetEndTimeCurrentTournament(), time.end);
    EXPECT_EQ(tournaments->GetStartTimeNewTournament(), time.start) << time.hours;
  }
  // The game began anew for each row, yet a start is announced once.
  EXPECT_EQ(sent, "121");
  EXPECT_EQ(tournaments->GetHoursToEndCurrentTournament(), 42);
  engine::clock::Advance(3600);
  engine::clock::Set(0);  // the device's own clock moves no tournament
  EXPECT_EQ(tournaments->GetEndTimeCurrentTournament(), "40:00:00");
}

TEST_F(Tournaments, GiveEachPrizeOnce) {
  const auto take = [this](int score) {
    std::string taken;
    for (const TournamentPrize& prize : tournaments->GetPrizesForTake(score)) taken += prize.PrizeUid + " ";
    return taken;
  };
  EXPECT_EQ(take(1000), "");
  At(1);
  EXPECT_FALSE(tournaments->IsPrizeReadyToTake(49));
  EXPECT_TRUE(tournaments->IsPrizeReadyToTake(50));
  EXPECT_EQ(take(120), "Rope Nails ");
  EXPECT_EQ(take(120), "");
  Begin();
  EXPECT_THAT(tournaments->GetTakenPrizes(), ElementsAre(0, 2));
  // First ends at this very hour, and a prize earned but not taken can still be had. Second then
  // runs from 53; it has no prizes, and its start clears the list of those taken.
  At(48);
  EXPECT_EQ(take(200), "Log ");
  At(54);
  EXPECT_THAT(tournaments->GetTakenPrizes(), IsEmpty());
  EXPECT_EQ(take(1000), "");
}

TEST_F(Tournaments, GoOnAfterARecordThatCantBeRight) {
  const std::string late = std::to_string(kMidnight + 1'000'000 * kHour);
  // The first two records name a tournament that the table lacks, so First begins anew. The other
  // two hold a time a million hours off: the wait is cut to Second's 5 hours, over by 7, and the
  // end to First's 48 hours, over by 49.5.
  const struct {
    std::string record;
    double hours;
    const char* then;
  } cases[] = {{R"({"Planned":[{"N":7,"TimeToStart":0}]})", 2, "1 after 0"},
               {R"({"Current":7,"EndTimeCurrent":5})", 2, "1 after 0"},
               {R"({"Planned":[{"N":2,"TimeToStart":)" + late + "}]}", 7, "2 after 0"},
               {R"({"Current":1,"EndTimeCurrent":)" + late + "}", 49.5, "0 after 1"}};
  for (const auto& one : cases) {
    services->Get<game::core::IDataService>().SetString(TournamentsManager::SAVE_KEY, one.record);
    Begin();
    At(1);
    EXPECT_EQ(At(one.hours), one.then) << one.record;
  }
}

TEST_F(Authoring, ATournamentThatNobodyCanWinIsLeftOut) {
  // Row 2 lasts no time and row 3 offers a Moon, so of three rows due after 1 a single one
  // remains.
  Write("tables/tournaments.tsv",
        "Uid\tActionTime\tName\tStartAfter\tPrizes\n"
        "1\t144\tA\t1:24\t40:Rope:20\n"
        "2\t0\tB\t1:24\t40:Rope:20\n"
        "3\t144\tC\t1:24\t40:Rope:20|50:Moon:1\n");
  const auto& data = engine::Asset<TournamentsData>("TournamentsData");
  EXPECT_EQ(data.GetAfter(1).size(), 1);
  EXPECT_THAT(log, testing::Contains(testing::HasSubstr("tournaments.tsv: 2 needs")));
  EXPECT_THAT(log, testing::Contains(testing::HasSubstr("tournaments.tsv: 3")));
}

}  // namespace tournaments_test
