#include "game/startup/StationPushListener.hpp"

#include "engine/app/AppEvents.hpp"
#include "game/core/RoutineHost.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/stations/Production.hpp"

namespace game::startup {
namespace {

// The first id of each kind of message. Kinds with several messages count on from there.
constexpr int STATION_PUSH_ID = 100, STUDY_PUSH_ID = 110, RADAR_PUSH_ID = 111, JOURNEY_PUSH_ID = 113,
              FREE_COINS_PUSH_ID = 114, ENERGY_PUSH_ID = 115, STATION_UPGRADE_PUSH_ID = 120,
              COLLECTOR_FILL_PUSH_ID = 125, DUBLON_CHEST_PUSH_ID = 135, BACK_PUSH_ID = 200,
              GATCH_BOX_PUSH_ID = 250, SEQUENCE_STATION_PUSH_ID = 300;
constexpr int PUSH_COUNT = 5;         // most messages of most kinds, number of texts that call back
constexpr int PUSH_REPEAT_COUNT = 2;  // how often each of these texts comes
constexpr const char* kGame = "Poldra";

constexpr core::Ticks kSecond = engine::clock::kTicksPerSecond, kHour = 60 * 60 * kSecond,
                      kDay = engine::clock::kTicksPerDay;

/// Seconds until `hour` o'clock in `day` days; negative when that has passed.
std::int64_t GetTime(int day, int hour) {
  const core::Ticks now = engine::clock::Local();
  return (now - now % kDay + day * kDay + hour * kHour - now) / kSecond;
}

template <class List>
size_t Some(const List& list) {
  return std::min<size_t>(list.size(), PUSH_COUNT);
}

}  // namespace

StationPushListener::StationPushListener() {
  engine::Bound<engine::AppPaused>().Listen(this, &StationPushListener::OnAppPaused);
  engine::Bound<core::RoutineHost>().ListenOnPause(this, &StationPushListener::OnRest);
  engine::AppQuitting* const quitting = engine::Bound();
  if (quitting) quitting->Listen(this, &StationPushListener::CreatePushes);
}

void StationPushListener::OnAppPaused(bool isPaused) {
  if (!isPaused || _films.IsAdvertiseShowNow) return;
  _replace.Reset.Fire();
  _dataService.Save(false);  // the hook may have given something, and the system may end the game now
}

/// Schedules the messages when a rest begins, and cancels them when the rest ends. Schedules nothing while an
/// advertisement is shown, since the player hasn't left.
void StationPushListener::OnRest(bool rests) {
  _pushes.CancelAllPush();
  if (rests && !_films.IsAdvertiseShowNow) CreatePushes();
}

void StationPushListener::CreatePushes() {
  TellStations();
  TellStudy();
  TellJourney();
  TellFreeCoins();
  ComeBack();
  TellSeaChest();
  TellEnergy();
  TellUpgrades();
  TellNets();
  TellDublonChests();
}

void StationPushListener::Send(int id, const std::string& title, const std::string& message,
                               std::int64_t delay) {
  _pushes.CancelPush(id);
  _pushes.SendPush(id, title, message, delay);
}

void StationPushListener::TellStations() {
  constexpr size_t kMost = 10;
  const std::vector<stations::StationWithTime> times = _stations.GetStationTimes();
  int id = STATION_PUSH_ID;
  for (size_t place = 0; place < std::min(times.size(), kMost); ++place)
    if (times[place].Station == "Radar")
      Send(RADAR_PUSH_ID, _localization.Get("Map.Name"), _localization.Get("MapResearchPush.1"),
           times[place].Seconds);
    else
      TellStation(id, times[place]);

  id = SEQUENCE_STATION_PUSH_ID;
  for (stations::StationInstance* const station :
       _stations.FindInstancesByKind(stations::StationKind::Sequence)) {
    const std::unique_ptr<stations::Production> production = stations::ProductionOf(*station);
    core::Ticks left = 0;  // until the last item is done
    std::string last;
    for (int place = 0; place < stations::Production::kPlaces; ++place) {
      const stations::CellState state = production->State(place);
      if (state != stations::CellState::Producing && state != stations::CellState::Queued) continue;
      left += production->Remaining(place);
      last = production->Product(place).Thing.Uid;
    }
    if (!last.empty()) TellStation(id, {station->Name(), static_cast<int>(left / kSecond), last});
  }
}

/// Tells that a station is ready, by a text of its own or by what it makes.
void StationPushListener::TellStation(int& id, const stations::StationWithTime& station) {
  const std::string own = "StationPush." + station.Station + ".1", thing = station.Receipt + ".Name";
  const bool hasOwn = _localization.Has(own);
  if (!hasOwn && (station.Receipt.empty() || !_localization.Has(thing))) return;
  Send(id++, _localization.Get("Station.Manufacture." + station.Station),
       hasOwn ? _localization.Get(own)
              : _localization.Get(thing) + " - " + _localization.Get("StationPush.Other.1"),
       station.Seconds);
}

void StationPushListener::TellStudy() {
  if (const auto study = _study.GetStudyTimer())
    Send(STUDY_PUSH_ID, _localization.Get("Craft.StudyInProgress"),
         _localization.Get(study->Receipt + ".Name") + " - " + _localization.Get("StudyPush.1"), study->Time);
}

void StationPushListener::TellJourney() {
  if (const map::PathData* const path = _paths.GetPath(map::PathOwner::Player))
    Send(JOURNEY_PUSH_ID, _localization.Get("MapWindow.SwimAnchorWindow"),
         _localization.Get("TripFinishPush.1") + " " + _pointToString.ToString(path->End),
         (path->FinishTime - engine::clock::Local()) / kSecond);
}

void StationPushListener::TellFreeCoins() {
  constexpr int kEvening = 19;
  for (int day = 0; day < PUSH_COUNT; ++day)
    Send(FREE_COINS_PUSH_ID + 2 * day, kGame, _localization.Get("LocalPush.FreeCoins"),
         GetTime(day + 1, kEvening));
}

/// Calls the player back on ten days in a row, with five texts in turn.
void StationPushListener::ComeBack() {
  constexpr int kEvening = 18;
  const int first = engine::clock::DayOfYear(engine::clock::Local()) % PUSH_COUNT;
  const int tomorrow = GetTime(0, kEvening) <= 0 ? 1 : 0;
  for (int text = first; text < first + PUSH_COUNT; ++text) {
    const std::string name = std::to_string(text);
    if (!_localization.Has("LocalPush.Title." + name)) return;
    for (int round = 0; round < PUSH_REPEAT_COUNT; ++round) {
      const int day = text % PUSH_COUNT + PUSH_COUNT * round + tomorrow;
      Send(BACK_PUSH_ID + day, _localization.Get("LocalPush.Title." + name),
           _localization.Get("LocalPush.Message." + name), GetTime(day, kEvening));
    }
  }
}

void StationPushListener::TellSeaChest() {
  if (shop::MarketProxy::IS_ONE_BUY) return;  // buyers get no free chest
  Send(GATCH_BOX_PUSH_ID, _localization.Get("GatchBoxPush.Title"), _localization.Get("GatchBoxPush.Message"),
       (_dataService.GetLong("save.timer.superbox") - engine::clock::Local()) / kSecond);
}

void StationPushListener::TellEnergy() {
  const player::ICharacteristic* const energy = _characteristics.GetCharacteristic("Energy");
  const player::ICharacteristic* const timer = _characteristics.GetCharacteristic("EnergyTimer");
  if (!energy || !timer || energy->Value() == energy->Max()) return;
  Send(ENERGY_PUSH_ID, _localization.Get("EnergyPush.Header"), _localization.Get("EnergyPush.Message"),
       (energy->Max() - energy->Value()) * (timer->Max() - 1));
}

void StationPushListener::TellUpgrades() {
  const std::vector<stations::StationWithTime> upgrades = _stations.GetStationUpgradeTimes();
  for (size_t place = 0; place < Some(upgrades); ++place) {
    const std::string name = _localization.Get("Station.Manufacture." + upgrades[place].Station);
    Send(STATION_UPGRADE_PUSH_ID + static_cast<int>(place), name,
         _localization.GetText("StationUpgrade.Push", name), upgrades[place].Seconds);
  }
}

void StationPushListener::TellNets() {
  if (core::SaveSwitches::SandboxEnabled) return;  // nobody can empty those
  const std::vector<stations::StationWithTime> nets = _nets.GetPushInfo();
  const std::string text = _localization.Get("Collector.NetIsFull") + "!";
  for (size_t place = 0; place < Some(nets); ++place)
    Send(COLLECTOR_FILL_PUSH_ID + static_cast<int>(place), text,
         _localization.GetText("Collector.Push", text), nets[place].Seconds);
}

void StationPushListener::TellDublonChests() {
  const std::vector<world::DublonChestValueForPush> chests = _dublonChests.GetDataForPushes();
  for (size_t place = 0; place < Some(chests); ++place)
    Send(DUBLON_CHEST_PUSH_ID + static_cast<int>(place), _localization.Get("DublonChest.PushTitle"),
         _localization.Get("DublonChest.PushTxt"), chests[place].Time);
}

}  // namespace game::startup
