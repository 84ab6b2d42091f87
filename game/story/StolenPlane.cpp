#include "game/story/StolenPlane.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/core/QuestNames.hpp"
#include "game/story/DiaryExecutor.hpp"

namespace game::story {
namespace {

constexpr const char* kStolen = "quest.end.BunkerDiary16"_quest;

}  // namespace

COMPONENT(PlaneModificatorView)
COMPONENT(PlaneHijackedShowVideo2)

void PlaneModificatorView::Refresh() {
  if (!_data) return;
  const bool isGone = _gameData && _gameData->Contain(kStolen);  // also in a life that has no state stored
  Show(isGone ? PlaneState::Hijacked : static_cast<PlaneState>(_data->GetInt(DiaryExecutor::kPlane)));
}

void PlaneModificatorView::Show(PlaneState state) {
  _normalState->SetActive(state == PlaneState::Normal);
  _rotatedState->SetActive(state == PlaneState::ForVideo);
}

void PlaneModificatorManager::OnStatistics(const std::string& key, int) {
  const bool isGone = key == kStolen;
  if (!isGone && key != "start.quest.BunkerDiary16"_quest) return;
  _dataService.SetInt(DiaryExecutor::kPlane,
                      static_cast<int>(isGone ? PlaneState::Hijacked : PlaneState::ForVideo));
  _dataService.Save(false);
  for (PlaneModificatorView* const plane : engine::World::FindAll<PlaneModificatorView>()) plane->Refresh();
}

double PlaneHijackedShowVideo2::Length() const {
  return Owner().Find<engine::Animator>()->Clips().front().Length;
}

void PlaneHijackedShowVideo2::OnStarted() {
  if (_movingCamera) _movingCamera->Show(*_camera, _cameraWay, nullptr);
}

void PlaneHijackedShowVideo2::Explosion() {
  _plane->SetActive(false);
  _explosion->SetActive(true);
}

/// Turns a propeller faster and faster, up to `_maxSpeed`.
class RotatingScrewForPlane : public engine::Component {
  void OnEnabled() override { _speed = 0; }
  void OnFrame() override {
    constexpr float kFrames = 60;  // frames a second for which `_speed` is meant
    const auto seconds = static_cast<float>(engine::clock::Delta());
    _speed = std::min(_maxSpeed, _speed + _acc * seconds);
    Owner().SetLocalRotation(Owner().LocalRotation() *
                             engine::FromAngles({_speed * kFrames * seconds, 0, 0}));
  }

  float _maxSpeed = 15;  // degrees in a sixtieth of a second
  float _acc = 0.25f;    // what `_speed` gains in a second
  float _speed = 0;
  FIELDS(RotatingScrewForPlane, _maxSpeed, _acc)
};
COMPONENT(RotatingScrewForPlane)

}  // namespace game::story
