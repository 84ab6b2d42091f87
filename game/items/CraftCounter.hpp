// Buttons and tabs of crafting say how many recipes the player could make now and has not looked at yet.
#pragma once

#include <set>

#include "engine/container/Bound.hpp"
#include "engine/interface/Controls.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/SharedValues.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::items {

class CraftCounter;

class CraftCounterManager : public engine::Alive {
 public:
  CraftCounterManager();

  void AddCounter(CraftCounter& counter);
  void RemoveCounter(CraftCounter& counter);

 private:
  struct SaveValue {
    std::vector<std::string> Data;
    FIELDS(SaveValue, Data)
  };

  void OnItemsRefresh();
  /// Opening a tab marks all that can be made there as seen.
  void OnTabSwitch(const std::string& tab, bool);
  int CountCraftInTab(const std::string& tab) const;
  bool CanCraft(const Recipe& recipe, const StackContainer& backpack) const;

  const Items& _items = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  construction::NewBuildProxyHelper& _builder = engine::Bound();
  const std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
  PlayerBackpacksManager& _backpacks = engine::Bound();
  std::vector<engine::Ref<CraftCounter>> _craftCounters;
  std::set<std::string> _seen;
};

/// The number on a button or tab of crafting.
class CraftCounter : public engine::Component {
 public:
  void Inject(CraftCounterManager* manager) { _manager = manager; }
  void Refresh(int count);
  const std::vector<std::string>& GetTabs() const { return _tabs; }

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  std::vector<std::string> _tabs;    // whose recipes are counted
  engine::Ref<engine::Image> _mark;  // shown while the number isn't 0
  engine::Ref<engine::Label> _counter;
  engine::Ref<CraftCounterManager> _manager;

  FIELDS(CraftCounter, _tabs, _mark, _counter)
};

}  // namespace game::items
