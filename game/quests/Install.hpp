#pragma once

namespace engine {
class Container;
}

namespace game::quests {

void InstallQuests(engine::Container& run);
void InstallQuestsOfScene(engine::Container& scene);

}  // namespace game::quests
