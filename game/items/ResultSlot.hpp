// An item and how many of it: what a recipe takes and gives, what a shop sells, what a box holds.
#pragma once

#include "game/items/DescriptionSources.hpp"
#include "game/items/HintStatus.hpp"

namespace game::items {

class UIUpgradableResultSlot : public engine::Component {
 public:
  /// `current` is how many of the needed items the player has. -1 shows only `count`.
  void Set(const Item& item, int count, bool withGrayBackground, int current);
  void Set(const std::string& icon, int quantity);
  void Set(const std::string& text);
  void IconsSet(const std::string& icon, const std::string& background);
  const Item* GetItem() const { return _item; }
  void Dummy();  // keeps its place, but is invisible

 protected:
  engine::Ref<engine::Image> _image, _background, _back;
  engine::Ref<engine::Label> _count;
  FIELDS(UIUpgradableResultSlot, _image, _background, _back, _count)

 private:
  void Describe();

  const Item* _item = nullptr;
};

}  // namespace game::items
