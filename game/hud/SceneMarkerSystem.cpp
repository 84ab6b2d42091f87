#include "game/hud/SceneMarkerSystem.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Caster.hpp"
#include "game/core/Lessons.hpp"
#include "game/stations/Stations.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace game::hud {
namespace {

constexpr float kGlow = 4;  // metres within which marked things glow and can be used

WinkMakerData PlaceOf(const MarkerSettings& settings, bool stickOn, float height) {
  WinkMakerData data;
  if (const auto* const component = settings.Root->Find<WinkMarkerComponent>()) {
    data = component->GetMarkerData();
    if (data.IsAnchorHeight) data.LayerPoint = settings.LayerPoint;
  } else {
    static const engine::LayerMask kIsland{"Island"};
    data = {.Parent = settings.Root,
            .Pivot = settings.LayerPoint.value_or(settings.Root->Position()),
            .LayerPoint = settings.LayerPoint,
            .Layer = settings.LayerPoint ? engine::LayerMask(0) : kIsland,
            .IsCastToGetPivot = !settings.LayerPoint,
            .Height = height,
            .IsStickOn = stickOn,
            .OnMinHeightStick = settings.OnMinHeightStick};
  }
  data.Icon = settings.Icon;
  if (settings.Distance > 0) data.DistanceDotIcon = settings.Distance;
  data.MinDistanceDotIcon = settings.MinDistance;
  return data;
}

/// How high the models of an object reach above the object's position.
float TopOf(const engine::Object& object) {
  float top = 0;
  for (const engine::Model* const model : object.FindAllBelow<engine::Model>())
    if (model->GetMesh()) top = std::max(top, model->Bounds().Max().y - object.Position().y);
  return top;
}

/// Whether a floor lies between the station and the player. The marks of tall workshops reach into the
/// ceiling, so the height of the mark doesn't tell.
bool IsOnAnotherStorey(const engine::Object& station, const glm::vec3& mark, const glm::vec3& eyes) {
  constexpr float kBelowCeiling = 1;  // metres above the floor
  const glm::vec3 place(mark.x, std::min(mark.y, station.Position().y + kBelowCeiling), mark.z);
  return core::IsBehindWall(place, eyes, {"Foundation"});
}

template <class T>
void DestroyView(engine::Ref<T>& view) {
  if (view) view->Owner().Destroy();
  view = nullptr;
}

}  // namespace

struct SceneMarkerSystem::Eye {
  glm::vec3 place;
  glm::mat4 toClip;

  explicit Eye(const engine::Camera& camera)
      : place(camera.Owner().Position()), toClip(camera.Projection() * camera.View()) {}

  /// In parts of the screen; z is how far ahead.
  glm::vec3 OnScreen(const glm::vec3& point) const {
    const glm::vec4 clip = toClip * glm::vec4(point, 1);
    return {glm::vec2(clip) / clip.w * 0.5f + 0.5f, clip.w};
  }
  /// Whether the icon of a nearer workshop lies in front of the mark. The times on both would cover each
  /// other.
  bool IsCovered(const MarkData& mark, const std::map<int, MarkData>& others) const {
    constexpr float kApart = 0.05f;
    const glm::vec3 head = mark.Icon->GetPivotPosition();
    return std::ranges::any_of(others, [&](const auto& each) {
      const MarkData& other = each.second;
      if (!other.IsStation || !other.IsOn || !other.Icon || !other.Icon->IsShown()) return false;
      const glm::vec3 there = other.Icon->GetPivotPosition();
      return glm::distance(there, place) < glm::distance(head, place) && Apart(there, head) < kApart;
    });
  }
  // Distances in parts of the screen's height. What lies behind the player is 1 from the middle.
  float FromMiddle(const glm::vec3& point) const {
    const glm::vec3 there = OnScreen(point);
    return there.z > 0 ? Length(glm::vec2(there) - 0.5f) : 1;
  }
  float Apart(const glm::vec3& one, const glm::vec3& other) const {
    return Length(OnScreen(one) - OnScreen(other));
  }

