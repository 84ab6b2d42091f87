// Dresses a figure: the player's own as well as strangers. A piece of clothing may have a part on each limb;
// all objects of its name below the figure belong to it.
#pragma once

#include <algorithm>

#include "engine/base/Color.hpp"
#include "engine/scene/Object.hpp"
#include "game/items/Items.hpp"

namespace game::player {

enum class TypeBodyParts { Arms, Legs, Body, Head, Foots, Hands };
NAMES(TypeBodyParts, Arms, Legs, Body, Head, Foots, Hands)

struct Cloth {
  std::string Uid;  // of the item, and the name of its objects on the figure
  items::ThingClass Type = items::ThingClass::Hat;
  std::vector<TypeBodyParts> DisableBodyParts;  // hidden while this is worn
  std::optional<engine::Color> Sleeve;          // the colour of its sleeves in first person; none is white
  FIELDS(Cloth, Uid, Type, DisableBodyParts, Sleeve)
};

class ClothData {
 public:
  /// None for an unknown uid, which the log tells.
  const Cloth* GetCloth(const std::string& uid) const;
  const std::vector<Cloth>& GetAll() const { return _clothData; }
  bool Contains(const std::string& uid) const { return std::ranges::count(_clothData, uid, &Cloth::Uid) > 0; }
  std::vector<Cloth> GetClothByType(items::ThingClass type) const;
  const std::vector<std::string>& GetDefaultSet() const { return _defaultSet; }
  const Cloth* GetDefault(items::ThingClass type) const;

 private:
  std::vector<Cloth> _clothData;
  std::vector<std::string> _defaultSet;  // default clothes, for each kind that isn't worn
  FIELDS(ClothData, _clothData, _defaultSet)
};

class BotClothEquipment : public engine::Component {
 public:
  void Inject(const ClothData& clothData) { _clothData = &clothData; }

  /// Of two items of the same kind the later one is worn.
  void Equip(const std::vector<std::string>& items);
  const std::vector<std::string>& GetCurrentCloth() const { return _currentCloth; }

 private:
  void Put(const Cloth& cloth);
  void Show(std::string_view name, bool isShown);

  const ClothData* _clothData = nullptr;
  std::vector<std::string> _currentCloth;
};

}  // namespace game::player
