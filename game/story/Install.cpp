#include "game/story/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/story/StorySignals.hpp"

namespace game::story {

void InstallStoryOfScene(engine::Container& scene) {
  scene.Bind<GoHomeDove>();
  scene.Bind<DiaryManager>();
}

}  // namespace game::story
