// Takes the player down into a bunker and out again. A bunker is a room of its own, high above the sea, which
// exists only while the player is in it.
#pragma once

#include "game/core/StorySignals.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/MovementController.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/story/BunkerBaseView.hpp"
#include "game/story/BunkerBotManager.hpp"
#include "game/story/BunkerDropContainers.hpp"
#include "game/story/BunkerPickables.hpp"
#include "game/story/Dialogs.hpp"
#include "game/world/Sun.hpp"

namespace game::story {

class BunkerStarter {
 public:
  BunkerStarter();

 private:
  void OnStatistics(std::string key, int total);
  void OnBunker(bool enter, std::string uid);
  void OnPosition(const core::PlayerPosition& position);
  void Enter(const std::string& uid);
  void Start();
  void CreateDoor();
  void CreateDrop();
  void ExitFromBunker();
  void Leave();
  /// Removes the bunker, wherever the player is.
  void Close();

  const BunkersData& _bunkersData = engine::Bound();
  BunkerDropContainers& _bunkerDropContainers = engine::Bound();
  BunkerPickables& _bunkerPickables = engine::Bound();
  BunkerBotManager& _bunkerBotManager = engine::Bound();
  player::MovementController& _player = engine::Bound();
  map::PlayerPositionManager& _position = engine::Bound();
  hud::SceneMarkerSystem& _markerSystem = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  core::BunkerStart& _bunkerStart = engine::Bound();
  StartDialogInstantly& _startDialog = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
  engine::Ref<world::Sun> _sun = engine::Bound();
  engine::Ref<startup::MusicPlayer> _music = engine::Bound();
  engine::Container& _di = engine::Bound();

  std::string _uid;  // of the bunker that the player is in, or "" outside
  engine::Ref<BunkerBaseView> _view;
  glm::vec3 _playerPositionInEnter{0};
  bool _isOnTheWay = false;  // while the player enters or leaves, until the screen is dark
};

}  // namespace game::story
