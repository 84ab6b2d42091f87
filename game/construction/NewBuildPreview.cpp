#include "game/construction/NewBuildPreview.hpp"

#include <glm/geometric.hpp>

namespace game::construction {

using enum NewConstructionTypes;

NewBuildPreviewManager::NewBuildPreviewManager() : _view(engine::Bound<NewBuildView>().PreviewView) {
  engine::Bound<ReplaceSignals>().Reset.Listen(this, &NewBuildPreviewManager::OnReset);
}

void NewBuildPreviewManager::Show(const std::string& uid, bool alwaysWrong) {
  _currentSkin.clear();
  _isAlwaysWrong = alwaysWrong;
  _isShow = _isRight = false;
  _construction = _constructions.Get(uid);
  if (!_construction || (uid != _oldUid && !Create(uid))) return;
  _oldUid = uid;
  _isShow = true;
  _view->Owner().SetActive(true);
}

bool NewBuildPreviewManager::Create(const std::string& uid) {
  engine::Object* const original = _constructionSource->GetConstructionPrefab(uid);
  if (!original) return false;
  _view->Create(*original);
  _trigger = _view->CreateTrigger(_construction->Size);
  TakeAngle();
  _helper.Init(*_construction, *_trigger);
  return true;
}

void NewBuildPreviewManager::SetSkin(const std::string& skin) {
  _currentSkin = skin;
  _view->SetSkin(skin);
}

void NewBuildPreviewManager::Hide() {
  _isShow = false;
  if (_view) _view->Owner().SetActive(false);
}

std::vector<float> NewBuildPreviewManager::GetAngles() {
  return _construction->Type == FloorHalf ? _helper.GetBuilderForFloorHalf().Angles
                                          : _settings.GetAngles(_construction->Type);
}

void NewBuildPreviewManager::TakeAngle() {
  const std::vector<float> angles = GetAngles();
  if (angles.empty()) return;
  if (_indexAngle >= angles.size()) _indexAngle = 0;
  _angle = angles[_indexAngle];
}

void NewBuildPreviewManager::Rotate() {
  if (!_construction || GetAngles().empty()) return;
  ++_indexAngle;
  TakeAngle();
}

void NewBuildPreviewManager::Tick() {
  if (!_isShow || !_construction) return;
  const std::optional<glm::vec3> aim = _caster.Cast(_construction->Size);
  if (!aim) return;
  _hit = _lookAt.IsLookNow() ? *aim : _helper.ToGrid(*aim, *_construction);
  _isRight = !_isAlwaysWrong && _helper.CheckPlace(_hit, _angle, *_construction);
  _whyNot = _isRight || _isAlwaysWrong ? "" : _helper.WhyNot(*_construction);
  TurnWithPlace();

  const engine::Camera* const camera = _caster.GetCamera();
  if (!camera) return;
  const auto farthest = static_cast<float>(_settings.MaxDistanceForBuild);
  if (glm::distance(_hit, camera->Owner().Position()) > farthest) {
    _isRight = false;
    if (!_isAlwaysWrong) _whyNot = kTooFar;
  }
  if (!_view) return;
  _view->SetPosition(_hit);
  _view->SetRotation(_angle);
  _view->SetMaterial(_isRight);
  _view->ApplyChanger();
}

/// Some types turn as the place wants it.
void NewBuildPreviewManager::TurnWithPlace() {
  if (_construction->Type == WallDecor) _angle = _helper.GetBuilderForDecorWall().LastAngle;
  if (_construction->Type == FloorHalf) TakeAngle();
  if (_construction->Type != Wall) return;
  TakeAngle();
  const NewBuildHelperForWall& wall = _helper.GetBuilderForWall();
  if (wall.IsLastWallRotated) _angle += 90;
  if (wall.IsLastWallOnHalf) _angle += 45;
  TurnWallToPlayer();
}

void NewBuildPreviewManager::TurnWallToPlayer() {
  const glm::vec3 wall = _view->GetPosition(), player = _caster.GetPlayerPosition();
  if (_helper.GetBuilderForWall().IsLastWallRotated ? wall.z <= player.z : wall.x > player.x) _angle += 180;
  if (_angle >= 360) _angle -= 360;
}

NewBuildValue NewBuildPreviewManager::GetPreview() {
  NewBuildValue value;
  if (_construction) value.Uid = _construction->Uid;
  value.Angle.y = _angle;
  value.Position = _hit;
  value.Skin = _currentSkin;
  return value;
}

void NewBuildPreviewManager::OnReset() {
  if (_trigger) _trigger->IsCollide = false;
}

}  // namespace game::construction
