// Where the player makes things: by hand, and in a workshop.
#pragma once

#include <optional>

#include "engine/container/Bound.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/quests/QuestStationsHelper.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/StopTrainingManager.hpp"
#include "game/stations/CraftRecipesStudiedManager.hpp"
#include "game/stations/RecipesUpgradableManager.hpp"
#include "game/stations/StationClose.hpp"
#include "game/windows/RootViews.hpp"

namespace game::windows {

class CraftingStudiedManager : public ui::AbstractWindowManager<UICraftingView>,
                               public ui::IRootWindow,
                               public ui::IOpen<CraftOpenValue> {
 public:
  CraftingStudiedManager();

  void Open(CraftOpenValue value) override { _opening = std::move(value); }
  void Listen() override;
  void Unlisten() override;

 private:
  void OnClose();

  stations::CraftRecipesStudiedManager& _recipes = engine::Bound();
  ui::ICrafting& _info = ui::PanelOf<ui::ICrafting>(engine::Bound(), "CraftStudiedInfo");
  hud::IStatusBar& _healthManager = engine::Bound();
  construction::ResetReplace& _resetReplace = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  std::optional<CraftOpenValue> _opening;  // set until the window has shown it
};

/// The item that a step of a quest wants made in a workshop, or "".
std::string AskedRecipe(const quests::Quest& quest, int step);

struct CraftUpgradableData {
  std::string StationUid;  // the panel beside the recipes
  std::string Recept;      // the item whose recipe is selected at first, or ""
};

class CraftUpgradableManager : public ui::AbstractWindowManager<UICraftUpgradableView>,
                               public ui::IRootWindow,
                               public ui::IOpen<CraftUpgradableData> {
 public:
  using Data = CraftUpgradableData;

  CraftUpgradableManager();

  void Open(Data data) override;
  void Listen() override;
  void Unlisten() override;

 private:
  void OnQuestStart(const std::string& quest, int step);
  void OnClose();

  engine::All<ui::ICrafting> _panels = engine::Bound();
  stations::RecipesUpgradableManager& _recipes = engine::Bound();
  hud::IStatusBar& _healthManager = engine::Bound();
  stations::StationClose& _stationClose = engine::Bound();
  quests::QuestStationsHelper& _questStations = engine::Bound();
  quests::QuestsDatabase* _quests = engine::Bound();
  quests::StopTrainingManager& _stopTraining = engine::Bound();
  ui::ICrafting* _info = nullptr;
  std::string _recept, _flashingRecept;  // items: whose recipe is selected at first; that a quest wants
};

}  // namespace game::windows
