#include "game/items/DropContainerManagerOpened.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "game/items/Gathered.hpp"
#include "game/quests/TutorialScene.hpp"
#include "game/shop/MarketProxy.hpp"

namespace game::items {
namespace {

constexpr int kDoublePrice = 5;

bool HasItems(const IStorage& storage) {
  const auto& cells = storage.Cells();
  return std::any_of(cells.begin(), cells.end(), [](const CellRef& cell) {
    return cell->Thing() && cell->Quantity() > 0 && !cell->IsBlocked();
  });
}

bool HasSkin(const IStorage& storage) { return storage.Find(ThingClass::Skin) != nullptr; }

}  // namespace

void DropContainerManagerOpened::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _current = _containerManager.Current;
  auto* const bottom = Bottom();
  _view->SetMain(Current().ItemsToDrop);
  _isListDowned = false;
  const bool hasBottom = bottom && bottom->ItemToOpenCount != 0;
  _view->SetAdditional(hasBottom ? bottom->ItemsDoubleBottom : nullptr);
  _selection.Register({Current().ItemsToDrop});
  if (bottom && bottom->IsDoubleBottomOpen) _selection.Register({bottom->ItemsDoubleBottom});
  const auto type = Current().TypeDropContainer;
  _view->ShowVideoButton(type == world::TypeDropContainers::Standart && Current().IsDoubled);
  _view->ShowGiveButton(type == world::TypeDropContainers::BlackHole);
  _held = Held();
  Refresh();
  _statisticsInc.Fire("player.open." + Current().Uid);
  quests::TutorialScene::DeleteArrow(Current().Uid);
  _startItems = Carried();
}

void DropContainerManagerOpened::Detach() {
  _view->Detach();
  if (!_current) return;
  _selection.Unregister({Current().ItemsToDrop});
  if (Bottom()) _selection.Unregister({Bottom()->ItemsDoubleBottom});
}

void DropContainerManagerOpened::Refresh() {
  CountTaken();
  WithdrawDoubleIfVain();
  _view->Refresh();
  _view->SetDoubleCost(!Current().IsDoubled ? -1 : shop::MarketProxy::IS_ONE_BUY ? kDoublePrice : 0);
}

void DropContainerManagerOpened::WithdrawDoubleIfVain() {
  const auto canGrow = [](const CellRef& cell) {
    return cell->Thing() && !cell->IsBlocked() && cell->Quantity() < cell->Thing()->StackSize;
  };
  if (std::ranges::none_of(Main().Cells(), canGrow)) Current().IsDoubled = false;
}

void DropContainerManagerOpened::Listen() {
  _selection.Listen(this, &DropContainerManagerOpened::Refresh);
  _selection.Filter(this, &DropContainerManagerOpened::Filter);
  _selection.PutFilter(this, &DropContainerManagerOpened::PutFilter);
  WithdrawDoubleIfVain();
  _view->SetParameters(Header());
  ListenView();
  _doubleBottom.Show(_current, [this] { ListenView(); });
  _selection.Deselect();
  _statisticsAdd.Fire("window.openContainer." + Current().Uid + ".open", 1);
  _checkTakeFromDropContainer.SaveBeginState(Current());
  _isCloseByTakeAll = false;
}

void DropContainerManagerOpened::ListenView() {
  const UIDragContainerDisplay::OnCell click = [this](int index, const StorageRef& storage) {
    _selection.OnClick(index, *storage);
  };
  const bool isBottomOpen = Bottom() && Bottom()->IsDoubleBottomOpen;
  _view->Listen({
      .OnTakeAll = [this] { OnTakeAll(); },
      .OnDouble = [this] { OnDouble(); },
      .OnGiveAndClose = [this] { OnGiveAndClose(); },
      .OnDownList = [this] { Scroll(true); },
      .OnUpList = [this] { Scroll(false); },
      .OnApplicationQuit =
          [this] {
            if (HasItems(Main())) _containerManager.SaveCurrentContainer();  // saves may delete empty boxes
          },
      .OnInventory = click,
      .OnInventoryDoubleBottom = isBottomOpen ? click : nullptr,
      .OnInventoryDrag = [this](int index, const StorageRef& storage) { _selection.OnDrag(index, *storage); },
      .DragItem = _dragItem,
  });
  RefreshDownUpButtons();
}

std::string DropContainerManagerOpened::Header() const {
  const std::string &uid = Current().Uid, &name = Current().Name;
  if (_items.Contains(uid) && uid != "KeyCard") return _localization.Get(uid, "Name");
  const size_t cut = uid.find('_');
  const std::string prefix = cut != std::string::npos       ? uid.substr(0, cut)
                             : engine::Contains(uid, "Bot") ? "Bot"
                                                            : uid;
  return _localization.Get(name.empty() || prefix == "Bot" ? "Enemy." + prefix : name);
}

float DropContainerManagerOpened::ScoreDelta(int cells) {
  return 100.f * static_cast<float>((cells - MAX_CELL_ON_SCREEN + CELLS_IN_LINE - 1) / CELLS_IN_LINE) - 56;
}

