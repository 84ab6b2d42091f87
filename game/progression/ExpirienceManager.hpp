// Turns what the player does into experience, and enough of it into levels. Both live in the player's record,
// where levels are counted from 0; players see them from 1.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/hud/StatusBar.hpp"
#include "game/player/LevelUpManager.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::progression {

class ExpirienceManager : public engine::IInitializable {
 public:
  ExpirienceManager(hud::UIHudStatusBar& view, core::AddExpirience& addExpirience,
                    core::AddQuantityExperience& addQuantityExperience, const ExpData& expData,
                    player::PlayerManager& players, analytics::AnalyticsManager& analytics,
                    analytics::AnalyticsPoldra& progress, analytics::SocialAnalytics& social,
                    player::LevelUpManager& levelUp, core::StatisticsAdd& statisticsAdd);

  void Initialize() override;

  int PlayerLevel() const;  // as players see it
  /// A level that was paid for.
  void SetPlayerLevel(int value);
  int CurrentExpirience() const;
  float ExpirienceForLevel() const { return static_cast<float>(_expData.ForLevel(Player().Level)); }
  /// What is missing for a level as players see it.
  int NeedExpForGetLevel(int level) const;
  int GetExpForQuests() const { return _expData.ExpForType(core::ExpType::Quest, Player().Level); }

 private:
  void AddExperience(core::ExpType type);
  void AddQuantityExperience(int quantity);
  void SetCurrentExpirience(int value);
  void UpLevel();
  void ShowLevel();
  void ShowProgress();
  save::PlayerJson& Player() const { return *_players.GetPlayerJson(); }

  engine::Ref<hud::UIHudStatusBar> _view;
  const ExpData& _expData;
  player::PlayerManager& _players;
  analytics::AnalyticsManager& _analytics;
  analytics::AnalyticsPoldra& _progress;
  analytics::SocialAnalytics& _social;
  player::LevelUpManager& _levelUp;
  core::StatisticsAdd& _statisticsAdd;
};

}  // namespace game::progression
