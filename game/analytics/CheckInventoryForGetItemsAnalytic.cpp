#include "game/analytics/CheckInventoryForGetItemsAnalytic.hpp"

#include <algorithm>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/items/ItemsAnalyticManager.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/stations/StationManager.hpp"

namespace game::analytics {

std::vector<items::CellRef> CheckInventoryForGetItemsAnalytic::GetAllPlayerCells() {
  std::vector<std::shared_ptr<items::IStorage>> storages = {
      _playerBackpacksManager.GetLargeBackpack()->Storage, _containersFactory.Belt(),
      _containersFactory.Equipment()};
  for (const stations::StationInstance* chest :
       _stationManager.FindInstancesByKind(stations::StationKind::ChestExtendable))
    storages.push_back(chest->StorageInput);
  std::vector<items::CellRef> cells;
  for (const auto& storage : storages) std::ranges::move(storage->CopyCells(), std::back_inserter(cells));
  return cells;
}

void CheckInventoryForGetItemsAnalytic::CloseInventory(const std::string& placement) {
  const std::vector<items::CellRef> before = std::exchange(_cellWhenOpenInventory, {}),
                                    now = GetAllPlayerCells();
  std::map<std::string, int> gains;
  for (const items::CellRef& cell : now)
    if (cell->Thing()) gains[cell->Thing()->GetUid()] += cell->Quantity();
  for (const items::CellRef& cell : before)
    if (cell->Thing()) gains[cell->Thing()->GetUid()] -= cell->Quantity();
  // There may be more cells now, such as those of a new chest. Skips as many at the end.
  for (size_t index = 0; index < std::min(before.size(), now.size()); ++index) {
    if (!now[index]->Thing()) continue;
    const std::string uid = now[index]->Thing()->GetUid();
    const int gain = std::exchange(gains[uid], 0);
    if (gain <= 0) continue;
    _analytics.GetItem(placement, uid, gain);
    _itemsAnalytic.AddGet(uid, gain, placement);
  }
}

}  // namespace game::analytics