void DropContainerManagerOpened::RefreshDownUpButtons() {
  const bool isLong = Main().Length() > MAX_CELL_ON_SCREEN;
  _view->ShowUpDownButtons(isLong && !_isListDowned, isLong && _isListDowned);
}

void DropContainerManagerOpened::Scroll(bool down) {
  _view->ScrollTo(down ? ScoreDelta(Main().Length()) : 0);
  _isListDowned = down;
  RefreshDownUpButtons();
}

bool DropContainerManagerOpened::Filter(const Cell* selected, int, CellContainer&) {
  return selected && selected->Thing();
}

bool DropContainerManagerOpened::PutFilter(const SelectionManager::PutFilterData& data) {
  const StorageRef &from = data.ContainerFrom.Storage, &to = data.ContainerTo.Storage;
  if (!from || !to) return false;
  // Nothing can be put into a sea chest.
  if (Current().TypeDropContainer == world::TypeDropContainers::DublonChest &&
      engine::Contains(to->Uid(), "DublonChest"))
    return false;
  Cell& source = *from->Cells()[data.IndexFrom];
  if (data.IndexTo >= to->Length()) return false;
  Cell& target = *to->Cells()[data.IndexTo];
  if (TakeDiary(source) || TakeDiary(target)) {
    CloseWindow();
    return false;
  }
  // Keeps the hook out of boxes and bodies, which may vanish. The hook can't be made again.
  const bool isIntoBox = IsOfBox(*to) && !IsOfBox(*from), isOutOfBox = IsOfBox(*from) && !IsOfBox(*to);
  if ((isIntoBox && source.Contains("Hook")) || (isOutOfBox && target.Contains("Hook"))) return false;
  if (engine::Contains(from->Uid(), "Backpack") || (source.Thing() && target.Thing()) ||
      (isIntoBox && to.get() == &Main()))
    Current().IsDoubled = false;  // otherwise the player could double their own things
  return !target.IsBlocked();
}

bool DropContainerManagerOpened::IsOfBox(const IStorage& storage) const {
  const auto* const bottom = Bottom();
  return &storage == &Main() || (bottom && &storage == bottom->ItemsDoubleBottom.get());
}

bool DropContainerManagerOpened::TakeDiary(Cell& cell) {
  if (!cell.Thing() || cell.Thing()->Kind != ThingClass::DiaryRecord) return false;
  _diaryManager.UseDiaryRecord();
  cell.Reset();
  return true;
}

void DropContainerManagerOpened::OnTakeAll() {
  const bool hasSkin = HasSkin(Main());
  TakeAll(Current().ItemsToDrop, [=, this] { OnMainTaken(hasSkin); });
}

void DropContainerManagerOpened::TakeAll(const StorageRef& storage, ui::Action onEnough) {
  for (const CellRef& cell : storage->Cells()) {
    if (!cell->Thing() || TakeDiary(*cell)) continue;
    if (_inventoryManager.DistributionItemOnBelt(*cell->Thing(), cell->Durability())) cell->Remove(1);
  }
  ItemsForAdd items;
  for (const CellRef& cell : storage->Cells())
    if (cell->Thing()) items.Put(*cell);
  // With little room the story's things come before the others.
  std::ranges::stable_partition(items.Items, [this](const ItemForAdd& item) {
    return _items.Contains(item.Uid) && _items.Get(item.Uid).Kind == ThingClass::Unusual;
  });
  _addItemGroup.Fire({.Items = AlreadyCounted(items),  // `CountTaken` counts them
                      .OnPlaced = [=, this](const ItemsForAdd& placed) { TakeOff(*storage, placed); },
                      .OnSpaceEnough = [=](bool) { ui::Do(onEnough); },
                      .NoSpace =
                          [=, this](const ItemsForAdd&) {
                            _selection.Refresh();
                            _view->ShowInventoryFull();  // an offer may have hidden the notice
                            Refresh();
                            NoSpaceWasInDrop = true;
                          },
                      .Placement = storage->Name.empty() ? "DropContainer." + Current().Uid : storage->Name,
                      .IsLeftTold = true});
  if (HasItems(*storage)) _view->ShowInventoryFull();
}

/// Takes what went into the inventory out of the box at once, so that no item is there twice.
void DropContainerManagerOpened::TakeOff(IStorage& storage, const ItemsForAdd& placed) {
  for (const ItemForAdd& item : placed.Items) {
    int left = item.Quantity;
    for (const CellRef& cell : storage.Cells()) {
      if (left == 0 || !cell->Contains(item.Uid)) continue;
      const int taken = std::min(left, cell->Quantity());
      cell->Remove(taken);
      left -= taken;
    }
  }
}

