// What the player wears and holds, beside the inventory: clothes on the right, the belt on the left, and
// between them a picture of the player on which things can be dropped to put them on.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/DragDisplay.hpp"
#include "game/items/PutInPlayerManager.hpp"
#include "game/player/EffectLines.hpp"
#include "game/player/Player3dManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/SkillsButton.hpp"
#include "game/ui/Joypads.hpp"
#include "game/ui/Panels.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::windows {
class ChangeNamePopupManager;
}

namespace game::items {

/// The picture of the player: takes items, and has none of its own.
class UIPlayerDropCell : public UIDragItemCell {
 private:
  void OnPointerDown(engine::PointerEvent&) override {}
  void OnDragBegin(engine::PointerEvent& event) override { event.PassOn(); }
};

class UIInventoryInfoPanelNEW : public ui::AbstractPanel {
 public:
  using OnCell = UIDragContainerDisplay::OnCell;
  using StorageRef = std::shared_ptr<IStorage>;

  void Inject(engine::Container& di) { _di = &di; }

  void SetEquipment(const StorageRef& equipment) { _itemsRight->Initialize(equipment, equipment->Length()); }
  /// The last cell of the belt is the picture of the player.
  void SetBelt(const StorageRef& belt);
  void Listen(const OnCell& onCell, const OnCell& onDrag, const OnCell& onBeltClick, const OnCell& onBeltDrag,
              const ui::Action& onName, UIDragItem* dragItem);
  void Set(const std::string& playerName) { _nameText->SetText(playerName); }
  void Refresh();

  /// What an empty cell tells when it is pressed.
  void SetHintOnRight(int index, const std::string& uid);
  void SetHintOnLeft(int index, const std::string& uid);
  void SetSpriteRightColumn(int index, const std::string& sprite) {
    _itemsRight->Cells[index]->SetBackground(sprite);
  }
  void SetSpriteLeftColumn(int index, const std::string& sprite) {
    _itemsLeft->Cells[index]->SetBackground(sprite);
  }
  progression::SkillsButton& GetSkillsButton() const { return *SkillsButton; }
  ui::UITouchpad& GetTouch() const { return *_rotateTouchpad; }
  glm::vec2 GetBeltCellPosition(int index) const { return _itemsLeft->Cells[index]->RightEdge(); }

 private:
  void SetHint(engine::Object& cell, const std::string& uid, HintDirection direction);

  engine::Ref<engine::Label> _nameText;
  engine::Ref<ui::UISimpleButton> _change, _nameButton;
  engine::Ref<UIDragContainerDisplay> _itemsRight, _itemsLeft;
  engine::Ref<engine::Image> _rawImage;
  engine::Ref<ui::UITouchpad> _rotateTouchpad;
  engine::Ref<UIPlayerDropCell> _playerDrop;
  engine::Ref<player::EffectInCharacterView> _effectInCharacter;
  engine::Ref<progression::SkillsButton> SkillsButton;
  FIELDS(UIInventoryInfoPanelNEW, _nameText, _change, _nameButton, _itemsRight, _itemsLeft, _rawImage,
         _rotateTouchpad, _playerDrop, _effectInCharacter, SkillsButton)

  engine::Container* _di = nullptr;
};

class InventoryInfoManagerNEW : public ui::AbstractPanelManager<UIInventoryInfoPanelNEW, ui::IBackpack> {
 public:
  InventoryInfoManagerNEW();

  std::string Uid() const override { return "InventoryInfoNEW"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;
  void Unlisten() override;

  /// Puts an item that was just received where the player wears or holds it. False when no such place is
  /// free.
  bool DistributionItemOnBelt(const Item& item, int durability);
  void RefreshPlayerBackpack();
  void ShowHintNoSpace();

 private:
  using StorageRef = std::shared_ptr<IStorage>;

  void Refresh();
  void CreateHints();
  void OnBeltDrag(int index);
  bool Filter(const Cell* selected, int index, CellContainer& container);
  bool PutFilter(const SelectionManager::PutFilterData& data);
  bool CheckBackpacks(const Cell& dragCell);
  bool TakeOver(const Item& backpack);

  player::PlayerManager& _playerManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  SelectionManager& _selectionManager = engine::Bound();
  engine::Ref<UIDragItem> _dragItem = engine::Bound();
  const StorageRef _equipment, _backpack, _belt;
  player::Player3dManager& _player3DManager = engine::Bound();
  core::PlayerBackpackActivate& _playerBackpackActivate = engine::Bound();
  PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  HintStatusManager& _hintStatusManager = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  PutInPlayerManager& _putInPlayerManager = engine::Bound();
  progression::SkillsManager& _skills = engine::Bound();
  const ui::OpenSignal<windows::ChangeNamePopupManager> _changeName;
  bool _isListen = false;
};

}  // namespace game::items
