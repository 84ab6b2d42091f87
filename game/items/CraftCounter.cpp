#include "game/items/CraftCounter.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"

namespace game::items {
namespace {

constexpr const char* kSaveKey = "see.recipes.for.counter";
constexpr const char* kIslandTab = "Decorative";  // the only tab that is counted ashore

}  // namespace

COMPONENT(CraftCounter)

void CraftCounter::Refresh(int count) {
  _mark->Owner().SetActive(count > 0);
  _counter->SetText(std::to_string(count));
}

void CraftCounter::OnEnabled() {
  if (_manager) _manager->AddCounter(*this);
}

void CraftCounter::OnDisabled() {
  if (_manager) _manager->RemoveCounter(*this);
}

CraftCounterManager::CraftCounterManager() : _position(core::kPlayerPosition.Read()) {
  const std::vector<std::string> seen = _dataService.GetObject(kSaveKey, SaveValue()).Data;
  _seen.insert(seen.begin(), seen.end());
  engine::Bound<core::ItemsRefresh>().Listen(this, &CraftCounterManager::OnItemsRefresh);
  engine::Bound<core::TabSwitchNow>().Listen(this, &CraftCounterManager::OnTabSwitch);
}

void CraftCounterManager::AddCounter(CraftCounter& counter) {
  _craftCounters.emplace_back(counter);
  OnItemsRefresh();
}

void CraftCounterManager::RemoveCounter(CraftCounter& counter) {
  std::erase(_craftCounters, engine::Ref<CraftCounter>(counter));
}

void CraftCounterManager::OnItemsRefresh() {
  const bool isOnIsland = core::IsOnIsland(_position->Value());
  const auto counters = _craftCounters;
  for (const auto& counter : counters) {
    int count = 0;
    for (const std::string& tab : counter->GetTabs())
      if (!isOnIsland || tab == kIslandTab) count += CountCraftInTab(tab);
    counter->Refresh(count);
  }
}

int CraftCounterManager::CountCraftInTab(const std::string& tab) const {
  const auto backpack = _backpacks.GetLargeBackpack();
  const auto recipes = _items.GetRecipesByTab(tab);
  return static_cast<int>(std::count_if(recipes.begin(), recipes.end(), [&](const Recipe* recipe) {
    return !_seen.count(recipe->Uid) && CanCraft(*recipe, *backpack);
  }));
}

bool CraftCounterManager::CanCraft(const Recipe& recipe, const StackContainer& backpack) const {
  if (!core::Lessons::TutorialDone) return core::Lessons::IsFreeInLesson(recipe.Result.Thing.Uid);
  const save::PlayerJson* const player = _players.GetPlayerJson();
  return player && player->Level + 1 >= recipe.Level && backpack.IsEnoughResourcesForRecipe(recipe) &&
         (recipe.Requirement.empty() || _builder.IsItemAlreadyBuild(recipe.Requirement));
}

void CraftCounterManager::OnTabSwitch(const std::string& tab, bool) {
  const auto recipes = _items.GetRecipesByTab(tab);
  if (recipes.empty()) return engine::LogError("Не найдены данные закладки " + tab);
  const auto backpack = _backpacks.GetLargeBackpack();
  for (const Recipe* recipe : recipes)
    if (CanCraft(*recipe, *backpack)) _seen.insert(recipe->Uid);
  _dataService.SetObject(kSaveKey, SaveValue{{_seen.begin(), _seen.end()}});
  _dataService.Save(false);
  OnItemsRefresh();
}

}  // namespace game::items
