#include "engine/interface/Roles.hpp"

#include <unordered_map>

namespace engine {

Role RoleOf(const Component& component) {
  static std::unordered_map<const ComponentType*, Role> known;
  const auto [entry, isNew] = known.try_emplace(&component.Type(), Role::None);
  if (!isNew) return entry->second;
  const auto is = [&]<class T>(T*) { return dynamic_cast<const T*>(&component) != nullptr; };
  if (is(static_cast<Rect*>(nullptr))) entry->second = Role::Rect;
  if (is(static_cast<Canvas*>(nullptr))) entry->second = Role::Canvas;
  if (is(static_cast<Layout*>(nullptr))) entry->second = Role::Layout;
  if (is(static_cast<LayoutItem*>(nullptr))) entry->second = Role::LayoutItem;
  if (is(static_cast<Group*>(nullptr))) entry->second = Role::Group;
  if (is(static_cast<Mask*>(nullptr))) entry->second = Role::Mask;
  if (is(static_cast<Graphic*>(nullptr))) entry->second = Role::Graphic;
  return entry->second;
}

Roles::Roles(const Object& object) {
  for (const auto& component : object.Components()) {
    if (!component->IsEnabled()) continue;
    switch (RoleOf(*component)) {
      case Role::None:
        break;
      case Role::Rect:
        rect = static_cast<Rect*>(component.get());
        break;
      case Role::Canvas:
        canvas = static_cast<Canvas*>(component.get());
        break;
      case Role::Layout:
        layout = static_cast<Layout*>(component.get());
        break;
      case Role::LayoutItem:
        item = static_cast<LayoutItem*>(component.get());
        break;
      case Role::Group:
        group = static_cast<Group*>(component.get());
        break;
      case Role::Mask:
        mask = static_cast<Mask*>(component.get());
        break;
      case Role::Graphic:
        graphic = static_cast<Graphic*>(component.get());
        break;
    }
  }
}

}  // namespace engine
