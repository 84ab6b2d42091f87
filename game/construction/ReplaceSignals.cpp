#include "game/construction/ReplaceSignals.hpp"

namespace game::construction {

ReplaceSignals::ReplaceSignals(InitReplace& init, ChooseReplace& choose, ReplaceIt& replace,
                               RotateBuilding& rotate, RemoveBuilding& remove, UpgradeBuilding& upgrade,
                               HighLight& highlight, ResetReplace& reset, CraftBuilding& craft,
                               core::StatisticsHappened& statistics)
    : Init(init),
      Choose(choose),
      Replace(replace),
      Rotate(rotate),
      Remove(remove),
      Upgrade(upgrade),
      Highlight(highlight),
      Reset(reset),
      Craft(craft),
      _statistics(statistics) {
  Init.Listen(this, &ReplaceSignals::Begin);
  Craft.Listen(this, &ReplaceSignals::Begin);
  Reset.Listen(this, &ReplaceSignals::End);
}

void ReplaceSignals::End() {
  IsReplace = false;
  _statistics.Fire("building.reset", 1);
}

}  // namespace game::construction
