// Each chapter binds its own executors, in a source file of its name.
#pragma once

namespace engine {
class Container;
}

namespace game::story {

void InstallKnockingRock(engine::Container& scene);
void InstallShortRunway(engine::Container& scene);
void InstallSevenDoors(engine::Container& scene);
void InstallTallLamp(engine::Container& scene);
void InstallBarnLake(engine::Container& scene);
void InstallBigShed(engine::Container& scene);
void InstallBrokenBridge(engine::Container& scene);
void InstallLastWord(engine::Container& scene);

}  // namespace game::story
