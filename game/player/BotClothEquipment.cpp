#include "game/player/BotClothEquipment.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(BotClothEquipment)

const Cloth* ClothData::GetCloth(const std::string& uid) const {
  const auto cloth = std::ranges::find(_clothData, uid, &Cloth::Uid);
  if (cloth != _clothData.end()) return &*cloth;
  engine::LogError("nobody knows how " + uid + " is worn");
  return nullptr;
}

std::vector<Cloth> ClothData::GetClothByType(items::ThingClass type) const {
  std::vector<Cloth> found;
  std::ranges::copy_if(_clothData, std::back_inserter(found),
                       [=](const Cloth& cloth) { return cloth.Type == type; });
  return found;
}

const Cloth* ClothData::GetDefault(items::ThingClass type) const {
  const auto cloth = std::ranges::find_if(_clothData, [&](const Cloth& cloth) {
    return cloth.Type == type && std::ranges::count(_defaultSet, cloth.Uid) > 0;
  });
  return cloth != _clothData.end() ? &*cloth : nullptr;
}

void BotClothEquipment::Show(std::string_view name, bool isShown) {
  const auto show = [&](const auto& self, const engine::Object& object) -> void {
    for (engine::Object* const child : object.Children()) {
      if (child->Name() == name) child->SetActive(isShown);
      self(self, *child);
    }
  };
  show(show, Owner());
}

void BotClothEquipment::Equip(const std::vector<std::string>& items) {
  _currentCloth = items;
  for (const auto& [part, name] : EnumeratorsOf(TypeBodyParts())) Show(name, true);
  for (const Cloth& cloth : _clothData->GetAll()) Show(cloth.Uid, false);
  std::vector<items::ThingClass> kinds;
  for (const std::string& uid : items) {
    const Cloth* const cloth = uid.empty() ? nullptr : _clothData->GetCloth(uid);
    if (!cloth) continue;
    Put(*cloth);
    kinds.push_back(cloth->Type);
  }
  for (const std::string& uid : _clothData->GetDefaultSet()) {
    const Cloth* const cloth = _clothData->GetCloth(uid);
    if (cloth && std::ranges::count(kinds, cloth->Type) == 0) Put(*cloth);
  }
}

void BotClothEquipment::Put(const Cloth& cloth) {
  for (const TypeBodyParts part : cloth.DisableBodyParts) Show(engine::NameOf(part), false);
  for (const Cloth& other : _clothData->GetAll())
    if (other.Type == cloth.Type) Show(other.Uid, false);
  Show(cloth.Uid, true);
}

}  // namespace game::player