 private:
  static float Length(const glm::vec2& way) {
    const glm::vec2 screen = engine::Camera::Main()->Pixels();
    return glm::length(way * screen) / screen.y;
  }
};

void MarkerSettings::SetIcon(const std::string& typeRes) {
  Icon = typeRes == "Axe" ? "icon_axe_marker" : typeRes == "PickAxe" ? "icon_pickaxe_marker" : "";
}

SceneMarkerSystem::SceneMarkerSystem() {
  auto& replace = engine::Bound<construction::ReplaceSignals>();
  engine::Bound<core::Pause>().Listen(this, &SceneMarkerSystem::OnPause);
  engine::Bound<core::ScreenStateChange>().Listen(this, &SceneMarkerSystem::OnScreenStateChange);
  replace.Craft.Listen(this, &SceneMarkerSystem::OnInitReplace);
  replace.Init.Listen(this, &SceneMarkerSystem::OnInitReplace);
  replace.Reset.Listen(this, &SceneMarkerSystem::OnResetReplace);
}

MarkData* SceneMarkerSystem::Register(const MarkerSettings& settings,
                                      const SpriteMarkerFabric::Views& views) {
  MarkData& mark = _markers[settings.Root->Id()];
  mark.Root = settings.Root;
  mark.Name = settings.Root->Name();
  mark.IsOn = settings.IsOn;
  mark.OnClick = settings.OnClick;
  mark.IconName = settings.Icon;
  mark.IsShowBeforeRadarQuestEnd = settings.IsShowBeforeRadarQuestEnd;
  mark.Icon = views.Icon;
  mark.Dot = views.Dot;
  mark.DotListen = views.DotListen;
  const auto tell = [&](auto& view) {
    if (auto press = _hints.Add(*settings.Root, view)) view.AddListen(std::move(press));
  };
  if (views.Icon) tell(*views.Icon);
  if (views.DotListen) tell(*views.DotListen);
  return &mark;
}

MarkData* SceneMarkerSystem::AddStation(const MarkerSettings& settings, bool stickOn, float height) {
  if (!settings.Root || Get(*settings.Root)) return nullptr;
  constexpr float kFar = 5;  // metres; a station's icon shows at least from this far
  WinkMakerData data = PlaceOf(settings, stickOn, height);
  data.DistanceDotIcon = std::max(data.DistanceDotIcon, kFar);
  if (!settings.Root->Find<WinkMarkerComponent>()) {  // puts the mark on top of the station
    constexpr float kAbove = 0.25f;
    const float top = TopOf(*settings.Root);
    data.Pivot.y += top;
    data.Height = std::max(kAbove, height - top);
    data.IsCastToGetPivot = false;
  }
  const auto views = _fabric.CreateStation(data, settings.OnClick, settings.IsOn, settings.StationKind);
  MarkData* const mark = Register(settings, views);
  mark->IsStation = true;
  const auto* const component = settings.Root->Find<stations::UIStationComponent>();
  const stations::Station* const station = component ? _stations.Find(component->Station) : nullptr;
  if (station && station->Kind == stations::StationKind::Catcher) {
    static_cast<StationMarker*>(views.Icon)->SetNeedChangeDistanceOnDone();
    mark->IsIgnoreMotion = true;
  }
  return mark;
}

MarkData* SceneMarkerSystem::Add(const MarkerSettings& settings, bool stickOn, float height) {
  if (!settings.Root || Get(*settings.Root)) return nullptr;
  auto winker = _winkFabric.Create(*settings.Root, kGlow);
  MarkData* const mark =
      Register(settings, _fabric.Create(PlaceOf(settings, stickOn, height), settings.OnClick, settings.IsOn));
  mark->Winker = std::move(winker);
  return mark;
}

