// Palms of any age for the scene "Decorations", where no station grows them.
#include "engine/scene/Describe.hpp"
#include "game/stations/Grow.hpp"

namespace decorations {

class Grown : public engine::Component {
  void OnFrame() override { Owner().FindBelow<game::stations::Grow>()->Change(Percent); }

  float Percent = 100;
  FIELDS(Grown, Percent)
};
COMPONENT(Grown)

}  // namespace decorations
