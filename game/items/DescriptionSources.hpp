// What tells the description of a thing whom it is asked for: a component on a cell, a slot or a recipe.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/scene/Component.hpp"
#include "game/items/Items.hpp"
#include "game/ui/QuestButton.hpp"

namespace game::items {

class BaseObjectDescription;
struct DescriptionClick : engine::Signal<BaseObjectDescription&> {};  // describe what it stands for
struct DescriptionHide : engine::Signal<BaseObjectDescription&> {};   // it has gone

class BaseObjectDescription : public engine::Component {
 public:
  void Inject(DescriptionClick* onClick, DescriptionHide* onHide);

  virtual std::string Name() const = 0;  // the item
  /// It is only told what it is, not what can be done with it.
  virtual bool IsGlance() const { return false; }

  /// Asked for, and not gone since.
  bool IsVisible() const { return _isVisible; }
  void Show();
  void Dispose();
  void OnHide() { _isVisible = false; }

 private:
  void OnDisabled() override { Dispose(); }

  DescriptionClick* _onClick = nullptr;
  DescriptionHide* _onHide = nullptr;
  bool _isVisible = false;
};

/// Describes its item at a tap.
class ItemObjectDescription : public BaseObjectDescription {
 public:
  std::string Name() const override { return _item ? _item->GetUid() : ""; }
  void SetItem(const Item* item) { _item = item; }
  const Item* GetItem() const { return _item; }
  void Click() { Show(); }

 private:
  void OnClick(engine::PointerEvent&) override { Click(); }

  const Item* _item = nullptr;
};

/// Describes it while the finger rests on it, so that a tap and a drag can mean something else; a drag that
/// begins late ends that. A mouse that rests there needs no press, until it goes on.
class CraftObjectDescription : public ItemObjectDescription {
 public:
  bool IsGlance() const override { return _isGlance; }

 private:
  void OnClick(engine::PointerEvent&) override {}
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnFrame() override;
  void Glance();

  float _longTapTime = 0.35f, _glanceTime = 0.5f;  // seconds
  double _pressTime = 0, _restTime = 0;
  bool _isSeen = false, _isGlance = false;    // since the mouse came to rest
  bool _isAsked = false;                      // by the finger
  engine::Ref<engine::PointerEvent> _finger;  // the one that is down
  FIELDS(CraftObjectDescription, _longTapTime, _glanceTime)
};

/// Asks at the press for what it is called, whatever that is.
class ObjectDescription : public BaseObjectDescription, public ui::INamedDescription {
 public:
  std::string Name() const override { return _name; }
  void SetName(const std::string& name) override { _name = name; }

 protected:
  void OnPointerDown(engine::PointerEvent&) override { Show(); }

 private:
  std::string _name;
};

/// One press asks, the next one has had enough.
class QuestObjectDescription : public ObjectDescription {
  void OnPointerDown(engine::PointerEvent&) override { IsVisible() ? Dispose() : Show(); }
};

/// Describes something that the player may have to find first.
class ItemObjectFindDescription : public BaseObjectDescription {
 public:
  void SetItem(const Item* item);
  void SetItem(const std::string& name, const std::string& icon);
  std::string Name() const override { return _name; }
  const std::string& Icon() const { return _icon; }

 private:
  void OnClick(engine::PointerEvent&) override { Show(); }

  std::string _name, _icon;
};

}  // namespace game::items
