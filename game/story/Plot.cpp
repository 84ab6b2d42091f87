#include "game/story/Plot.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/enemies/IslandShark.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/world/EnvironmentModel.hpp"

namespace game::story {

Plot::Plot() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &Plot::OnStatistics);
  engine::Bound<core::EnemyDestroy>().Listen(this, &Plot::OnEnemyDestroy);
}

void Plot::OnStatistics(const std::string& key, int) {
  for (const PlotTurn& turn : _turns.List)
    if (std::ranges::find(turn.When, key) != turn.When.end()) _routineHost.StartRoutine(Play(turn));
}

bool Plot::IsTime(const PlotTurn& turn) const {
  if (!turn.Quest.empty() && !_quests.IsActualQuest(turn.Quest)) return false;
  const core::PlayerPosition& place = _position.PlayerPosition();
  if (turn.Island < 0) return true;
  if (turn.Island == 0) return place.State() == core::PositionType::Anchor;
  const bool isAshore = engine::World::Find<world::EnvironmentModel>();  // not before it, with the map open
  return isAshore && place.State() == core::PositionType::Island && place.Kelvar.Point.Id == turn.Island;
}

/// A moment later, when the place is there and whatever else happens now is over.
engine::Routine Plot::Play(PlotTurn turn) {
  constexpr double kMoment = 1;
  co_await engine::Seconds{kMoment};
  if (!IsTime(turn)) co_return;
  for (const PlotDeed& deed : turn.Do) {
    Do(deed);
    if (deed.Verb != PlotVerb::Wait) continue;
    co_await engine::Seconds{std::stod(deed.What)};
    if (!IsTime(turn)) co_return;
  }
}

void Plot::Do(const PlotDeed& deed) {
  switch (deed.Verb) {
    case PlotVerb::Count:
      return _statisticsAdd.Fire(deed.What, 1);
    case PlotVerb::Talk:
      return _talk.Fire(deed.What);
    case PlotVerb::Page:
      return _diary.ActivateAndUseDiaryRecord(deed.What);
    case PlotVerb::Build:
      return Build(deed.What);
    case PlotVerb::Take:
      return Take(deed.What);
    case PlotVerb::Bring:
      return Bring(deed.What);
    case PlotVerb::Wait:
      return;
    case PlotVerb::Fight:
      return Fight(deed.What);
    case PlotVerb::Shark:
      return Wake(deed.What);
  }
}

void Plot::Build(const std::string& uid) {
  constexpr float kBeside = 1.5f;  // metres
  const float away = _size.GetDoveRadius() + kBeside;
  const glm::vec3 place(away, 0, away);
  _lookAt.Fire(place, 1);
  const auto buildings = _dove.GetAllBuildings();
  const bool isThere =
      std::ranges::any_of(buildings, [&](const auto& building) { return building.Value->Uid == uid; });
  if (!isThere) _dove.Build({.Uid = uid, .Position = place});
}

void Plot::Take(const std::string& uid) {
  for (const auto& building : _dove.GetAllBuildings())
    if (building.Value->Uid == uid) return _dove.Destroy(building.Value->InstanceId);
}

void Plot::Bring(const std::string& item) {
  const bool isInMail = std::ranges::any_of(
      _mail.GetMessages(), [&](const shop::MailMessage& message) { return message.Item == item; });
  if (!isInMail && _backpacks.Count({item}) == 0)
    _addItems.Fire({.Items = {{item, 1}}, .IfNotEnoughPlaceThenSendToMail = true});
}

void Plot::Fight(const std::string& stranger) {
  const engine::Object* const place = engine::World::FindByName("BotPlace");
  if (!_alive.empty()) return;
  if (!place) return engine::LogError("the island has no BotPlace for " + stranger);
  if (const auto* const made = _strangers.Create(stranger, place->Position())) _alive[made] = "kill.all.bots";
}

void Plot::Wake(const std::string& shark) {
  const auto* const lake = engine::World::Find<enemies::IslandSharkPlace>();
  if (!lake || !_alive.empty()) return;
  if (const auto* const made = _enemies.Create({shark}, lake->Owner().Position()))
    _alive[made] = "kill." + shark;
}

void Plot::OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isTakenAway) {
  const auto found = _alive.find(&enemy);
  if (found == _alive.end()) return;
  const std::string death = found->second;
  _alive.erase(found);
  if (!isTakenAway) _statisticsAdd.Fire(death, 1);
}

}  // namespace game::story
