#include "game/items/DropContainerPanel.hpp"

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::items {

COMPONENT(DoubleBottomPanel)
COMPONENT(UIDropContainerPanel)

using ui::SceneObjectHelpers;

/// Hides the blocked cells, since nothing ever opens those of a box.
static void ShowOpenCells(UIDragContainerDisplay& display) {
  if (!display.Storage()) return;
  display.Refresh();
  for (int place = 0; place < display.Storage()->Length(); ++place)
    SceneObjectHelpers::SetActive(display.Cells.at(place), !display.Storage()->Cells()[place]->IsBlocked());
}

void DoubleBottomPanel::Listen(ui::Action onLockpicks, ui::Action onVideo) {
  _lockpicksOpen->Listen(std::move(onLockpicks));
  _videoOpen->Listen(std::move(onVideo));
}
void DoubleBottomPanel::ButtonsShow(bool video, bool lockpicks) {
  _videoOpen->Owner().SetActive(video);
  _lockpicksOpen->Owner().SetActive(lockpicks);
}

void UIDropContainerPanel::Inject(ui::LocalizationManager& localization, engine::AppPaused& appPaused) {
  _localization = &localization;
  appPaused.Leave(this, &UIDropContainerPanel::OnPaused);
  appPaused.Listen(this, &UIDropContainerPanel::OnPaused);
}

/// Saves the box when the game goes to the background, as the player may never come back.
void UIDropContainerPanel::OnPaused(bool paused) {
  if (paused) ui::Do(std::exchange(_onApplicationQuit, nullptr));
}

void UIDropContainerPanel::SetMain(const StorageRef& storage) {
  _inventory->Initialize(storage, true);
  engine::StopTweens(*this);
  _inventory->Owner().FindAbove<engine::ScrollArea>()->SetPosition({0, 1});
}

void UIDropContainerPanel::SetAdditional(const StorageRef& storage) {
  ShowDoubleBottomPanel(storage != nullptr);
  auto& view = *_inventory->Owner().Parent()->Find<engine::Rect>();
  view.SetHeight(storage ? 200 : 480);
  _doubleBottomPanel->Container->Initialize(storage, true);
}

void UIDropContainerPanel::Refresh() {
  ShowOpenCells(*_inventory);
  ShowOpenCells(*_doubleBottomPanel->Container);
}

void UIDropContainerPanel::Listen(const Handlers& handlers) {
  _onApplicationQuit = handlers.OnApplicationQuit;
  ListenTo(_downButton, handlers.OnDownList);
  ListenTo(_upButton, handlers.OnUpList);
  ListenTo(_inventory, handlers.OnInventory, handlers.OnInventoryDrag, handlers.DragItem);
  ListenTo(_doubleBottomPanel->Container, handlers.OnInventoryDoubleBottom, handlers.OnInventoryDrag,
           handlers.DragItem);
  if (handlers.Button.empty())
    _button->Set("Station", "Chest.CollectAll");
  else
    _button->Set("Buttons", handlers.Button);
  _description->Set("Interface",
                    handlers.Description.empty() ? "ContainerOpened.Description" : handlers.Description);
  ListenTo(_onTakeAll, handlers.OnTakeAll);
  ListenTo(_onDouble, handlers.OnDouble);
  ListenTo(_onGiveAndClose, handlers.OnGiveAndClose);
  SceneObjectHelpers::Deactivate(_inventoryFull);
}

void UIDropContainerPanel::Unlisten() {
  AbstractPanel::Unlisten();
  _onApplicationQuit = nullptr;
}

void UIDropContainerPanel::ShowGiveButton(bool show) {
  SceneObjectHelpers::ShowEither(&_onGiveAndClose->Owner(), &_onTakeAll->Owner(), show);
}

void UIDropContainerPanel::SetDoubleCost(int cost) {
  if (cost < 0) return ShowVideoButton(false);
  SceneObjectHelpers::ShowEither(_forVideoDouble, _forDublonsDouble, cost == 0);
  _costDouble->SetText(cost == 0 ? "" : std::to_string(cost));
}

void UIDropContainerPanel::ShowUpDownButtons(bool down, bool up) {
  _downButton->Owner().SetActive(down);
  _upButton->Owner().SetActive(up);
}

void UIDropContainerPanel::ScrollTo(float height) {
  auto& grid = *_inventory->Owner().Find<engine::Rect>();
  engine::StopTweens(*this);
  engine::Tween(*this).Value(grid.GetPosition().y, height, 1, [&grid](float y) {
    grid.SetPosition({grid.GetPosition().x, y});
  });
}

void UIDropContainerPanel::ShowInventoryFull() {
  _inventoryFull->Owner().SetActive(true);
  _inventoryFull->SetTrigger("Show");
}

void UIDropContainerPanel::ListenDoubleBottom(ui::Action onLockpicks, ui::Action onVideo) {
  _doubleBottomPanel->Listen(std::move(onLockpicks), std::move(onVideo));
}

void UIDropContainerPanel::SetDoubleBottomPanel(bool videoButtonShow, bool lockpickButtonShow,
                                                const std::string& itemIcon, int itemsCount,
                                                int videoShowCount) {
  _doubleBottomPanel->ItemCount->SetText(std::to_string(itemsCount));
  ui::UISupport::SetSprite(_doubleBottomPanel->ItemIcon, itemIcon);
  _doubleBottomPanel->VideoShowText->SetText(_localization->GetText("WatchVideo.Count", videoShowCount, 3));
  _doubleBottomPanel->ButtonsShow(videoButtonShow, lockpickButtonShow);
}

}  // namespace game::items
