// The card of a recipe: what it makes, what it takes, and the buttons. `CraftStudiedInfoManager` decides what
// is shown.
#pragma once

#include "game/items/Containers.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/player/EffectLines.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/Rewards.hpp"
#include "game/ui/ScrollToObject2.hpp"
#include "game/ui/SkinCell.hpp"
#include "game/ui/Sprites.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::stations {

/// The ingredients, and the button that makes something of them.
class CraftStudiedCraftSubPanel : public engine::Component {
 public:
  /// While ingredients are missing, the button isn't highlighted. A press then offers the missing ones.
  void SetCraft(const items::Recipe& recipe, const items::StackContainer& container, bool alreadyHave,
                bool isFree);
  void DisableButtons();
  /// False hides the button, for instance while a colour has to be bought first.
  void CraftButtonEnable(bool isEnable);
  void ShowHint(int count, const std::string& icon, const std::string& name) {
    _result->Show(count, icon, name);
  }
  /// Fades the button in for so many seconds, in which `CraftStudiedInfoManager` ignores presses.
  void ShowCooldown(double seconds);
  const engine::Ref<ui::UISwitchButton2>& Button() const { return _buttonCraftEnabled; }

 private:
  engine::Ref<ui::UISwitchButton2> _buttonCraftEnabled;
  engine::Ref<engine::Object> _buttonCraftDisbaled, _alreadyHave, _header;
  std::vector<engine::Ref<engine::Object>> _make, _build;          // the button's texts
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;  // in the order of the ingredients
  engine::Ref<ui::UIHintSlot> _result;
  FIELDS(CraftStudiedCraftSubPanel, _buttonCraftEnabled, _buttonCraftDisbaled, _alreadyHave, _header, _make,
         _build, _slots, _result)

  bool _canCraft = false;
};

/// The colours of a building: its plain look first, then one cell for each skin. In a strip one of them is
/// seen at a time, and arrows lead to the next.
class SkinViewInCraft : public ui::AbstractView {
 public:
  void SetSkins(const std::vector<ui::SpriteColor>& icons, const std::function<void(int)>& onClick);
  void Select(int index);
  /// One flag for each skin, without the plain look.
  void SetPurchasedState(const std::vector<bool>& flags);

 private:
  void ListenStrip(const std::function<void(int)>& onClick);
  void ShowRightLeftButtons(bool right, bool left);

  std::vector<engine::Ref<ui::UISimpleButton>> _cells;
  engine::Ref<ui::ScrollToObject2> _scrollToObject;  // null: all colours are visible at once
  engine::Ref<ui::UISimpleButton> _right, _left;
  FIELDS(SkinViewInCraft, _cells, _scrollToObject, _right, _left)

  int _count = 0, _selected = 0;
};

class UICraftShowRecipePanel : public ui::AbstractView {
 public:
  struct Actions {
    ui::Action Craft, Unblock, CraftForDublons, BuySkin, Required;
  };
  void Listen(const Actions& actions);

  void Set(const std::string& header, const std::string& description, const items::Recipe& recipe);

  // `Set` is followed by one of the next five.
  void SetCraft(const items::StackContainer& container, bool alreadyHave, bool isFree);
  void SetCraftForDublons(int cost) { ShowPrice(_craftForDublons, cost); }
  /// Shows the ingredients, and `text` in place of the button. With `isButton`, the text leads to what is
  /// required.
  void SetNotEnoughLevel(const std::string& text, const items::StackContainer& container, bool isButton);
  void SetUnblock(int cost) { ShowPrice(_openInMainGame, cost); }  // in free building
  void SetYellowStripes(const std::string& text);

  void ShowInventoryFull();
  void ShowHint(int count, const std::string& icon, const std::string& name) {
    _craft->ShowHint(count, icon, name);
  }
  void ShowCooldown(double seconds) { _craft->ShowCooldown(seconds); }
  void SetFakeDescription(const std::string& text);

  /// Shows the building's colours in place of the product's icon, if there are any.
  void SetSkins(const std::vector<ui::SpriteColor>& icons, const std::function<void(int)>& onClick);
  SkinViewInCraft& Skins() const { return *_skinView; }
  /// `isEnable` shows a button that buys the chosen colour, in place of the craft button.
  void EnableSkinBuyButton(bool isEnable, int cost);

 private:
  void ShowBlock(const engine::Component* block);
  void ShowPrice(const engine::Ref<ui::ButtonWithCost>& button, int cost);

  engine::Ref<engine::Label> _header, _description;
  engine::Ref<items::UIUpgradableResultSlot> _resultSlot;
  engine::Ref<CraftStudiedCraftSubPanel> _craft;
  engine::Ref<engine::Animator> _inventoryFull;
  engine::Ref<ui::UISimpleButton> _newNotEnoughLevel;
  engine::Ref<engine::Label> _yellowStripes;
  engine::Ref<ui::ButtonWithCost> _openInMainGame, _craftForDublons, _skinBuyButton;
  engine::Ref<player::EffectsInCraftView> _effectsInCraft;
  engine::Ref<engine::Label> _fakeDescription;
  engine::Ref<SkinViewInCraft> _skinView;
  FIELDS(UICraftShowRecipePanel, _header, _description, _resultSlot, _craft, _inventoryFull,
         _newNotEnoughLevel, _yellowStripes, _openInMainGame, _craftForDublons, _effectsInCraft,
         _fakeDescription, _skinView, _skinBuyButton)

  const items::Recipe* _recipe = nullptr;
};

class UICraftStudiedInfoPanel : public ui::AbstractPanel {
 public:
  void ResetRecipe() { Show(false); }
  /// The object for the small shop. With `isOpen`, the shop is shown while no recipe is chosen.
  engine::Object& GetShopInCraft(bool isOpen);
  /// Shows the part of the panel that is about a recipe, and returns it to be filled.
  UICraftShowRecipePanel& ShowRecipe();
  UICraftShowRecipePanel& Recipe() const { return *_showRecipePanel; }
  void Unlisten() override;

 private:
  void Show(bool recipe);

  engine::Ref<engine::Object> _chooseRecipePanel, _oldPanel, _shopInCraft;
  engine::Ref<UICraftShowRecipePanel> _showRecipePanel;
  FIELDS(UICraftStudiedInfoPanel, _chooseRecipePanel, _oldPanel, _shopInCraft, _showRecipePanel)
};

}  // namespace game::stations
