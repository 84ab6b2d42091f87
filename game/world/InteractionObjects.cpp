#include "game/world/InteractionObjects.hpp"

#include <algorithm>
#include <sstream>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Items.hpp"

namespace game::world {

const InteractionObject* InteractionObjectsModel::Get(const std::string& uid) const {
  const auto found = std::ranges::find(_objects, uid, &InteractionObject::Uid);
  if (found != _objects.end()) return &*found;
  engine::LogError("Interactable Object " + uid + " not found!");
  return nullptr;
}

std::vector<core::Ingredient> InteractionObjectsModel::ItemsOf(const std::string& list) {
  const auto& items = engine::Asset<items::Items>("Items");
  std::vector<core::Ingredient> read;
  std::istringstream parts(list);
  for (std::string part; std::getline(parts, part, ',');) {
    const size_t slash = part.find('/');
    const std::string uid = part.substr(0, slash);
    const int count = slash == part.npos ? 1 : engine::ToNumber<int>(part.substr(slash + 1)).value_or(0);
    const bool isTwice =
        std::ranges::count(read, uid, [](const core::Ingredient& each) { return each.Thing.Uid; }) > 0;
    if (isTwice || !items.Contains(uid) || count < 1) {
      engine::LogError("the table of interactions has a list that can't be read: " + list);
      return {};
    }
    read.push_back({{uid}, &items.Get(uid), count});
  }
  return read;
}

std::vector<core::Ingredient> InteractionObjectsModel::WantedBy(const EventsByRules& step) {
  const bool isTaken = step.Rule == InteractionRules::Take;
  if (step.Have.empty()) return isTaken ? ItemsOf(step.Event) : std::vector<core::Ingredient>();
  return isTaken || !step.Event.empty() ? ItemsOf(step.Have) : std::vector<core::Ingredient>();
}

}  // namespace game::world
