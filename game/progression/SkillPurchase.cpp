#include "game/progression/SkillPurchase.hpp"

#include "game/core/SaveSwitches.hpp"
#include "game/progression/ExpBuyWindow.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/progression/SkillAnimation.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::progression {
namespace {

constexpr const char* kPlacement = "skill_buy";

}  // namespace

SkillPurchase::Obstacle SkillPurchase::GetObstacle(const SkillValue& skill) const {
  if (_learned.IsSkillLevelMax(skill)) return Obstacle::Highest;
  if (!_learned.IsPreviousSkillsDone(skill)) return Obstacle::Skill;
  return _learned.IsPlayerLevelForSkill(skill, _experience.PlayerLevel()) ? Obstacle::None : Obstacle::Level;
}

bool SkillPurchase::IsReady(const SkillValue& skill) const {
  return GetObstacle(skill) == Obstacle::None && (IsBuyFree(skill) || IsMoneyEnough(skill));
}

bool SkillPurchase::IsMoneyEnough(const SkillValue& skill) const {
  const save::PlayerJson* const player = _players.GetPlayerJson();
  const SkillLevelValue* const next = _learned.Next(skill);
  return player && player->Dublon >= (next ? next->Cost : 0);
}

bool SkillPurchase::IsBuyFree(const SkillValue& skill) const {
  return skill.Uid == SkillsUpSaver::FIRST_SKILL && _learned.GetLevelUp(skill.Uid) == 0;
}

int SkillPurchase::GetFilms(const SkillValue& skill) const {
  const SkillLevelValue* const next = _learned.Next(skill);
  return !next || shop::PlayersAsBuyers::IsBuyer || IsBuyFree(skill) ? 0 : next->CostForVideo;
}

int SkillPurchase::GetWatched(const SkillValue& skill) const { return _watched.GetWatchCount(GetKey(skill)); }

/// The key that counts the films for the next step. Each step has its own key.
std::string SkillPurchase::GetKey(const SkillValue& skill) const {
  return "Skill." + skill.Uid + "." + std::to_string(_learned.GetLevelUp(skill.Uid));
}

void SkillPurchase::Buy(const SkillValue& skill) {
  const Obstacle obstacle = GetObstacle(skill);
  if (obstacle == Obstacle::Level) return OfferLevel(_learned.Next(skill)->PlayerLevel);
  if (obstacle != Obstacle::None) return;
  if (!IsBuyFree(skill))
    return _dublonSignals.DublonSubtract.Fire({.Value = _learned.Next(skill)->Cost,
                                               .OnEnough = [this, &skill] { OnSuccessfulBuy(skill); },
                                               .Placement = kPlacement});
  _statisticsAdd.Fire("skill.buy.finish", 1);
  OnSuccessfulBuy(skill);
}

/// Offers the level for sale. In the sandbox, or if no product gives enough experience, a message only names
/// the level.
void SkillPurchase::OfferLevel(int level) {
  if (!core::SaveSwitches::SandboxEnabled && FindExperience(_products, _experience.NeedExpForGetLevel(level)))
    return _windows.Window<ExpBuyWindowManager, int>().Fire(level);
  _windows.Window<ui::SimpleAlertManager, ui::SimpleAlertValue>().Fire(
      {.Header = _localization.Get("IOSNoLevel.Header"),
       .Text = _localization.GetText("IOSNoLevel.Txt", level),
       .OnClose = [this] { _onBack.Fire(); }});
}

/// A film counts for the step that is next when the film ends, even if another step was bought meanwhile.
void SkillPurchase::Watch(const SkillValue& skill, const ui::Action& onWatched) {
  _films.ShowVideo(kPlacement, [=, this, &skill](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success || GetFilms(skill) == 0) return;
    _watched.AddWatch(GetKey(skill));
    if (GetWatched(skill) >= GetFilms(skill)) return OnSuccessfulBuy(skill);
    ui::Do(onWatched);
  });
}

void SkillPurchase::OnSuccessfulBuy(const SkillValue& skill) {
  _statisticsHappened.Fire("skill.buy." + skill.Uid, 1);
  _statisticsAdd.Fire("skill.buy.any", 1);
  _learned.AddLevel(skill);
  _windows.Window<SkillAnimationWindowManager, const SkillValue*>().Fire(&skill);
}

}  // namespace game::progression
