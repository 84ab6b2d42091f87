// What decorates the dove when the year ends.
#pragma once

#include "engine/graphics/Model.hpp"
#include "engine/scene/Object.hpp"

namespace game::startup {

/// A string of lights. Its texture moves in steps, so that the lights seem to run.
class ChristmasLights : public engine::Component {
  void OnStarted() override { Run(Animate()); }
  engine::Routine Animate();

  float _timePeriod = 0.5f, _distance = 0.25f;  // seconds between steps; texture part per step
  FIELDS(ChristmasLights, _timePeriod, _distance)
};

}  // namespace game::startup
