#include "engine/scene/Bind.hpp"

namespace engine {

void Settle(Container& container, Component& made, const Object* parent) {
  Object* top = &made.Owner();
  while (top->Parent() && top->Parent() != parent) top = top->Parent();
  if (!parent && !container.Outer()) top->KeepBetweenScenes();
  Inject(container, *top);
  top->Wake();
}

void RefuseTemplate(const std::string& name, const std::type_info& component) {
  throw BindingError("the template \"" + name + "\" has no " + ReadableName(component));
}

}  // namespace engine
