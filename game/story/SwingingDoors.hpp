// Doors that the story opens for good. They swing open from any angle.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::save {
class GameDataSaver;
}
namespace game::story {

class OpenLighthouseDoor : public engine::Component {
 public:
  void Show();

 private:
  engine::Ref<engine::Object> _forRotate;
  float _angle = 0;  // degrees beyond a quarter turn
  FIELDS(OpenLighthouseDoor, _forRotate, _angle)
};

/// The gate of the radio tower, which stands open at every visit once the generator runs.
class OpenRadioTowerGate : public engine::Component {
 public:
  void Inject(const save::GameDataSaver* gameData);

  bool IsOpen() const { return _isOpen; }
  void Show();  // opens the gate, unless it is open
  void SetFilmed(bool isFilmed) { _camera->SetActive(isFilmed); }

 private:
  void OnCreated() override;

  engine::Ref<engine::Object> _forRotate1, _forRotate2, _camera;
  float _angle = 0;  // degrees beyond a quarter turn, negative for the first leaf
  bool _isOpen = false;
  FIELDS(OpenRadioTowerGate, _forRotate1, _forRotate2, _camera, _angle)
};

}  // namespace game::story
