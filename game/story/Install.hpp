#pragma once

namespace engine {
class Container;
}

namespace game::story {

void InstallStoryOfScene(engine::Container& scene);

}  // namespace game::story
