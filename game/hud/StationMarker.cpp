#include "game/hud/StationMarker.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/hud/StationProgressManager.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(FieldMarker)
COMPONENT(StationMarker)
COMPONENT(StationCatcherMarker)

void FieldMarker::SetProgress(float progress) {
  _fill->Fill = std::clamp(progress, 0.f, 1.f);
  _back->Color = progress < 1 ? _backColor : _fullColor;
}

void FieldMarker::SetIcon(const std::string& name) {
  _icon->Owner().SetActive(!name.empty());
  if (!name.empty() && (!_icon->Sprite || _icon->Sprite->name != name))
    _icon->SetSprite(ui::UIAtlases::GetSprite(name));
}

void StationMarker::SetIcon(const std::string& iconName) {
  _iconName = iconName;
  _icon->SetSprite(ui::UIAtlases::GetSprite(iconName));
}

void StationMarker::Fade(float canvas, float icons) {
  _content->Alpha = canvas;
  _gear->Alpha = icons * _iconsAlpha;
}

float StationMarker::Turn(const glm::vec3& uvCoord) {
  constexpr float kUnit = 0.006f, kUsual = 2.5f;  // the scale of the face, `kUsual` metres away
  engine::Object& face = _canvas->Owner();
  bool isLowered = false;
  if (const engine::Camera* const camera = engine::Camera::Main()) {
    // The highest position of the face, in parts of the screen. Above are the day and the vitals, and on the
    // left the effects on the player.
    const float top = glm::mix(0.66f, 0.79f, glm::smoothstep(0.3f, 0.4f, uvCoord.x));
    constexpr float kNearer = 0.5f;  // so that the station doesn't hide the lowered face
    const engine::Object& eyes = camera->Owner();
    const glm::vec3 head = _headTransform->Position();
    const float above = std::max(0.f, uvCoord.y - top) * 2 * uvCoord.z / camera->Projection()[1][1];
    isLowered = above > 0;
    const float nearer = isLowered ? kNearer : 1;
    face.SetPosition(glm::mix(eyes.Position(), head - above * eyes.Up(), nearer));
    face.SetRotation(eyes.Rotation());
    const float distance = glm::distance(eyes.Position(), head);
    face.SetLocalScale(glm::vec3(nearer * kUnit * std::sqrt(distance / kUsual)));  // large enough from afar
  }
  const glm::vec2 at(uvCoord), least(_insideRect.x, _insideRect.y), most(_insideRect.z, _insideRect.w);
  const float outside = glm::distance(at, glm::clamp(at, least, most));
  _canvas->Alpha = std::max(0.f, 1 - outside / _radiusRect);
  return isLowered ? 0 : _canvas->Alpha;  // the stick would lead past the face into the sky
}

void StationMarker::ChangeGear(bool on) {
  if (on == _isGear) return;
  _isGear = on;
  _gear->Owner().SetActive(on);
  _content->Owner().SetActive(!on);
  StateChanged.Fire(GetState());
}

bool StationMarker::SetData(StationProgress& progress) {
  ChangeGear(progress.IsEmpty);
  if (progress.IsEmpty) return false;
  const bool sorts = progress.IsNeedSort && !_keepsOrder;
  if (sorts)
    std::stable_sort(progress.Cells.begin(), progress.Cells.end(),
                     [](const CellProgress& one, const CellProgress& other) { return one.IsBefore(other); });
  size_t used = 0;
  const CellProgress* running = nullptr;
  for (const CellProgress& cell : progress.Cells) {
    if (cell.IsEmpty) continue;
    FieldMarker& field = Field(used++);
    field.SetProgress(cell.Progress);
    field.SetIcon(cell.Icon());
    if (!running && cell.IsProduce) running = &cell;
  }
  ShowFields(used);
  ShowTimeOf(running);
  OnDone(!progress.IsTimerActive);
  return sorts;
}

void StationMarker::SetData(const DataFromLongEntry& data) {
  const core::Ticks left = data.Duration->Value, whole = data.Timestamp->Value;
  ShowOne(_iconName, left <= 0 || whole <= 0 ? 1 : 1 - static_cast<float>(left) / static_cast<float>(whole));
  SetTime(left > 0 ? core::TimeUtil::GetHMS(left) : "");
}

void StationMarker::SetData(int second, float progress) {
  constexpr float kReady = 10;  // metres, for a chest that can be opened
  const bool isReady = second <= 0;
  ShowOne(isReady ? "hand_icon" : _iconName, isReady ? 1 : std::min(progress, 0.999f));
  SetTime(isReady ? "" : core::TimeUtil::GetHMS(second));
  if (isReady) _maxSqrDistance = kReady * kReady;
}

void StationMarker::SetFirstCellEmpty() {
  Field(0).SetIcon(_iconName);
  Field(0).SetProgress(0);
}

FieldMarker& StationMarker::Field(size_t place) {
  engine::Object& first = _fields.front()->Owner();
  while (place >= _fields.size())
    _fields.emplace_back(engine::Copy(first, first.Parent()).Find<FieldMarker>());
  return *_fields[place];
}

void StationMarker::ShowFields(size_t count) {
  for (size_t i = 0; i < _fields.size(); ++i) _fields[i]->Owner().SetActive(i < count);
}

void StationMarker::ShowOne(const std::string& icon, float progress) {
  ChangeGear(false);
  ShowFields(1);
  Field(0).SetIcon(icon);
  Field(0).SetProgress(progress);
}

void StationMarker::ShowTimeOf(const CellProgress* running) {
  SetTime(running ? engine::Format("{0:D2}:{1:D2}", running->Minutes, running->Second) : "");
}

void StationMarker::SetTime(const std::string& text) {
  _time->Owner().SetActive(!text.empty());
  if (_time->GetText() != text) _time->SetText(text);
}

void StationMarker::OnDone(bool isDone) {
  constexpr float kDone = 5;  // metres
  if (_startSqrDistance) _maxSqrDistance = isDone ? kDone * kDone : *_startSqrDistance;
}

bool StationCatcherMarker::SetData(StationProgress& progress) {
  std::vector<CellProgress>& cells = progress.Cells;
  ChangeGear(progress.IsEmpty);
  if (progress.IsEmpty) return false;
  const bool sorts = progress.IsNeedSort;
  if (sorts)
    std::ranges::stable_sort(cells, std::greater(), [](const CellProgress& cell) {
      const bool isUnderWay = 0 < cell.Progress && cell.Progress < 1;
      return std::pair(isUnderWay, cell.Progress);
    });
  const bool isWorking = progress.IsTimerActive;
  for (size_t place = 0; place < _bullets.size(); ++place)
    _bullets[place]->SetActive(place < cells.size() && cells[place].Progress >= 1);
  ShowOne(IconName(), isWorking ? cells.front().Progress : 1);
  ShowTimeOf(isWorking ? &cells.front() : nullptr);
  _inProcess->SetActive(isWorking);
  _processDone->SetActive(!isWorking);
  OnDone(!isWorking);
  return sorts;
}

void StationCatcherMarker::OnFrame() {
  constexpr float kSpeed = 35;  // degrees a second
  const float angle = std::fmod(kSpeed * static_cast<float>(engine::clock::Game()), 360.f);
  if (_inProcess->IsActive()) _inProcess->SetLocalAngles({0, 0, -angle});
}

}  // namespace game::hud
