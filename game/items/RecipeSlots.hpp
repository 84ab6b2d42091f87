// Entries of lists of recipes. The window fills them and keeps the selection.
#pragma once

#include "game/items/Containers.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/quests/Interactable.hpp"
#include "game/stations/Stations.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"

namespace game::items {

class UIRecipeSlot : public engine::Component {
 public:
  void Set(const std::string& header, const std::string& icon);
  void Listen(int index, std::function<void(int)> onSelect);
  void Unlisten() { _onSelect = nullptr; }
  void Select() { _selection->SetEnabled(true); }
  void Deselect() { _selection->SetEnabled(false); }

 private:
  void OnClick(engine::PointerEvent& event) override;

  engine::Ref<engine::Image> _icon, _selection;
  engine::Ref<engine::Label> _name;
  int _index = 0;
  std::function<void(int)> _onSelect;
  FIELDS(UIRecipeSlot, _icon, _selection, _name)
};

/// An entry whose recipe may be locked or for sale.
class UIRecipeUpgradableSlot : public engine::Component {
 public:
  void Set(const std::string& header, const std::string& icon, bool isAvailable, bool isPremiumRecipe,
           bool isPremiumEnable, const Item* item);
  virtual void SetLock(bool lockRecipe);
  void Listen(int index, std::function<void(int)> onSelect);
  void Unlisten() { _onSelect = nullptr; }
  void Select() { _selection->SetEnabled(true); }
  void Deselect() { _selection->SetEnabled(false); }
  void ShowText(const std::string& anim);
  void Flash(bool show);  // highlights a requested recipe
  const Item* GetItem() const { return _item; }

 protected:
  engine::Ref<engine::Group> _alpha;
  engine::Ref<engine::Image> _icon, _selection, _star, _premium;
  engine::Ref<engine::Label> _name;
  engine::Ref<engine::Object> _back, _lockBack, _lock;
  engine::Ref<engine::Animator> _textAnimator;
  engine::Ref<engine::Object> _selecter;
  FIELDS(UIRecipeUpgradableSlot, _alpha, _icon, _selection, _star, _premium, _name, _back, _lockBack, _lock,
         _textAnimator, _selecter)

 private:
  void OnClick(engine::PointerEvent& event) override;

  int _index = 0;
  std::function<void(int)> _onSelect;
  const Item* _item = nullptr;
};

/// An entry that tells what the recipe takes, or why it can't be had yet.
class UICraftRecipeStudiedSlot : public UIRecipeUpgradableSlot {
 public:
  using UIRecipeUpgradableSlot::Set;
  void Set(bool isNotAvailable, bool studying, bool isHide, bool isCanBuild);
  void SetLock(bool lockRecipe) override;
  void ShowRedMarker(bool show);
  void ShowGreenMarker(bool show);
  /// Shows the ingredients, and how many of each the container holds.
  void ShowIngredients(const std::vector<core::Ingredient>& ingredients, const StackContainer* container);
  void ShowNote(const std::string& text);

 private:
  engine::Ref<engine::Image> _studying, _availableForStudy;
  engine::Ref<engine::Object> _redMarker, _greenMarker, _markerCanBuild;
  std::vector<engine::Ref<UIUpgradableResultSlot>> _ingredients;
  engine::Ref<engine::Label> _note;
  FIELDS_AFTER(UIRecipeUpgradableSlot, UICraftRecipeStudiedSlot, _studying, _availableForStudy, _redMarker,
               _greenMarker, _markerCanBuild, _ingredients, _note)
};

/// A recipe with everything that goes into it.
class UIRecipieCell : public engine::Component {
 public:
  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }

  quests::InteractableComponent* InteractableComponent() const { return _interactable; }
  void Listen(ui::Action onClick) { _button->Listen(std::move(onClick)); }
  void Unlisten() { _button->Unlisten(); }
  void Set(const stations::StationRecipe& recipe, bool canCreate);
  void CanCreate(bool isCan);

 private:
  void OnCreated() override;

  ui::LocalizationManager* _localization = nullptr;
  engine::Ref<quests::InteractableComponent> _interactable;
  engine::Ref<engine::Image> _recipieIcon, _blockedSprite;
  engine::Ref<engine::Object> _resourceGrid;
  engine::Ref<engine::Label> _recipieLable;
  std::vector<engine::Ref<engine::Image>> _resources;  // the grid's children
  engine::Ref<ui::UISimpleButton> _button;
  FIELDS(UIRecipieCell, _interactable, _recipieIcon, _blockedSprite, _resourceGrid, _recipieLable)
};

}  // namespace game::items
