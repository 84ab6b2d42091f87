#include "game/items/DoubleBottomManager.hpp"

#include "game/shop/PlayersAsBuyers.hpp"

namespace game::items {
namespace {

constexpr int kFilms = 3;

}  // namespace

void DoubleBottomManager::Show(std::shared_ptr<world::Container> box, ui::Action onOpen) {
  _box = std::move(box);
  _onOpen = std::move(onOpen);
  const bool isThere = _box->AddDrop && Bottom().ItemToOpenCount != 0;
  _view->ShowDoubleBottomPanel(isThere);
  if (!isThere) return;
  _view->ListenDoubleBottom([this] { OnItem(); }, [this] { OnFilm(); });
  Fill();
}

void DoubleBottomManager::Fill() {
  const bool isClosed = !Bottom().IsDoubleBottomOpen;
  _view->SetDoubleBottomPanel(isClosed && !shop::PlayersAsBuyers::IsBuyer, isClosed,
                              _items.Get(Bottom().ItemToOpen).Icon, Bottom().ItemToOpenCount,
                              Bottom().DoubleBottomVideoShown);
}

void DoubleBottomManager::OnFilm() {
  // The reward is only for the box that was open when the film began.
  _films.ShowVideo("container.double.bottom", [this, box = _box](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success || box != _box) return;
    if (++Bottom().DoubleBottomVideoShown >= kFilms)
      Open();
    else
      Fill();
  });
}

void DoubleBottomManager::OnItem() {
  constexpr const char* kPlacement = "buy.container.double.bottom";
  const std::string item = Bottom().ItemToOpen;
  const int count = Bottom().ItemToOpenCount;
  if (item == "Dublon") {
    _dublonSignals.DublonSubtract.Fire(
        {.Value = count, .OnEnough = [this] { Open(); }, .Placement = kPlacement});
    return;
  }
  if (item == "Lockpick" && _backpacks.GetLargeBackpack()->Count(item) < count)
    return _windows.Window<world::LockpickShopWindowManager>().Fire();
  const auto pay = [=, this] {
    _removeItem.Fire(item, count, "DropContainer.DoubleBottom." + item);
    Open();
  };
  _tryRemoveItems.Fire({.Ingredients = {{.Thing = {item}, .Item = &_items.Get(item), .Amount = count}},
                        .OnEnough = pay,
                        .Placement = kPlacement});
}

void DoubleBottomManager::Open() {
  Bottom().IsDoubleBottomOpen = true;
  _selection.Register({Bottom().ItemsDoubleBottom});
  ui::Do(_onOpen);
  Fill();
}

}  // namespace game::items
