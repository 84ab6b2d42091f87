#include "game/player/RespawnWindowManager.hpp"

#include "game/core/Lessons.hpp"

namespace game::player {

void RespawnWindowManager::OnNewGame() {
  constexpr int kAfterTutorial = 13;
  _data.SetInt("Tutorial.Await.Index", core::Lessons::TutorialDone ? kAfterTutorial : 0);
  Return(save::RespawnType::Free, "Free");
}

void RespawnWindowManager::OnPaid() { Return(save::RespawnType::BlackWater, "Dublon"); }

void RespawnWindowManager::Return(save::RespawnType type, const std::string& name) {
  save::PlayerJson* const player = _players.GetPlayerJson();
  if (!player) return;
  player->RespawnType = type;
  player->IsDie = true;
  _players.SaveData();
  _data.Save(true);
  _analytics.Event("player.respawn", {{"type", name}});
  _levels.LoadScene("Game");
}

}  // namespace game::player
