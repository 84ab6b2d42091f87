#include "game/map/MapPanelManager.hpp"

#include "engine/base/Text.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/quests/InteractableInterface.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/QuestsNewManager.hpp"

namespace game::map {

using core::MapPoint, core::MapPointType;
using quests::QuestsNewManager;

namespace {

constexpr int kBunkerIsland = 3;  // the radar at home picks up a signal from this island
constexpr int kRunway = 8;

std::string NameOf(const MapPoint& point) { return std::string(engine::NameOf(point.Type)); }

/// The place that quests mean by the number of an island. Some numbers mean the home dove or another place.
MapPoint PointOf(int island, const core::PlayerPosition& position) {
  if (island == 0) return position.Dove.Point;
  if (island == 2 && !core::Lessons::TutorialDone) return kSilentDove;
  return {MapPointType::Island, island == 4 ? kRunway : island};
}

std::string GoalIcon(const MapPoint& goal) {
  if (goal.Type != MapPointType::Island)
    return goal.Type == MapPointType::PlayerAnchor ? "home_icon" : "enemy_dove";
  return goal.Id == kBunkerIsland ? "bunker_01" : goal.Id == kRunway ? "map_icon_02" : "quest_icon_03";
}

}  // namespace

MapPanelManager::MapPanelManager() {
  _position.Changed.Listen(this, &MapPanelManager::OnPosition);
  engine::Bound<UpdatePath>().Listen(this, &MapPanelManager::OnUpdatePath);
  engine::Bound<PathCreated>().Listen(this, &MapPanelManager::OnPathCreated);
  engine::Bound<PathDone>().Listen(this, &MapPanelManager::OnPathDone);
  _multiBotGenerator.NewWave.Listen(this, &MapPanelManager::OnNewWave);
}

void MapPanelManager::Show(PinPanel& pins) {
  _pins = pins;
  _map.Show(true);
  pins.Initial(_map.View().GetCamera());
  ShowPlaces();
  ShowStrangers();
  const core::PlayerPosition& position = _position.PlayerPosition();
  ShowPlayer(position);
  _map.Player().EndBringing();
  _map.View().Mover().MoveCameraToPosition(_map.Player().Boat().Position(), 0);
  if (const auto goal = GetQuestPoint(position)) LookAt(_map.GetPosition(*goal, PlacementType::Center));
  CallRadar(false);
}

void MapPanelManager::ShowPlaces() {
  for (const ModelIsland& place : _islandsSystem.Points()) {
    const MapPoint point{place.Point, place.Id};
    if (place.Point == MapPointType::EnemyAnchor) continue;
    const bool isKnown = _map.IsKnown(point);
    if (const UIPin* const shown = _pins->Marker(point)) shown->Owner().SetActive(isKnown);
    if (!isKnown || _pins->Marker(point)) continue;
    const bool isIsland = place.Point == MapPointType::Island;
    UIPin& pin = _pins->AddMarker(point, _map.GetPosition(point, PlacementType::Up),
                                  isIsland ? place.MarkerIcon : "anchor");
    if (isIsland) pin.SetText([this, island = place.Island()] { return GetNews(island); });
  }
}

/// Shows the other anchors of the dove, and how long it would sail there if the player is aboard. While the
/// dove sails, shows only its goal.
void MapPanelManager::ShowAnchors(const core::PlayerPosition& position) {
  const bool canSail = !position.Dove.InMove && position.Kelvar == position.Dove;
  for (const ModelIsland& place : _islandsSystem.Points()) {
    const MapPoint anchor{place.Point, place.Id};
    UIPin* const pin = _pins->Marker(anchor);
    if (!pin || place.Point != MapPointType::PlayerAnchor) continue;
    pin->Owner().SetActive(_map.IsKnown(anchor) && (anchor == position.Dove.Point) == position.Dove.InMove);
    std::string text = _pointToString.ToString(anchor);
    if (canSail && anchor != position.Dove.Point)
      text +=
          " · " + core::TimeUtil::GetHMS(
                      _pathInformer.GetInfo(PathOwner::PlayerDove, position.Dove.Point, anchor).PathSecond);
    pin->SetText(text);
  }
}

std::string MapPanelManager::GetLeftThingsText(const MapPoint& place) const {
  if (!_leftThings || !_leftThings->HasPlayerDropAt(place)) return "";
  return "<color=#ff8466>" + _localization.Get("Enemy.PlayerCorpse") + "</color>";
}

/// Text below the island's icon: the things of a dead player, the time until the island refills, the level
/// that it asks for, or "".
std::string MapPanelManager::GetNews(const core::Index& island) const {
  if (const std::string left = GetLeftThingsText({MapPointType::Island, island.Island}); !left.empty())
    return left;
  const auto left = static_cast<int>(_destroyTimes.SecondsRemaining(island.GetUid()));
  if (left > 0) return _localization.GetText("MapWindow.Refills", core::TimeUtil::GetHMS(left));
  const int level = _islands.Get(island).NeedPlayerLevel;
  return _experience.PlayerLevel() < level ? _localization.Get("Need.Level") + " " + std::to_string(level)
                                           : "";
}

void MapPanelManager::ShowStrangers() {
  std::vector<MultiBot> strangers = _multiBotGenerator.GetInfo();
  const bool isLesson = !core::Lessons::TutorialDone;
  std::erase_if(strangers, [&](const MultiBot& bot) {
    const bool isThere = _map.IsKnown({MapPointType::EnemyAnchor, bot.DoveOnMap});
    if (!isThere) engine::LogError(engine::Format("the map has no EnemyAnchor {0}", bot.DoveOnMap));
    return !isThere || (isLesson && bot.DoveOnMap != kSilentDove.Id);
  });
  _map.CreateBots(strangers);
  _pins->RemoveStrangers();
  for (const MultiBot& bot : strangers) {
    const MapPoint place{MapPointType::EnemyAnchor, bot.DoveOnMap};
    const std::string left = GetLeftThingsText(place);
    const std::string name =
        _pointToString.IsSilent(bot.DoveOnMap) ? "" : engine::Format("{0} · {1}", bot.Name, bot.Level);
    _pins->AddStranger(_map.GetPosition(place, PlacementType::Up),
                       bot.IsDoveLooted ? "enemy_dove_destroyed" : "enemy_dove", left.empty() ? name : left);
  }
}

/// Shows the new strangers if they come while the map is open.
void MapPanelManager::OnNewWave() {
  if (!_pins) return;
  ShowStrangers();
  Refresh();
}

void MapPanelManager::Hide() {
  Unlisten();
  _pins = nullptr;
  _map.Show(false);
}

void MapPanelManager::Unlisten() {
  if (_pins) _pins->Unlisten();
  _map.Unlisten();
}

void MapPanelManager::Refresh() {
  if (!_pins) return;
  Unlisten();
  const core::PlayerPosition& position = _position.PlayerPosition();
  ShowPlayer(position);
  ShowAnchors(position);
  _pins->Enter().Hide();
  _pins->SpeedUp().Hide();
  ShowGoals(position);
  if (position.Kelvar.InMove)
    ShowJourney(position.Dove.InMove ? PathOwner::PlayerDove : PathOwner::Player, position.Kelvar.Point);
  else
    ShowEnterButton(position.Kelvar.Point);
}

void MapPanelManager::ShowPlayer(const core::PlayerPosition& position) {
  PlayerView& player = _map.Player();
  const auto place = [&](const core::MovableMapThing& thing, const engine::Object& shown) {
    const bool isOnCourse = thing.InMove && (_pathController.GetPath(PathOwner::Player) ||
                                             _pathController.GetPath(PathOwner::PlayerDove));
    return isOnCourse ? shown.Position() : _map.GetPosition(thing.Point, PlacementType::Pier);
  };
  player.Show(place(position.Dove, player.Dove()), place(position.Kelvar, player.Boat()));
  _pins->Home().Show(player.Dove());
  _pins->Home().SetText("");
  _pins->Listen(_pins->Home(), [this] { OnHomePin(); });
  _pins->Player().Show(position.Kelvar.InMove ? player.Boat()
                                              : player.BringMeToThePoint(_map.GetPosition(
                                                    position.Kelvar.Point, PlacementType::Center)));
  _pins->Player().SetText("");
  _pins->Listen(_pins->Player(), [this] { MoveToPlayer(); });
  if (position.Kelvar == position.Dove) _pins->Player().Hide();
  const bool isLesson = !core::Lessons::TutorialDone, isHome = position.Kelvar == position.Dove;
  _pins->Player().Button().SetBlockedWithChangeTransparency(isLesson);
  _pins->Home().Button().SetBlockedWithChangeTransparency(isLesson && isHome);
}

void MapPanelManager::ShowAt(UIPin& pin, const MapPoint& place) const {
  pin.ShowAt(_map.GetPosition(place, PlacementType::Center), _map.GetPosition(place, PlacementType::Bottom));
}

void MapPanelManager::ShowJourney(PathOwner owner, const MapPoint& finish) {
  const PathData* const path = _pathController.GetPath(owner);
  if (!path || path->SpeedUpTime || owner == PathOwner::PlayerDove) return;
  ShowAt(_pins->SpeedUp(), finish);
  _pins->Listen(_pins->SpeedUp(), [this, owner] {
    _pathController.Change(owner);
    Refresh();
  });
}

void MapPanelManager::OnUpdatePath(PathOwner owner, const glm::vec3&, core::Ticks left) {
  if (!_pins) return;
  (owner == PathOwner::Player ? _pins->Player() : _pins->Home()).SetText(core::TimeUtil::GetHMS(left));
  _pins->SpeedUp().SetText(std::to_string(_energyData.GetNeedEnergy(left)));
}

void MapPanelManager::OnPathCreated(PathOwner, MapPoint) {
  if (_pins) MoveToPlayer();
}

void MapPanelManager::OnPathDone(PathOwner, MapPoint finish) {
  _statisticsInc.Fire(engine::Format("{0}.{1}.swim.finish", NameOf(finish), finish.Id));
  if (_pins) MoveToPlayer();
}

void MapPanelManager::ShowEnterButton(const MapPoint& place) {
  if (const ui::Action enter = GetEnter()) {
    ShowAt(_pins->Enter(), place);
    _pins->Enter().SetText(_localization.Get("MapWindow.Enter." + NameOf(place)));
    _pins->Listen(_pins->Enter(), enter);
  }
  _map.ListenButton([this](const MapPoint& goal) { OnMapPointClick(goal); });
}

ui::Action MapPanelManager::GetEnter() {
  const core::MovableMapThing player = _position.PlayerPosition().Kelvar;
  const bool isGone =
      player.Point.Type == MapPointType::EnemyAnchor && !_multiBotGenerator.Find(player.Point.Id);
  if (player.InMove || isGone) return nullptr;
  return [this, place = player.Point] { OnEnter(place); };
}

std::optional<MapPoint> MapPanelManager::GetQuestPoint(const core::PlayerPosition& position) const {
  if (*QuestsNewManager::ShowIslandNow != 0) return PointOf(*QuestsNewManager::ShowIslandNow, position);
  const int quest = core::Lessons::IslandQuest;
  return quest < 0 ? std::nullopt : std::optional(PointOf(quest, position));
}

std::optional<MapPoint> MapPanelManager::GetStoryPoint(const core::PlayerPosition& position) const {
  for (const QuestsNewManager::QuestJson& quest : _journal.Quests()) {
    const quests::QuestType* const island =
        quest.IsStory ? _quests.Get(quest.Uid)->FindType(quests::QuestType::Kind::Island) : nullptr;
    if (island) return PointOf(island->GetIntParameter(), position);
  }
  return std::nullopt;
}

void MapPanelManager::ShowGoals(const core::PlayerPosition& position) {
  const auto quest = GetQuestPoint(position), story = GetStoryPoint(position);
  ShowGoal(_pins->SelectedIsland(), quest, position);
  ShowGoal(_pins->StoryIsland(), story == quest ? std::nullopt : story, position);
}

void MapPanelManager::ShowGoal(UIPin& label, const std::optional<MapPoint>& goal,
                               const core::PlayerPosition& position) {
  label.Hide();
  const ModelIsland* const model = goal ? _islandsSystem.Find(*goal) : nullptr;
  if (!model || position.Kelvar.Point == *goal) return;
  const bool isHome = goal->Type == MapPointType::PlayerAnchor;
  ShowAt(label, *goal);
  label.SetIcon(GoalIcon(*goal));
  label.SetText(engine::Upper(isHome ? _localization.Get("MapButton.Home") : _pointToString.ToString(*goal)));
  if (position.Kelvar.InMove) return;
  _pins->Listen(label, [this, &label, goal] {
    if (label.IsInSight()) return OnMapPointClick(*goal);
    LookAt(_map.GetPosition(*goal, PlacementType::Center));
  });
}

void MapPanelManager::OnHomePin() {
  const core::PlayerPosition& position = _position.PlayerPosition();
  const bool isHome = position.Kelvar.Point == position.Dove.Point;
  if (_pins->Home().IsInSight() && !isHome && !position.Kelvar.InMove)
    return OnMapPointClick(position.Dove.Point);
  LookAt(_map.Player().Dove().Position());
}

void MapPanelManager::OnMapPointClick(const MapPoint& goal) {
  constexpr int kMapAndPlay = 2;
  const core::PlayerPosition& position = _position.PlayerPosition();
  if (_windows.OpenWindows() > kMapAndPlay) return;
  _tutorials.Press({"Main.Map", "TutorialIsland"});
  if (position.Kelvar.InMove) return;
  if (goal.Type == MapPointType::Island) {
    QuestsNewManager::ShowIslandNow = 0;
    _statisticsAdd.Fire("island.select." + std::to_string(goal.Id), 1);
  }
  if (goal == position.Kelvar.Point) return;
  const bool isAboard = position.Kelvar.Point == position.Dove.Point;
  const bool isAnchor = goal.Type == MapPointType::PlayerAnchor;
  if (isAnchor && !isAboard && goal != position.Dove.Point) return;
  _mapSwimWindows.OpenWindow(isAnchor && isAboard ? PathOwner::PlayerDove : PathOwner::Player, goal, nullptr);
}

void MapPanelManager::OnEnter(const MapPoint& place) {
  Unlisten();
  TellEntered(place);
  _startPlace.Fire(place, [this] { _windows.CloseAllWindows(); });
}

void MapPanelManager::TellEntered(const MapPoint& place) {
  const std::string id = std::to_string(place.Id);
  if (place.Type != MapPointType::Island || place.Id == *core::Lessons::IslandQuest) {
    _statisticsAdd.Fire("enter.click." + NameOf(place), 1);
    _statisticsAdd.Fire("enter.click." + NameOf(place) + id, 1);
  }
  if (place.Type == MapPointType::Island) _statisticsAdd.Fire("enter.island." + id, 1);
  if (place.Type != MapPointType::PlayerAnchor) return;
  if (core::Lessons::IsNowQuestResBunker) _statisticsAdd.Fire("ResBunker.addQuests", 1);
  if (core::Lessons::IslandQuest == kBunkerIsland) CallRadar(true);
}

/// Lets the radar at home beep, which calls the player to the bunker's island. Opening the map silences it.
void MapPanelManager::CallRadar(bool on) { _executors.Fire(story::TypeDiaryExecutors::PiPiRadar, on); }

}  // namespace game::map
