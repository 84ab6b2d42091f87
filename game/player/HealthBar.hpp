// A small bar on the play screen with the health of an enemy or a building.
#pragma once

#include "engine/scene/Template.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Window.hpp"

namespace game::player {

class UIHealthBarPanel : public engine::Component {
 public:
  static constexpr float MAX_SIZE = 185;  // the whole width, in units

  void Inject(ui::LocalizationManager& texts, const core::ExtraSettings& settings);

  void SetMaxHp(float maxHp);
  void SetCurrentHp(float hp);
  void DoDamage(float damage);
  float Hp() const { return _hp; }

  void InitEnemy(const std::string& name, const std::string& icon);  // `name` is a key of the texts
  void InitBot(const std::string& name, int level);  // `name` is no key; a star for levels outside 1 to 99
  void InitBuilding(const std::string& name);
  void SetName(const std::string& key);

  /// After a hit the bar stays in view for a while, wherever the player looks.
  void KeepInView(bool isHit);
  bool IsShowNow() const;
  double ShowsUntil() const { return _showUntil; }
  /// Shows or hides the bar. With `Disable` it only hides.
  void Show(bool visible);
  void Listen(ui::Action onClick) { _button->Listen(std::move(onClick)); }
  void Destroy() { Owner().Destroy(); }

  bool Disable = false;
  float Distance = 1;  // metres from the player, up to which the bar may show

 private:
  enum class Style { Enemy, Building, Bot };
  void SetStyle(Style style);
  void Refresh();

  engine::Ref<engine::Label> _name, _level;
  engine::Ref<engine::Object> _levelStar, _romb, _building, _circle;
  engine::Ref<engine::Image> _iconEnemy;
  engine::Ref<engine::Rect> _mask;   // covers the lost health
  engine::Ref<engine::Rect> _trail;  // follows `_mask` a moment later
  engine::Ref<ui::UISimpleButton> _button;
  FIELDS(UIHealthBarPanel, _name, _level, _levelStar, _romb, _building, _circle, _iconEnemy, _mask, _trail,
         _button)

  ui::LocalizationManager* _texts = nullptr;
  const core::ExtraSettings* _settings = nullptr;
  std::string _nameKey;
  float _maxHp = 0, _hp = 0;
  double _showUntil = 0;  // in game time
};

class UIHealthBarView : public ui::AbstractPanel {
 public:
  void Inject(engine::Container& container) { _container = &container; }

  /// The new bar is still hidden.
  UIHealthBarPanel& Create();

 private:
  engine::TemplateRef _prefab;
  FIELDS(UIHealthBarView, _prefab)

  engine::Container* _container = nullptr;
};

}  // namespace game::player
