#include "game/save/LifeLoader.hpp"

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::save {
namespace {

constexpr const char* kWokeAtHome = "woke.at.home";  // set when a respawn brings the player home

}  // namespace

auto LifeLoader::Load() -> Result {
  _players.Load();
  PlayerJson* const saved = _players.GetPlayerJson();
  Result result = Result::Loaded;
  if (saved && core::SaveSwitches::SandboxEnabled) {
    CreateSandbox();
  } else if (_players.IsNewPlayer()) {
    Create();
    result = Result::Created;
  } else if (!saved->IsDie) {
    Continue(*saved);
  } else if (saved->RespawnType == RespawnType::None) {
    return Result::Nothing;
  } else {
    Respawn(*saved);
    result = Result::Respawned;
  }
  TellHomecoming();
  const int balance = _players.GetPlayerJson()->Dublon;
  _dublons.Refresh.Fire(balance, balance);
  if (!core::SaveSwitches::SandboxEnabled) _statisticsInc.Fire("player.gameLaunch");
  return result;
}

void LifeLoader::Create() {
  const PlayerJson* const last = _players.GetPlayerJson();
  const auto savedItems = last ? last->SavedItems : std::vector<core::Ingredient>();
  PlayerJson& player = _players.Create();
  player.Dublon = _items.StartDublons(player.Dublon);
  _statuses.Begin(player.Level);
  _mapEvents.Clear();
  _dove.Load();
  _items.ClearAfterRespawn(RespawnType::NewGame);
  _items.CreateStartItems(savedItems);
  _savedPosition.SetPlayerOnFreePosition();
}

/// The player of the sandbox is a new one each time, with a dove and a clock that are kept.
void LifeLoader::CreateSandbox() {
  _statuses.Begin(_players.Create().Level);
  _dove.Load();
  _worldTime.LoadSandbox();
  _savedPosition.SetPlayerOnFreePosition();
}

void LifeLoader::Respawn(PlayerJson& player) {
  _analytics.SendDeathEvent(player.Death, player.RespawnType);
  _statuses.Respawn(player.Level, player.RespawnType);
  player.IsDie = false;
  player.ToCharacteristic = true;
  _dove.Load();
  _items.ClearAfterRespawn(player.RespawnType);
  if (player.RespawnType == RespawnType::Free) {
    const std::string backpack = _items.WornBackpack();
    _backpackActivate.Fire(!backpack.empty(), backpack);
    if (!_mapPosition.IsPlayerOnDove()) _dataService.SetBool(kWokeAtHome, true);
    _mapPosition.StandToAnchor(_mapPosition.GetAnchor());
  }
  _savedPosition.SetPlayerOnFreePosition();  // the world time isn't loaded, as it begins anew after a death
}

/// Counts the player's return home once the quests are loaded, because quests and story wait for that.
void LifeLoader::TellHomecoming() {
  if (!_dataService.GetBool(kWokeAtHome)) return;
  core::Lessons::OnLoad->push_back([&data = _dataService, &add = _statisticsAdd] {
    if (!data.GetBool(kWokeAtHome)) return;
    data.Delete(kWokeAtHome);
    add.Fire("home.arrived", 1);
  });
}

void LifeLoader::Continue(PlayerJson& player) {
  _statuses.Load(player);
  _dove.Load();
  player.RespawnType = RespawnType::None;
  _savedPosition.SetPlayerOnFreePosition();
  _worldTime.SetTime(player);
}

}  // namespace game::save
