#include "game/construction/NewBuildPreview.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game::construction {
namespace {

constexpr float kArm = 2.5f;  // metres ahead, for what stands on the floor while the player looks up
constexpr float kReach = 5;   // metres ahead, for the floor that is meant by a look at the horizon

}  // namespace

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
  FindPlace(*aim);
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

bool NewBuildPreviewManager::Fits(const glm::vec3& place) {
  return _helper.CheckPlace(place, _angle, *_construction);
}

/// Where the player aims, or the nearest cell that is free for it.
void NewBuildPreviewManager::FindPlace(const glm::vec3& aim) {
  const glm::vec3 place = OnOwnStorey(aim);
  _hit = _lookAt.IsLookNow() ? place : _helper.ToGrid(place, *_construction);
  _isRight = !_isAlwaysWrong && Fits(_hit);
  _whyNot = _isRight || _isAlwaysWrong ? "" : _helper.WhyNot(*_construction);
  if (_isRight || _isAlwaysWrong || _lookAt.IsLookNow()) return;
  if (const auto cell = FindCellNear(place)) {
    _hit = *cell;
    _isRight = true;
  }
}

/// What stands on a floor isn't meant for the open sky above the player.
glm::vec3 NewBuildPreviewManager::OnOwnStorey(const glm::vec3& aim) const {
  const engine::Camera* const camera = _caster.GetCamera();
  const bool needsFloor = _construction->Type == Ordinary || _construction->Type == BigLadder;
  if (!needsFloor || !camera || aim.y < camera->Owner().Position().y || _data.IsDataRayCast(aim, {Floor}))
    return aim;
  const glm::vec3 eyes = camera->Owner().Position(), ahead = camera->Owner().Forward();
  const glm::vec2 way = glm::vec2(ahead.x, ahead.z) / std::max(0.01f, glm::length(glm::vec2(ahead.x, ahead.z)));
  return {eyes.x + way.x * kArm, aim.y - _settings.Height, eyes.z + way.y * kArm};
}

std::optional<glm::vec3> NewBuildPreviewManager::FindCellNear(const glm::vec3& aim) {
  const engine::Camera* const camera = _caster.GetCamera();
  if (!camera || (_construction->Type != Floor && _construction->Type != InWater)) return std::nullopt;
  const glm::vec3 eyes = camera->Owner().Position(), way(aim.x - eyes.x, 0, aim.z - eyes.z);
  const glm::vec3 meant = glm::length(way) < kReach
                              ? aim
                              : glm::vec3(eyes.x, aim.y, eyes.z) + way * (kReach / glm::length(way));
  std::vector<glm::vec3> cells;
  for (int x = -2; x <= 2; ++x)
    for (int z = -2; z <= 2; ++z)
      cells.push_back(_helper.ToGrid(meant + glm::vec3(x, 0, z) * _settings.Grid, *_construction));
  std::stable_sort(cells.begin(), cells.end(), [&](const glm::vec3& a, const glm::vec3& b) {
    return glm::distance(a, meant) < glm::distance(b, meant);
  });
  const auto found = std::find_if(cells.begin(), cells.end(), [&](const glm::vec3& cell) { return Fits(cell); });
  return found == cells.end() ? std::nullopt : std::optional(*found);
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
