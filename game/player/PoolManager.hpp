// Makes the things that drift by from their templates and remembers them. Their number is stored: at the cap
// nothing comes any more until the count is renewed.
#pragma once

#include "engine/scene/Object.hpp"
#include "game/core/DataService.hpp"
#include "game/core/ItemSignals.hpp"

namespace game::player {

class PoolManager : public engine::Component {
 public:
  void Inject(engine::Container& container, core::IDataService& dataService,
              core::RenewSpawnFloatingItems& renew);

  /// A new thing of this kind, as a child of the pool; none at the cap or without a template. Things out of
  /// the player's reach aren't `forMining` and don't count.
  engine::Object* Get(const std::string& uid, bool forMining);
  /// Clears the sea and counts from 0 again.
  void Renew();

  int MaxSpawnObjects = 0;  // set by the spawner

 private:
  void OnCreated() override;
  void OnStarted() override;
  bool HasRoom();
  void CountSpawn(int count);

  engine::Container* _container = nullptr;
  core::IDataService* _dataService = nullptr;
  std::vector<engine::Ref<engine::Object>> _objects;
  int _countSpawn = 0;
  int _hintShowCount = 0;  // how often the cap was met, up to 3
  bool _isShow = false;    // the cap is met, and `_hintShowCount` has counted that

  FIELDS(PoolManager)
};

}  // namespace game::player
