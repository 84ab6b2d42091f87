// Garlands on the dove's walls and fences, once they are bought in the festive shop.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/scene/Object.hpp"
#include "game/core/DataService.hpp"

namespace game::shop {

struct PurchasedNewYearItems {
  static constexpr const char* kKey = "purchased.newyear.items";

  std::vector<bool> Items = std::vector<bool>(3);  // whether bought; 1: the garlands, 2: the hook
  FIELDS(PurchasedNewYearItems, Items)

  static PurchasedNewYearItems Load(const core::IDataService& dataService);
};

class NewYearSkinInitializer {
 public:
  static inline engine::Lasting<bool> NewYearSkin{false};

  NewYearSkinInitializer() {
    NewYearSkin = PurchasedNewYearItems::Load(engine::Bound<core::IDataService>()).Items[1];
  }
};

/// Decorates a building when it is created. Buildings that stand already change when the dove is loaded next.
class NewYearConstructionChanger : public engine::Component {
 private:
  void OnCreated() override;

  engine::Ref<engine::Object> _ordinary, _festive;  // each may be null
  FIELDS(NewYearConstructionChanger, _ordinary, _festive)
};

}  // namespace game::shop
