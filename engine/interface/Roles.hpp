// What a component means to a canvas. A canvas is walked several times a frame, too often for casts.
#pragma once

#include "engine/interface/Controls.hpp"

namespace engine {

enum class Role : unsigned char { None, Rect, Canvas, Layout, LayoutItem, Group, Mask, Graphic };
Role RoleOf(const Component& component);

/// The enabled components of one object by their roles.
struct Roles {
  explicit Roles(const Object& object);

  engine::Rect* rect = nullptr;
  engine::Canvas* canvas = nullptr;
  engine::Layout* layout = nullptr;
  engine::LayoutItem* item = nullptr;
  engine::Group* group = nullptr;
  engine::Mask* mask = nullptr;
  engine::Graphic* graphic = nullptr;
};

}  // namespace engine
