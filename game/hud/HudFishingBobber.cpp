#include "game/hud/HudFishingBobber.hpp"

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(UIFishingBobber)

void UIFishingBobber::Inject(player::Movement& movement, player::FishingDrawer& fishingDrawer,
                             core::AlertsShow& alertsShow, player::ArmsDrawer& arms) {
  _movement = movement;
  _fishingDrawer = fishingDrawer;
  _alertsShow = &alertsShow;
  _arms = arms;
}

void UIFishingBobber::Listen(Told onClick, Told onCatch) {
  _onClick = std::move(onClick);
  _onCatch = std::move(onCatch);
  ListenTo(_simpleButton, [this] { OnClick(); });
}

void UIFishingBobber::Activate() {
  const auto height = [](const auto& image) {
    return image->Owner().template Find<engine::Rect>()->Height();
  };
  _endScale = height(_buttonSprite) / height(_uiSprite);
  _isFishing = true;
  Owner().SetActive(true);
  SetPosition(_fishingDrawer->Owner().Position());
}

void UIFishingBobber::Deactivate() {
  _isFishing = _isPulse = _isPulling = false;
  engine::StopTweens(*this);
  engine::StopTweens(Touch());
  Touch().SetLocalScale(glm::vec3(1));
  _pulsing->Kill();
  _pulsing->Reset();
  _buttonSprite->Owner().SetLocalScale(glm::vec3(1));
  ShowBite(false);
  Owner().SetActive(false);
}

void UIFishingBobber::StartAnimate() {
  constexpr double kBite = 2.5, kNibble = 0.5;  // seconds that a fish stays; a bite leaves time for a pull
  _chance.Seed(_seed);
  _seed = _seed == INT_MAX - 1 ? 0 : _seed + 1;
  const float seconds = _chance.Float(_curve.Keys.front().Time, _curve.Keys.back().Time);
  engine::StopTweens(Touch());
  engine::Tween(Touch())
      .Scale(glm::vec3(_endScale / _curve.At(seconds)), seconds)
      .Ease(engine::Easing::InOutSine)
      .Then([this] { engine::Later(*this, Nearness() < 1 ? kNibble : kBite, [this] { StartAnimate(); }); });
}

void UIFishingBobber::FirstFishingAnimate() {
  engine::StopTweens(Touch());
  Touch().SetLocalScale(glm::vec3(2 * _endScale));
  engine::Tween(Touch()).Scale(glm::vec3(_endScale), 3).Then([this] { _isPulse = true; });
}

void UIFishingBobber::OnLateFrame() {
  if (!_isFishing) return;
  const bool bites = Nearness() >= 1;
  SetPosition(_fishingDrawer->Owner().Position());
  _fishingDrawer->SetFishNearness(Nearness());
  ShowBite(bites);
  _onCatch(bites);
  if (!_isPulse) return;
  _pulsing->Pulse(0.5f);
  _pulsing->UnPulse(0.5f);
}

void UIFishingBobber::SetPosition(const glm::vec3& worldPoint) {
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera) return;
  const glm::vec3 onScreen = camera->ToScreen(worldPoint);
  if (onScreen.z > 0) Owner().SetPosition({glm::vec2(onScreen), 0});
}

void UIFishingBobber::ShowBite(bool bites) {
  if (std::exchange(_bites, bites) == bites) return;
  _buttonSprite->Color = bites ? _actionColor : _defaultColor;
  _image->SetActive(bites);
  if (bites) _alertsShow->Fire("FishingSuccess");
}

void UIFishingBobber::OnClick() {
  constexpr float kPull = 1;  // seconds
  if (!_isFishing || _isPulling || !_arms->Use([this] { Click(); }, {}, kPull)) return;
  _isPulling = true;
  _fishingDrawer->Strain();
}

void UIFishingBobber::Click() {
  if (!_isFishing) return;
  const bool isCaught = Nearness() >= 1;
  Deactivate();
  _onClick(isCaught);
  _onCatch(false);
}

HudFishingBobber::HudFishingBobber() {
  engine::Bound<core::Swimming>().Listen(this, &HudFishingBobber::OnSwimming);
}

void HudFishingBobber::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _view->Deactivate();
}

void HudFishingBobber::Listen() {
  _view->Listen([this](bool result) { OnClick(result); }, [this](bool state) { OnCatchAction(state); });
}

/// Takes the line in, since nobody could pull while a window lies over the play screen.
void HudFishingBobber::Unlisten() {
  if (_isFishing) _disableFishing.Fire();
  Deactivate();
  AbstractPanelManager::Unlisten();
}

void HudFishingBobber::OnFishing() {
  if (std::exchange(_isFishing, true)) return;
  _view->Activate();
  if (_firstFishing && _statistics.Get("player.fishCaught") < 2)
    _view->FirstFishingAnimate();
  else
    _view->StartAnimate();
}

void HudFishingBobber::Deactivate() {
  _isFishing = false;
  if (_view) _view->Deactivate();
}

void HudFishingBobber::OnClick(bool result) {
  _isFishing = false;
  if (result) _firstFishing = false;
  OnClickAction(result);
}

}  // namespace game::hud
