// The effects on the player as the play screen shows them: a row of icons, and a tint of the whole screen.
#pragma once

#include "engine/scene/Template.hpp"
#include "game/items/HintStatus.hpp"
#include "game/player/EffectsData.hpp"
#include "game/quests/Interactable.hpp"
#include "game/ui/Translation.hpp"
#include "game/ui/Window.hpp"

namespace game::player {

/// One icon with a bar.
class UiEffect : public engine::Component {
 public:
  using OnHint = std::function<void(items::HintStatusDataBase&)>;

  const std::string& Uid() const { return _uid; }
  void Initialize(const EffectData& effect, const ui::Action& onButton, const OnHint& onHint);
  /// Shows another effect on the same characteristic instead.
  void Change(const EffectData& effect, const ui::Action& onButton, const OnHint& onHint);
  void Leave();
  void Realign(float x, bool instant);
  /// Whether lessons can point at this icon as the button for eating and drinking.
  void EnableInteractable(bool enable);

 private:
  void Show(const EffectData& effect, const ui::Action& onButton, const OnHint& onHint);

  std::string _uid;
  engine::Ref<engine::Image> _icon, _fill;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<ui::Translation> _name;
  engine::Ref<items::HintStatusComponent> _hint;
  engine::Ref<quests::InteractableComponent> _interactable;
  FIELDS(UiEffect, _icon, _fill, _animator, _name, _hint, _interactable)
};

class UiEffectPanel : public ui::AbstractPanel {
 public:
  void Inject(engine::Container& container) { _container = &container; }

  /// Shows the effect's icon, in place of another effect on the same characteristic.
  UiEffect& ShowEffect(const EffectData& effect, const ui::Action& onButton, const UiEffect::OnHint& onHint);
  void ClearEffect(const EffectData& effect);
  void SetBackground(const EffectData& effect);  // an effect without a background keeps the old one
  void ClearBackground(const std::string& uid);

 private:
  void OnEnabled() override { _background->Owner().SetActive(true); }
  void OnDisabled() override;
  UiEffect& AddEffect(const EffectData& effect, const ui::Action& onButton, const UiEffect::OnHint& onHint);
  std::vector<engine::Ref<UiEffect>>::iterator Find(const EffectData& effect);  // by characteristic
  void Realign(bool lastAtOnce);

  engine::Ref<engine::Object> _group;
  engine::Ref<engine::Image> _background;
  engine::TemplateRef _effectPrefab;
  float _spacing = 10;
  FIELDS(UiEffectPanel, _group, _background, _effectPrefab, _spacing)

  engine::Container* _container = nullptr;
  std::vector<engine::Ref<UiEffect>> _effects;
  std::string _uidBack;  // the effect whose tint is shown
};

}  // namespace game::player
