// The game of fishing. Over the float stands a circle, around it a ring that comes and goes like the fish.
// Who pulls while the ring is inside the circle has it.
#pragma once

#include "engine/base/Random.hpp"
#include "engine/scene/Tween.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/FishingDrawer.hpp"
#include "game/player/Movement.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/PulsingIcon.hpp"

namespace game::hud {

class UIFishingBobber : public ui::AbstractPanel {
 public:
  using Told = std::function<void(bool)>;

  void Inject(player::Movement& movement, player::FishingDrawer& fishingDrawer, core::AlertsShow& alertsShow,
              player::ArmsDrawer& arms);

  /// `onClick` hears a second after a pull whether something hangs on the line, `onCatch` in each frame
  /// whether a pull would do.
  void Listen(Told onClick, Told onCatch);

  void Activate();
  void Deactivate();
  /// The fish comes and goes.
  void StartAnimate();
  /// It comes, and waits for a player who does this for the first time.
  void FirstFishingAnimate();
  /// Over this point of the world. It stays where it was while the player looks elsewhere.
  void SetPosition(const glm::vec3& worldPoint);
  /// Pulls in what bites.
  void OnClick();

 private:
  using ui::AbstractPanel::OnClick;
  void OnLateFrame() override;
  void ShowBite(bool bites);
  void Click();
  engine::Object& Touch() const { return _uiSprite->Owner(); }
  /// How many times the ring would fit into the circle.
  float Nearness() const { return _endScale / Touch().LocalScale().x; }

  engine::Ref<engine::Image> _buttonSprite, _uiSprite;  // the circle and the ring
  engine::Ref<engine::Object> _image;                   // its light while the ring is inside
  engine::Ref<ui::UISimpleButton> _simpleButton;
  engine::Color _defaultColor, _actionColor;
  engine::Curve _curve;  // by the seconds that the ring takes: how much smaller than the circle it gets
  engine::Ref<ui::PulsingIcon> _pulsing;
  FIELDS(UIFishingBobber, _buttonSprite, _uiSprite, _image, _simpleButton, _defaultColor, _actionColor,
         _curve, _pulsing)

  engine::Ref<player::Movement> _movement;
  engine::Ref<player::FishingDrawer> _fishingDrawer;
  engine::Ref<player::ArmsDrawer> _arms;
  core::AlertsShow* _alertsShow = nullptr;

  Told _onClick, _onCatch;
  engine::Random _chance;
  int _seed = 0;        // of the next round
  float _endScale = 1;  // of the ring when it is as large as the circle
  bool _isFishing = false, _isPulse = false, _isPulling = false, _bites = false;
};

class HudFishingBobber : public ui::AbstractPanelManager<UIFishingBobber, IHud> {
 public:
  HudFishingBobber();

  std::string Uid() const override { return "FishingBobber"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;
  void Unlisten() override;

  /// The float lies on the water.
  void OnFishing();
  /// Pulls.
  void Act() { _view->OnClick(); }
  void Deactivate();

  // For the activity: the end of a pull, and whether one would do now.
  std::function<void(bool)> OnClickAction, OnCatchAction;

 private:
  void OnClick(bool result);
  void OnSwimming(bool isSwimming) {
    if (isSwimming) Deactivate();
  }

  core::DisableFishing& _disableFishing = engine::Bound();
  const core::StatisticsManager& _statistics = engine::Bound();
  bool _isFishing = false;
  bool _firstFishing = true;  // nothing was caught since the scene began
};

}  // namespace game::hud