MarkData* SceneMarkerSystem::AddDot(const MarkerSettings& settings, bool stickOn, float height,
                                    bool withPure) {
  if (!settings.Root) return nullptr;
  Delete(*settings.Root);
  auto winker = _winkFabric.Create(*settings.Root, kGlow);
  const auto views =
      _fabric.CreateDot(PlaceOf(settings, stickOn, height), settings.OnClick, settings.IsOn, withPure);
  views.DotListen->SetDistance(settings.Distance, settings.MinDistance);
  MarkData* const mark = Register(settings, views);
  mark->Winker = std::move(winker);
  return mark;
}

MarkData* SceneMarkerSystem::AddStory(engine::Object& root, std::function<void()> click,
                                      engine::Object& pivot, const std::string& key) {
  MarkData* const mark = Get(root);
  if (!mark) {
    engine::LogError("[SceneMarkerSystem] Can't find marker for add storyMarker!");
    return nullptr;
  }
  if (mark->Story) {
    engine::LogError("[SceneMarkerSystem] doubling story marker for " + root.Name() + " with key = `" + key +
                     "`");
    return nullptr;
  }
  DestroyView(mark->Dot);
  DestroyView(mark->DotListen);
  mark->Story = _stories.Create(key, std::move(click), pivot);
  mark->Dot = _fabric.CreatePureDot(root, pivot.Position());
  if (mark->Icon) mark->Icon->ChangeOn(false);
  return mark;
}

MarkData* SceneMarkerSystem::InitStory(engine::Object& root, std::function<void()> click,
                                       engine::Object& pivot) {
  const auto* const station = root.Find<stations::UIStationComponent>();
  if (!station || station->Station != "Radar") return nullptr;
  return AddStory(root, std::move(click), pivot, station->Station);
}

MarkData* SceneMarkerSystem::Get(const engine::Object& root) {
  const auto found = _markers.find(root.Id());
  return found == _markers.end() ? nullptr : &found->second;
}

void SceneMarkerSystem::Delete(const engine::Object& root) {
  if (MarkData* const mark = Get(root)) {
    DestroyView(mark->Dot);
    DestroyView(mark->Icon);
    DestroyView(mark->DotListen);
  }
  Forget(root.Id());
}

void SceneMarkerSystem::Forget(int root) {
  const auto mark = _markers.find(root);
  _hints.Delete(root);
  _progress.Delete(root);
  if (mark == _markers.end()) return;
  DestroyView(mark->second.Story);
  _markers.erase(mark);
}

void SceneMarkerSystem::ClearAll() {
  _markers.clear();
  _progress.Clear();
  _hints.Clear();
}

void SceneMarkerSystem::SetOn(const engine::Object& root, bool on) {
  if (MarkData* const mark = Get(root)) SetOn(*mark, on);
}

void SceneMarkerSystem::SetOn(MarkData& mark, bool on) {
  mark.IsOn = on;
  if (mark.Dot) mark.Dot->ChangeOn(on);
  if (mark.DotListen) mark.DotListen->ChangeOn(on);
  if (mark.Icon) mark.Icon->ChangeOn(on && !mark.Story);
  if (on) return;  // the next frame shows the story's card and the glow
  if (mark.Story) mark.Story->Show(false);
  if (mark.Winker) mark.Winker->SetOn(false);
}

void SceneMarkerSystem::SetOnListen(const engine::Object& root, std::function<void()> click) {
  MarkData* const mark = Get(root);
  if (!mark) return;
  SetOn(*mark, true);
  if (mark->Icon) mark->Icon->Listen(std::move(click));
}

void SceneMarkerSystem::ChangeForDrop(const engine::Object& root) {
  constexpr float kFarthest = 10;  // metres
  MarkData* const mark = Get(root);
  if (!mark) return;
  DestroyView(mark->Icon);
  if (mark->Dot) mark->Dot->SetDistance(kFarthest, 0);
}

void SceneMarkerSystem::InitStation(engine::Object& root) {
  if (MarkData* const mark = Get(root)) ShowData(*mark);
}

