// Windows that show what waits at the end of a journey and how long it takes. One button sails, one hurries.
#pragma once

#include "game/items/ResultSlot.hpp"
#include "game/map/EnergyDistributor.hpp"
#include "game/map/IslandsSystem.hpp"
#include "game/map/MapPointToString.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/ResOnIslandData.hpp"

namespace game::map {

struct MapWindowValue {
  int Energy = 0;                        // price of a hurry
  int AccelerationTime = 0, GoTime = 0;  // seconds in a hurry, and without one
  std::function<void(bool isSpeedUp)> OnSwim;
};

struct SwimIslandValue : MapWindowValue {
  core::Index Island;
};

class MapWindowBaseView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const ui::Action& onGo, const ui::Action& onAcceleration);
  void SetJourney(const MapWindowValue& journey);

 protected:
  engine::Ref<engine::Label> _energyText, _timeToGo, _timeToAcc;
  engine::Ref<ui::UISimpleButton> _goButton, _accelerationButton;
  engine::Ref<engine::Object> _goTimer;  // hidden together with `_goButton`; may be missing
  FIELDS(MapWindowBaseView, _energyText, _timeToGo, _timeToAcc, _goButton, _accelerationButton, _goTimer)
};

class SwimIslandView : public MapWindowBaseView {
 public:
  void SetIsland(const std::string& name, const std::string& picture);
  void SetTrophies(const std::vector<const items::Item*>& trophies);
  void SetEnemies(const std::vector<std::string>& icons);
  /// Why nobody can sail there now; "" when one can.
  void SetBlocked(const std::string& reason);

 private:
  engine::Ref<engine::Label> _islandName, _reason;
  engine::Ref<engine::Image> _islandImage;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _trophies;
  std::vector<engine::Ref<engine::Image>> _enemies;
  engine::Ref<engine::Object> _openBottom;

 protected:
  FIELDS_AFTER(MapWindowBaseView, SwimIslandView, _islandName, _reason, _islandImage, _trophies, _enemies,
               _openBottom)
};

template <class View, class Value>
class MapWindowBaseManager : public ui::AbstractWindowManager<View>,
                             public ui::IPopUp,
                             public ui::IOpen<Value> {
 public:
  void Open(Value value) override {
    _journey = value;
    this->_view->SetJourney(value);
    _statisticsInc.Fire(StatisticOf(value) + ".open");
  }
  void Listen() override {
    this->_view->Listen(
        this->OnBack(), [this] { Sail(false); }, [this] { Sail(true); });
  }
  /// Hides without an animation, because the journey begins.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }
  void Hide(ui::Action onComplete) override {
    _statisticsInc.Fire(StatisticOf(_journey) + ".close");
    ui::WindowLogic::Hide(std::move(onComplete));
  }

 protected:
  virtual void OnSailPressed() {}  // called also when the energy for a hurry is missing
  virtual void OnSail() {}
  /// The name under which openings and closings of the window are counted.
  virtual std::string StatisticOf(const Value& journey) const = 0;

 private:
  void Sail(bool isSpeedUp) {
    OnSailPressed();
    if (isSpeedUp && !_energyDistributor.SpendEnergy(_journey.Energy)) return;
    OnSail();
    this->Close();
    if (_journey.OnSwim) _journey.OnSwim(isSpeedUp);
  }

  EnergyDistributor& _energyDistributor = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  Value _journey;
};

class SwimHomeDoveManager : public MapWindowBaseManager<MapWindowBaseView, MapWindowValue> {
  std::string StatisticOf(const MapWindowValue&) const override { return "window.swimHome"; }
};

class SwimIslandManager : public MapWindowBaseManager<SwimIslandView, SwimIslandValue> {
 public:
  void Open(SwimIslandValue value) override;

 private:
  void OnSailPressed() override;
  std::string StatisticOf(const SwimIslandValue& journey) const override {
    return "window.islandWindow." + journey.Island.GetUid();
  }
  std::vector<std::string> GetEnemyIcons() const;
  std::string WhyBlocked() const;

  const world::Islands& _islands = engine::Bound();
  const world::ResOnIslandData& _resources = engine::Bound();
  const world::EnemiesOnIslands& _enemiesOnIslands = engine::Bound();
  enemies::EnemyModels& _enemyModels = engine::Bound();
  const items::Items& _items = engine::Bound();
  const IslandsSystem& _islandsSystem = engine::Bound();
  MapPointToString& _pointToString = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  quests::EventQuestStarter& _quests = engine::Bound();
  progression::ExpirienceManager& _experience = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::Index _island;
};

}  // namespace game::map
