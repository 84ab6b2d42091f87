// Where the player makes things: by hand, and in a workshop.
#pragma once

#include "game/construction/ReplaceSignals.hpp"
#include "game/quests/QuestStationsHelper.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/StopTrainingManager.hpp"
#include "game/stations/CraftRecipesStudiedManager.hpp"
#include "game/stations/RecipesUpgradableManager.hpp"
#include "game/stations/StationClose.hpp"
#include "game/windows/RootViews.hpp"

namespace game::windows {

class CraftingStudiedManager : public ui::AbstractWindowManager,
                               public ui::IRootWindow,
                               public ui::IOpen<CraftOpenValue> {
 public:
  CraftingStudiedManager(UICraftingView& view, engine::All<ICrafting> panels,
                         stations::CraftRecipesStudiedManager& recipes, hud::IStatusBar& healthManager,
                         core::OnBack& onBack, construction::ResetReplace& resetReplace,
                         core::StatisticsHappened& statisticsHappened);

  void Open(CraftOpenValue value) override { _openUid = std::move(value); }
  void Listen() override;
  void Unlisten() override;

 private:
  void OnClose();

  engine::Ref<UICraftingView> _crafting;
  stations::CraftRecipesStudiedManager& _recipes;
  ICrafting& _info;
  hud::IStatusBar& _healthManager;
  core::OnBack& _onBack;
  construction::ResetReplace& _resetReplace;
  core::StatisticsHappened& _statisticsHappened;
  CraftOpenValue _openUid;
};

/// What a step of a quest wants to have made in a workshop, or "".
std::string AskedRecipe(const quests::Quest& quest, int step);

struct CraftUpgradableData {
  std::string StationUid;  // the panel beside the recipes
  std::string Recept;      // to be chosen
};

class CraftUpgradableManager : public ui::AbstractWindowManager,
                               public ui::IRootWindow,
                               public ui::IOpen<CraftUpgradableData> {
 public:
  using Data = CraftUpgradableData;

  CraftUpgradableManager(UICraftUpgradableView& view, engine::All<ICrafting> panels,
                         stations::RecipesUpgradableManager& recipes, hud::IStatusBar& healthManager,
                         stations::StationClose& stationClose, quests::QuestStationsHelper& questStations,
                         quests::QuestsDatabase* quests, quests::StopTrainingManager& stopTraining,
                         quests::QuestStepStart& questStepStart, core::OnBack& onBack);

  void Open(Data data) override;
  void Listen() override;
  void Unlisten() override;

 private:
  void OnQuestStart(const std::string& quest, int step);
  void OnClose();

  engine::Ref<UICraftUpgradableView> _crafting;
  engine::All<ICrafting> _panels;
  stations::RecipesUpgradableManager& _recipes;
  hud::IStatusBar& _healthManager;
  stations::StationClose& _stationClose;
  quests::QuestStationsHelper& _questStations;
  quests::QuestsDatabase* _quests;
  quests::StopTrainingManager& _stopTraining;
  core::OnBack& _onBack;
  ICrafting* _info = nullptr;
  std::string _recept, _flashingRecept;  // the second one is what a quest asks for
};

}  // namespace game::windows
