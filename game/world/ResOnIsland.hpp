// Plants and stones that can be gathered.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

class ResOnIslandComponentMarker : public engine::Component {
 public:
  bool Disabled = false;  // can't be gathered now
  FIELDS(ResOnIslandComponentMarker, Disabled)
};

/// Shakes what is hit, and tips it over when nothing is left of it.
class ResAnimator : public engine::Component {
 public:
  void Show() { engine::NotBuilt("falling trees"); }  // the end of it
  void Enable() { Owner().SetActive(true); }
  bool IsVisible() const { return Owner().IsActive(); }
  FIELDS(ResAnimator)
};

}  // namespace game::world
