#include "game/map/PinPanel.hpp"

#include <algorithm>
#include <array>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::map {
namespace {

/// Where the way from the middle of the screen to a point leaves the area that pins keep to.
glm::vec2 AtTheEdge(const glm::vec2& screen, const glm::vec2& point) {
  constexpr glm::vec2 kZone{0.9f, 0.76f};  // parts of the screen
  const glm::vec2 way = point - screen / 2.f, room = screen * kZone / 2.f;
  const glm::vec2 part = glm::abs(way) / room;
  return screen / 2.f + way / std::max({part.x, part.y, 1.f});
}

}  // namespace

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

void UIPin::MakeRoomFor(const UIPin& other) const {
  const auto* const rect = Owner().Find<engine::Rect>();
  const float room = Owner().ToWorld({rect->Width(), 0, 0}).x - Owner().Position().x;
  const glm::vec2 there = other.Owner().Position(), way = glm::vec2(Owner().Position()) - there;
  const float apart = glm::length(way);
  if (apart >= room) return;
  const glm::vec2 aside = apart > 1 ? way / apart : glm::vec2(1, 0);
  Owner().SetPosition({there + aside * room, 0});
}

void UIPin::MoveSign(const engine::Camera& camera, const std::vector<const engine::Rect*>& covers) {
  constexpr float kSide = 0.39f, kTop = 0.82f;  // parts of the screen, from its middle and from below
  Move(camera);
  const glm::vec2 part = glm::vec2(Owner().Position()) / camera.Pixels();
  const bool hasRoom = std::abs(part.x - 0.5f) < kSide && part.y > 0 && part.y < kTop;
  _text->Owner().SetActive(hasRoom && !IsTextBelow(covers));
}

bool UIPin::IsTextBelow(const std::vector<const engine::Rect*>& covers) const {
  const float half = _text->PreferredSize().x / 2;
  return std::ranges::any_of(covers, [&](const engine::Rect* cover) {
    return std::ranges::any_of(std::array{-half, 0.f, half}, [&](float x) {
      return cover->Contains(glm::vec2(_text->Owner().ToWorld({x, 0, 0})));
    });
  });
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

void PinPanel::OnLateFrame() {
  if (!_camera) return;
  constexpr int kRefresh = 15;
  const bool isDue = _frame++ % kRefresh == 0;
  std::vector<const engine::Rect*> covers;
  for (const auto& pin : {_home, _player, _selectedIsland, _speedUp, _enter}) {
    if (!pin->Owner().IsActive()) continue;
    pin->Move(*_camera);
    covers.push_back(pin->Owner().Find<engine::Rect>());
  }
  if (_home->Owner().IsActive() && _player->Owner().IsActive()) _player->MakeRoomFor(*_home);
  for (const auto& [point, pin] : _markers) {
    if (isDue) pin->RefreshText();
    pin->MoveSign(*_camera, covers);
  }
  for (const auto& pin : _strangers) pin->MoveSign(*_camera, covers);
}

}  // namespace game::map
