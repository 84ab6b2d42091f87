#include "game/map/PinPanel.hpp"

#include <algorithm>
#include <array>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <span>

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::map {
namespace {

// Lower edge of the bar at the top, and how far below it pins begin to fade, in parts of the screen's height.
constexpr float kBar = 0.88f, kSoft = 0.02f;

/// The point itself, or where the way to it from the middle of the screen leaves the area for pins.
glm::vec2 AtTheEdge(const glm::vec2& screen, const glm::vec2& point) {
  constexpr float kSide = 0.45f, kUp = 0.32f, kDown = 0.38f;  // parts of the screen, from its middle
  const glm::vec2 way = point - screen / 2.f, room = screen * glm::vec2(kSide, way.y > 0 ? kUp : kDown);
  const glm::vec2 part = glm::abs(way) / room;
  return screen / 2.f + way / std::max({part.x, part.y, 1.f});
}

float SizeOf(const Area& area) {
  const glm::vec2 size = glm::max(area.to - area.from, glm::vec2(0));
  return size.x * size.y;
}

Area Shifted(const Area& area, const glm::vec2& way) { return {area.from + way, area.to + way}; }

/// The upper right corner of what the bar at the top leaves of the screen.
glm::vec2 BelowBar(const engine::Camera& camera) { return camera.Pixels() * glm::vec2(1, kBar - kSoft); }

/// The number of covered pixels: those of `taken` behind the area, and those of the area itself behind the
/// bar or off the screen.
float Hidden(const Area& area, const engine::Camera& camera, const std::vector<Area>& taken) {
  const auto common = [&](const Area& other) {
    return SizeOf({glm::max(area.from, other.from), glm::min(area.to, other.to)});
  };
  float hidden = SizeOf(area) - common({glm::vec2(0), BelowBar(camera)});
  for (const Area& each : taken) hidden += common(each);
  return hidden;
}

/// The offset with which the area hides least. Long offsets count as worse.
glm::vec2 WayToRoom(const Area& area, std::span<const glm::vec2> ways, const engine::Camera& camera,
                    const std::vector<Area>& taken) {
  constexpr glm::vec2 kFar{0.3f, 0.9f};  // each pixel of the offset counts like so many hidden pixels
  return *std::ranges::min_element(ways, {}, [&](const glm::vec2& way) {
    return Hidden(Shifted(area, way), camera, taken) + glm::dot(kFar, glm::abs(way));
  });
}

/// Offsets to try for a pin that finds no room at its island, in parts of the pin's size.
std::vector<glm::vec2> WaysAsideAndDown() {
  std::vector<glm::vec2> ways;
  for (const float down : {0.f, 0.6f, 1.2f, 1.8f})
    for (const float aside : {0.f, 0.25f, 0.5f, 0.6f, 0.75f}) {
      ways.emplace_back(aside, -down);
      ways.emplace_back(-aside, -down);
    }
  return ways;
}

}  // namespace

Area AreaOf(const engine::Object& object) {
  const auto* const rect = object.Find<engine::Rect>();
  return {object.ToWorld({rect->From(), 0}), object.ToWorld({rect->To(), 0})};
}

COMPONENT(UIPin)
COMPONENT(PinPanel)

void UIPin::Show(const glm::vec3& place) {
  _on = nullptr;
  _place = place;
  Owner().SetActive(true);
}

void UIPin::Show(engine::Object& on) {
  _on = on;
  Owner().SetActive(true);
}

void UIPin::ShowAt(const glm::vec3& middle, const glm::vec3& below) {
  Show(below);
  _middle = middle;
}

void UIPin::SetIcon(const std::string& icon) const { ui::UISupport::SetSprite(_icon, icon); }

void UIPin::Move(const engine::Camera& camera) {
  const glm::vec3 seen = camera.ToScreen(Place());
  const glm::vec2 point = seen.z < 0 ? camera.Pixels() - glm::vec2(seen) : glm::vec2(seen);
  const glm::vec2 shown = _arrow ? AtTheEdge(camera.Pixels(), point) : point;
  Owner().SetPosition({shown, 0});
  if (!_arrow) return;
  _arrow->SetActive(glm::distance(shown, point) > 1);
  Rotate(point - shown);
}

void UIPin::MakeWayForBar(const engine::Camera& camera) const {
  const float part = Owner().Position().y / camera.Pixels().y;
  Owner().FindOrAdd<engine::Group>().Alpha = glm::clamp((kBar - part) / kSoft, 0.f, 1.f);
}

void UIPin::MakeRoomFor(const UIPin& other) const {
  const auto* const rect = Owner().Find<engine::Rect>();
  const float room = Owner().ToWorld({rect->Width(), 0, 0}).x - Owner().Position().x;
  const glm::vec2 there = other.Owner().Position(), way = glm::vec2(Owner().Position()) - there;
  const float apart = glm::length(way);
  if (apart >= room) return;
  const glm::vec2 aside = apart > 1 ? way / apart : glm::vec2(1, 0);
  Owner().SetPosition({there + aside * room, 0});
}

void UIPin::FindRoom(const engine::Camera& camera, std::vector<Area> taken, const glm::vec2& end) const {
  constexpr float kShore = 0.6f;  // of the way from the middle to the place below
  constexpr float kSign = 21;     // units from the place above to the upper edge of the sign there
  constexpr float kMargin = 8;    // units, to the edge of the screen
  const glm::vec2 below = Owner().Position(),
                  middle = IsInSight() ? glm::vec2(camera.ToScreen(_middle)) : below;
  if (glm::clamp(middle, glm::vec2(0), end) != middle) return Owner().SetPosition({-camera.Pixels(), 0});
  const float reach = glm::distance(middle, below), shore = reach * kShore;
  const float unit = Owner().ToWorld({1, 0, 0}).x - below.x, above = reach + kSign * unit;
  // Only the upper half of the area around the pin's own island counts as taken, so that the pin can touch
  // the shore.
  for (Area& each : taken)
    if (glm::clamp(middle, each.from, each.to) == middle) each.from.y = middle.y;
  const Area area = Shown();
  const glm::vec2 now = (area.from + area.to) / 2.f, half = area.to - now;
  const auto inside = [&](const glm::vec2& way) {
    const glm::vec2 least = half + kMargin * unit;
    return glm::clamp(now + way, least, glm::max(BelowBar(camera) - least, least)) - now;
  };
  std::vector<glm::vec2> ways;
  for (const float slide : {0.f, 0.5f, -0.5f, 1.f, -1.f})
    for (const glm::vec2& place :
         {glm::vec2(slide * half.x, -shore - half.y), glm::vec2(shore + half.x, slide * half.y),
          glm::vec2(-shore - half.x, slide * half.y), glm::vec2(slide * half.x, above + half.y)})
      ways.push_back(inside(middle + place - now));
  glm::vec2 way = WayToRoom(area, ways, camera, taken);
  const bool isLost = Hidden(Shifted(area, way), camera, taken) > SizeOf(area) / 4;
  if (isLost) {
    ways = WaysAsideAndDown();
    for (glm::vec2& each : ways) each = inside(each * (area.to - area.from));
    way = WayToRoom(area, ways, camera, taken);
  }
  const Area room = Shifted(area, way);
  const bool isApart = isLost || glm::distance(glm::clamp(middle, room.from, room.to), middle) > above + 1;
  Owner().SetPosition({below + way, 0});
  _lead->Owner().SetActive(isApart && IsInSight());
  if (isApart) LeadTo(middle);
}

void UIPin::LeadTo(const glm::vec2& place) const {
  const Area area = Shown();
  const glm::vec2 from = glm::clamp(place, area.from, area.to), way = place - from;
  const float unit = Owner().ToWorld({1, 0, 0}).x - Owner().Position().x;
  engine::Object& line = _lead->Owner();
  line.SetPosition({from, 0});
  line.SetLocalAngles({0, 0, glm::degrees(std::atan2(-way.x, way.y))});
  _lead->SetHeight(glm::length(way) / unit);
}

Area UIPin::Shown() const { return AreaOf(Owner()); }

Area UIPin::Covered() const {
  const Area shown = Shown();
  return {{shown.from.x, 2 * shown.from.y - shown.to.y}, shown.to};
}

Area UIPin::Written() const {
  const engine::Object& text = _text->Owner();
  const glm::vec2 half{_text->PreferredSize().x / 2 + 4, 9};
  return {text.ToWorld({-half, 0}), text.ToWorld({half, 0})};
}

void UIPin::PutTextBack() const {
  engine::Object& text = _text->Owner();
  text.SetLocalPosition({0, text.LocalPosition().y, 0});
}

void UIPin::ShowText(const engine::Camera& camera, std::vector<Area>& taken) const {
  constexpr float kSide = 0.39f, kTop = 0.82f;  // parts of the screen, from its middle and from below
  engine::Object& text = _text->Owner();
  const Area area = Written();
  const glm::vec2 aside{(area.to.x - area.from.x) / 2, 0};
  const glm::vec2 way = WayToRoom(area, std::array{glm::vec2(0), aside, -aside}, camera, taken);
  const glm::vec2 part = glm::vec2(Owner().Position()) / camera.Pixels();
  const bool hasRoom = std::abs(part.x - 0.5f) < kSide && part.y > 0 && part.y < kTop &&
                       Hidden(Shifted(area, way), camera, taken) < 1;
  text.SetActive(hasRoom);
  if (!hasRoom) return;
  text.SetPosition(text.Position() + glm::vec3(way, 0));
  taken.push_back(Shifted(area, way));
}

void UIPin::Rotate(const glm::vec2& direction) const {
  _arrow->SetLocalAngles({0, 0, glm::degrees(std::atan2(direction.x, -direction.y))});
}

UIPin& PinPanel::Add(const UIPin& kind, const glm::vec3& place, const std::string& icon) {
  engine::Object& marker = engine::Copy(kind.Owner(), &Owner());
  marker.MoveToFirst();  // behind everything that can be pressed
  UIPin& pin = *marker.Find<UIPin>();
  pin.SetIcon(icon);
  pin.Show(place);
  return pin;
}

UIPin& PinPanel::AddMarker(const core::MapPoint& point, const glm::vec3& place, const std::string& icon) {
  UIPin& pin = Add(*_marker, place, icon);
  _markers.emplace_back(point, pin);
  return pin;
}

UIPin* PinPanel::Marker(const core::MapPoint& point) const {
  const auto marker = std::ranges::find(_markers, point, [](const auto& each) { return each.first; });
  return marker == _markers.end() ? nullptr : marker->second.Get();
}

void PinPanel::AddStranger(const glm::vec3& place, const std::string& icon, const std::string& name) {
  UIPin& pin = Add(*_stranger, place, icon);
  pin.SetText(name);
  _strangers.emplace_back(pin);
}

void PinPanel::RemoveStrangers() {
  for (const auto& pin : std::exchange(_strangers, {})) pin->Owner().Destroy();
}

std::vector<UIPin*> PinPanel::Signs() const {
  std::vector<UIPin*> signs;
  for (const auto& [point, pin] : _markers) signs.push_back(pin.Get());
  for (const auto& pin : _strangers) signs.push_back(pin.Get());
  std::erase_if(signs, [](const UIPin* sign) { return !sign->Owner().IsActive(); });
  return signs;
}

void PinPanel::OnLateFrame() {
  if (!_camera) return;
  constexpr int kRefresh = 15;
  if (_frame++ % kRefresh == 0)
    for (const auto& [point, pin] : _markers) pin->RefreshText();
  for (const auto& pin : {_home, _player})
    if (pin->Owner().IsActive()) pin->Move(*_camera);
  if (_home->Owner().IsActive() && _player->Owner().IsActive()) _player->MakeRoomFor(*_home);
  std::vector<Area> taken, wanted;  // `wanted` also has the texts that signs could show
  if (_inFront && _inFront->IsActive()) taken = wanted = {AreaOf(*_inFront)};
  for (UIPin* const sign : Signs()) {
    sign->Move(*_camera);
    sign->MakeWayForBar(*_camera);
    sign->PutTextBack();
    taken.push_back(sign->Covered());
    wanted.insert(wanted.end(), {sign->Covered(), sign->Written()});
  }
  for (const auto& pin : {_home, _player})
    if (pin->Owner().IsActive()) wanted.push_back(pin->Shown());
  for (const auto& pin : {_enter, _speedUp, _selectedIsland, _storyIsland}) {
    if (!pin->Owner().IsActive()) continue;
    pin->Move(*_camera);
    // Buttons stay when their island lies behind the bar.
    const bool isSign = pin == _selectedIsland || pin == _storyIsland;
    pin->FindRoom(*_camera, wanted, isSign ? BelowBar(*_camera) : _camera->Pixels());
    pin->MakeWayForBar(*_camera);
    wanted.push_back(pin->Shown());
    taken.push_back(pin->Shown());
  }
  for (const auto& pin : {_home, _player})
    if (pin->Owner().IsActive()) taken.push_back(pin->Covered());
  for (const UIPin* const sign : Signs()) sign->ShowText(*_camera, taken);
}

}  // namespace game::map
