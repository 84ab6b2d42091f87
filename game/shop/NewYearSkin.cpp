#include "game/shop/NewYearSkin.hpp"

#include "engine/scene/Describe.hpp"

namespace game::shop {

COMPONENT(NewYearConstructionChanger)

PurchasedNewYearItems PurchasedNewYearItems::Load(const core::IDataService& dataService) {
  auto bought = dataService.GetObject(kKey, PurchasedNewYearItems());
  bought.Items.resize(3);
  return bought;
}

void NewYearConstructionChanger::OnCreated() {
  if (_ordinary) _ordinary->SetActive(!*NewYearSkinInitializer::NewYearSkin);
  if (_festive) _festive->SetActive(*NewYearSkinInitializer::NewYearSkin);
}

}  // namespace game::shop
