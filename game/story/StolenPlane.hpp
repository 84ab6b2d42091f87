// The plane of the Short Runway: how it stands there, and how it is stolen.
#pragma once

#include "engine/scene/Animator.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/BotClothEquipment.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/MovingCamera.hpp"

namespace game::story {

/// Saves store the numbers.
enum class PlaneState { Normal, ForVideo, Hijacked };

/// Shows the plane in its stored state.
class PlaneModificatorView : public engine::Component {
 public:
  void Inject(const core::IDataService* data, const save::GameDataSaver* gameData) {
    _data = data;
    _gameData = gameData;
  }

  void Refresh();
  void Show(PlaneState state);

 private:
  void OnCreated() override { Refresh(); }

  engine::Ref<engine::Object> _normalState, _rotatedState;
  const core::IDataService* _data = nullptr;
  const save::GameDataSaver* _gameData = nullptr;
  FIELDS(PlaneModificatorView, _normalState, _rotatedState)
};

/// Stores what becomes of the plane.
class PlaneModificatorManager {
 public:
  PlaneModificatorManager() {
    engine::Bound<core::StatisticsHappened>().Listen(this, &PlaneModificatorManager::OnStatistics);
  }

 private:
  void OnStatistics(const std::string& key, int);

  core::IDataService& _dataService = engine::Bound();
};

/// The scene of the theft, with somebody in the player's clothes who runs after the plane.
class PlaneHijackedShowVideo2 : public engine::Component {
 public:
  void Inject(IMovingCamera* camera) { _movingCamera = camera; }

  double Length() const;
  void SetCloth(const std::vector<std::string>& items) { _clothEquipment->Equip(items); }
  glm::vec3 GetPositionForPlayer() const { return _playerPositionAfterVideo->Position(); }
  glm::vec3 GetSeePointForPlayer() const { return _playerSeePointAfterVideo->Position(); }

 private:
  void OnStarted() override;
  void Run(float speed) { _figure->SetFloat("Walking", speed); }  // 1 is the fastest
  void Explosion();

  engine::Ref<engine::Object> _playerPositionAfterVideo, _playerSeePointAfterVideo, _plane, _explosion;
  engine::Ref<player::BotClothEquipment> _clothEquipment;
  engine::Ref<engine::Animator> _figure;
  engine::Ref<engine::Camera> _camera;
  IMovingCamera::Points _cameraWay;
  IMovingCamera* _movingCamera = nullptr;
  FIELDS(PlaneHijackedShowVideo2, _playerPositionAfterVideo, _playerSeePointAfterVideo, _plane, _explosion,
         _clothEquipment, _figure, _camera, _cameraWay)
  OPERATIONS(PlaneHijackedShowVideo2, Run, Explosion)
};

}  // namespace game::story
