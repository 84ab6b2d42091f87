#include "game/player/CarriedTools.hpp"

namespace game::player {
namespace {

template <class Thing>
items::Cell* FindIn(const items::StackContainer& pockets, const Thing& thing) {
  const int index = pockets.GetFirstIndex(thing);
  return index < 0 ? nullptr : pockets.Storage->Cells()[index].get();
}

}  // namespace

template <class Thing>
items::Cell* CarriedTools::FindAnywhere(const Thing& thing) const {
  items::Cell* const atHand = FindIn(_belt, thing);
  return atHand ? atHand : FindIn(*_backpacks.GetLargeBackpack(), thing);
}

items::Cell* CarriedTools::Find(items::ThingUse use) const { return FindAnywhere(use); }
items::Cell* CarriedTools::Find(const std::string& uid) const { return FindAnywhere(uid); }
items::Cell* CarriedTools::FindInBelt(const std::string& uid) const { return FindIn(_belt, uid); }

void CarriedTools::ReduceDurability(items::Cell* tool, int strokes) {
  if (!tool) return;
  tool->UseItem(strokes);
  if (!tool->LastBrokenItem().empty()) {
    _alertsShow.Fire("Broken." + tool->LastBrokenItem());
    _belt.Storage->Fire();
    _backpacks.GetLargeBackpack()->Storage->Fire();
  }
  if (!tool->Thing() || tool->Thing()->Durability < 1) _arms.Disable();
}

}  // namespace game::player
