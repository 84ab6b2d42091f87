#include "game/player/SpecialItems.hpp"

#include <algorithm>
#include <iterator>
#include <set>
#include <sstream>

#include "engine/base/Log.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/save/SaveSignals.hpp"
#include "game/startup/Geo.hpp"

namespace game::player {
namespace {

constexpr const char* kDelays = "delay.special.items.spawn";
constexpr const char* kInArms = "special.item.in.arms";  // kinds with spaces between them

std::vector<std::string> KindsIn(const std::string& text) {
  std::istringstream kinds(text);
  return {std::istream_iterator<std::string>(kinds), {}};
}

}  // namespace

using Type = items::TypeGeneratedItems;

SpecialItemsDelayDirector::SpecialItemsDelayDirector()
    : _list(_dataService.GetList<SaveValue>(kDelays).value_or(std::vector<SaveValue>())) {}

auto SpecialItemsDelayDirector::Find(Type type) const -> std::vector<SaveValue>::const_iterator {
  return std::find_if(_list.begin(), _list.end(), [=](const SaveValue& value) { return value.Type == type; });
}

bool SpecialItemsDelayDirector::IsDelayNow(Type type) const {
  const auto value = Find(type);
  if (value == _list.end()) return false;
  const engine::clock::Ticks waited = engine::clock::Local() - value->SpawnTime;
  return waited >= 0 && waited < GetDelay(type);  // a clock that was set back ends the wait
}

engine::clock::Ticks SpecialItemsDelayDirector::GetDelay(Type type) const {
  const auto& times =
      type == Type::Special ? _extraSettings.SpawnTimeSpecialChest1 : _extraSettings.SpawnTimeSpecialChest2;
  for (const core::ExtraSettings::ChestTimeByTier& time : times)
    if (time.Tier == startup::Geo::Tier) return time.Seconds * engine::clock::kTicksPerSecond;
  return engine::clock::kTicksPerSecond;
}

void SpecialItemsDelayDirector::Generate(Type type) {
  std::erase_if(_list, [=](const SaveValue& value) { return value.Type == type; });
  _list.push_back({type, engine::clock::Local()});
  Save();
}

void SpecialItemsDelayDirector::Remove(Type type) {
  std::erase_if(_list, [=](const SaveValue& value) { return value.Type == type; });
  Save();
}

void SpecialItemsDelayDirector::Save() {
  _dataService.SetList(kDelays, _list);
  _dataService.Save(false);
}

SpecialItemsManager::SpecialItemsManager() : _owed(KindsIn(_dataService.GetString(kInArms))) {
  engine::Bound<core::AddSpecialItem>().Listen(this, &SpecialItemsManager::OpenBox);
  engine::Bound<core::Pause>().Listen(this, &SpecialItemsManager::OnPause);
  engine::Bound<save::BeforeGameSave>().Listen(this, &SpecialItemsManager::OnBeforeGameSave);
  for (ISpecialItemExe* const exe : _exe)
    exe->ListenCancelOpen([this](const std::string& uid) { GiveBack(uid); });
}

/// Stores the kinds that the player has caught but not placed, both in the arms and afloat. Placed items
/// stand on the dove in the same save.
void SpecialItemsManager::OnBeforeGameSave() {
  std::string kinds;
  for (const std::string& uid : _owed) kinds += uid + " ";
  for (const ISpecialItemExe* const exe : _exe)
    if (!exe->IsActive()) kinds += exe->Uid() + " ";
  _dataService.SetString(kInArms, kinds);
}

void SpecialItemsManager::Tick() {
  constexpr double kInterval = 1;
  if (core::SaveSwitches::SandboxEnabled || _place->Value() != core::PositionType::Anchor || _isPause ||
      engine::clock::Real() - _lastTime <= kInterval)
    return;
  _lastTime = engine::clock::Real();
  if (core::Lessons::TutorialDone) BringOwed();  // before the end of the tutorial nothing special floats
  CheckAliveItems(Type::Special);
  CheckAliveItems(Type::Special2);
}

void SpecialItemsManager::CheckAliveItems(Type type) {
  const bool isWanted = std::any_of(_exe.begin(), _exe.end(), [=](const ISpecialItemExe* exe) {
    return exe->IsActive() && exe->Type() == type;
  });
  if (isWanted && !IsAfloat(type) && !IsDelayNow(type)) CreateRandomItem(type);
}

bool SpecialItemsManager::IsAfloat(Type type) const {
  const auto& floating = _floatingItemsManager.Items;
  return std::any_of(floating.begin(), floating.end(), [&](const auto& item) {
    return item && item->IsActive() && std::any_of(_exe.begin(), _exe.end(), [&](const ISpecialItemExe* exe) {
             return exe->Type() == type && exe->Uid() == item->Uid;
           });
  });
}

/// Whether the next item of this type has to wait. The first call begins the wait, the first call after its
/// time ends the wait.
bool SpecialItemsManager::IsDelayNow(Type type) {
  if (!_delayDirector.IsDelayCreated(type)) {
    _delayDirector.Generate(type);
    return true;
  }
  if (_delayDirector.IsDelayNow(type)) return true;
  _delayDirector.Remove(type);
  return false;
}

void SpecialItemsManager::CreateRandomItem(Type type) {
  const std::string uid = _itemGenerator.GetRandomSpecial(type);
  const auto exe =
      std::find_if(_exe.begin(), _exe.end(), [&](const ISpecialItemExe* each) { return each->Uid() == uid; });
  if (exe == _exe.end()) {
    engine::LogError("Беда - не найден обслуживающий exe для итема " + uid);
    engine::LogError("Объект создан не будет");
    return;
  }
  _spawnSpecialPickable.Fire(uid, glm::vec3(0));
}

/// Brings back the items that the player is owed, each time that they have drifted away.
void SpecialItemsManager::BringOwed() {
  const bool isBack = std::exchange(_isBack, true);
  std::multiset<std::string> afloat;
  for (const auto& item : _floatingItemsManager.Items)
    if (item && item->IsActive()) afloat.insert(item->Uid);
  for (const std::string& uid : _owed)
    if (const auto found = afloat.find(uid); found != afloat.end())
      afloat.erase(found);
    else
      isBack ? _spawnSpecialPickable.Fire(uid, glm::vec3(0)) : CreateItemUnderPlayer(uid);
}

void SpecialItemsManager::GiveBack(const std::string& uid) {
  _owed.push_back(uid);
  const save::PlayerJson* const player = _players.GetPlayerJson();
  if (!player || !player->IsDie) CreateItemUnderPlayer(uid);
}

/// Lets the item float near the player, but apart from others, because the hook takes everything around
/// itself.
void SpecialItemsManager::CreateItemUnderPlayer(const std::string& uid) {
  constexpr float kApart = 3;
  const glm::vec3 player = _movement.GetPosition();
  glm::vec3 place(player.x, -0.5f, player.z);
  const auto isNear = [&](const auto& item) {
    return item && item->IsActive() && glm::distance(item->Owner().Position(), place) < kApart;
  };
  while (std::ranges::any_of(_floatingItemsManager.Items, isNear)) place.x += kApart;
  _spawnSpecialPickable.Fire(uid, place);
}

/// Opens what was caught. A chest goes back to the sea while the player carries another one.
void SpecialItemsManager::OpenBox(std::string uid) {
  if (const auto owed = std::ranges::find(_owed, uid); owed != _owed.end()) _owed.erase(owed);
  const bool isCarrying = !std::ranges::all_of(_exe, &ISpecialItemExe::IsActive);
  for (ISpecialItemExe* const exe : _exe)
    if (exe->Uid() == uid) isCarrying && exe->Type() == Type::Special ? GiveBack(uid) : exe->Open();
  _dataService.Save(false);  // so that a restart neither loses nor doubles the item
}

}  // namespace game::player
