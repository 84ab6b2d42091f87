#include "game/core/Ingredient.hpp"

#include "engine/base/Numbers.hpp"

namespace game::core {

void ReadValue(engine::Reader& reader, Ingredient& ingredient) {
  if (!reader.IsText()) {
    reader("Thing", ingredient.Thing);
    reader("Amount", ingredient.Amount);
    reader("Durability", ingredient.Durability);
    return;
  }
  std::string text;
  reader.Take(text);
  const size_t amount = text.find(':'), durability = text.find(':', amount + 1);
  const auto number = [&](size_t from, size_t to) {
    const auto read = engine::ToNumber<int>(std::string_view(text).substr(from + 1, to - from - 1));
    if (!read || *read < 0) reader.Complain("an item and how many, such as \"Log:2\"");
    return read.value_or(0);
  };
  ingredient.Thing.Uid = text.substr(0, amount);
  ingredient.Amount =
      amount == text.npos ? 1 : number(amount, durability == text.npos ? text.size() : durability);
  if (amount != text.npos && durability != text.npos) ingredient.Durability = number(durability, text.size());
}

void WriteValue(engine::Writer& writer, Ingredient& ingredient) {
  writer.Open('{');
  writer("Thing", ingredient.Thing);
  writer("Amount", ingredient.Amount);
  writer("Durability", ingredient.Durability);
  writer.Close();
}

}  // namespace game::core
