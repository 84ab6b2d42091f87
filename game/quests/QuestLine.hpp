// Lines of quests that follow one another: that of the lessons, and one of journeys. Nothing in the game
// uses them at present.
#pragma once

#include "engine/scene/Tween.hpp"
#include "game/core/DataService.hpp"
#include "game/core/QuestNames.hpp"
#include "game/quests/QuestSignals.hpp"

namespace game::quests {

/// How far the player is in the older lessons. They have no quests any more, so the number stays 0.
class TutorialManager {
 public:
  static constexpr const char* EndTutorialQuestName = "Quest13"_quest;

  int CurrentTutorial() const;
  std::string CurrentTutorialName() const;
  int GetTutorialNumber(const std::string& uid) const;  // -1 for a quest of no lesson
  bool IsTutorialIIsland() const { return false; }

 private:
  std::vector<std::string> _tutorialQuests;
  int _currentQuest = 0;
};

class RegionQuestLineManager {
 public:
  static constexpr const char* AWAIT_INDEX = "RegionQuest.Await.Index";  // -1 while no quest waits

  /// Begins this quest of the line a little later, if it is its turn and the lessons are far enough.
  void Start(int index);
  int GetTutorialNumber(const std::string& uid) const;

 private:
  const TutorialManager& _tutorial = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  QuestAwake& _questAwake = engine::Bound();
  const std::vector<std::string> _quests{"Quest_Swim_3"_quest, "Quest_Swim_4"_quest, "Quest_Swim_5"_quest,
                                         "Quest_Swim_6"_quest, "Quest_Swim_7"_quest};
  int _currentQuest = 0;
  engine::RunningTween _delayCall;
};

}  // namespace game::quests
