#include "game/world/TradePanels.hpp"

namespace game::world {
namespace {

std::vector<items::ItemForAdd> ForAdd(const InteractionManager::Items& items) {
  std::vector<items::ItemForAdd> given;
  for (const core::Ingredient& item : items) given.push_back({item.Thing.Uid, item.Amount});
  return given;
}

}  // namespace

void SomebodyGiveYouItemManager::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  const auto& offered = _interactionManager.Offered();
  _storage = std::make_shared<items::Storage>(
      items::Storage::Settings{.Uid = "", .Size = static_cast<int>(offered.size())});
  for (size_t cell = 0; cell < offered.size(); ++cell)
    _storage->Cells()[cell]->Set(offered[cell].Item, offered[cell].Amount);
  _view->SetMain(_storage);
  _view->SetAdditional(nullptr);
  _view->ShowVideoButton(false);
  _view->ShowGiveButton(false);
  _view->ShowUpDownButtons(false, false);
  _view->Refresh();
}

void SomebodyGiveYouItemManager::Listen() {
  _view->SetParameters(_localization.Get(_interactionManager.Uid(), "Name"));
  _view->Listen({.OnTakeAll = [this] { OnGiveAll(); },
                 .Button = _interactionManager.GetCurrentEvent().ButtonKey,
                 .Description = "ContainerOpened.Description3"});
}

void SomebodyGiveYouItemManager::OnGiveAll() {
  _addItemGroup.Fire({.Items = ForAdd(_interactionManager.Offered()),
                      .OnSpaceEnough =
                          [this](bool) {
                            _interactionManager.ObjectGiveItem();
                            _windows.Close<windows::BackpackManager>();
                          },
                      .Placement = "GiveYouItems." + _interactionManager.Uid()});
}

void UnknownContainerManager::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  const std::string& uid = _interactionManager.Uid();
  const EventsByRules& step = _interactionManager.GetCurrentEvent();
  UIWantedPanel::Content content{
      .Header = _localization.Get(uid, "Name"),
      .Text = _localization.Get(uid, "Description"),
      .Picture = step.Picture,
      .Button = _localization.Get("Buttons", step.ButtonKey.empty() ? "Give" : step.ButtonKey),
      .Wanted = _interactionManager.Wanted(),
      .Have = {},
      .Offered = _interactionManager.Offered(),
      .Ask = _localization.Get("Interface.ContainerOpened.Description4")};
  for (const core::Ingredient& item : content.Wanted)
    content.Have.push_back(_backpacks.GetLargeBackpack()->Count(item.Thing));
  _view->Show(content);
}

void UnknownContainerManager::Listen() {
  _view->Listen([this] { OnTakeAll(); }, nullptr, nullptr);
}

void UnknownContainerManager::OnTakeAll() {
  _tryRemoveItems.Fire({.Ingredients = _interactionManager.Wanted(),
                        .OnEnough = [this] { OnEnoughIngredients(); },
                        .Placement = _interactionManager.Offered().empty() ? "buy.ingridients.questObject"
                                                                           : "buy.ingridients.exchange"});
}

/// Takes what the player pays, and gives what they get for it. What finds no room waits in the mailbox.
void UnknownContainerManager::OnEnoughIngredients() {
  const InteractionManager::Items wanted = _interactionManager.Wanted(),
                                  offered = _interactionManager.Offered();
  const std::string placement = "Interaction." + _interactionManager.Uid();
  _containersProxy.RemoveItems(wanted, *_backpacks.GetLargeBackpack(), offered.empty() ? "4" : "3");
  _windows.Close<windows::BackpackManager>();
  _interactionManager.ObjectTakeItem();
  if (offered.empty()) return;
  _addItemGroup.Fire(
      {.Items = ForAdd(offered), .Placement = placement, .IfNotEnoughPlaceThenSendToMail = true});
  _interactionManager.ObjectGiveItem();
}

}  // namespace game::world
