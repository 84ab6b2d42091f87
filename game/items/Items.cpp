#include "game/items/Items.hpp"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/Bitmap.hpp"
#include "engine/scene/Asset.hpp"

namespace game::items {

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

const Item* Items::Get(const core::ThingType& type) const {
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

namespace {

/// Replaces the icon by the picture of the item's model, if there is one. Skins keep icons in their colour.
void Portray(const Item& item, std::string& icon) {
  const std::string picture = "Items/" + item.GetUid();
  if (item.Kind != ThingClass::Skin && engine::FindSprite(picture)) icon = picture;
}

}  // namespace

bool Items::Expect(const std::string& uid, const std::string& place) const {
  const bool isKnown = core::ThingType{uid}.IsNone() || Contains(uid);
  if (!isKnown) engine::LogWarning(place + ": no item is called " + uid);
  return isKnown;
}

static bool isReading = false;  // while the items themselves are read, whose names `AfterLoad` checks

void ExpectItem(engine::JsonReader& reader, const std::string& uid) {
  if (!isReading && !core::ThingType{uid}.IsNone() && !engine::Asset<Items>("Items").Contains(uid))
    reader.Complain("an item that there is");
}

void ReadValue(engine::JsonReader& reader, Items& items) {
  isReading = true;
  reader.Fields(items);
  isReading = false;
}

bool Items::Find(core::Ingredient& ingredient, const std::string& place) const {
  ingredient.Item = Contains(ingredient.Thing.Uid) ? Get(ingredient.Thing) : nullptr;
  return Expect(ingredient.Thing.Uid, place);
}

bool Items::FindItems(Recipe& recipe) const {
  const std::string row = "tables/recipes.tsv: " + recipe.Uid;
  bool isKnown = Find(recipe.Result, row);
  for (core::Ingredient& ingredient : recipe.Ingredients) isKnown &= Find(ingredient, row);
  for (const core::ThingType& tool : recipe.Tools) isKnown &= Expect(tool.Uid, row);
  isKnown &= Expect(recipe.Requirement, row);
  if (recipe.Result.Item) Portray(*recipe.Result.Item, recipe.Icon);
  return isKnown;
}

/// Whether making the item takes the item itself, at whatever step.
bool Items::NeedsItself(const std::string& uid) const {
  std::vector<std::string> parts = {uid};
  for (size_t next = 0; next < parts.size(); ++next)
    for (const Recipe& recipe : Recipes) {
      if (!recipe.Result.Thing.Is(parts[next])) continue;
      std::vector<std::string> needs = {recipe.Requirement};
      for (const core::Ingredient& ingredient : recipe.Ingredients) needs.push_back(ingredient.Thing.Uid);
      for (const std::string& need : needs) {
        if (need == uid) return true;
        if (std::find(parts.begin(), parts.end(), need) == parts.end()) parts.push_back(need);
      }
    }
  return false;
}

void Items::AfterLoad() {
  _places.clear();
  for (size_t place = 0; place < List.size(); ++place) {
    if (Contains(List[place].GetUid()))
      engine::LogWarning("settings/Items.json: two items are called " + List[place].GetUid());
    _places.emplace(List[place].GetUid(), place);
  }
  for (Item& item : List) Portray(item, item.Icon);
  std::erase_if(Recipes, [&](Recipe& recipe) { return !FindItems(recipe); });
  std::set<std::string> circling;
  for (const Recipe& recipe : Recipes)
    if (NeedsItself(recipe.Result.Thing.Uid)) circling.insert(recipe.Uid);
  for (const std::string& uid : circling)
    engine::LogWarning("tables/recipes.tsv: " + uid + ": it is needed to make it");
  std::erase_if(Recipes, [&](const Recipe& recipe) { return circling.contains(recipe.Uid); });
  for (Item& item : List) {
    Expect(item.OnConsume.Replacement, "settings/Items.json: what is left of " + item.GetUid());
    for (core::Ingredient& ingredient : item.IngredientsForRepair)
      Find(ingredient, "settings/Items.json: repair of " + item.GetUid());
  }
}

}  // namespace game::items
