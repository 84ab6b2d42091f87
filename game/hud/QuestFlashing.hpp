// Makes the button or the marker flash that the present step of a quest leads to.
#pragma once

#include "game/core/Index.hpp"
#include "game/hud/CommonHudButtons.hpp"
#include "game/hud/HudMarkers.hpp"
#include "game/hud/MapButton.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/StopTrainingManager.hpp"

namespace game::hud {

class QuestFlashing {
 public:
  QuestFlashing();

  /// Begins the flashing for the present step. Without `all` only the crafting button may flash, and only in
  /// the quest "Quest14".
  void Start(bool all);

 private:
  void OnQuestStep(const std::string& quest, int step);
  void OnQuestDone(const std::string& quest);
  void OnIsland(bool /*isAshore*/, core::Index index) { _currentIslandIndex = index; }
  const quests::QuestType* CurrentStep() const;
  void Stop();
  void MarkerSelect(const std::string& marker, bool show);

  PlayerSituation& _situation = engine::Bound();
  MapButton& _map = engine::Bound();
  CraftingButton& _crafting = engine::Bound();
  engine::Ref<UIHudMarkerView> _markers = engine::Bound();
  quests::QuestsDatabase& _quests = engine::Bound();
  const quests::StopTrainingManager& _stopTraining = engine::Bound();

  const quests::Quest* _currentQuest = nullptr;
  int _currentQuestStep = -1;
  std::string _markerName;
  core::Index _currentIslandIndex;
};

}  // namespace game::hud
