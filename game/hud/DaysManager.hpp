// Counts the days that the player has lived through; a new one begins with the sunrise.
#pragma once

#include "game/core/DataService.hpp"
#include "game/core/Stepable.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/world/Sun.hpp"

namespace game::hud {

class DaysView : public ui::AbstractPanel {
 public:
  void SetDays(int amount) { _amountDays->SetText(std::to_string(amount)); }
  /// Moves a strip of suns and moons past an opening, one of each a day. `state`: the part of the day since
  /// sunrise.
  void RotateSun(float state);

 private:
  engine::Ref<engine::Label> _amountDays;
  std::vector<engine::Ref<engine::Image>> _states;
  FIELDS(DaysView, _amountDays, _states)
};

class DaysManager : public ui::AbstractPanelManager<DaysView, IHud>, public core::IStepable {
 public:
  static constexpr const char* SAVE_KEY = "days.in.game";
  static const std::string& SaveSandbox();  // the sandbox counts its own days

  std::string Uid() const override { return "Days"; }
  void Attach(engine::Object* parent) override;

  bool IsPaused() const override { return false; }
  void Step() override;
  void Begin(int day);
  int Day() const { return _day; }

 private:
  static std::string SaveKey();

  engine::Ref<world::Sun> _sun = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  float _lastState = 0;
  int _day = 0;
};

}  // namespace game::hud
