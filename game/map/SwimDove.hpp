// The window before a visit to a strangers' dove: who lives there, and what may be found.
#pragma once

#include "game/map/MultiBots.hpp"
#include "game/map/SwimWindows.hpp"

namespace game::map {

struct SwimDoveValue : MapWindowValue {
  MultiBot Bot;
};

class SwimDoveView : public SwimIslandView {
 public:
  void SetDescription(const std::string& text) { _doveDescription->SetText(text); }

 private:
  engine::Ref<engine::Label> _doveDescription;
  FIELDS_AFTER(SwimIslandView, SwimDoveView, _doveDescription)
};

class SwimDoveManager : public MapWindowBaseManager<SwimDoveView, SwimDoveValue> {
 public:
  void Open(SwimDoveValue value) override;

 private:
  void OnSail() override { _statisticsAdd.Fire("weapons.offer.start", 1); }
  std::string StatisticOf(const SwimDoveValue&) const override { return "window.enemyDove"; }
  std::vector<const items::Item*> GetLoot(int doveLevel) const;
  /// The loot in a random order, which stays the same for each stranger as long as the scene lasts.
  const std::vector<const items::Item*>& Preview(const MultiBot& bot, int doveLevel);
  std::string WhyBlocked(bool isSilent) const;

  const MapPointToString& _pointToString = engine::Bound();
  const RemoteRaftsData& _remoteRaftsData = engine::Bound();
  const MultiBotGenerator& _multiBotGenerator = engine::Bound();
  const items::Items& _items = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  progression::ExpirienceManager& _experience = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  std::map<std::pair<int, std::string>, std::vector<const items::Item*>> _previews;
};

}  // namespace game::map
