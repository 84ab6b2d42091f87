#include "game/story/DiaryExecutor.hpp"

#include <algorithm>
#include <ranges>
#include <set>

#include "engine/base/Log.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/QuestNames.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/save/GameDataSaver.hpp"

namespace game::story {
namespace {

constexpr const char *kStart = "start.quest.", *kEnd = "quest.end.";

void Set(std::vector<TypeDiaryExecutors>& types, const StorySwitch& step) {
  const auto known = std::ranges::find(types, step.Type);
  if (step.IsEnable && known == types.end()) types.push_back(step.Type);
  if (!step.IsEnable && known != types.end()) types.erase(known);
}

std::string ToName(TypeDiaryExecutors type) {
  const std::string_view name = engine::NameOf(type);
  return name.empty() ? std::to_string(static_cast<int>(type)) : std::string(name);
}

}  // namespace

void ReadValue(engine::JsonReader& reader, StorySwitch& step) {
  std::string text;
  reader.Take(text);
  const auto type = text.empty() ? std::nullopt : engine::FromName<TypeDiaryExecutors>(text.substr(1));
  if (!type || (text.front() != '+' && text.front() != '-')) return reader.Complain("+ or - and an executor");
  step = {*type, text.front() == '+'};
}

DiaryExecutor::DiaryExecutor() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &DiaryExecutor::OnStatistics);
  engine::Bound<DiaryExecutorSignal>().Listen(this, &DiaryExecutor::Enable);
}

bool DiaryExecutor::IsReady() {
  if (!core::Lessons::IsLoaded) return false;
  if (!_saved) Load();
  return true;
}

void DiaryExecutor::Tick() { IsReady(); }

void DiaryExecutor::Load() {
  const auto stored = _dataService.GetObject<SaveValue>(SAVE_KEY);
  const bool isWhole = stored && _dataService.GetString(SAVE_KEY + std::string(core::kUnreadable)) !=
                                     _dataService.GetString(SAVE_KEY);
  _saved = isWhole ? *stored : Guess();
  if (!isWhole) GuessLooks();
  PutOut();
  for (const TypeDiaryExecutors type : std::vector(_saved->Types)) Switch({type, true});
  for (const quests::QuestEntry& quest : std::list(_quests.Started())) Run(kStart + quest.Uid);
  Save();
}

void DiaryExecutor::Save() {
  _dataService.SetObject(SAVE_KEY, *_saved);
  _dataService.Save(false);
}

/// Whether `key` has surely happened: the quest in its name has begun or ended, or another quest has ended
/// that waited for `key`.
bool DiaryExecutor::HasHappened(const std::string& key) const {
  if (key.starts_with(kStart)) {
    const std::string quest = key.substr(std::string_view(kStart).size());
    return _quests.Has(quest) || _gameData.Contain(kEnd + quest);
  }
  if (key.starts_with(kEnd)) return _gameData.Contain(key);
  return std::ranges::any_of(_questsDatabase.GetAll(), [&](const quests::Quest& quest) {
    return _gameData.Contain(kEnd + quest.Uid) &&
           std::ranges::find(quest.Conditions, key, &quests::QuestConditionEntry::Key) !=
               quest.Conditions.end();
  });
}

DiaryExecutor::SaveValue DiaryExecutor::Guess() const {
  SaveValue life;
  const auto& rows = _switches.List;
  const auto now =
      std::find_if(rows.rbegin(), rows.rend(), [&](const auto& row) { return HasHappened(row.When); });
  for (auto row = rows.begin(); row != rows.end(); ++row) {
    const bool isRepaired =
        row->When.starts_with("repair.") && _gameData.Contain(row->When);  // repairs may come out of turn
    if (row >= now.base() && !isRepaired) continue;
    if (row->When.starts_with(kStart)) life.Begun.push_back(row->When);
    for (const StorySwitch& step : row->Switch) Set(life.Types, step);
  }
  return life;
}

void DiaryExecutor::PutOut() {
  std::set<TypeDiaryExecutors> later;  // executors that a later step switches on again
  for (const auto& row : _switches.List | std::views::reverse)
    for (const StorySwitch& step : row.Switch | std::views::reverse)
      if (step.IsEnable)
        later.insert(step.Type);
      else if (!later.contains(step.Type) && row.When.starts_with(kEnd) && HasHappened(row.When))
        Set(_saved->Types, step);
}

void DiaryExecutor::GuessLooks() {
  const bool isStolen = HasHappened("quest.end.BunkerDiary16"_quest);
  if (isStolen || HasHappened("start.quest.BunkerDiary16"_quest))
    _dataService.SetInt(kPlane, isStolen ? 2 : 1);
  if (_gameData.Contain("repair.Explosion")) _dataService.SetBool(kIsBlown, true);
}

void DiaryExecutor::StartBunkerExecutors(const std::string& key) {
  if (IsReady()) Run(key);
}

/// Switches what the table tells for `key`. A quest that runs tells of its start at every load, but only the
/// first time counts.
void DiaryExecutor::Run(const std::string& key) {
  const bool isStart = key.starts_with(kStart);
  if (isStart && std::ranges::find(_saved->Begun, key) != _saved->Begun.end()) return;
  const bool hasCard =
      key == "start.quest.BunkerDiary3"_quest && _backpacks.GetLargeBackpack()->Contains("KeyCard");
  const auto row =
      std::ranges::find(_switches.List, hasCard ? "item.collect.KeyCard" : key, &StorySwitches::Row::When);
  if (row == _switches.List.end()) return;
  for (const StorySwitch& step : row->Switch) Switch(step);
  if (isStart) _saved->Begun.push_back(key);
  Save();
}

void DiaryExecutor::Enable(TypeDiaryExecutors type, bool isEnable) {
  if (!IsReady()) return;
  Switch({type, isEnable});
  Save();
}

void DiaryExecutor::Switch(const StorySwitch& step) {
  const auto executor = std::ranges::find(_executors, step.Type, &IDiaryExecutor::Type);
  if (executor == _executors.end())
    return engine::LogError("Беда. Не найден исполнитель для дневника " + ToName(step.Type));
  (*executor)->EnableAction(step.IsEnable);
  Set(_saved->Types, step);
}

}  // namespace game::story
