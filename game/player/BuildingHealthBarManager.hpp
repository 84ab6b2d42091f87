// The health bar of the piece of the dove that the player is taking apart.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildSettings.hpp"
#include "game/core/Stepable.hpp"
#include "game/player/HealthBar.hpp"

namespace game::player {

class BuildingHealthBarManager : public core::IStepable {
 public:
  /// `hits` tells how many hits the piece has taken, and 0 once the player looks away.
  void Show(const std::string& name, std::function<int()> hits);
  void Hide();

  bool IsPaused() const override { return false; }
  void Step() override;

 private:
  engine::Ref<UIHealthBarView> _view = engine::Bound<UIHealthBarView*>();
  const construction::NewBuildSettings& _settings = engine::Bound();
  engine::Ref<UIHealthBarPanel> _panel;  // made at the first blow
  std::string _lastName;
  std::function<int()> _hits;
};

}  // namespace game::player
