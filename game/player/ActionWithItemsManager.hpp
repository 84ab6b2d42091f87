// The buttons under the selected item: to use it as its kind allows, to repair it and to throw it away.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/Repair.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/quests/Interactable.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/Buttons.hpp"

namespace game::player {

class ActionWithItemsView : public engine::Component {
 public:
  void Listen(ui::Action onUse, ui::Action onRepair, ui::Action onRemove);
  void Unlisten();
  /// Lessons find the use button by its item: "Use.FishFried".
  void Set(const std::string& item, bool canUse, bool canRepair, bool canRemove);

 private:
  engine::Ref<ui::UISimpleButton> _useButtonActive, _repairButton;
  engine::Ref<quests::InteractableComponent> _lesson;
  engine::Ref<engine::Object> _useButtonInactive;  // shown instead of `_useButtonActive`
  engine::Ref<ui::UISwitchButton> _removeButton;
  FIELDS(ActionWithItemsView, _useButtonActive, _repairButton, _lesson, _useButtonInactive, _removeButton)
};

class ActionWithItemsManager : public core::IStepable {
 public:
  ActionWithItemsManager();

  /// Serves the buttons of `view` until `DetachView`.
  void AttachView(ActionWithItemsView& view);
  void DetachView(ActionWithItemsView& view);
  /// Throws the selected item away, once the player has said yes.
  void ThrowAway();

  bool IsPaused() const override { return false; }
  void Step() override;

  bool IsEnableUseButton() const;
  bool IsEnableRemoveButton() const;

 private:
  using Use = void (ActionWithItemsManager::*)();

  const items::Item* Selected() const;
  static Use UseOf(const items::Item* item);
  void OnUse();
  void Consume() { _selectionManager.OnConsume(); }
  void Wear() { _putInPlayer.Fire(); }
  void Read() { _diaryManager.UseDiaryRecord(); }
  void Paint() { _selectionManager.OnUseSkin(); }

  items::SelectionManager& _selectionManager = engine::Bound();
  core::PutInPlayer& _putInPlayer = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  story::DiaryManager& _diaryManager = engine::Bound();
  items::RepairManager& _repair = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  const ui::OpenSignal<ui::YesNoPopupManager, ui::YesNoData> _ask;
  std::vector<engine::Ref<ActionWithItemsView>> _views;
};

}  // namespace game::player
