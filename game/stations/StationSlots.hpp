// Parts of the panels of workshops and bonfires: the places where things are made, and the recipe on the
// fire.
#pragma once

#include "game/items/DescriptionSources.hpp"
#include "game/quests/Interactable.hpp"
#include "game/stations/StationInstance.hpp"
#include "game/ui/Buttons.hpp"

namespace game::stations {

/// A place where something is made.
class UIBonfireProgressSlot : public engine::Component {
 public:
  void Listen(ui::Action onBuy, ui::Action onTake, ui::Action onSpeedUp, ui::Action onFirstBuy);
  void Unlisten();

  void SetState(CellState state);
  void SetItem(const items::Item& item, const std::string& buttonText, int count);
  /// Names the take button by its station instead of the item, for tutorials.
  void SetStationNameForInteractable(const std::string& name);
  void ResetItem();
  void SetTimer(int seconds);
  void SetCostBuy(int buyCost, bool firstBuy);  // ignored unless the place can be bought
  void EnableHint(bool on);                     // tells that lessons come first, in place of the buy button
  void SetDublonIcon(bool cond);                // shows the speed-up's price instead of its name
  void SetLesson(bool isFree);                  // lessons lead to the speed-up only when it's free
  void SetCostSpeedup(int cost);
  void SetBlink(bool cond);
  void ShowHint(const std::string& text, const std::string& icon);
  /// Tells for a moment that the player has no room for the product.
  void ShowInventoryFull();

 private:
  engine::Ref<engine::Image> _background, _readyBackground, _colorBackground, _lock, _free, _image;
  engine::Ref<engine::Label> _count, _timer;
  engine::Ref<ui::UISimpleButton> _take, _cancel, _buy, _firstBuy, _speedUp;
  engine::Ref<engine::Object> _hintView;
  engine::Ref<quests::InteractableComponent> _interactableTake, _interactableSpeedUp;
  engine::Ref<engine::Animator> _animator, _hintAnimator, _inventoryFull;
  engine::Ref<engine::Label> _hintText;
  engine::Ref<engine::Image> _hintIcon;
  engine::Ref<engine::Label> _speedUpCost, _speedUpText;
  engine::Ref<engine::Image> _speedUpDublon;
  engine::Ref<engine::Label> _buttonText;
  FIELDS(UIBonfireProgressSlot, _background, _readyBackground, _colorBackground, _lock, _free, _image, _count,
         _timer, _take, _cancel, _buy, _firstBuy, _speedUp, _hintView, _interactableTake,
         _interactableSpeedUp, _animator, _hintAnimator, _inventoryFull, _hintText, _hintIcon, _speedUpCost,
         _speedUpText, _speedUpDublon, _buttonText)
};

/// All places of a station, by their index. Calls for an index that doesn't exist do nothing.
class UIBonfireProgressContainerDisplay : public engine::Component {
 public:
  using OnSlot = std::function<void(int index)>;

  void Listen(const OnSlot& onBuy, const OnSlot& onTake, const OnSlot& onSpeedUp, const OnSlot& onFirstBuy);
  void Unlisten();
  void SetCostBuyCells(int buyCost, bool firstBuy);
  void SetDublonIcon(bool cond);

  void SetSlot(int index, CellState state);
  void EnableHint(int index, bool on);
  void SetCostSpeedUp(int index, int cost);
  void SetItem(int index, const items::Item* item, int count, const std::string& buttonText);
  void SetStationNameForInteractable(int index, const std::string& name);
  void ResetItem(int index);
  void SetLesson(int index, bool isFree);
  void SetTimer(int index, int seconds);
  void SetBlink(int index, bool cond);
  void ShowHint(int index, const std::string& text, const std::string& icon);
  void ShowInventoryFull(int index);
  void Activate(int index, bool cond);

 private:
  UIBonfireProgressSlot* At(int index) const;

  std::vector<engine::Ref<UIBonfireProgressSlot>> _slots;
  FIELDS(UIBonfireProgressContainerDisplay, _slots)
};

class UIBonfireResultSlot : public engine::Component {
 public:
  void Set(const items::Item& item, int count);

 private:
  engine::Ref<engine::Image> _image, _background;
  engine::Ref<engine::Label> _count;
  FIELDS(UIBonfireResultSlot, _image, _background, _count)
};

/// The recipe on the fire: its ingredient and its product.
class UIBonfireResultDisplay : public engine::Component {
 public:
  void Listen(ui::Action onBack, ui::Action onCook);
  void Unlisten();
  void SetRecipe(const StationRecipe& recipe);

 private:
  engine::Ref<UIBonfireResultSlot> _input, _output;
  engine::Ref<ui::UISimpleButton> _back, _cook;
  FIELDS(UIBonfireResultDisplay, _input, _output, _back, _cook)
};

}  // namespace game::stations
