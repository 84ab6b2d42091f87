// Sells the next step of a skill for dublons or films. The very first step is free.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/SkillsUpSaver.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/store/Products.hpp"
#include "game/store/VideoWatchSaver.hpp"
#include "game/ui/Localization.hpp"

namespace game::progression {

class ExpirienceManager;

class SkillPurchase {
 public:
  /// What keeps the player from the next step.
  enum class Obstacle { None, Highest, Skill, Level };

  Obstacle GetObstacle(const SkillValue& skill) const;
  /// True when nothing keeps the player from the next step, and there is enough to pay for it.
  bool IsReady(const SkillValue& skill) const;
  bool IsMoneyEnough(const SkillValue& skill) const;  // true after the last step
  bool IsBuyFree(const SkillValue& skill) const;
  int GetFilms(const SkillValue& skill) const;  // that pay for the next step; 0 when none do
  int GetWatched(const SkillValue& skill) const;

  /// Buys the next step. Where the player's level is too low, offers the missing level instead.
  void Buy(const SkillValue& skill);
  void Watch(const SkillValue& skill, const ui::Action& onWatched);

 private:
  void OfferLevel(int level);
  void OnSuccessfulBuy(const SkillValue& skill);
  std::string GetKey(const SkillValue& skill) const;

  SkillsUpSaver& _learned = engine::Bound();
  const ExpirienceManager& _experience = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  store::VideoWatchSaver& _watched = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::OnBack& _onBack = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
};

}  // namespace game::progression
