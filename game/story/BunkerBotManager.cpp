#include "game/story/BunkerBotManager.hpp"

namespace game::story {

BunkerBotManager::BunkerBotManager() {
  engine::Bound<core::EnemyDestroy>().Listen(this, &BunkerBotManager::OnEnemyDestroy);
}

bool BunkerBotManager::CreateBot(const std::string& uid, const BunkerBaseView& view,
                                 std::function<void()> onKilled) {
  const BunkerBot& guard = _bunkersData.Get(uid).Bot;
  if (!view.HasPlaceForBot() || guard.Type == enemies::EnemyActionType::None) return false;
  _bunkerUid = uid;
  _bot = _dataService.GetObject<map::MultiBot>("bot.in.bunker." + uid);
  if (!_bot) {
    _bot = map::MultiBot{.Level = guard.Level,
                         .Name = _nickGenerator.GetRandomName(),
                         .Cloth = guard.Cloth,
                         .Weapon = guard.Weapon,
                         .Type = guard.Type};
    Save();
  }
  if (!_bot->IsAlive) return false;
  constexpr float kTall = 1.15f;
  _buildNavMesh.EnterRoom(view.Owner().Position(), view.BunkerSize);
  const auto* const made = _enemyFabric.CreateBot(*_bot, view.GetBotPlace(), kTall, "BunkerBotDrop1");
  if (!made) return false;
  _live = made->GetUid();
  _onKilled = std::move(onKilled);
  return true;
}

void BunkerBotManager::OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isDespawned) {
  if (isDespawned || _live.empty() || enemy.GetUid() != _live) return;
  _live.clear();
  _statisticsAdd.Fire("kill.BunkerBot", 1);
  _bot->IsAlive = false;
  Save();
  if (const auto onKilled = std::exchange(_onKilled, nullptr)) onKilled();
}

void BunkerBotManager::Save() {
  _dataService.SetObject("bot.in.bunker." + _bunkerUid, *_bot);
  _dataService.Save(false);
}

void BunkerBotManager::Destroy() {
  if (_bot) _enemyFabric.DestroyBot(_bot->Level, _bot->Name);
  _live.clear();
  _bot.reset();
  _onKilled = nullptr;
}

}  // namespace game::story
