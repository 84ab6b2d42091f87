// Asks whether the player wants to begin anew. Deletes the old game with its sandbox, or in the sandbox only
// that.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/Loading.hpp"
#include "game/core/Statistics.hpp"
#include "game/leaderboards/LeadersBoardManager.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/store/MarketController.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/Localization.hpp"

namespace game::construction {
class NewBuildProxyBuilder;
}
namespace game::quests {
class EventQuestStarter;
class InteractableTutorialManager;
class QuestManager;
class QuestsNewManager;
}  // namespace game::quests

namespace game::shop {
class TimeOffersManager;
}

namespace game::windows {

class NewGameManager : public ui::AbstractWindowManager<ui::YesNoPopup>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  bool TakesSandboxToo() const;
  void OnYes();
  void ClearSandbox();
  void ClearGame();
  void EndLife();

  ui::LocalizationManager& _localization = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  items::ContainersFactory& _containers = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  analytics::AnalyticsManager& _events = engine::Bound();
  core::IDataService& _data = engine::Bound();
  save::GameDataSaver& _gameData = engine::Bound();
  construction::NewBuildProxyBuilder& _builder = engine::Bound();
  quests::QuestManager& _quests = engine::Bound();
  quests::QuestsNewManager& _journal = engine::Bound();
  quests::EventQuestStarter& _eventQuests = engine::Bound();
  quests::InteractableTutorialManager& _tutorials = engine::Bound();
  player::ICharacteristicManager& _characteristics = engine::Bound();
  player::EffectsManager& _effects = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  leaderboards::LeadersBoardManager& _leaderboards = engine::Bound();
  save::SaveGameManager& _saves = engine::Bound();
  shop::MailManager& _mail = engine::Bound();
  store::MarketController& _market = engine::Bound();
  startup::GameSettings& _settings = engine::Bound();
  core::Loading& _loading = engine::Bound();
  analytics::AbTestManager& _trials = engine::Bound();
  shop::TimeOffersManager* _timeOffers = engine::Bound();
};

}  // namespace game::windows
