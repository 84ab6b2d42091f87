// Turns what the player does into experience, and enough of it into levels. Both live in the player's record,
// where levels are counted from 0; players see them from 1.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/hud/StatusBar.hpp"
#include "game/player/LevelUpManager.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::progression {

class ExpirienceManager : public engine::IInitializable {
 public:
  ExpirienceManager();

  engine::Signal<> Changed;

  void Initialize() override;

  int PlayerLevel() const;  // as players see it
  /// Whether the player has all levels, so that experience is worth nothing any more.
  bool IsAtLastLevel() const { return _expData.IsLast(Player().Level); }
  /// Gives the player a level that was paid for.
  void SetPlayerLevel(int value);
  /// Adds experience that was paid for, and gives all levels that it is enough for.
  void AddPaidExperience(int quantity);
  int CurrentExpirience() const;
  void SetCurrentExpirience(int value);  // also gives the next level, if that is enough
  float ExpirienceForLevel() const { return static_cast<float>(_expData.ForLevel(Player().Level)); }
  /// The experience that is missing for a level, as players see it.
  int NeedExpForGetLevel(int level) const;
  int GetExpForQuests() const { return _expData.ExpForType(core::ExpType::Quest, Player().Level); }

 private:
  void AddExperience(core::ExpType type);
  void AddQuantityExperience(int quantity);
  void UpLevel();
  void ShowLevel();
  void ShowProgress();
  save::PlayerJson& Player() const { return *_players.GetPlayerJson(); }

  engine::Ref<hud::UIHudStatusBar> _view = engine::Bound();
  const ExpData& _expData = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  analytics::AnalyticsPoldra& _progress = engine::Bound();
  analytics::SocialAnalytics& _social = engine::Bound();
  player::LevelUpManager& _levelUp = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
};

}  // namespace game::progression
