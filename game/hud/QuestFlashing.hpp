// Makes the button or the marker flash that the present step of a quest leads to.
#pragma once

#include "game/hud/HudControls.hpp"
#include "game/hud/UIHudMarkerView.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/StopTrainingManager.hpp"
#include "game/core/Index.hpp"

namespace game::hud {

class QuestFlashing {
 public:
  QuestFlashing();

  /// Only the crafting button is looked at again, unless `all` is set.
  void Start(bool all);
  void StartStopTraining() { _stopTraining.Start(_currentQuest); }
  /// The recipe that crafting opens at, or "".
  const std::string& SelectorItem() const { return _selectorItem; }

  void SetPlayerOnIsland(bool onIsland) { _isPlayerOnIsland = onIsland; }
  void SetIsland(const core::Index& index) { _currentIslandIndex = index; }

 private:
  void OnQuestStep(const std::string& quest, int step);
  void OnQuestDone();
  const quests::QuestType* CurrentStep() const;
  void Stop();
  void MarkerSelect(const std::string& marker, bool show);

  engine::Ref<UIHudControlsPanel> _view = engine::Bound();
  UIHudMarkerView& _markers = engine::Bound();
  quests::QuestsDatabase& _quests = engine::Bound();
  quests::StopTrainingManager& _stopTraining = engine::Bound();

  const quests::Quest* _currentQuest = nullptr;
  int _currentQuestStep = -1;
  std::string _selectorItem, _markerName;
  bool _isPlayerOnIsland = false;
  core::Index _currentIslandIndex;
};

}  // namespace game::hud
