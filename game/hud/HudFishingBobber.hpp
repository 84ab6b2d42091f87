// The fishing game. Over the float stands a circle, around it a ring that shrinks and grows as the fish comes
// and goes. The fish is caught if the ring is inside the circle at the end of a pull, which takes a second.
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

  /// `onClick` hears at the end of a pull whether a fish was caught, `onCatch` in each frame whether a fish
  /// bites.
  void Listen(Told onClick, Told onCatch);

  void Activate();
  void Deactivate();
  /// Lets the fish come and go, and the ring with it.
  void StartAnimate();
  /// Lets the fish come and wait, for a player who has hardly caught any fish yet.
  void FirstFishingAnimate();
  /// Moves circle and ring over this point of the world, unless the point lies behind the player.
  void SetPosition(const glm::vec3& worldPoint);
  /// Begins to pull in the line, unless the player already does.
  void OnClick();

 private:
  using ui::AbstractPanel::OnClick;
  void OnLateFrame() override;
  void ShowBite(bool bites);
  void Click();
  engine::Object& Touch() const { return _uiSprite->Owner(); }
  /// The circle's size divided by the ring's: from 1 on the fish bites.
  float Nearness() const { return _endScale / Touch().LocalScale().x; }

  engine::Ref<engine::Image> _buttonSprite, _uiSprite;  // the circle and the ring
  engine::Ref<engine::Object> _image;                   // the circle's light while the ring is inside
  engine::Ref<ui::UISimpleButton> _simpleButton;
  engine::Color _defaultColor, _actionColor;
  engine::Curve _curve;  // `Nearness` at the end of a movement, by the seconds that it takes
  engine::Ref<ui::PulsingIcon> _pulsing;
  FIELDS(UIFishingBobber, _buttonSprite, _uiSprite, _image, _simpleButton, _defaultColor, _actionColor,
         _curve, _pulsing)

  engine::Ref<player::Movement> _movement;
  engine::Ref<player::FishingDrawer> _fishingDrawer;
  engine::Ref<player::ArmsDrawer> _arms;
  core::AlertsShow* _alertsShow = nullptr;

  Told _onClick, _onCatch;
  engine::Random _chance;
  int _seed = 0;        // of the next movement
  float _endScale = 1;  // the ring's scale when ring and circle are equally large
  bool _isFishing = false, _isPulse = false, _isPulling = false, _bites = false;
};

class HudFishingBobber : public ui::AbstractPanelManager<UIFishingBobber, IHud> {
 public:
  HudFishingBobber();

  std::string Uid() const override { return "FishingBobber"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;
  void Unlisten() override;

  /// Begins the fishing game, when the float lies on the water.
  void OnFishing();
  /// Pulls the line in.
  void Act() { _view->OnClick(); }
  void Deactivate();

  // Set by the activity of fishing, and called as `UIFishingBobber::Listen` tells.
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
