#include "game/player/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/player/GameStarter.hpp"
#include "game/player/Movement.hpp"

namespace game::player {

void InstallPlayer(engine::Container& run) { run.Bind<PlayerManager>().AtStart(); }

void InstallPlayerOfScene(engine::Container& scene) {
  engine::BindFound<Movement>(scene);
  scene.BindInstance(engine::Asset<StatusesSettings>("StatusesSettings"));
  scene.BindInstance(engine::Asset<HealthRegenerationSettings>("HealthRegenerationSettings"));
  scene.Bind<PlayerStatus>();
  scene.Bind<ScoreItemsForGameOver>();
  scene.BindOnly<CharacteristicsManager, ICharacteristicManager>();
  scene.Bind<EffectsManager>();
  scene.Bind<GameStarter>().AtStart().InitializeFirst();
}

}  // namespace game::player
