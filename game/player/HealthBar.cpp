#include "game/player/HealthBar.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::player {

COMPONENT(UIHealthBarPanel)
COMPONENT(UIHealthBarView)

void UIHealthBarPanel::Inject(ui::LocalizationManager& texts, const core::ExtraSettings& settings) {
  _texts = &texts;
  _settings = &settings;
}

void UIHealthBarPanel::SetMaxHp(float maxHp) {
  _maxHp = maxHp;
  SetCurrentHp(maxHp);
}

void UIHealthBarPanel::SetCurrentHp(float hp) {
  _hp = hp;
  Refresh();
}

void UIHealthBarPanel::DoDamage(float damage) { SetCurrentHp(std::clamp(_hp - damage, 0.f, _maxHp)); }

void UIHealthBarPanel::Refresh() {
  constexpr double kWait = 0.25, kFollow = 0.35;
  const float lost = MAX_SIZE * (1 - (_maxHp > 0 ? _hp / _maxHp : 0));
  _mask->SetWidth(lost);
  engine::StopTweens(*this);
  if (!Owner().IsActive()) return _trail->SetWidth(lost);
  engine::Tween(*this)
      .Value(_trail->Width(), lost, kFollow, [trail = _trail](float width) { trail->SetWidth(width); })
      .After(kWait);
}

void UIHealthBarPanel::SetStyle(Style style) {
  _romb->SetActive(style == Style::Enemy);
  _building->SetActive(style == Style::Building);
  _circle->SetActive(style == Style::Bot);
}

void UIHealthBarPanel::InitEnemy(const std::string& name, const std::string& icon) {
  SetStyle(Style::Enemy);
  _nameKey = name;
  ui::UISupport::SetSprite(_iconEnemy, icon);
}

void UIHealthBarPanel::InitBot(const std::string& name, int level) {
  SetStyle(Style::Bot);
  _nameKey.clear();
  _name->SetText(name);
  const bool isNumber = level >= 1 && level <= 99;
  _level->SetText(isNumber ? std::to_string(level) : "");
  _levelStar->SetActive(!isNumber);
}

void UIHealthBarPanel::InitBuilding(const std::string& name) {
  SetStyle(Style::Building);
  _nameKey = name;
}

void UIHealthBarPanel::SetName(const std::string& key) { _name->SetText(_texts->Get(key)); }

void UIHealthBarPanel::KeepInView(bool isHit) {
  _showUntil = isHit ? engine::clock::Game() + _settings->TimeForShowHealthBarOnHitEnemy : 0;
}

bool UIHealthBarPanel::IsShowNow() const { return engine::clock::Game() < _showUntil; }

void UIHealthBarPanel::Show(bool visible) {
  visible = visible && !Disable;
  if (visible == Owner().IsActiveItself()) return;
  if (visible && !_nameKey.empty()) SetName(_nameKey);
  Owner().SetActive(visible);
}

UIHealthBarPanel& UIHealthBarView::Create() {
  engine::Object& bar = engine::Instantiate(*_container, *_prefab.Get(), &Owner());
  bar.SetActive(false);
  return *bar.Find<UIHealthBarPanel>();
}

}  // namespace game::player
