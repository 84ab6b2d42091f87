#pragma once

namespace engine {
class Container;
}

namespace game::quests {

void InstallQuestsOfScene(engine::Container& scene);

}  // namespace game::quests
