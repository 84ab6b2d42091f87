// The first window after a death: what killed the player, how long the life lasted, and the two ways back.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/BlackWaterBuy.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/RespawnWindowManager.hpp"
#include "game/quests/GameOverInteractableGroup.hpp"
#include "game/ui/Localization.hpp"

namespace game::player {

class StatisticsWindowView : public ui::AbstractWindowPrefab {
 public:
  void Refresh(const std::string& heading, const std::string& gameTime);
  void SetBlackWater(int amount) { _blackWaterRemainingText->SetText(std::to_string(amount)); }
  /// The buttons wait until the hints are over.
  void ShowHints(const std::vector<std::string>& hints, const ui::Action& onDone);
  void Listen(const ui::Action& onFree, const ui::Action& onPaid);
  void HideWindow(ui::Action onHidden);

 private:
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::Label> _heading, _gameTime, _blackWaterRemainingText;
  engine::Ref<quests::GameOverInteractableGroup> _interactable;
  engine::Ref<ui::UISimpleButton> _freeButton, _paidButton;
  FIELDS(StatisticsWindowView, _animator, _heading, _gameTime, _blackWaterRemainingText, _interactable,
         _freeButton, _paidButton)
};

class StatisticsWindowManager : public ui::AbstractWindowManager<StatisticsWindowView> {
 public:
  StatisticsWindowManager();

  void Show() override;
  void Listen() override;

  /// "1d 0h 5min"; days and hours only when there are any.
  std::string GetDHMFromSeconsds(std::int64_t seconds);
  std::string GetDHMSFromSeconsds(std::int64_t seconds);  // like `GetDHMFromSeconsds`, with the seconds

 private:
  std::string Part(std::int64_t number, const char* unit);
  std::string Heading(std::string death);
  void ShowHints();
  void OnFree();
  void OnPaid();

  ui::LocalizationManager& _localization = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  PlayerManager& _players = engine::Bound();
  RespawnWindowManager& _respawn = engine::Bound();
  BlackWaterManager& _blackWater = engine::Bound();
  ui::OpenSignal<BlackWaterBuyManager> _openBuy;
  core::IDataService& _data = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
};

}  // namespace game::player
