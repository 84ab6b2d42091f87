#include "game/items/DropContainerManagerClosed.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/AudioPlayer.hpp"

namespace game::items {

COMPONENT(UIDropContainerClosedPanel)

void UIDropContainerClosedPanel::Set(const std::shared_ptr<IStorage>& storage) {
  _inventory->Initialize(storage, true);
  _inventory->Refresh();
}
void UIDropContainerClosedPanel::Listen(const ui::Action& onBreak, const ui::Action& onBreakAxe) {
  ListenTo(_onBreakVideo, onBreak);
  ListenTo(_onBreakAxe, onBreakAxe);
}

DropContainerManagerClosed::DropContainerManagerClosed()
    : _backpack(engine::Bound<ui::WindowsController>().Window<windows::BackpackManager, std::string>()) {}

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
    core::AudioPlayer::PlayInScene(core::SoundType::Lockpick);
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
