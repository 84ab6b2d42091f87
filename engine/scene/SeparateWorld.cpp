#include "engine/scene/SeparateWorld.hpp"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/UnscaledTime.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {
namespace {

std::vector<Object*>& Worlds() {
  static auto& worlds = *new std::vector<Object*>;
  return worlds;
}

}  // namespace

COMPONENT(SeparateWorld)

Object* SeparateWorld::WorldOf(const Object& object) {
  if (Worlds().empty()) return nullptr;  // as nearly always
  const Object* top = &object;
  while (top->Parent()) top = top->Parent();
  const auto world = std::ranges::find(Worlds(), top);
  return world == Worlds().end() ? nullptr : *world;
}

void SeparateWorld::OnEnabled() { Worlds().push_back(&Owner()); }
void SeparateWorld::OnDisabled() { std::erase(Worlds(), &Owner()); }

SeparateWorld::Visit::Visit(Object* world) : _before(std::exchange(_here, world)) {
  clock::UseUnscaledTime(world);
}
SeparateWorld::Visit::~Visit() {
  _here = _before;
  clock::UseUnscaledTime(_before);
}

}  // namespace engine
