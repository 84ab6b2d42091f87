#include "game/player/HealthBarManager.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/physics/Physics.hpp"

namespace game::player {

HealthBarManager::HealthBarManager() {
  engine::Bound<core::UnloadLevel>().Listen(this, &HealthBarManager::OnUnload);
}

UIHealthBarPanel* HealthBarManager::Create(engine::Object& target, float maxHp) {
  RemoveIf([&](const Bar& bar) { return !bar.target || bar.id == target.Id(); });
  if (!_view) return nullptr;
  UIHealthBarPanel& panel = _view->Create();
  panel.Listen([this, enemy = engine::Ref(target)] { LookAt(enemy); });
  panel.SetMaxHp(maxHp);
  _bars.push_back({target.Id(), target, panel});
  return &panel;
}

void HealthBarManager::LookAt(const engine::Ref<engine::Object>& target) {
  constexpr float kTurn = 0.15f;
  if (!target) return;
  _lockInput.Fire(kTurn);
  _lookAt.Fire(target->Position(), kTurn);
}

UIHealthBarPanel* HealthBarManager::GetPanel(const engine::Object& target) const {
  const auto bar = std::ranges::find(_bars, target.Id(), &Bar::id);
  return bar == _bars.end() ? nullptr : bar->panel.Get();
}

void HealthBarManager::DoDamage(const engine::Object& target, float damage) {
  if (UIHealthBarPanel* const panel = GetPanel(target)) panel->DoDamage(damage);
}

/// Whether a wall or a hill hides the enemy, so that its bar must not show.
bool HealthBarManager::IsHidden(const engine::Object& target) const {
  constexpr float kTall = 0.9f;
  static const engine::LayerMask kSolid{"Default", "Island", "Wall"};
  const glm::vec3 eyes = _player->CameraPosition();
  const glm::vec3 way = target.Position() + glm::vec3(0, kTall, 0) - eyes;
  const auto hit =
      engine::physics::Raycast({eyes, way}, glm::length(way), kSolid, engine::physics::Triggers::Ignore);
  return hit && !hit->HitObject().IsBelow(target);
}

template <class Test>
void HealthBarManager::RemoveIf(Test test) {
  std::erase_if(_bars, [&](const Bar& bar) {
    const bool isOver = test(bar);
    if (isOver && bar.panel) bar.panel->Destroy();
    return isOver;
  });
}

void HealthBarManager::Remove(const engine::Object& target) {
  RemoveIf([&](const Bar& bar) { return bar.id == target.Id(); });
}

void HealthBarManager::Remove(const UIHealthBarPanel& healthBar) {
  RemoveIf([&](const Bar& bar) { return bar.panel.Get() == &healthBar; });
}

void HealthBarManager::Attach(engine::Object* parent) {
  if (_view) _view->Attach(parent);
}

void HealthBarManager::Detach() {
  if (_view) _view->Detach();
  _near = nullptr;
}

void HealthBarManager::LateStep() {
  RemoveIf([](const Bar& bar) { return !bar.target || !bar.panel; });
  const Bar* const shown = Choose();
  for (const Bar& bar : _bars) bar.panel->Show(&bar == shown);
  _near = shown ? shown->target : nullptr;
}

auto HealthBarManager::Choose() const -> const Bar* {
  const auto last =
      std::ranges::max_element(_bars, {}, [](const Bar& bar) { return bar.panel->ShowsUntil(); });
  if (last != _bars.end() && last->panel->IsShowNow()) return &*last;
  constexpr float kInView = 0.8f;  // the cosine of 37 degrees
  const Bar* nearest = nullptr;
  float least = 1e7f;
  if (!_player) return nullptr;
  for (const Bar& bar : _bars) {
    const glm::vec3 way = bar.target->Position() - _player->Position();
    const float distance = glm::length(way);
    if (bar.panel->Hp() <= 0 || distance > bar.panel->Distance || distance >= least) continue;
    if (glm::dot(way, _player->Owner().Forward()) <= kInView * distance || IsHidden(*bar.target)) continue;
    nearest = &bar;
    least = distance;
  }
  return nearest;
}

}  // namespace game::player
