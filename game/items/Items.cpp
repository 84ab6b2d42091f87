#include "game/items/Items.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"

namespace game::items {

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

const Item* Items::Single(const std::string& uid) const {
  const auto [first, last] = _places.equal_range(uid);
  if (first == last) return nullptr;
  if (std::next(first) != last) throw std::logic_error("two items are called " + uid);
  return &List[first->second];
}

const Item& Items::Get(const std::string& uid, bool logError) const {
  if (const Item* item = Single(uid)) return *item;
  if (logError) engine::LogError("[ItemDB] Can't find: " + uid);
  if (const Item* nothing = Single("Nothing")) return *nothing;
  throw std::logic_error("the items lack \"Nothing\"");
}

const Item* Items::Get(const ThingType& type) const {
  if (type.Is("None")) return nullptr;
  const auto [first, last] = _places.equal_range(type.Uid);
  if (first != last && std::next(first) == last) return &List[first->second];
  engine::LogError("[ItemDB] Can't find: " + type.Uid);
  return nullptr;
}

const Recipe* Items::GetRecipe(const std::string& uid) const {
  const auto recipe =
      std::find_if(Recipes.begin(), Recipes.end(), [&](const Recipe& each) { return each.Uid == uid; });
  return recipe == Recipes.end() ? nullptr : &*recipe;
}

const Recipe* Items::GetRecipeWithResultItem(const std::string& uid) const {
  const auto recipe = std::find_if(Recipes.begin(), Recipes.end(), [&](const Recipe& each) {
    return each.IsVisible && each.Result.Thing.Is(uid);
  });
  return recipe == Recipes.end() ? nullptr : &*recipe;
}

std::vector<const Recipe*> Items::GetRecipesByTab(const std::string& tab) const {
  std::vector<const Recipe*> found;
  for (const Recipe& recipe : Recipes)
    if (recipe.IsVisible && recipe.Type == tab) found.push_back(&recipe);
  return found;
}

std::vector<std::string> Items::GetAllTabs() const {
  std::vector<std::string> tabs;
  for (const Recipe& recipe : Recipes)
    if (recipe.IsVisible && recipe.Kind != RecipeClass::Items &&
        std::find(tabs.begin(), tabs.end(), recipe.Type) == tabs.end())
      tabs.push_back(recipe.Type);
  return tabs;
}

void Items::Find(Ingredient& ingredient, const std::string& place) {
  ingredient.Item = nullptr;
  if (ingredient.Thing.Uid.empty()) return;
  if (Contains(ingredient.Thing.Uid))
    ingredient.Item = Get(ingredient.Thing);
  else
    engine::LogWarning("settings/Items.json: " + place + ": no item is called " + ingredient.Thing.Uid);
}

void Items::AfterLoad() {
  _places.clear();
  for (size_t place = 0; place < List.size(); ++place) {
    if (Contains(List[place].GetUid()))
      engine::LogWarning("settings/Items.json: two items are called " + List[place].GetUid());
    _places.emplace(List[place].GetUid(), place);
  }
  for (Recipe& recipe : Recipes) {
    const std::string place = "recipe " + recipe.Uid;
    Find(recipe.Result, place);
    for (Ingredient& ingredient : recipe.Ingredients) {
      Find(ingredient, place);
      if (ingredient.Thing == recipe.Result.Thing)
        engine::LogWarning("settings/Items.json: " + place + " needs itself");
    }
  }
  for (Item& item : List)
    for (Ingredient& ingredient : item.IngredientsForRepair) Find(ingredient, "repair of " + item.GetUid());
}

}  // namespace game::items
