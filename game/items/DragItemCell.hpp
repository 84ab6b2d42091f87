// A cell of an inventory on the screen. An item in it can be dragged to where the finger lets go.
#pragma once

#include "game/items/ConsumeAnimatorSignal.hpp"
#include "game/items/DescriptionSources.hpp"
#include "game/items/DragItem.hpp"
#include "game/items/DurabilityWatcher.hpp"
#include "game/items/EffectInfoView.hpp"
#include "game/items/HintStatus.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/ui/Sprites.hpp"

namespace game::items {

/// Something on which an item can be dropped.
struct IEndDrag {
  virtual ~IEndDrag() = default;
  virtual void EndDrag() = 0;
};

class SelectionManager;

class UIDragItemCell : public engine::Component, public IEndDrag {
 public:
  using StorageRef = std::shared_ptr<IStorage>;
  using OnCell = std::function<void(int index, StorageRef storage)>;

  void Inject(player::WeaponModels* weapons, HintStatusManager* hintStatusManager,
              PlayerBackpacksManager* playerBackpacksManager, ConsumeAnimatorSignal* consumeAnimatorSignal,
              const ui::UIColorAtlas* colorAtlas, SelectionManager* selection);

  const items::Item* Item() const { return _item; }
  int Index() const { return _index; }
  const StorageRef& Storage() const { return _storage; }
  bool IsItem() const { return _item; }

  /// `onClick` is called when a finger comes down, `onDrag` when something is dropped here.
  void Listen(int index, OnCell onClick, OnCell onDrag, UIDragItem* dragItem, StorageRef storage);
  void Unlisten();
  void ListenSet(ui::Action onSet) { _onSet = std::move(onSet); }
  void UnlistenSet() { _onSet = nullptr; }
  /// `onBeginDrag` runs when a finger comes down, `onEndDrag` after a drop, with the object that took the
  /// item.
  void ListenEndDrag(ui::Action onBeginDrag, std::function<void(engine::Object&)> onEndDrag);
  void UnlistenEndDrag() { ListenEndDrag(nullptr, nullptr); }

  void Set(const CellRef& cell);
  void Clear();
  void SetBackground(const std::string& icon, const std::string& label);  // shown while the cell is empty
  /// Sets the sprite behind the item, or the one that an empty cell shows.
  void SetBackground(const std::string& icon);
  void ClearBackground();
  void ShowBlocked(bool blocked);
  void Select();
  void Deselect();
  void SetBlink(bool on);
  void SetHealthActive(bool on);
  void RefreshHealth(float fraction);
  void SetAvailable();  // shows whether the cell is available
  void Active();        // shows the cell's item
  void SetObjectDescription();

  glm::vec2 RightEdge() const;  // the middle of the right edge, on the screen

  /// True while another finger is down on a cell. Until that finger lifts, the one of `event` is ignored.
  static bool IsHeldByAnother(const engine::PointerEvent& event);

  void BeginDrag(int index);
  void EndDrag() override;

 protected:
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnDragBegin(engine::PointerEvent& event) override;
  /// A double tap sends the item to the other side of the window.
  void OnPointerUp(engine::PointerEvent& event) override;

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnDragEnd(engine::PointerEvent& event) override;

  struct Drawn {
    const items::Item* Item = nullptr;
    int Quantity = 0;
    bool operator==(const Drawn&) const = default;
  };

  void Draw(int quantity);
  void ShowItem(bool on);
  void OnConsumeSignal(const ConsumeAnimatorValue& value);
  bool IsBackpackWithItems() const;

  engine::Ref<engine::Image> _select, _icon, _bar;
  engine::Ref<engine::Image> _iconBacground;  // shown in an empty cell
  engine::Ref<engine::Image> _plate;          // behind the item
  engine::Ref<engine::Label> _label, _labelBackground;
  engine::Ref<engine::Slider> _health;
  engine::Gradient _damageColor;
  engine::Ref<engine::Animator> _anim;
  engine::Ref<engine::Object> _weaponIcons, _backNormal, _backBlocked;
  std::vector<engine::Ref<EffectInfoView>> _effectInfoViews;
  engine::Ref<ui::SkinCell> _skinCell;
  FIELDS(UIDragItemCell, _select, _icon, _iconBacground, _plate, _bar, _label, _labelBackground, _health,
         _damageColor, _anim, _weaponIcons, _backNormal, _backBlocked, _effectInfoViews, _skinCell)

  player::WeaponModels* _weapons = nullptr;
  HintStatusManager* _hintStatusManager = nullptr;
  PlayerBackpacksManager* _playerBackpacksManager = nullptr;
  ConsumeAnimatorSignal* _consumeAnimatorSignal = nullptr;
  const ui::UIColorAtlas* _colorAtlas = nullptr;
  SelectionManager* _selection = nullptr;

  int _index = 0;
  StorageRef _storage;
  OnCell _onClick, _onDrag;
  engine::Ref<UIDragItem> _dragItem;
  ui::Action _onBeginDrag, _onSet;
  std::function<void(engine::Object&)> _onEndDrag;

  const items::Item* _item = nullptr;
  Drawn _drawn;
  engine::SpriteRef _emptyPlate;
  DurabilityWatcher _durability;
  bool _active = false;  // the cell shows an item
  bool _isBackground = false;
  bool _isAvailable = true;
  double _tapped = -1;  // when the cell was last tapped, in real time
};

/// A cell whose item can't be dragged.
class UIDragPlayerCell : public UIDragItemCell {
  void OnPointerDown(engine::PointerEvent&) override {}
  void OnPointerUp(engine::PointerEvent&) override {}
  void OnDragBegin(engine::PointerEvent& event) override { event.PassOn(); }
};

}  // namespace game::items