void SceneMarkerSystem::ShowData(MarkData& mark) {
  _progress.SetDataToMarker(*mark.Root, dynamic_cast<StationMarker*>(mark.Icon.Get()));
}

void SceneMarkerSystem::OnInitReplace() {
  _isReplaceNow = true;
  for (auto& [id, mark] : _markers)
    if (mark.Icon) mark.Icon->UnShow();
}

/// Hides the cards of the story, so that none lies over windows or the map.
void SceneMarkerSystem::OnPause(bool isPause) {
  _isPause = isPause;
  for (auto& [id, mark] : _markers)
    if (mark.Story && isPause) mark.Story->Show(false);
}

bool SceneMarkerSystem::IsMoveOnDove() const {
  constexpr float kStill = 0.1f;  // metres a second
  const glm::vec3 speed = glm::abs(_playerVelocity->Value());
  return _playerPosition->Value() == core::PositionType::Anchor && std::max(speed.x, speed.z) > kStill;
}

float SceneMarkerSystem::GetTimerStMark() const {
  const AbstractListenMarker* const last = _markers.empty() ? nullptr : _markers.rbegin()->second.Icon.Get();
  return last ? last->GetTimer() : 0;
}

void SceneMarkerSystem::SetTimerMarks(float seconds) {
  for (auto& [id, mark] : _markers)
    if (mark.Icon) mark.Icon->SetTimer(seconds);
}

bool SceneMarkerSystem::UseNearestThing() const {
  constexpr float kOnScreen = 0.5f;
  if (!_thing || _nearestThing > kOnScreen) return false;
  _thing->Click(false);
  return true;
}

/// Whether the icons stay away because the player walks. They do so only at home, after some steps, and come
/// back when the player has stood still for a moment.
bool SceneMarkerSystem::IsWalking() {
  constexpr float kStill = 1;      // the square of a speed
  constexpr float kSteps = 2;      // of `_motion`
  constexpr float kMoment = 0.3f;  // seconds
  const glm::vec3 velocity = _playerVelocity->Value() * glm::vec3(1, 0, 1);
  const float speed = glm::dot(velocity, velocity), frame = engine::clock::Delta();
  _motion = speed < kStill ? 0 : _motion + speed * frame;
  if (_playerPosition->Value() != core::PositionType::Anchor) return false;
  if (_motion > kSteps) _delay = kMoment;
  if (_motion == 0) _delay = std::max(0.f, _delay - frame);
  return _delay > 0;
}

bool SceneMarkerSystem::IsHidden(MarkData& mark, const glm::vec3& pivot, const Eye& eye,
                                 bool isSelected) const {
  if (mark.IsStation && !mark.Icon) return false;  // walls cover the station's dot anyway
  if (mark.IsStation)
    return mark.Wall.Hides([&] {
      return core::IsBehindWall(pivot, eye.place) || IsOnAnotherStorey(*mark.Root, pivot, eye.place);
    }) || (!isSelected && eye.IsCovered(mark, _markers));
  if (isSelected || mark.DotListen) return false;
  return mark.Wall.Hides(
      [&] { return core::IsBehindWall(pivot, eye.place) && !core::IsVisibleFrom(*mark.Root, eye.place); });
}

