#include "game/story/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/story/Journal.hpp"
#include "game/story/StorySignals.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::story {

void InstallStoryOfScene(engine::Container& scene) {
  scene.Bind<GoHomeDove>();
  scene.Bind<BunkerStart>();
  scene.Bind<DiaryManager>();
  ui::BindManager<UltraModernJournalManager>(scene);
}

}  // namespace game::story
