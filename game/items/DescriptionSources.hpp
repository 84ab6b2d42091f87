// Components on cells, recipes, quests and the like that ask for a description of what they stand for.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/scene/Component.hpp"
#include "game/items/Items.hpp"
#include "game/ui/QuestButton.hpp"

namespace game::items {

class BaseObjectDescription;
struct DescriptionClick : engine::Signal<BaseObjectDescription&> {};  // asks for the description
struct DescriptionHide : engine::Signal<BaseObjectDescription&> {};   // the description isn't wanted any more

class BaseObjectDescription : public engine::Component {
 public:
  void Inject(DescriptionClick* onClick, DescriptionHide* onHide);

  virtual std::string Name() const = 0;  // the uid of what is described
  /// True when the player only wants to know what the item is, not what can be done with it.
  virtual bool IsGlance() const { return false; }

  /// True while the description is asked for.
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

/// Describes its item once a finger has rested on it, so that a tap or a drag can mean something else. A drag
/// that begins later ends the description. A mouse needs no press: the description is shown while the mouse
/// rests on the object.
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
  bool _isSeen = false, _isGlance = false;    // item is known; the mouse at rest shows the description
  bool _isAsked = false;                      // the finger has rested long enough
  engine::Ref<engine::PointerEvent> _finger;  // the finger that is down
  FIELDS(CraftObjectDescription, _longTapTime, _glanceTime)
};

/// Describes the thing of this name as soon as it is pressed.
class ObjectDescription : public BaseObjectDescription, public ui::INamedDescription {
 public:
  std::string Name() const override { return _name; }
  void SetName(const std::string& name) override { _name = name; }

 protected:
  void OnPointerDown(engine::PointerEvent&) override { Show(); }

 private:
  std::string _name;
};

/// Describes a quest: one press shows the description, the next one hides it.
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
