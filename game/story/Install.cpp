#include "game/story/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/story/DiaryManager.hpp"

namespace game::story {

void InstallStoryOfScene(engine::Container& scene) { scene.Bind<DiaryManager>(); }

}  // namespace game::story
