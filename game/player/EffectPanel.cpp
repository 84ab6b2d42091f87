#include "game/player/EffectPanel.hpp"

#include <algorithm>

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/ui/Sprites.hpp"

namespace game::player {

COMPONENT(UiEffect)
COMPONENT(UiEffectPanel)

void UiEffect::Initialize(const EffectData& effect, const ui::Action& onButton, const OnHint& onHint) {
  Show(effect, onButton, onHint);
  _fill->Fill = effect.View.Icon.Fill;
}

void UiEffect::Change(const EffectData& effect, const ui::Action& onButton, const OnHint& onHint) {
  Show(effect, onButton, onHint);
  _animator->SetTrigger(effect.View.Icon.Fill > _fill->Fill ? "ChangeUp" : "ChangeDown");
  _fill->Fill = effect.View.Icon.Fill;
}

void UiEffect::Show(const EffectData& effect, const ui::Action& onButton, const OnHint& onHint) {
  _uid = effect.Uid;
  ui::UISupport::SetSprite(_icon, effect.View.Icon.Image);
  _name->Set("Hint.Header", effect.HintKey);
  _hint->SetHintWithButton(effect.Uid, effect.HintKey, onButton, onHint);
}

void UiEffect::Leave() {
  _hint->DisableHint();
  _animator->SetTrigger("Off");
  Owner().DestroyAfter(1);
}

void UiEffect::Realign(float x, bool instant) {
  auto* const rect = Owner().Find<engine::Rect>();
  const float from = rect->GetPosition().x;
  if (std::abs(from - x) <= 0.01f) return;
  engine::StopTweens(*this);
  if (instant)
    rect->SetPosition({x, 0});
  else
    engine::Tween(*this)
        .Value(from, x, 0.5,
               [rect](float at) {
                 rect->SetPosition({at, 0});
               })
        .Ease(engine::Easing::Smooth);
}

void UiEffect::EnableInteractable(bool enable) { _interactable->SetComponentUid(enable ? "EatButton" : ""); }

auto UiEffectPanel::Find(const EffectData& effect) -> std::vector<engine::Ref<UiEffect>>::iterator {
  const std::string head = effect.GetHead();
  return std::find_if(_effects.begin(), _effects.end(), [&](const engine::Ref<UiEffect>& each) {
    return each->Uid().substr(0, each->Uid().find('.')) == head;
  });
}

UiEffect& UiEffectPanel::AddEffect(const EffectData& effect, const ui::Action& onButton,
                                   const UiEffect::OnHint& onHint) {
  auto& icon = *engine::Instantiate(*_container, *_effectPrefab.Get(), _group).Find<UiEffect>();
  icon.Initialize(effect, onButton, onHint);
  _effects.push_back(icon);
  Realign(true);
  return icon;
}

UiEffect& UiEffectPanel::ShowEffect(const EffectData& effect, const ui::Action& onButton,
                                    const UiEffect::OnHint& onHint) {
  const auto icon = Find(effect);
  if (icon == _effects.end()) return AddEffect(effect, onButton, onHint);
  (*icon)->Change(effect, onButton, onHint);
  return **icon;
}

void UiEffectPanel::ClearEffect(const EffectData& effect) {
  const auto icon = Find(effect);
  if (icon == _effects.end()) return;
  (*icon)->Leave();
  _effects.erase(icon);
  Realign(false);
}

void UiEffectPanel::Realign(bool lastAtOnce) {
  const int count = static_cast<int>(_effects.size());
  for (int index = 0; index < count; ++index) {
    UiEffect& icon = *_effects[index];
    const float width = icon.Owner().Find<engine::Rect>()->Width();
    icon.Realign((_spacing + width) / 2 * (2 * index - count + 1), lastAtOnce && index == count - 1);
  }
}

void UiEffectPanel::SetBackground(const EffectData& effect) {
  const EffectData::ViewData& view = effect.View.Background;
  if (view.Image.empty()) return;
  _uidBack = effect.Uid;
  ui::UISupport::SetSprite(_background, view.Image);
  _background->Color.a = view.Fill;
  _background->SetEnabled(true);
}

void UiEffectPanel::ClearBackground(const std::string& uid) {
  if (uid == _uidBack) _background->SetEnabled(false);
}

void UiEffectPanel::OnDisabled() {
  if (_background) _background->Owner().SetActive(false);
}

}  // namespace game::player
