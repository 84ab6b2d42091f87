// The health bars of enemies and of buildings on strangers' doves. Only one bar shows: that of the last
// target hit, or else that of the nearest target in view.
//   if (auto* const bar = _bars.Create(body, maxHp)) bar->InitEnemy(model.Name, model.MarkerIcon);
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/player/HealthBar.hpp"
#include "game/player/Movement.hpp"

namespace game::player {

class HealthBarManager : public hud::IHud, public core::ILateStepable {
 public:
  HealthBarManager();

  /// Makes the bar of `target`, in place of an older one. None where there is no play screen.
  UIHealthBarPanel* Create(engine::Object& target, float maxHp);
  UIHealthBarPanel* GetPanel(const engine::Object& target) const;
  void DoDamage(const engine::Object& target, float damage);
  void Remove(const engine::Object& target);
  void Remove(const UIHealthBarPanel& healthBar);
  /// The target whose bar is shown, or none.
  engine::Object* NowShow() const { return _near; }

  std::string Uid() const override { return "HealthBars"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override {}
  void Unlisten() override {}

  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void LateStep() override;

 private:
  struct Bar {
    int id;  // of the target
    engine::Ref<engine::Object> target;
    engine::Ref<UIHealthBarPanel> panel;
  };
  template <class Test>
  void RemoveIf(Test test);
  const Bar* Choose() const;
  bool IsHidden(const engine::Object& target) const;
  void LookAt(const engine::Ref<engine::Object>& target);
  void OnUnload() { _bars.clear(); }

  engine::Ref<UIHealthBarView> _view = engine::Bound<UIHealthBarView*>();
  engine::Ref<Movement> _player = engine::Bound<Movement*>();
  core::LockInput& _lockInput = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  std::vector<Bar> _bars;  // in the order in which they were made
  engine::Ref<engine::Object> _near;
};

}  // namespace game::player
