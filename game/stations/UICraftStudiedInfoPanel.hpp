// What a recipe makes, what it takes and what the player can do about it. The card's logic decides what is
// shown.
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
  /// The button looks quiet while something is missing; a press then offers it.
  void SetCraft(const items::Recipe& recipe, const items::StackContainer& container, bool alreadyHave,
                bool isFree);
  void DisableButtons();
  /// Puts the button aside while something else is to be bought first.
  void CraftButtonEnable(bool isEnable);
  void ShowHint(int count, const std::string& icon, const std::string& name) {
    _result->Show(count, icon, name);
  }
  /// The hands have to rest for so many seconds.
  void Rest(double seconds);
  const engine::Ref<ui::UISwitchButton2>& Button() const { return _buttonCraftEnabled; }

 private:
  engine::Ref<ui::UISwitchButton2> _buttonCraftEnabled;
  engine::Ref<engine::Object> _buttonCraftDisbaled, _alreadyHave, _header;
  std::vector<engine::Ref<engine::Object>> _make, _build;          // what its faces say
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;  // by the place of the ingredient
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
  engine::Ref<ui::ScrollToObject2> _scrollToObject;  // none: all are seen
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

  // One of these follows.
  void SetCraft(const items::StackContainer& container, bool alreadyHave, bool isFree);
  void SetCraftForDublons(int cost) { ShowPrice(_craftForDublons, cost); }
  /// The ingredients stay in view. The text is a button when it leads to what is required.
  void SetNotEnoughLevel(const std::string& text, const items::StackContainer& container, bool isButton);
  void SetUnblock(int cost) { ShowPrice(_openInMainGame, cost); }  // in the sandbox
  void SetYellowStripes(const std::string& text);

  void ShowInventoryFull();
  void ShowHint(int count, const std::string& icon, const std::string& name) {
    _craft->ShowHint(count, icon, name);
  }
  void Rest(double seconds) { _craft->Rest(seconds); }
  void SetFakeDescription(const std::string& text);

  /// In place of the picture, if there are any.
  void SetSkins(const std::vector<ui::SpriteColor>& icons, const std::function<void(int)>& onClick);
  SkinViewInCraft& Skins() const { return *_skinView; }
  /// In place of the craft button, while a skin is chosen that the player doesn't have.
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
  /// Where the small shop stands while none is chosen, if it is open.
  engine::Object& GetShopInCraft(bool isOpen);
  /// The panel of a recipe, which is to be filled.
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
