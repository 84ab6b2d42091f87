// Everything that can be held, crafted, built, worn, eaten or given, and how it is crafted. The records come
// from tables, are shared by everybody and last for the whole run.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "game/core/Ingredient.hpp"
#include "game/ui/ColorType.hpp"

namespace game::items {

enum class ThingClass {
  Trash,
  Food,
  Consumable,
  Tools,
  Weapon,
  Build,
  Resources,
  Hat,
  Cape,
  Pants,
  Boots,
  Water,
  LongrangedWeapon,
  Backpack,
  Unusual,
  Lootbox,
  DiaryRecord,
  Skin
};
NAMES(ThingClass, Trash, Food, Consumable, Tools, Weapon, Build, Resources, Hat, Cape, Pants, Boots, Water,
      LongrangedWeapon, Backpack, Unusual, Lootbox, DiaryRecord, Skin)

/// What the item does when it is held in the hands.
enum class ThingUse {
  None,
  Hammer,
  MetalHammer,
  Spear,
  Axe,
  Hook,
  MetalHook,
  FishingRod,
  PickAxe,
  Consume,
  NonThing,
  Weapon,
  LongrangeWeapon,
  Bow,
  Pistol
};
NAMES(ThingUse, None, Hammer, MetalHammer, Spear, Axe, Hook, MetalHook, FishingRod, PickAxe, Consume,
      NonThing, Weapon, LongrangeWeapon, Bow, Pistol)

enum class ThingGroup { Ordinary, Herb, Skin, Food, Meat, Hook, Spear, Axe };
NAMES(ThingGroup, Ordinary, Herb, Skin, Food, Meat, Hook, Spear, Axe)

enum class RecipeClass { None, Items, Stations, Build };
NAMES(RecipeClass, None, Items, Stations, Build)

struct OnConsume {
  bool Remove = true;  // the consumed item leaves its cell
  int Health = 0, Thirst = 0, Hunger = 0;
  std::string Replacement;  // what stays in place of the item
  FIELDS(OnConsume, Remove, Health, Thirst, Hunger, Replacement)
};
struct OnBuild {
  std::string Element;  // the construction that the item places
  FIELDS(OnBuild, Element)
};

struct Item {
  core::ThingType Uid;
  ThingClass Kind = ThingClass::Trash;
  ThingUse Use = ThingUse::None;
  std::string Icon, BackgroundIcon;
  bool IsDesctructable = true;  // lost with the inventory
  bool Single = false;          // the player needs only one
  int StackSize = 10;
  int Rare = 0;
  int Durability = 0;  // of a new item; 0 never wears out
  items::OnConsume OnConsume;
  items::OnBuild OnBuild;
  int Cost = 0;                                        // of one item, in the premium currency
  bool IsSpecial = false;                              // kept even when the inventory is lost
  std::vector<core::Ingredient> IngredientsForRepair;  // for a full repair
  ThingGroup Group = ThingGroup::Ordinary;
  ui::ColorType SkinColor = ui::ColorType::Blue;

  bool Stackable() const { return StackSize > 1; }
  bool Is(const core::ThingType& type) const { return Uid == type; }
  const std::string& GetUid() const { return Uid.Uid; }
  bool IsLostAtDeath() const { return IsDesctructable && !IsSpecial; }

  FIELDS(Item, Uid, Kind, Use, Icon, BackgroundIcon, IsDesctructable, Single, StackSize, Rare, Durability,
         OnConsume, OnBuild, Cost, IsSpecial, IngredientsForRepair, Group, SkinColor)
};

struct Recipe {
  std::string Uid, Icon;
  RecipeClass Kind = RecipeClass::None;
  int Level = 0;  // of the player, counted from 1
  int Rate = 50;
  core::Ingredient Result;
  std::vector<core::ThingType> Tools;  // one of these tools has to be at hand
  std::vector<core::Ingredient> Ingredients;
  bool IsVisible = true;
  int Order = 0;
  std::string Requirement;  // a construction that has to stand
  int Time = 0;             // seconds of study before the first use
  int SpeedUpTime = 0;
  int UnlockCost = 0;
  int Exp = 0, Rating = 0;
  std::string Type;  // the tab

  FIELDS(Recipe, Uid, Icon, Kind, Level, Rate, Result, Tools, Ingredients, IsVisible, Order, Requirement,
         Time, SpeedUpTime, UnlockCost, Exp, Rating, Type)
};

class Items {
 public:
  /// The item, or "Nothing" for an unknown uid. Two items of one uid are an error.
  const Item& Get(const std::string& uid, bool logError = true) const;
  /// Null for "None" and for an unknown uid, which is logged.
  const Item* Get(const core::ThingType& type) const;
  bool Contains(const std::string& uid) const { return _places.count(uid) > 0; }

  const std::vector<Item>& All() const { return List; }
  const std::vector<Recipe>& AllRecipes() const { return Recipes; }
  std::vector<Recipe>& AllRecipes() { return Recipes; }  // nothing changes recipes yet

  // The first match in the table's order, or null. Only `GetRecipe` finds hidden recipes.
  const Recipe* GetRecipe(const std::string& uid) const;
  const Recipe* GetRecipeWithResultItem(const std::string& uid) const;
  std::vector<const Recipe*> GetRecipesByTab(const std::string& tab) const;
  std::vector<std::string> GetAllTabs() const;

  /// Finds the items that recipes and repairs name. Removes and logs recipes that can never be made.
  void AfterLoad();

  /// Whether there is such an item. If not, logs that with `place` before it. "None" counts as known.
  bool Expect(const std::string& uid, const std::string& place) const;

 private:
  const Item* Single(const std::string& uid) const;
  bool Find(core::Ingredient& ingredient, const std::string& place) const;
  bool FindItems(Recipe& recipe) const;
  bool NeedsItself(const std::string& uid) const;

  std::vector<Recipe> Recipes;
  std::vector<Item> List;
  std::unordered_multimap<std::string, size_t> _places;
  FIELDS(Items, Recipes, List)
};

void ReadValue(engine::JsonReader& reader, Items& items);

}  // namespace game::items
