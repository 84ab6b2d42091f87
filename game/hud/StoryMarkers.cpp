#include "game/hud/StoryMarkers.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/hud/HudMarkers.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(StoryMarkerView)

std::string MarkerSettingsData::GetIconForStoryMarker(const std::string& key) const {
  const auto found = std::ranges::find(_stories, key, &Story::Key);
  return found == _stories.end() ? "" : found->Icon;
}

std::string MarkerSettingsData::GetKeyForDiary(const std::string& diary) const {
  const auto found = std::ranges::find(_stories, diary, &Story::Diary);
  return found == _stories.end() ? "" : found->Key;
}

void StoryMarkerView::Set(const std::string& key, const std::string& icon) {
  _header->Set("StoryMarker", key + ".Header");
  _body->Set("StoryMarker", key + ".Body");
  _buttonText->Set("StoryMarker", key + ".Button");
  ui::UISupport::SetSprite(_image, icon);
}

void StoryMarkerView::SetSize(bool isBig) {
  _body->Owner().SetActive(isBig);
  _button->Owner().SetActive(isBig);
}

void StoryMarkerView::Show(bool on) {
  if (on == _isOn) return;
  _isOn = on;
  _fade.Stop();
  if (on) Owner().SetActive(true);
  _fade = ui::UISupport::DoAlpha(*_alpha, on ? 1 : 0, _timeAnimate);
  _fade.Ease(engine::Easing::OutSine);
  if (!on) _fade.Then([this] { Owner().SetActive(false); });
}

void StoryMarkerView::Place(const glm::vec3& point, const glm::vec2& free) {
  const engine::Rect& rect = *Owner().Find<engine::Rect>();
  const glm::vec2 from = rect.From() * glm::vec2(Owner().Scale()),
                  to = rect.To() * glm::vec2(Owner().Scale());
  const glm::vec2 most = glm::max(free - to, -from);
  Owner().SetPosition({glm::clamp(glm::vec2(point), -from, most), 0});
}

StoryMarkerView& StoryMarkerController::Create(const std::string& key, ui::Action click,
                                               engine::Object& anchor) {
  engine::Object& prefab =
      *bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Windows, "StoryMarker");
  auto& view = *ui::MakeView(_scene, prefab, ui::WindowType::Control).Find<StoryMarkerView>();
  view.Anchor = anchor;
  view.Set(key, _settings.GetIconForStoryMarker(key));
  view.ListenButton(std::move(click));
  return view;
}

void StoryMarkerController::Show(StoryMarkerView& view) const {
  constexpr float kNear = 1.3f;  // metres, whatever the difference in height
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera || !view.Anchor) return view.Show(false);
  const glm::vec3& place = view.Anchor->Position();
  const glm::vec3 point = _uiPointer.WorldToScreenPoint(place), way = place - camera->Owner().Position();
  const glm::vec2 free = _scene.Get<HudMarkerManager>().FreeCorner();
  const bool isSeen =
      point.z > 0 && point.x >= 0 && point.x <= free.x && point.y >= 0 && point.y <= engine::Window::Size().y;
  view.Show(isSeen && glm::length(glm::vec2(way.x, way.z)) < kNear);
  if (point.z > 0) return view.Place(point, free);
  ChangeOn(view, false);  // at once, since nobody sees the card fade behind the player
}

}  // namespace game::hud
