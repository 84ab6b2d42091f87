// What the story does of its own accord: somebody talks, calls, waits or attacks. A row of the table "plot"
// tells what has to happen first, which quest has to run and where the player has to be.
//   start.quest.BunkerDiary17|island.arrived.1_8  BunkerDiary17  8  Fight:PlaneRobber1
#pragma once

#include "game/core/EnemySignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/RoutineHost.hpp"
#include "game/core/Statistics.hpp"
#include "game/enemies/BotGenerator.hpp"

namespace game::construction {
class INewBuild;
class NewBuildProxyHelper;
}  // namespace game::construction
namespace game::items {
class PlayerBackpacksManager;
}
namespace game::map {
class PlayerPositionManager;
}
namespace game::quests {
class QuestManager;
}
namespace game::shop {
class MailManager;
}

namespace game::story {

class DiaryManager;
struct StartDialog;

enum class PlotVerb {
  Count,  // a statistic
  Talk,   // a dialog, by its event
  Page,   // of the diary
  Build,  // beside the dove
  Take,   // what was built there away again
  Bring,  // an item, unless the player has one
  Wait,   // so many seconds, while the player looks at it
  Fight,  // a stranger of the story, at the island's "BotPlace"
  Shark   // the one of a lake
};
NAMES(PlotVerb, Count, Talk, Page, Build, Take, Bring, Wait, Fight, Shark)

struct PlotDeed {
  PlotVerb Verb = PlotVerb::Count;
  std::string What;
  FIELDS(PlotDeed, Verb, What)
};

struct PlotTurn {
  std::vector<std::string> When;
  std::string Quest;  // "": whatever runs
  int Island = -1;    // 0 is home, -1 anywhere
  std::vector<PlotDeed> Do;
  FIELDS(PlotTurn, When, Quest, Island, Do)
};

struct PlotTurns {
  std::vector<PlotTurn> List;
  FIELDS(PlotTurns, List)
};

class Plot {
 public:
  Plot();

 private:
  void OnStatistics(const std::string& key, int);
  bool IsTime(const PlotTurn& turn) const;
  engine::Routine Play(PlotTurn turn);
  void Do(const PlotDeed& deed);
  void Build(const std::string& uid);
  void Take(const std::string& uid);
  void Bring(const std::string& item);
  void Fight(const std::string& stranger);
  void Wake(const std::string& shark);
  void OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isTakenAway);

  const PlotTurns& _turns = engine::Bound();
  quests::QuestManager& _quests = engine::Bound();
  map::PlayerPositionManager& _position = engine::Bound();
  core::RoutineHost& _routineHost = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const shop::MailManager& _mail = engine::Bound();
  StartDialog& _talk = engine::Bound();
  DiaryManager& _diary = engine::Bound();
  construction::INewBuild& _dove = engine::Bound();
  const construction::NewBuildProxyHelper& _size = engine::Bound();
  enemies::IBotGenerator& _strangers = engine::Bound();
  enemies::EnemyFabric& _enemies = engine::Bound();
  std::map<const enemies::IEnemyManager*, std::string> _alive;  // and what their death counts as
};

}  // namespace game::story
