#include "game/construction/ReplaceSignals.hpp"

namespace game::construction {

ReplaceSignals::ReplaceSignals() {
  Init.Listen(this, &ReplaceSignals::Begin);
  Craft.Listen(this, &ReplaceSignals::Begin);
  Reset.Listen(this, &ReplaceSignals::End);
}

void ReplaceSignals::End() {
  IsReplace = false;
  _statistics.Fire("building.reset", 1);
}

}  // namespace game::construction