void SceneMarkerSystem::Update(MarkData& mark, const Eye& eye, bool isWalking, bool isSelected) {
  const glm::vec3 pivot = mark.Icon ? mark.Icon->GetPivotPosition() : mark.Root->Position();
  const glm::vec3 way = pivot - eye.place;
  const float sqrDistance = glm::dot(way, way);
  const bool isNear =
      (mark.Icon && mark.Icon->IsInRange(sqrDistance)) || (mark.Dot && mark.Dot->IsInRange(sqrDistance));
  const bool isHidden = (isNear || isSelected) && IsHidden(mark, pivot, eye, isSelected);
  const bool isOffered =
      mark.Icon && !isHidden && (isSelected || (!isWalking && mark.Icon->IsInRange(sqrDistance)));
  bool isShown = false;
  if (isOffered && isSelected)  // as if the mark stood in the middle of the screen, a metre away
    isShown = mark.Icon->PostLookAt(way, 1, glm::vec3(0.5f));
  else if (isOffered)
    isShown = mark.Icon->PostLookAt(way, sqrDistance, eye.OnScreen(pivot));
  else if (mark.Icon)
    mark.Icon->UnShow();
  if (isShown) {
    ShowData(mark);
    const float fromMiddle = eye.FromMiddle(pivot);
    _nearest = std::min(_nearest, fromMiddle);
    const bool isOwnWorkshop = _playerPosition->Value() == core::PositionType::Anchor &&
                               mark.Root->Find<stations::UIStationComponent>();
    if (!isOwnWorkshop && sqrDistance < kGlow * kGlow && fromMiddle < _nearestThing &&
        (!core::IsBehindWall(pivot, eye.place) || core::IsVisibleFrom(*mark.Root, eye.place))) {
      _nearestThing = fromMiddle;
      _thing = mark.Icon;
    }
  }
  if (mark.Dot && (isShown || (isHidden && !mark.IsStation)))
    mark.Dot->UnShow();
  else if (mark.Dot)
    mark.Dot->LookAt(sqrDistance);
  if (mark.DotListen) mark.DotListen->LookAt(sqrDistance);
  if (mark.Winker && isWalking && !isSelected)
    mark.Winker->SetOn(false);
  else if (mark.Winker)
    mark.Winker->Show(sqrDistance);
}

bool SceneMarkerSystem::IsAskedFor(const MarkData& mark) const {
  return std::ranges::any_of(*core::Lessons::TutorialStationNeedOpen,
                             [&](const std::string& name) { return mark.Name.find(name) != mark.Name.npos; });
}

void SceneMarkerSystem::LeadTo(engine::Object& thing, const std::string& icon) {
  _wanted = thing;
  _wantedIcon = icon;
}

void SceneMarkerSystem::PointAt(const glm::vec3& place, const std::string& icon) {
  if (_screenState != core::ScreenState::None || _playerPosition->Value() != core::PositionType::Anchor)
    return _pointer->Hide();
  _pointer->ShowAdditionalMarkerForInvisible(_uiPointer, place, icon);
  _pointer->Listen([this, place] { _lookAt.Fire(place, 1); });
}

void SceneMarkerSystem::LateTick() {
  const engine::Camera* const camera = engine::Camera::Main();
  _nearest = _nearestThing = 1;
  _thing = nullptr;
  if (_isPause || !camera) return _pointer->Hide();
  const engine::clock::Ticks began = engine::clock::Steady();
  const Eye eye(*camera);
  const bool isWalking = IsWalking();
  const int selected = _hints.SelectedRoot();
  const MarkData* asked = nullptr;
  std::vector<int> gone;
  for (auto& [id, mark] : _markers) {
    if (!mark.Root)
      gone.push_back(id);
    else if (!mark.IsOn || (mark.IsShowBeforeRadarQuestEnd && !core::Lessons::IS_END_RADAR_QUEST))
      continue;
    else if (mark.Story) {
      _stories.Show(*mark.Story);
      if (mark.Dot)
        mark.Dot->LookAt(glm::dot(mark.Root->Position() - eye.place, mark.Root->Position() - eye.place));
    } else if (!_isReplaceNow) {
      Update(mark, eye, isWalking && !mark.IsIgnoreMotion, id == selected);
      if (IsAskedFor(mark)) asked = &mark;
    }
  }
  for (const int root : gone) Forget(root);
  if (asked && asked->Icon)
    PointAt(asked->Icon->GetPivotPosition(), asked->IconName);
  else if (_wanted && _wanted->IsActive())
    PointAt(_wanted->Position(), _wantedIcon);
  else
    _pointer->Hide();
  TimeLateTick = engine::clock::Steady() - began;
}

}  // namespace game::hud
