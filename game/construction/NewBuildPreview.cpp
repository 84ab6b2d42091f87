#include "game/construction/NewBuildPreview.hpp"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/TurnedSize.hpp"

namespace game::construction {
namespace {

constexpr float kNearest = 0.8f, kStepBack = 0.15f;  // for what stands on the floor before the player
constexpr float kGap = 0.03f;                        // between a wall and what leans on it
constexpr float kSteep = 0.3f;                       // a look up to the next storey
constexpr float kReach = 5;  // metres ahead, for the floor that is meant by a look at the horizon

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
  _trigger = _view->CreateTrigger(_construction->Size, _construction->Type == WallDecor);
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

void NewBuildPreviewManager::TurnTo(float angle) {
  if (!_construction) return;
  for (size_t index = 0; index < GetAngles().size(); ++index) {
    _indexAngle = index;
    _construction->Type == Ordinary ? TurnFrontToPlayer() : TakeAngle();
    if (core::MathUtils::IsNear(_angle, angle)) return;
  }
}

void NewBuildPreviewManager::Tick() {
  if (!_isShow || !_construction) return;
  const std::optional<glm::vec3> aim = Aim();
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
  constexpr double kRest = 0.1;  // until what was in the way has been left
  if (_lookAt.IsLookNow()) _turnEnd = engine::clock::Real() + kRest;
  _view->SetMaterial(_isRight || IsTurning());
  _view->ApplyChanger();
}

/// On its way to the next place it passes what has just been built.
bool NewBuildPreviewManager::IsTurning() const { return engine::clock::Real() < _turnEnd; }

std::string NewBuildPreviewManager::WhyNot() { return _isShow && !_isRight && !IsTurning() ? _whyNot : ""; }

bool NewBuildPreviewManager::Fits(const glm::vec3& place) {
  return _helper.CheckPlace(place, _angle, *_construction);
}

/// Where the player aims, or the nearest cell that is free for it.
void NewBuildPreviewManager::FindPlace(const glm::vec3& aim) {
  _hit = _lookAt.IsLookNow() ? aim : _helper.ToGrid(aim, *_construction);
  _isRight = !_isAlwaysWrong && Fits(_hit);
  _whyNot = _isRight || _isAlwaysWrong ? "" : _helper.WhyNot(*_construction);
  if (_isRight || _isAlwaysWrong || _lookAt.IsLookNow()) return;
  if (const auto cell = FindCellNear(aim)) {
    _hit = *cell;
    _isRight = true;
  }
}

std::optional<glm::vec3> NewBuildPreviewManager::Aim() {
  const engine::Camera* const camera = _caster.GetCamera();
  if (!camera || _lookAt.IsLookNow()) return _caster.Cast();
  const engine::Object& eyes = camera->Owner();
  switch (_construction->Type) {
    case Ordinary:
    case BigLadder:
      return AimAtFreeFloor(eyes.Position(), AimAtOwnStorey(eyes));
    case WallDecor:
      return AimAtWall(eyes);
    case Wall:
    case Pillar:
      return IsMeantForNextStorey(eyes) ? _caster.Cast() : AimAtEdge(eyes);
    default:
      break;
  }
  const auto aim = _caster.Cast();
  return aim ? *aim : AimAtOwnStorey(eyes);
}

bool NewBuildPreviewManager::IsMeantForNextStorey(const engine::Object& eyes) const {
  if (eyes.Forward().y < kSteep) return false;
  const float above = _caster.Feet(eyes.Position()).y + _settings.Height;
  const NewBuildRecords floors = _data.GetAllType({Floor, FloorHalf});
  return std::any_of(floors.begin(), floors.end(), [&](const NewBuildRecord& floor) {
    return core::MathUtils::IsNear(floor->Position.y, above);
  });
}

glm::vec3 NewBuildPreviewManager::AimAtOwnStorey(const engine::Object& eyes) const {
  const glm::vec3 from = eyes.Position(), ahead = eyes.Forward(), feet = _caster.Feet(from);
  const float flat = std::max(0.001f, glm::length(glm::vec2(ahead.x, ahead.z)));
  const float farthest = static_cast<float>(_settings.MaxDistanceForBuild) - 1;
  const float distance = std::min(farthest, (from.y - feet.y) * flat / std::max(0.001f, -ahead.y));
  return feet + glm::vec3(ahead.x, 0, ahead.z) * (distance / flat);
}

/// Not the sea behind the floor, nor a wall.
glm::vec3 NewBuildPreviewManager::AimAtFreeFloor(const glm::vec3& eyes, const glm::vec3& floor) {
  const glm::vec3 feet = _caster.Feet(eyes), aim = BeforeWall(feet, floor);
  const glm::vec3 size = TurnedSize(_construction->Size, _angle);
  const float distance = std::max(0.001f, glm::distance(aim, feet));
  for (float back = 0; back < distance - kNearest; back += kStepBack) {
    const glm::vec3 place = glm::mix(aim, feet, back / distance);
    if (_helper.GetBuilderForOrdinary().HasFoundation(place, size)) return place;
  }
  return aim;
}

std::optional<engine::physics::Hit> NewBuildPreviewManager::Meet(const std::string& layer,
                                                                 const glm::vec3& from,
                                                                 const glm::vec3& way) const {
  return engine::physics::Cast({from, way}, glm::length(way), engine::LayerMask{layer},
                               engine::physics::Triggers::Ignore);
}

/// Who looks at the floor or the ceiling means the wall ahead, too.
glm::vec3 NewBuildPreviewManager::AimAtWall(const engine::Object& eyes) const {
  const glm::vec3 way = eyes.Forward() * static_cast<float>(_settings.MaxDistanceForBuild);
  auto wall = Meet(_settings.LayerForWall, eyes.Position(), way);
  const auto floor = Meet(_settings.LayerForFloor, eyes.Position(), way);
  if (!wall || (floor && floor->distance < wall->distance))
    wall = Meet(_settings.LayerForWall, eyes.Position(), {way.x, 0, way.z});
  return wall ? wall->point : AimAtOwnStorey(eyes);
}

/// Nobody builds behind a wall that he doesn't see over.
glm::vec3 NewBuildPreviewManager::AimAtEdge(const engine::Object& eyes) const {
  const glm::vec3 aim = AimAtOwnStorey(eyes);
  const auto wall = Meet(_settings.LayerForWall, eyes.Position(), aim - eyes.Position());
  return wall ? glm::vec3(wall->point.x, aim.y, wall->point.z) : aim;
}

/// Nobody reaches through a wall; what is held against it stands in front of it.
glm::vec3 NewBuildPreviewManager::BeforeWall(const glm::vec3& feet, const glm::vec3& aim) const {
  const glm::vec3 belowWindows(0, 0.4f, 0), way = aim - feet;
  const auto wall = Meet(_settings.LayerForWall, feet + belowWindows, way);
  if (!wall || std::abs(wall->normal.y) > 0.5f) return aim;
  const glm::vec3 half = TurnedSize(_construction->Size, _angle) * 0.5f + kGap;
  glm::vec3 place = wall->point + wall->normal * glm::dot(glm::abs(wall->normal), half);
  for (const glm::vec3 side : {glm::vec3(1, 0, 0), {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}}) {  // in a corner
    const float room = glm::dot(glm::abs(side), half);
    const auto other = Meet(_settings.LayerForWall, place, side * room);
    if (other) place -= side * (room - other->distance);
  }
  return {place.x, aim.y, place.z};
}

std::optional<glm::vec3> NewBuildPreviewManager::FindCellNear(const glm::vec3& aim) {
  const engine::Camera* const camera = _caster.GetCamera();
  const NewConstructionTypes type = _construction->Type;
  if (!camera || (type != Floor && type != FloorHalf && type != InWater)) return std::nullopt;
  const glm::vec3 eyes = camera->Owner().Position(), way(aim.x - eyes.x, 0, aim.z - eyes.z);
  const glm::vec3 meant =
      glm::length(way) < kReach ? aim : glm::vec3(eyes.x, aim.y, eyes.z) + way * (kReach / glm::length(way));
  std::vector<glm::vec3> cells;
  for (int x = -1; x <= 1; ++x)
    for (int z = -1; z <= 1; ++z)
      cells.push_back(_helper.ToGrid(meant + glm::vec3(x, 0, z) * _settings.Grid, *_construction));
  std::stable_sort(cells.begin(), cells.end(), [&](const glm::vec3& a, const glm::vec3& b) {
    return glm::distance(a, meant) < glm::distance(b, meant);
  });
  const auto found =
      std::find_if(cells.begin(), cells.end(), [&](const glm::vec3& cell) { return Fits(cell); });
  return found == cells.end() ? std::nullopt : std::optional(*found);
}

/// Some types turn as the place wants it.
void NewBuildPreviewManager::TurnWithPlace() {
  if (_construction->Type == WallDecor) _angle = _helper.GetBuilderForDecorWall().LastAngle;
  if (_construction->Type == FloorHalf) TakeAngle();
  if (_construction->Type == Ordinary) TurnFrontToPlayer();
  if (_construction->Type != Wall) return;
  TakeAngle();
  const NewBuildHelperForWall& wall = _helper.GetBuilderForWall();
  if (wall.IsLastWallRotated) _angle += 90;
  if (wall.IsLastWallOnHalf) _angle += 45;
  TurnWallToPlayer();
}

void NewBuildPreviewManager::TurnFrontToPlayer() {
  const engine::Camera* const camera = _caster.GetCamera();
  if (!camera) return;
  TakeAngle();
  const float back = std::round(camera->Owner().Angles().y / 90) * 90 + 180;
  _angle = std::fmod(_angle + back, 360.f);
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
