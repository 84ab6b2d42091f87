// What the pointers of tutorials find by name: buttons, cells and slots. Also the finger that shows how to
// drag.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Object.hpp"

namespace game::quests {

/// The frame that the hand puts around a target.
enum class InteractableViewType { Square, Circle, RoundSquare, Empty };
NAMES(InteractableViewType, Square, Circle, RoundSquare, Empty)

/// The base of all that a tutorial can lead to.
class IInteractableComponent : public engine::Component {
 public:
  const std::string& ComponentUid() const { return _uid; }
  virtual void SetComponentUid(const std::string& uid) { _uid = uid; }
  std::string Path() const;  // of the window around the target: "Main.Craft"

  virtual InteractableViewType Type() const { return InteractableViewType::Square; }
  /// Whether everything around the target goes dark while the hand points at the target.
  virtual bool WithShadow() const { return false; }
  /// Whether the target itself shows what to do, in place of the hand.
  virtual bool IsCustomizedSelect() const { return false; }
  /// Called when a tutorial leads to the target, with a text or "".
  virtual void Select(const std::string& /*text*/) {}
  virtual void Deselect() {}

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  /// Tells the tutorial that the target of this name was pressed.
  void Press(const std::string& uid) const;

  std::string _uid;
  FIELDS(IInteractableComponent, _uid)
};

/// The usual target, to which quests lead as well. It reports no press, since quests wait for the effect of
/// the press.
class InteractableComponent : public IInteractableComponent {
 public:
  void SetComponentUid(const std::string& uid) override;
  InteractableViewType Type() const override { return _type; }
  bool WithShadow() const override { return _withParentShadow; }
  void SetWithShadow(bool on) { _withParentShadow = on; }

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  InteractableViewType _type = InteractableViewType::Square;
  bool _withParentShadow = false;
  FIELDS_AFTER(IInteractableComponent, InteractableComponent, _type, _withParentShadow)
};

/// A finger that drags something from one cell to another again and again, or a ring around a single cell.
class InteractableSelecterInventory : public engine::Component {
 public:
  void Drag(engine::Object& from, engine::Object& to) { Show(from, &to); }
  void Encircle(engine::Object& cell) { Show(cell, nullptr); }
  void Hide();

 private:
  void Show(engine::Object& from, engine::Object* to);
  engine::Routine Move();

  engine::Ref<engine::Object> _finger;
  FIELDS(InteractableSelecterInventory, _finger)

  engine::Ref<engine::Object> _from, _to;
};

/// A cell of the belt, to be clicked.
class InteractableComponentBelt : public IInteractableComponent {
 public:
  /// `onSelect` gets the cell's name when the hand begins to point at it.
  void ListenSelect(std::function<void(std::string)> onSelect) { _onSelect = std::move(onSelect); }
  void Select(const std::string&) override {
    if (_onSelect) _onSelect(_uid);
  }

 private:
  void OnClick(engine::PointerEvent&) override { Press(_uid); }

  std::function<void(std::string)> _onSelect;
};

/// The base of cells that need no hand, because a finger or a ring shows what to do.
class InteractableComponentCell : public IInteractableComponent {
 public:
  void Inject(InteractableSelecterInventory* selecter) { _selecter = selecter; }
  bool IsCustomizedSelect() const override { return true; }

 protected:
  engine::Ref<InteractableSelecterInventory> _selecter;
};

/// A cell whose item has to be dragged to a target cell, or to a cell beside the target.
class InteractableComponentInventory : public InteractableComponentCell {
 public:
  void Set(const std::string& uid, engine::Object* target) {
    _uid = uid;
    _target = target;
  }
  void OnStart() { _begun = _uid; }  // the player begins to drag the item
  void Click() { Press(_begun); }    // the player has dropped the item at the target
  bool IsCustomizedSelect() const override { return _target; }
  void Select(const std::string& text) override;
  void Deselect() override;

 private:
  engine::Ref<engine::Object> _target;
  std::string _begun;  // the cell's name before the drag, which renames the cell
};

/// A station's slot for an item from the inventory. The slot's name tells the item: "InputLog".
class InteractableComponentStationInput : public InteractableComponentCell {
 public:
  void Click() { Press(_uid); }
  void Select(const std::string& text) override;
  void Deselect() override;

 private:
  void OnClick(engine::PointerEvent&) override { Click(); }

  engine::Ref<engine::Object> _from;
};

/// A station's slot in which an item is to appear.
class InteractableComponentStationOutput : public InteractableComponentCell {
 public:
  void Click() { Press(_uid); }
  void Select(const std::string& text) override;
  void Deselect() override;

 private:
  void OnClick(engine::PointerEvent&) override { Click(); }
};

/// A stop on the way of the flying finger that shows how to drag.
class FlyingFingerComponent : public engine::Component {
 public:
  void Set(const std::string& uid, int order, float time = 0) {
    _uid = uid;
    _order = order;
    _time = time;
  }
  const std::string& Uid() const { return _uid; }
  int Order() const { return _order; }
  float Seconds() const { return _time > 0 ? _time : 1; }

 private:
  std::string _uid;  // of the hint
  int _order = 0;
  float _time = 0;  // seconds of the flight to this stop
};

}  // namespace game::quests
