// The marks of `Marker.hpp`: small round buttons over places of the world, behind the other buttons.
#pragma once

#include "game/core/SharedValues.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/enemies/EnemyModels.hpp"
#include "game/hud/HudControls.hpp"
#include "game/hud/Marker.hpp"
#include "game/hud/StationWork.hpp"
#include "game/hud/StatusBar.hpp"
#include "game/hud/WallCheck.hpp"
#include "game/player/EffectPanel.hpp"
#include "game/quests/Interactable.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

class InteractableComponentMarker;

class UIMarkerPanel : public engine::Component {
 public:
  void Set(const std::shared_ptr<Marker>& marker);
  const std::shared_ptr<Marker>& Source() const { return _marker; }
  /// Lets the mark pulse below an arrow. A selected mark is shown even when its place is out of sight.
  void Select(bool select);
  bool IsSelected() const { return _isSelected; }
  bool IsTutorialTarget() const;
  bool IsBehindWall(const glm::vec3& eyes);
  void ShowWork(const std::optional<StationWork>& work);
  void SetRomb(const std::string& name) { ui::UISupport::SetSprite(_romb, name); }
  void SetColor(const engine::Color& color) { _romb->Color = color; }
  glm::vec2 Room() const;  // half the mark's width and height, in pixels
  /// Puts the mark at `point`, in pixels from the bottom left. With an `alpha` of 0 the mark is hidden.
  void ShowAt(const glm::vec2& point, float alpha);

 private:
  engine::Ref<engine::Image> _icon, _romb;
  engine::Ref<ui::UISimpleButton> _button;
  engine::Ref<engine::Animator> _pulse;
  engine::Ref<engine::Group> _group;
  engine::Ref<quests::InteractableComponent> _lesson;
  engine::Ref<InteractableComponentMarker> _tutorial;
  engine::Ref<engine::Object> _arrow;
  engine::Ref<engine::Image> _work;
  engine::Ref<engine::Label> _time;
  engine::Color _inProcessColor, _doneColor;
  FIELDS(UIMarkerPanel, _icon, _romb, _button, _pulse, _group, _lesson, _tutorial, _arrow, _work, _time,
         _inProcessColor, _doneColor)

  std::shared_ptr<Marker> _marker;
  WallCheck _wall;
  bool _isSelected = false;
};

/// Lets tutorials point at a mark, which then pulses, with a word above it.
class InteractableComponentMarker : public quests::IInteractableComponent {
 public:
  bool IsCustomizedSelect() const override { return true; }
  void Select(const std::string& text) override { Show(true, text); }
  void Deselect() override { Show(false, ""); }
  bool IsSelected() const { return _isSelected; }

 private:
  void OnClick(engine::PointerEvent&) override { Press(_uid); }
  void Show(bool select, const std::string& text);

  engine::Ref<engine::Label> _text;
  FIELDS(InteractableComponentMarker, _text)

  bool _isSelected = false;
};

/// Where no mark may lie, in pixels from the bottom left.
struct TakenRoom {
  struct Area {
    glm::vec2 From, To;
  };

  glm::vec2 Vitals;           // the lower right end of the corner with the vitals and effects
  std::vector<Area> Buttons;  // those on the right half, the rightmost first
};

class UIHudMarkerView : public ui::AbstractPanel {
 public:
  void Add(const std::shared_ptr<Marker>& marker);
  void Remove(const std::shared_ptr<Marker>& marker);
  /// Selects or deselects the first mark whose uid contains `name`.
  void SelectMarker(const std::string& name, bool select);
  // Give the mark another plate or colour, for as long as the mark exists.
  void ChangeMarker(const std::string& uid, const std::string& newRomb);
  void ChangeMarkerColor(const std::string& uid, const engine::Color& color);
  /// Shows the marks for which `isShown` holds. Marks move out of the taken room: below the vitals, and to
  /// the left of buttons. Marks that walls can hide are hidden instead, unless they are selected.
  void Refresh(const std::function<bool(const Marker&)>& isShown, const TakenRoom& taken, bool isAtHome);

 private:
  using Panel = engine::Ref<UIMarkerPanel>;

  UIMarkerPanel* Find(const std::string& uid) const;
  static void Place(UIMarkerPanel& panel, const class engine::Camera& camera, const TakenRoom& taken,
                    bool isAtHome);

  engine::Ref<UIMarkerPanel> _panel;  // what `_panels` are copied from
  std::vector<Panel> _panels;
  FIELDS(UIHudMarkerView, _panel)
};

class HudMarkerManager : public ui::AbstractPanelManager<UIHudMarkerView, IHud>, public core::ILateStepable {
 public:
  HudMarkerManager();

  std::string Uid() const override { return "Markers"; }
  void Attach(engine::Object* parent) override;
  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void LateStep() override;
  /// The upper right corner of the free room, which lies to the left of the buttons on the right half and
  /// below the vitals.
  glm::vec2 FreeCorner() const;
  void ChangeMarker(const std::string& uid, const std::string& newRomb) { _view->ChangeMarker(uid, newRomb); }
  void ChangeMarkerColor(const std::string& uid, const engine::Color& color) {
    _view->ChangeMarkerColor(uid, color);
  }

 private:
  void OnListen(const std::shared_ptr<Marker>& marker);
  void OnUnlisten(const std::shared_ptr<Marker>& marker);
  void OnPause(bool isPause) { _isPause = isPause; }
  void OnShark(bool isAttacked) { _isAttack = isAttacked; }
  void OnBunker(bool isInside, const std::string&) { _isInBunker = isInside; }
  bool IsEnemyMarker(const Marker& marker) const;
  bool IsShown(const Marker& marker) const;
  glm::vec2 EndOfVitals() const;
  std::vector<TakenRoom::Area> Buttons() const;

  const enemies::EnemyModels& _enemies = engine::Bound();
  engine::Ref<UIHudControlsPanel> _controls = engine::Bound();
  engine::Ref<UIHudStatusBar> _vitals = engine::Bound();
  engine::Ref<player::UiEffectPanel> _effects = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  bool _isPause = false, _isAttack = false, _isInBunker = false;
};

}  // namespace game::hud
