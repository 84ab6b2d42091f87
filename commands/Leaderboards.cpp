// Lets scripts ask the leaderboards without their window.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/leaderboards/LeadersBoardManager.hpp"
#include "game/leaderboards/RatingDoveManager.hpp"

namespace leaderboards_scripts {

using namespace game::leaderboards;

LeadersBoardManager& Manager() { return engine::Scenes::Services().Get<LeadersBoardManager>(); }

std::string TellTable(const char* name, const TopTableRows& rows, const std::optional<TopTableValue>& my,
                      TopTableIOResult result) {
  if (result != TopTableIOResult::Ok) return std::string(name) + ": no answer\n";
  std::string text = name;
  text += my ? ": own place " + std::to_string(my->Place) + " with " + std::to_string(my->Score) + "\n"
             : ": no own place\n";
  for (const TopTableValue& row : rows)
    text += "  " + std::to_string(row.Place) + " " + row.Name + " " + std::to_string(row.Score) + "\n";
  return text;
}

/// Asks for the table of all players, and for that of the present or last tournament if there is one. That
/// also makes the player known to the server, and refreshes the tournaments.
engine::Routine AskBoards(std::string& told) {
  told.clear();
  int missing = 2;
  const auto tell = [&](const char* name) {
    return
        [&, name](const TopTableRows& rows, const std::optional<TopTableValue>& my, TopTableIOResult result) {
          told += TellTable(name, rows, my, result);
          --missing;
        };
  };
  Manager().Init(
      [&](TopTableIOResult result) {
        if (result != TopTableIOResult::Ok) {
          told = "no answer\n";
          missing = 0;
          return;
        }
        const auto& tournaments = engine::Scenes::Services().Get<TournamentsManager>();
        const bool isNow = tournaments.IsTournamentNow();
        const int shown = isNow ? tournaments.CurrentTournament() : tournaments.LastEndedTournament();
        told +=
            isNow ? tournaments.GetTournamentName() + " ends in " + tournaments.GetEndTimeCurrentTournament()
                  : "the next tournament begins in " + tournaments.GetStartTimeNewTournament();
        told += "\n";
        Manager().GetGlobal(tell("all"));
        if (shown)
          Manager().GetTournament(shown, tell("tournament"));
        else
          --missing;
      },
      true);
  while (missing > 0) co_await engine::NextFrame{};
}

std::string boards = "nobody has asked yet";
const engine::script::Command kAsk("boards", [] { return AskBoards(boards); });
const engine::script::Report kBoards("boards", [] { return boards; });

const engine::script::Report kWorth("worth", [] {
  return std::to_string(engine::Scenes::Services().Get<RatingDoveManager>().GetRatingForBuildings()) + "\n";
});

const engine::script::Command kScore("score NUMBER", [](int score) { Manager().SendScore(score, nullptr); });

}  // namespace leaderboards_scripts
