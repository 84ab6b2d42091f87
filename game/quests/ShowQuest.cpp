#include "game/quests/ShowQuest.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/InventoryTabs.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/Panels.hpp"
#include "game/windows/CraftOpenValue.hpp"

namespace game::quests {
namespace {

using Condition = QuestsNewManager::Condition;

constexpr std::string_view kCollect = "item.collect.";

bool IsMissing(const Condition& condition) { return condition.Count < condition.Max; }

}  // namespace

bool ShowQuest::IsButtonShowForQuest(const QuestsNewManager::QuestJson& quest) const {
  const auto next = std::ranges::find_if(quest.Conditions, IsMissing);
  if (next == quest.Conditions.end()) return false;
  if (engine::Contains(next->Key, "island.")) return true;
  if (!IsAtHome()) return false;
  if (quest.IsStory && IslandOf(quest.Uid) > 0) return true;
  for (const char* const part : {"craft.item.", "Cook.", "Take.", ".take.", "item.use.", "skill.buy."})
    if (engine::Contains(next->Key, part)) return true;
  return next->Key.starts_with(kCollect) && _stations.GetRecipeWithResult(PartOf(next->Key, -1));
}

void ShowQuest::OnShow(const QuestsNewManager::QuestJson& quest) {
  for (const Condition& condition : quest.Conditions)
    if (IsMissing(condition) && Follow(condition.Key)) return;
  const int island = IslandOf(quest.Uid);
  if (island > 0) ShowIsland(island);
}

int ShowQuest::IslandOf(const std::string& quest) const {
  const Quest* const row = _quests.Get(quest);
  const QuestType* const island = row ? row->FindType(QuestType::Kind::Island) : nullptr;
  return island ? island->GetIntParameter() : -1;
}

bool ShowQuest::Follow(const std::string& key) {
  const std::string first = PartOf(key, 0), second = PartOf(key, 1), third = PartOf(key, 2);
  if (third.empty()) return false;
  const auto* const made = key.starts_with(kCollect) ? _stations.GetRecipeWithResult(third) : nullptr;
  if (second == "Cook" || second == "Take") {
    Make(first, third);
  } else if (made) {
    Make(made->Station, third);
  } else if (first == "craft" && second == "item") {
    _onBack.Fire();
    OpenCrafting(third);
  } else if (first == "island" || second == "island") {
    const auto island = engine::ToNumber<int>(third.substr(third.find('_') + 1));
    if (!island) return false;
    ShowIsland(*island);
  } else if (first == "item" && second == "use") {
    SelectItem(third);
  } else if (first == "skill" && second == "buy") {
    _windows.Window<progression::SkillsWindowManager>().Fire();
  } else {
    return false;
  }
  return true;
}

void ShowQuest::Make(const std::string& station, const std::string& item) {
  if (!IsAtHome() || !_items.Contains(item)) return;
  if (_dove.IsBuild(station))
    _stationManager.Open(station, item);
  else
    OpenCrafting(station);
}

void ShowQuest::Make(const std::string& item) {
  const auto* const recipe = _stations.GetRecipeWithResult(item);
  if (!recipe || _items.GetRecipe(item)) return OpenCrafting(item);
  Make(recipe->Station, item);
}

void ShowQuest::OpenCrafting(const std::string& recipe) {
  _windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire({.Recipe = recipe});
}

void ShowQuest::ShowIsland(int island) {
  if (!_dove.IsBuild("Radar")) return OpenCrafting("Radar");
  _onBack.Fire();
  QuestsNewManager::ShowIslandNow = island;
  if (!IsAtHome()) return _goHome.Fire();  // asks whether to leave, and then opens the map
  _openMap.Fire(bundles::StartLoadingCondition::GoOnIsland);
}

void ShowQuest::SelectItem(const std::string& item) {
  const auto backpack = _backpacks.GetLargeBackpack()->Storage;
  const auto* const all = dynamic_cast<const items::SuperStorage*>(backpack.get());
  for (const auto& storage :
       all ? all->Containers() : std::vector<std::shared_ptr<items::IStorage>>{backpack})
    for (int cell = 0; cell < storage->Length(); ++cell) {
      if (!storage->Cells()[cell]->Contains(item)) continue;
      _windows.Window<windows::BackpackManager, std::string>().Fire("InventoryInfoNEW");
      _tabs.Show(*storage);
      return _selection.Select(cell, *storage);
    }
  const std::string chest = _stationManager.FindInChests(item).second;
  chest.empty() ? Make(item) : _stationManager.OpenUid(chest);
}

bool ShowQuest::IsButtonShowForAchi(const PoldraAchievement& achievement) const {
  using enum PoldraAchievementTypes;
  const auto type = achievement.Type;
  return IsAtHome() && type != Collect && type != Use && type != Travel;
}

void ShowQuest::OnShowAchievement(const PoldraAchievement& achievement) {
  if (IsButtonShowForAchi(achievement)) Make(achievement.Task);
}

}  // namespace game::quests
