// A mother who calls her young when she is badly hurt. Each time some of the eggs on her back have hatched.
#pragma once

#include "engine/scene/Routine.hpp"
#include "game/enemies/EnemySpawingManagerForIsland.hpp"
#include "game/enemies/Roles.hpp"

namespace game::enemies {

class Brood : public engine::Component {
 public:
  void Inject(EnemySpawingManagerForIsland& island, EnemyFabric& enemies);

 private:
  void OnFrame() override;
  engine::Routine Hatch(engine::Ref<engine::Object> eggs);

  std::vector<engine::Ref<engine::Object>> _eggs;  // one lot for each call
  std::string _young;                              // their kind; their level is hers
  int _count = 2;                                  // from one lot
  FIELDS(Brood, _eggs, _young, _count)

  EnemySpawingManagerForIsland* _island = nullptr;
  EnemyFabric* _enemies = nullptr;
  size_t _calls = 0;
};

}  // namespace game::enemies
