#pragma once

#include "engine/graphics/Effects.hpp"

namespace game::construction {

/// Wood chips that fly where a construction is hit or breaks.
class WoodChop : public engine::Component {
 public:
  void Show(const glm::vec3& position);
  /// Shows or hides the constructions of a stranger's dove. Nothing calls this at present.
  void ShowConstructions(bool show);

 private:
  engine::Ref<engine::Particles> Chops, Chops2;
  FIELDS(WoodChop, Chops, Chops2)
};

}  // namespace game::construction
