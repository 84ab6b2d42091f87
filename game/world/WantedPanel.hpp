// The panel beside the inventory that shows what a thing in the world wants, and what it gives for that.
#pragma once

#include "game/items/DragItemCell.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"

namespace game::world {

/// One wanted item. The slot can be tapped, and the player can drop an item on it.
class WantedSlot : public engine::Component, public items::IEndDrag {
 public:
  void Show(const core::Ingredient& wanted, int have);
  void ShowName(const std::string& name);  // hidden when empty
  void Listen(ui::Action onTap, ui::Action onDrop);
  void Unlisten() { Listen(nullptr, nullptr); }
  void Tap() { ui::Do(_onTap); }
  void EndDrag() override { ui::Do(_onDrop); }

 private:
  void OnClick(engine::PointerEvent&) override { Tap(); }

  engine::Ref<engine::Label> _name;
  FIELDS(WantedSlot, _name)

  ui::Action _onTap, _onDrop;
};

/// The layout of one repair, with its own slots around the picture.
class ModernLongUnlockBlock : public engine::Component {
 public:
  const std::string& Uid() const { return _uid; }
  const std::vector<engine::Ref<WantedSlot>>& Cells() const { return _cells; }
  const engine::Ref<engine::Image>& Picture() const { return _image; }

 private:
  std::string _uid;
  engine::Ref<engine::Image> _image;
  std::vector<engine::Ref<WantedSlot>> _cells;
  FIELDS(ModernLongUnlockBlock, _uid, _image, _cells)
};

class UIWantedPanel : public ui::AbstractPanel {
 public:
  struct Content {
    std::string Header, Text, Picture, Button;
    std::vector<core::Ingredient> Wanted;
    std::vector<int> Have;  // how much of each wanted item the panel or the player has
    std::vector<core::Ingredient> Offered = {};
    bool IsReady = true;      // the button can be pressed
    bool IsTank = false;      // a tank shows how much is in
    bool IsCard = false;      // a lamp tells whether the card is in
    std::string Layout = {};  // uid of a `ModernLongUnlockBlock`; "": the usual layout
    std::string Owned = {};   // where the player has what is missing
    std::string Ask = {};     // what to do with the wanted things, which then have their names below them
  };
  using OnSlot = std::function<void(int slot)>;

  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }

  void Show(const Content& content);
  void Listen(const ui::Action& onButton, const OnSlot& onTap, const OnSlot& onDrop);
  /// Plays the sound of a card reader that accepts or refuses, if the panel has one.
  void Answer() const;
  /// Opens the description of the slot's item.
  void Explain(int slot) const;

 private:
  void ShowLayout(const std::string& uid);
  void ShowAsk(const Content& content);
  const std::vector<engine::Ref<WantedSlot>>& Slots() const { return _block ? _block->Cells() : _wanted; }

  engine::Ref<engine::Label> _header, _text, _ask, _buttonText;
  engine::Ref<engine::Image> _picture, _lamp;
  engine::Ref<engine::Slider> _tank;
  engine::Ref<engine::Object> _offer, _cells;
  std::vector<engine::Ref<ModernLongUnlockBlock>> _blocks;
  engine::Ref<ModernLongUnlockBlock> _block;  // the visible layout; none: the usual one
  std::vector<engine::Ref<WantedSlot>> _wanted;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _offered;
  engine::Ref<ui::UISimpleButton> _button;
  engine::Color _locked{0.78f, 0.31f, 0.23f}, _open{0.37f, 0.62f, 0.29f};  // of the lamp
  FIELDS(UIWantedPanel, _header, _text, _ask, _buttonText, _picture, _lamp, _tank, _offer, _cells, _blocks,
         _wanted, _offered, _button, _locked, _open)

  bool _isWhole = false;  // no wanted item is missing
  ui::LocalizationManager* _localization = nullptr;
};

}  // namespace game::world
