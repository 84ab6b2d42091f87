// Sea chests and the like. A new item of a type comes only after a wait, while no other of this type floats.
// Taking such an item starts something instead of filling the inventory.
#pragma once

#include "engine/base/Clock.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/SharedValues.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::player {

/// What happens when a special thing of one kind is taken.
struct ISpecialItemExe {
  virtual ~ISpecialItemExe() = default;
  virtual std::string Uid() const = 0;
  virtual items::TypeGeneratedItems Type() const = 0;
  virtual bool IsActive() const = 0;  // another special item may come
  virtual void Open() = 0;
  /// `onClose` gets the kind of an item that the player gives back to the sea.
  virtual void ListenCancelOpen(std::function<void(const std::string&)> onClose) = 0;
};

/// Remembers when the wait for the next thing of each type began, also after the game was closed.
class SpecialItemsDelayDirector {
 public:
  SpecialItemsDelayDirector();

  bool IsDelayCreated(items::TypeGeneratedItems type) const { return Find(type) != _list.end(); }
  bool IsDelayNow(items::TypeGeneratedItems type) const;
  void Generate(items::TypeGeneratedItems type);
  void Remove(items::TypeGeneratedItems type);

 private:
  struct SaveValue {
    items::TypeGeneratedItems Type = items::TypeGeneratedItems::Special;
    engine::clock::Ticks SpawnTime = 0;  // when the wait began
    FIELDS(SaveValue, Type, SpawnTime)
  };
  std::vector<SaveValue>::const_iterator Find(items::TypeGeneratedItems type) const;
  engine::clock::Ticks GetDelay(items::TypeGeneratedItems type) const;
  void Save();

  core::IDataService& _dataService = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  std::vector<SaveValue> _list;
};

class SpecialItemsManager : public engine::ITickable {
 public:
  SpecialItemsManager();

  void Tick() override;

 private:
  void OnPause(bool isPaused) { _isPause = isPaused; }
  void OnBeforeGameSave();
  void OpenBox(std::string uid);
  void CheckAliveItems(items::TypeGeneratedItems type);
  bool IsAfloat(items::TypeGeneratedItems type) const;
  bool IsDelayNow(items::TypeGeneratedItems type);
  void CreateRandomItem(items::TypeGeneratedItems type);
  void BringOwed();
  void GiveBack(const std::string& uid);
  void CreateItemUnderPlayer(const std::string& uid);

  core::SpawnSpecialPickable& _spawnSpecialPickable = engine::Bound();
  FloatingItemsManager& _floatingItemsManager = engine::Bound();
  engine::All<ISpecialItemExe> _exe = engine::Bound();
  MovementController& _movement = engine::Bound();
  items::ItemGenerator& _itemGenerator = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  SpecialItemsDelayDirector& _delayDirector = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  PlayerManager& _players = engine::Bound();
  std::vector<std::string> _owed;  // kinds given back to the sea, which come by until they are caught
  bool _isBack = false;
  double _lastTime = 0;  // when the sea was last checked, in real seconds
  bool _isPause = false;
};

}  // namespace game::player
