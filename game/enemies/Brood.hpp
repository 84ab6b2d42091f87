// The eggs on the back of a mother spider. When she has lost enough health, she calls, and some eggs hatch.
#pragma once

#include "engine/scene/Routine.hpp"
#include "game/enemies/EnemyInterfaces.hpp"
#include "game/enemies/EnemySpawingManagerForIsland.hpp"

namespace game::enemies {

class Brood : public engine::Component {
 public:
  void Inject(EnemySpawingManagerForIsland& island, EnemyFabric& enemies);

 private:
  void OnFrame() override;
  engine::Routine Hatch(engine::Ref<engine::Object> eggs);

  std::vector<engine::Ref<engine::Object>> _eggs;  // one object for each batch, which hatches as a whole
  std::string _young;                              // uid of the young; their level is the mother's
  int _count = 2;                                  // how many hatch from one batch
  FIELDS(Brood, _eggs, _young, _count)

  EnemySpawingManagerForIsland* _island = nullptr;
  EnemyFabric* _enemies = nullptr;
  size_t _calls = 0;
};

}  // namespace game::enemies
