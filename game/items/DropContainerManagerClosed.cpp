#include "game/items/DropContainerManagerClosed.hpp"

namespace game::items {


DropContainerManagerClosed::DropContainerManagerClosed(world::UIDropContainerClosedPanel& view,
                                    world::DropContainerManager& containerManager,
                                    ui::LocalizationManager& localization, core::StatisticsInc& statisticsInc,
                                    core::OnBack& onBack, ui::WindowsController& windows,
                                    store::AdvertiseShow& advertise, shop::TryRemoveItems& tryRemoveItems,
                                    core::RemoveItem& removeItem, const Items& items)
    : _view(view),
      _containerManager(containerManager),
      _localization(localization),
      _statisticsInc(statisticsInc),
      _onBack(onBack),
      _backpack(windows.Window<windows::BackpackManager, std::string>()),
      _advertise(advertise),
      _tryRemoveItems(tryRemoveItems),
      _removeItem(removeItem),
      _items(items) {}

void DropContainerManagerClosed::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _current = _containerManager.Current;
  _view->Set(_current->ItemsToDrop);
}

void DropContainerManagerClosed::Listen() {
  _view->SetParameters(Header());
  _view->Listen([this] { OnBreakVideo(); }, [this] { OnBreakAxe(); });
}

std::string DropContainerManagerClosed::Header() const {
  if (_items.Contains(_current->Uid)) return _localization.Get(_current->Uid, "Name");
  return _localization.Get(_current->Name.empty() ? "Enemy." + _current->Uid : _current->Name);
}

void DropContainerManagerClosed::OnBreakVideo() {
  _statisticsInc.Fire("player.break." + _current->Uid);
  _advertise.ShowVideo("crack", [this](auto result) {
    if (result == store::AdvertiseShow::Result::Success) OnOpen();
  });
}

void DropContainerManagerClosed::OnBreakAxe() {
  const auto pay = [this] {
    _removeItem.Fire("Lockpick", 1, "DropContainer.Close");
    OnOpen();
  };
  _tryRemoveItems.Fire(
      {.Ingredients = {{.Thing = {"Lockpick"}, .Item = &_items.Get("Lockpick"), .Amount = 1}},
       .OnEnough = pay,
       .Placement = "buy.axe.hack"});
}

void DropContainerManagerClosed::OnOpen() {
  _containerManager.Break(*_current);
  _onBack.Fire();
  _backpack.Fire("DropContainer");
}

}  // namespace game::items
