#include "game/items/Repair.hpp"

#include <cmath>

#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/Sprites.hpp"
#include "game/windows/BackpackManager.hpp"

namespace game::items {

COMPONENT(RepairPanelView)

void RepairPanelView::Listen(const ui::Action& onRepairForVideo, const ui::Action& onRepairForIngridients,
                             const ui::Action& onBack) {
  ListenTo(_forVideo, onRepairForVideo);
  ListenTo(_forIngridients, onRepairForIngridients);
  ListenTo(_back, onBack);
}

void RepairPanelView::Set(const std::string& icon, const std::vector<core::Ingredient>& ingredients,
                          const StackContainer& container) {
  ui::UISupport::SetSprite(_icon, icon);
  for (size_t index = 0; index < _slots.size(); ++index) {
    const core::Ingredient* const ingredient = index < ingredients.size() ? &ingredients[index] : nullptr;
    if (ingredient && ingredient->Item)
      _slots[index]->Set(*ingredient->Item, ingredient->Amount, false, container.Count(ingredient->Thing));
    else
      _slots[index]->Owner().SetActive(false);
  }
}

bool RepairManager::CanRepair(const Cell& cell) {
  return cell.Thing() && !cell.Thing()->IngredientsForRepair.empty() && cell.Durability() > 0 &&
         cell.DurabilityPercent() < 1 && !core::SaveSwitches::SandboxEnabled;
}

void RepairManager::Open(CellRef cell) {
  _cell = std::move(cell);
  _before = _container.Get<windows::BackpackManager>().Panel();
  if (_before.starts_with("DropContainer")) _before = "InventoryInfoNEW";  // a box would count as opened anew
  const stations::StationInstance* const station = _container.Get<stations::StationManager>().Current;
  _station = station ? station->Uid : "";
  _backpack.Fire("Repair");
}

void RepairManager::Back() const {
  auto& stations = _container.Get<stations::StationManager>();
  // Another workshop may have been looked at meanwhile.
  if (stations::StationInstance* const station = stations.FindInstance(_station)) stations.Current = station;
  _backpack.Fire(_before);
}

void RepairPanelManager::Listen() {
  _view->Listen([this] { RepairForVideo(); }, [this] { RepairForIngredients(); }, [this] { _repair.Back(); });
  _selection.IsLocked = true;
  const CellRef& cell = _repair.GetCell();
  if (cell && cell->Thing())
    _view->Set(cell->Thing()->Icon, GetPrice(*cell), *_playerBackpacksManager.GetLargeBackpack());
}

void RepairPanelManager::Unlisten() {
  AbstractPanelManager::Unlisten();
  _selection.IsLocked = false;
}

std::vector<core::Ingredient> RepairPanelManager::GetPrice(const Cell& cell) {
  const Item& item = *cell.Thing();
  std::vector<core::Ingredient> price = item.IngredientsForRepair;
  for (core::Ingredient& ingredient : price)
    ingredient.Amount =
        std::max(ingredient.Amount * (item.Durability - cell.Durability()) / std::max(item.Durability, 1), 1);

  using progression::SkillEffectsManager;
  const float skill =
      SkillEffectsManager::GetSkillEffectCoefFromDictionary(progression::SkillEffectType::CheapRepair);
  const auto trash = std::find_if(price.begin(), price.end(),
                                  [](const core::Ingredient& each) { return each.Thing.Is("Trash"); });
  if (trash == price.end()) return price;
  trash->Amount -= static_cast<int>(engine::Round((skill - 1) * 100));
  if (trash->Amount < 1) price.erase(trash);
  return price;
}

void RepairPanelManager::RepairForVideo() {
  const CellRef cell = _repair.GetCell();
  if (!cell || !cell->Thing()) return;
  _advertise.ShowVideo("repair", [=, this, item = cell->Thing()](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success && cell->Thing() == item) Repair(cell);
  });
}

void RepairPanelManager::RepairForIngredients() {
  const CellRef cell = _repair.GetCell();
  if (!cell || !cell->Thing()) return;
  const std::vector<core::Ingredient> price = GetPrice(*cell);
  if (price.empty()) return Repair(cell);
  const std::string placement = "Repair." + cell->Thing()->GetUid();
  _tryRemove.Fire({.Ingredients = price,
                   .OnEnough =
                       [=, this, item = cell->Thing()] {
                         if (cell->Thing() != item) return;
                         for (const core::Ingredient& each : price)
                           _removeItem.Fire(each.Thing.Uid, each.Amount, placement);
                         Repair(cell);
                       },
                   .Placement = placement});
}

void RepairPanelManager::Repair(const CellRef& cell) {
  cell->Repair();
  core::AudioPlayer::PlayInScene(core::SoundType::Repair);
  cell->OnUpdateDurability.Fire();
  if (_view->Owner().IsActive()) _repair.Back();  // a player who has left the panel isn't called back
}

}  // namespace game::items
