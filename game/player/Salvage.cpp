#include "game/player/Salvage.hpp"

#include "engine/base/Log.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemsForAdd.hpp"

namespace game::player {

void Salvage::ReturnPartsOf(const std::string& construction) {
  if (core::SaveSwitches::SandboxEnabled) return;
  const items::Recipe* const recipe = _items.GetRecipeWithResultItem(construction);
  if (!recipe)
    return engine::LogError("Не найден рецепт для " + construction + ". Возврат ресурсов невозможен");
  items::AddItemData back{.Placement = "destroy_building", .IfNotEnoughPlaceThenSendToMail = true};
  for (const core::Ingredient& part : recipe->Ingredients) {
    if (part.Thing.Uid == "Dublon") return;  // what was paid with coins gives nothing back
    if (!part.Thing.Uid.empty()) back.Items.Items.push_back({part.Thing.Uid, (part.Amount + 1) / 2});
  }
  back.Items = AlreadyCounted(back.Items);
  _addItem.Fire(back);
}

}  // namespace game::player
