#include "game/hud/HudMarkers.hpp"

#include <algorithm>

#include "engine/app/Window.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Caster.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/StorySignals.hpp"
#include "game/stations/StationInstance.hpp"

namespace game::hud {
namespace {

/// The mark's alpha at this distance: from 0 at the end of its range to 1 well within it.
float Fade(const Marker& marker, float distance) {
  if (distance < marker.MinDrawDistance) return 0;
  const float inside = marker.Less ? marker.DrawDistance - distance : distance - marker.DrawDistance;
  return std::clamp(inside / std::max(0.15f * marker.DrawDistance, 0.01f), 0.f, 1.f);
}

/// The mark's alpha at this height of the screen. Marks of far places fade out towards the vital signs.
float RoomBelowStatus(const Marker& marker, float height) {
  constexpr float kStatus = 0.87f, kFade = 0.03f;  // parts of the screen, from below
  const float part = height / static_cast<float>(engine::Window::Size().y);
  return marker.Less ? 1 : std::clamp((kStatus - part) / kFade, 0.f, 1.f);
}

/// The point near the edge of the screen, on the side to which `way` leads.
glm::vec2 AtTheEdge(const engine::Camera& camera, const glm::vec3& way) {
  constexpr float kMargin = 0.14f;  // of the screen's height
  const engine::Object& eyes = camera.Owner();
  const glm::vec2 aside(glm::dot(eyes.Right(), way), glm::dot(eyes.Up(), way));
  const glm::vec2 middle = glm::vec2(engine::Window::Size()) * 0.5f;
  const glm::vec2 room = middle - kMargin * 2 * middle.y;
  return middle + aside / std::max({std::abs(aside.x) / room.x, std::abs(aside.y) / room.y, 1e-4f});
}

glm::vec2 BesideButtons(glm::vec2 at, const glm::vec2& room, const std::vector<TakenRoom::Area>& buttons) {
  for (const auto& [from, to] : buttons)
    if (at.x + room.x > from.x && at.x - room.x < to.x && at.y + room.y > from.y && at.y - room.y < to.y)
      at.x = from.x - room.x;
  return at;
}

}  // namespace

COMPONENT(UIMarkerPanel)
COMPONENT(InteractableComponentMarker)
COMPONENT(UIHudMarkerView)

void UIMarkerPanel::Set(const std::shared_ptr<Marker>& marker) {
  _marker = marker;
  ui::UISupport::SetSprite(_icon, marker->Icon);
  if (!marker->NewRomb.empty()) SetRomb(marker->NewRomb);
  if (marker->IconColor) SetColor(*marker->IconColor);
  _lesson->SetComponentUid(marker->SupportUid);
  _tutorial->SetComponentUid(marker->SupportUid);
  _button->Listen([marker] { ui::Do(marker->OnClick); });
  Select(false);
}

void UIMarkerPanel::Select(bool select) {
  _isSelected = select;
  _pulse->SetEnabled(select);
  _arrow->SetActive(select);
  _pulse->Owner().SetLocalScale(glm::vec3(1));
}

bool UIMarkerPanel::IsTutorialTarget() const { return _tutorial->IsSelected(); }

bool UIMarkerPanel::IsBehindWall(const glm::vec3& eyes) {
  return _wall.Hides([&] { return core::IsBehindWall(_marker->Position, eyes, {"Wall", "Foundation"}); });
}

glm::vec2 UIMarkerPanel::Room() const {
  constexpr float kArrow = 2.4f;  // how many times as high a mark is with its arrow
  const glm::vec2 half = Owner().Find<engine::Rect>()->GetSize() / 2.f;
  return half * glm::vec2(1, _isSelected ? kArrow : 1) * Owner().Parent()->Scale().x * _marker->Scale;
}

void UIMarkerPanel::ShowWork(const std::optional<StationWork>& work) {
  _work->Owner().SetActive(work.has_value());
  _time->Owner().SetActive(work && !work->IsDone());
  if (!work) return;
  _work->Fill = work->Part;
  _work->Color = work->IsDone() ? _doneColor : _inProcessColor;
  if (_time->GetText() != work->Time) _time->SetText(work->Time);
}

void UIMarkerPanel::ShowAt(const glm::vec2& point, float alpha) {
  Owner().SetActive(alpha > 0);
  if (alpha <= 0) return;
  Owner().SetPosition({point, 0});
  Owner().SetLocalScale(glm::vec3(_marker->Scale, _marker->Scale, 1));
  _group->Alpha = alpha;
}

void InteractableComponentMarker::Show(bool select, const std::string& text) {
  _isSelected = select;
  _text->SetText(text);
  Owner().FindAbove<UIMarkerPanel>()->Select(select);
}

UIMarkerPanel* UIHudMarkerView::Find(const std::string& uid) const {
  const auto found =
      std::ranges::find_if(_panels, [&](const Panel& panel) { return panel && panel->Source()->Uid == uid; });
  return found == _panels.end() ? nullptr : found->Get();
}

void UIHudMarkerView::Add(const std::shared_ptr<Marker>& marker) {
  if (Find(marker->Uid)) return;
  _panels.emplace_back(engine::Copy(_panel->Owner(), &Owner()).Find<UIMarkerPanel>());
  _panels.back()->Owner().SetName(marker->Uid);
  _panels.back()->Set(marker);
}

void UIHudMarkerView::Remove(const std::shared_ptr<Marker>& marker) {
  const auto found =
      std::ranges::find_if(_panels, [&](const Panel& panel) { return panel && panel->Source() == marker; });
  if (found == _panels.end()) return;
  (*found)->Owner().Destroy();
  _panels.erase(found);
}

void UIHudMarkerView::SelectMarker(const std::string& name, bool select) {
  const auto found = std::ranges::find_if(
      _panels, [&](const Panel& panel) { return panel && engine::Contains(panel->Source()->Uid, name); });
  if (found != _panels.end()) (*found)->Select(select);
}

void UIHudMarkerView::ChangeMarker(const std::string& uid, const std::string& newRomb) {
  if (auto* const panel = Find(uid)) panel->SetRomb(newRomb);
}

void UIHudMarkerView::ChangeMarkerColor(const std::string& uid, const engine::Color& color) {
  if (auto* const panel = Find(uid)) panel->SetColor(color);
}

void UIHudMarkerView::Refresh(const std::function<bool(const Marker&)>& isShown, const TakenRoom& taken,
                              bool isAtHome) {
  const engine::Camera* const camera = engine::Camera::Main();
  for (const Panel& panel : _panels) {
    const auto& pulses = panel->Source()->Pulses;
    if (pulses && !panel->IsTutorialTarget() && pulses() != panel->IsSelected())
      panel->Select(!panel->IsSelected());
    if (camera && isShown(*panel->Source()))
      Place(*panel, *camera, taken, isAtHome);
    else
      panel->ShowAt({}, 0);
  }
}

void UIHudMarkerView::Place(UIMarkerPanel& panel, const engine::Camera& camera, const TakenRoom& taken,
                            bool isAtHome) {
  const Marker& marker = *panel.Source();
  const glm::vec3 way = marker.Position - camera.Owner().Position();
  const glm::vec3 point = camera.ToScreen(marker.Position);
  const auto work = marker.Station ? StationWork::Of(*marker.Station) : std::nullopt;
  panel.ShowWork(work);
  const bool isRipe = marker.IsGrower && work && work->IsDone();
  const glm::vec2 size = engine::Window::Size();
  const bool isInSight =
      point.z > 0 && point.x >= 0 && point.x <= size.x && point.y >= 0 && point.y <= size.y;
  glm::vec2 at = isInSight ? glm::vec2(point) : AtTheEdge(camera, way);
  const glm::vec2 room = panel.Room();
  const glm::vec2 free = BesideButtons(at, room, taken.Buttons);
  const bool isOnButtons = free != at;
  at = free;
  const bool isOnVitals = at.x - room.x < taken.Vitals.x && at.y + room.y > taken.Vitals.y;
  float alpha = 1;
  if (!panel.IsSelected()) {
    alpha = work && isAtHome ? 1 : Fade(marker, glm::length(way));
    alpha *= RoomBelowStatus(marker, at.y);
    if (isRipe || (!isInSight && !marker.IsAlwaysVisible)) alpha = 0;
    if (marker.IsHiddenByWalls &&
        (isOnVitals || isOnButtons || panel.IsBehindWall(camera.Owner().Position())))
      alpha = 0;
  }
  if (isOnVitals) at.y = taken.Vitals.y - room.y;
  panel.ShowAt(at, alpha);
}

HudMarkerManager::HudMarkerManager() {
  engine::Bound<ListenMarker>().Listen(this, &HudMarkerManager::OnListen);
  engine::Bound<UnlistenMarker>().Listen(this, &HudMarkerManager::OnUnlisten);
  engine::Bound<core::Pause>().Listen(this, &HudMarkerManager::OnPause);
  engine::Bound<core::SharkAttacked>().Listen(this, &HudMarkerManager::OnShark);
  engine::Bound<core::BunkerStart>().Listen(this, &HudMarkerManager::OnBunker);
}

/// Puts the marks in front of the touchpad that turns the view, and behind all buttons.
void HudMarkerManager::Attach(engine::Object*) {
  const engine::Object& look = _controls->LookTouchpad().Owner();
  _view->Attach(look.Parent());
  _view->Owner().SetSiblingIndex(look.SiblingIndex() + 1);
}

void HudMarkerManager::OnListen(const std::shared_ptr<Marker>& marker) {
  if (_view && !core::SaveSwitches::SandboxEnabled) _view->Add(marker);
}

void HudMarkerManager::OnUnlisten(const std::shared_ptr<Marker>& marker) {
  if (_view) _view->Remove(marker);
}

bool HudMarkerManager::IsEnemyMarker(const Marker& marker) const {
  return !marker.Icon.empty() && std::ranges::any_of(_enemies.GetAll(), [&](const enemies::EnemyModel& each) {
    return each.MarkerIcon == marker.Icon;
  });
}

/// Only enemies have marks while a shark attacks. In a bunker only enemies and things down there have marks.
/// The lucky box has no mark before the radar's quest has ended.
bool HudMarkerManager::IsShown(const Marker& marker) const {
  constexpr float kStorey = 50;  // metres
  if (_isPause || marker.Hide) return false;
  const engine::Camera* const eyes = engine::Camera::Main();
  const bool isHere = eyes && std::abs(marker.Position.y - eyes->Owner().Position().y) < kStorey;
  if (_isAttack || (_isInBunker && !isHere)) return IsEnemyMarker(marker);
  return !marker.Station || marker.Station->Kind() != stations::StationKind::LotteryBox ||
         core::Lessons::IS_END_RADAR_QUEST;
}

glm::vec2 HudMarkerManager::EndOfVitals() const {
  glm::vec2 end(0, engine::Window::Size().y);
  const auto reach = [&end](const engine::Component* shown) {
    const auto& rect = *shown->Owner().Find<engine::Rect>();
    const glm::vec2 corner(shown->Owner().ToWorld({rect.To().x, rect.From().y, 0}));
    end = {std::max(end.x, corner.x), std::min(end.y, corner.y)};
  };
  std::ranges::for_each(_vitals->Owner().FindAllBelow<UIStatus>(), reach);
  std::ranges::for_each(_effects->Owner().FindAllBelow<engine::Label>(), reach);  // labels are below icons
  return end;
}

std::vector<TakenRoom::Area> HudMarkerManager::Buttons() const {
  std::vector<TakenRoom::Area> areas;
  const auto add = [&areas](const engine::Component* button) {
    const engine::Object& owner = button->Owner();
    const auto* const group = owner.Find<engine::Group>();
    if (group && group->Alpha == 0) return;  // invisible while the mouse is used
    const auto& rect = *owner.Find<engine::Rect>();
    const TakenRoom::Area area{owner.ToWorld({rect.From(), 0}), owner.ToWorld({rect.To(), 0})};
    if (area.From.x * 2 > static_cast<float>(engine::Window::Size().x)) areas.push_back(area);
  };
  std::ranges::for_each(_controls->Owner().FindAllBelow<UIAnimatorButton>(), add);
  std::ranges::for_each(_vitals->Owner().FindAllBelow<ui::UISimpleButton>(), add);
  std::ranges::sort(areas, std::greater(), [](const TakenRoom::Area& area) { return area.From.x; });
  return areas;
}

glm::vec2 HudMarkerManager::FreeCorner() const {
  const std::vector<TakenRoom::Area> buttons = Buttons();
  const engine::Object& vitals = _vitals->Statuses();
  return {buttons.empty() ? engine::Window::Size().x : buttons.back().From.x,
          vitals.ToWorld({vitals.Find<engine::Rect>()->From(), 0}).y};
}

void HudMarkerManager::LateStep() {
  _view->Refresh([this](const Marker& marker) { return IsShown(marker); }, {EndOfVitals(), Buttons()},
                 _place->Value() == core::PositionType::Anchor);
}

}  // namespace game::hud