void DropContainerManagerOpened::OnMainTaken(bool hasSkin) {
  auto* const bottom = Bottom();
  if (!bottom || bottom->ItemToOpenCount == 0) return hasSkin ? Refresh() : CloseWindow();
  if (!bottom->IsDoubleBottomOpen) {
    _selection.Refresh();
    return Refresh();
  }
  const StorageRef storage = bottom->ItemsDoubleBottom;
  const bool stays = hasSkin || HasSkin(*storage);
  TakeAll(storage, [=, this] { stays ? Refresh() : CloseWindow(); });
}

void DropContainerManagerOpened::OnDouble() {
  if (shop::MarketProxy::IS_ONE_BUY) {
    _dublonSignals.DublonSubtract.Fire(
        {.Value = kDoublePrice, .OnEnough = [this] { Double(); }, .Placement = "paid_doubledrop"});
    return;
  }
  // The reward is only for the box that was open when the film began.
  _advertise.ShowVideo("container", [this, box = _current](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success && box == _current) Double();
  });
}

void DropContainerManagerOpened::Double() {
  if (!_view) return;
  _view->ShowVideoButton(false);
  for (const CellRef& cell : Main().Cells())
    if (const Item* const item = cell->Thing()) cell->Put(*item, cell->Quantity());
  Current().IsDoubled = false;
  _held = Held();
  Refresh();
}

void DropContainerManagerOpened::OnGiveAndClose() {
  for (const CellRef& cell : Main().Cells()) {
    if (!cell->Thing()) continue;
    _statisticsAdd.Fire("item." + Current().Uid + "." + cell->Thing()->GetUid(), 1);
    cell->Reset();
  }
  _held = Held();
  CloseWindow();
}

void DropContainerManagerOpened::CloseWindow() {
  if (std::exchange(_isCloseByTakeAll, true)) return;
  BeforeCloseWindow();
  _windows.Close<windows::BackpackManager>();
  _stateChange.Fire(core::ScreenState::None);
}

void DropContainerManagerOpened::BeforeCloseWindow() {
  _statisticsInc.Fire("interface.backpack.exit");
  _statisticsInc.Fire("player.loot." + Current().Uid);
  const bool isBeast = Current().TypeDropContainer == world::TypeDropContainers::Enemy &&
                       !engine::Contains(Current().Uid, "Bot");
  const bool isBundle = !Current().AddDrop;
  if ((isBeast || isBundle) && !HasItems(Main())) _containerManager.Destroy(Current());
}

void DropContainerManagerOpened::Unlisten() {
  _selection.Unlisten(this, &DropContainerManagerOpened::Refresh);
  _selection.Unfilter(this);
  _selection.PutUnfilter(this);
  _selection.Deselect();
  _view->Unlisten();
  CheckDifference();
  CountTaken();
  if (!_isCloseByTakeAll) _itemsAnalytic.CloseInventory("DropContainer." + Current().Uid);
  _checkTakeFromDropContainer.CheckAfterClose(Current());
}

void DropContainerManagerOpened::OnClosed() {
  if (Cell* const record = Main().Find(ThingClass::DiaryRecord)) record->Remove(1);
  _containerManager.SaveCurrentContainer();
  if (HasItems(Main())) return;
  BeforeCloseWindow();
  _statisticsAdd.Fire("close.drop." + Current().Uid, 1);
}

auto DropContainerManagerOpened::Carried() const -> Quantities {
  return CheckTakeFromDropContainer::Count(*_playerBackpacksManager.GetLargeBackpack()->Storage);
}

void DropContainerManagerOpened::CheckDifference() {
  const Quantities before = std::exchange(_startItems, Carried());
  Quantities changes = _startItems;
  for (const auto& [uid, quantity] : before) changes[uid] -= quantity;
  for (const auto& [uid, change] : changes)
    if (change != 0) _statisticsAdd.Fire("item.collect." + uid, change);
}

auto DropContainerManagerOpened::Held() const -> Quantities {
  Quantities held = CheckTakeFromDropContainer::Count(Main());
  if (Bottom())
    for (const auto& [uid, quantity] : CheckTakeFromDropContainer::Count(*Bottom()->ItemsDoubleBottom))
      held[uid] += quantity;
  return held;
}

/// Counts what has left the box as gathered, but nothing that the player had put in, or left behind at a
/// death.
void DropContainerManagerOpened::CountTaken() {
  Quantities before = std::exchange(_held, Held());
  for (const auto& [uid, quantity] : _held) before.try_emplace(uid, 0);
  for (const auto& [uid, quantity] : before) {
    int taken = quantity - _held[uid];  // below 0: put in
    for (ItemForAdd& own : Current().Own) {
      if (own.Uid != uid) continue;
      const int back = std::min(taken, own.Quantity);
      own.Quantity -= back;
      taken -= back;
    }
    if (taken < 0) Current().Own.push_back({uid, -taken});
    if (taken > 0 && !engine::Contains(Current().Uid, "PlayerCorpse"))
      CountGathered(_statisticsAdd, uid, taken);
  }
  std::erase_if(Current().Own, [](const ItemForAdd& item) { return item.Quantity <= 0; });
}

}  // namespace game::items
