#include "game/hud/ScreenEffects.hpp"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::hud {

COMPONENT(ResizeAllScreen)
COMPONENT(DamageShowView)
COMPONENT(UIAlphaDecaying)
COMPONENT(UIZoneDamage)
COMPONENT(Shading)

void ResizeAllScreen::Resize() {
  const auto* const root = engine::World::Find<ui::UIHudInterface>();
  if (!root || std::exchange(_isResizeDone, true)) return;
  Owner().SetParent(&root->Owner());
  Owner().MoveToFirst();
  Owner().FindOrAdd<engine::Rect>().Cover();
}

void DamageShowView::ShowImage(bool isShow) {
  _image->SetActive(isShow);
  if (auto* screen = Owner().Find<ResizeAllScreen>(); screen && isShow) screen->Resize();
}

void DamageShowView::OnDamage(bool isActiveDamage, bool isHalfBright, ui::Action onEnd) {
  _onEndShow = std::move(onEnd);
  _animator->SetSpeed(isActiveDamage ? 2 : 1);
  _group->Alpha = isHalfBright ? 0.75f : 1;
  _animator->SetTrigger("Damage");
}

void DamageShowView::Stop() { _animator->SetTrigger("Stop"); }

DamageShowManager::DamageShowManager() {
  _view->Owner().SetActive(true);
  _view->ShowImage(false);
  _damage.Listen(this, &DamageShowManager::OnDamage);
  _unloadLevel.Listen(this, &DamageShowManager::OnUnloadLevel);
  _pauseSettings.Listen(this, &DamageShowManager::OnPause);
}

void DamageShowManager::OnDamage(bool active, const std::string&, int) { Flash(active); }

void DamageShowManager::Flash(bool active) {
  if (!_view) return;
  if (!_isPause) _view->ShowImage(true);
  _isLowHealth = IsLow();
  _view->OnDamage(active, !_isLowHealth, [this] { OnEndShow(); });
  if (_isLowHealth) _isShowNow = true;
}

void DamageShowManager::OnEndShow() {
  if (_isUnload) return;
  if (_isLowHealth) return Flash(false);
  _isShowNow = false;
  _view->ShowImage(false);
}

void DamageShowManager::CheckHealth() {
  if (_isUnload || !_view) return;
  if (!_isShowNow && IsLow()) return Flash(false);
  if (!_isShowNow || IsLow()) return;
  _view->ShowImage(false);
  _isShowNow = false;
  _view->Stop();
}

void DamageShowManager::OnPause(bool isPause) {
  _isPause = isPause;
  if (!isPause) {
    _isShowNow = false;
  } else if (_view) {
    _view->ShowImage(false);
    _view->Stop();
  }
}

void DamageShowManager::OnUnloadLevel() {
  _damage.Leave(this, &DamageShowManager::OnDamage);
  _pauseSettings.Leave(this, &DamageShowManager::OnPause);
  _unloadLevel.Leave(this, &DamageShowManager::OnUnloadLevel);
  _isShowNow = false;
  _isUnload = true;
}

void UIAlphaDecaying::OnCreated() {
  _widget = Owner().FindOrAdd<engine::Group>();
  _widget->Alpha = 0;
  Owner().SetActive(false);
}

void UIAlphaDecaying::OnStarted() {
  ui::UIHudController::Take(Owner());
  Owner().FindOrAdd<engine::Rect>().SetOffsets({0, 0}, {0, 0});
}

void UIAlphaDecaying::Act(float amount) {
  Owner().SetActive(true);
  _sequence.Stop();
  _sequence = engine::Sequence(*this)
                  .Add(ui::UISupport::DoAlpha(*_widget, std::clamp(amount, 0.25f, 1.f), 0.2))
                  .Wait(amount * 0.25)
                  .Add(ui::UISupport::DoAlpha(*_widget, 0, 0.5))
                  .Call([this] { Owner().SetActive(false); })
                  .Run();
}

void UIZoneDamage::Inject(core::DamageWithPosition* hits) {
  if (!hits) return;
  hits->Leave(this, &UIZoneDamage::OnHit);
  hits->Listen(this, &UIZoneDamage::OnHit);
}

void UIZoneDamage::Act(float amount, const glm::vec3& damage) {
  if (!_player) _player = engine::World::Find<player::Movement>();
  if (!_player) return;
  constexpr glm::vec3 kFlat(1, 0, 1);
  const glm::vec3 forward = _player->Owner().Forward() * kFlat, way = damage - _player->Position();
  const glm::vec3 direction = way * kFlat;
  const float lengths = glm::length(forward) * glm::length(direction);
  const float turn = lengths > 0 ? glm::dot(forward, direction) / lengths : 1;
  const float angle = glm::degrees(std::acos(std::clamp(turn, -1.f, 1.f)));
  const auto& side = LeftOrRight(direction, forward) > 0 ? _zoneRight : _zoneLeft;
  (angle <= 45 ? _zoneFront : angle <= 135 ? side : _zoneBack)->Act(amount);
}

/// Covers the windows, too, which stay open until the screen is dark.
void Shading::Cover(float alpha) {
  if (const auto* const windows = engine::World::Find<ui::UIHudInterface>())
    Owner().SetParent(&windows->Owner());
  Owner().MoveToLast();
  _image->Color = {0, 0, 0, alpha};
  Owner().SetActive(true);
}

void Shading::BlackScreen() { Cover(1); }

void Shading::ShowShading(ui::Action action, bool showOnStart) {
  Cover(0);
  _action = std::move(action);
  _showOnStart = showOnStart;
  _isStart = engine::clock::Real() + _timeToCreateBoat;
  _isEnd = showOnStart ? engine::clock::Real() + _timeToEnd : 0;
  if (auto* animator = Owner().Find<engine::Animator>()) animator->SetTrigger("Action");
  if (_movement) _movement->StopMoving(true);
}

void Shading::OnFrame() {
  const double now = engine::clock::Real();
  if (_isStart != 0 && now >= _isStart) {
    _isStart = 0;
    if (!_showOnStart) Owner().SetActive(false);
    EndAction();
  } else if (_isEnd != 0 && now >= _isEnd) {
    _isEnd = 0;
    Owner().SetActive(false);
  }
}

void Shading::EndAction() {
  constexpr int kDark = 20;  // frames
  ui::Do(std::exchange(_action, nullptr));
  engine::Window::GiveBackMemory();
  engine::Renderer::HurryBatching(kDark);
  if (_movement && _isStart == 0) _movement->StopMoving(false);  // the action may have begun the next shading
}

}  // namespace game::hud
