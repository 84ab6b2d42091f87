// One bar for whatever piece of the dove the player is taking apart.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildSettings.hpp"
#include "game/core/Steps.hpp"
#include "game/player/HealthBar.hpp"

namespace game::player {

class BuildingHealthBarManager : public core::IStepable {
 public:
  /// After so many blows, until `isOver` says that nobody looks there any more.
  void Show(const std::string& name, int hits, std::function<bool()> isOver);
  void Hide();

  bool IsPaused() const override { return false; }
  void Step() override {
    if (_isOver && _isOver()) Hide();
  }

 private:
  engine::Ref<UIHealthBarView> _view = engine::Bound<UIHealthBarView*>();
  const construction::NewBuildSettings& _settings = engine::Bound();
  engine::Ref<UIHealthBarPanel> _panel;  // made at the first blow
  std::string _lastName;
  std::function<bool()> _isOver;
};

}  // namespace game::player
