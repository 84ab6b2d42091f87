#include "engine/scene/Apart.hpp"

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

COMPONENT(Apart)

Object* Apart::WorldOf(const Object& object) {
  if (Worlds().empty()) return nullptr;  // as nearly always
  const Object* top = &object;
  while (top->Parent()) top = top->Parent();
  const auto world = std::ranges::find(Worlds(), top);
  return world == Worlds().end() ? nullptr : *world;
}

void Apart::OnEnabled() { Worlds().push_back(&Owner()); }
void Apart::OnDisabled() { std::erase(Worlds(), &Owner()); }

Apart::Visit::Visit(Object* world) : _before(std::exchange(_here, world)) { clock::UseUnscaledTime(world); }
Apart::Visit::~Visit() {
  _here = _before;
  clock::UseUnscaledTime(_before);
}

}  // namespace engine
