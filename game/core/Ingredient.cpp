#include "game/core/Ingredient.hpp"

namespace game::core {

void ReadValue(engine::JsonReader& reader, Ingredient& ingredient) {
  if (reader.IsText()) ingredient.Amount = 1;
  reader.Fields(ingredient);
  if (ingredient.Amount < 0 || ingredient.Durability < 0)
    reader.Complain("an item and how many, such as \"Log:2\"");
}

}  // namespace game::core
