// Asks whether the player wants a new life, and clears away the old one.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/core/Loading.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PopupViews.hpp"

namespace game::construction {
class NewBuildProxyBuilder;
}

namespace game::windows {

class NewGameManager : public ui::AbstractWindowManager, public ui::IPopUp {
 public:
  NewGameManager(ui::YesNoPopup& view, core::OnBack& onBack, ui::LocalizationManager& localization,
                 player::PlayerManager& players, items::ContainersFactory& containers,
                 analytics::AnalyticsPoldra& analytics, core::IDataService& data,
                 save::GameDataSaver& gameData, construction::NewBuildProxyBuilder& builder,
                 player::ICharacteristicManager& characteristics, player::EffectsManager& effects,
                 core::StatisticsManager& statistics, startup::GameSettings& settings,
                 core::Loading& loading);

  void Listen() override;

 private:
  void OnYes();
  void ClearSandbox();
  void ClearGame();
  void EndLife();

  engine::Ref<ui::YesNoPopup> _popup;
  core::OnBack& _onBack;
  ui::LocalizationManager& _localization;
  player::PlayerManager& _players;
  items::ContainersFactory& _containers;
  analytics::AnalyticsPoldra& _analytics;
  core::IDataService& _data;
  save::GameDataSaver& _gameData;
  construction::NewBuildProxyBuilder& _builder;
  player::ICharacteristicManager& _characteristics;
  player::EffectsManager& _effects;
  core::StatisticsManager& _statistics;
  startup::GameSettings& _settings;
  core::Loading& _loading;
};

}  // namespace game::windows
