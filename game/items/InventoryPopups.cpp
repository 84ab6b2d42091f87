#include "game/items/InventoryPopups.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::items {

COMPONENT(InventoryTabOpenWindow)
COMPONENT(VideoOrDublonsExtendedBlockView)
COMPONENT(VideoOrDublonsBaseWindowView)
COMPONENT(UINotEnoughSpacePopup)
COMPONENT(NoHaveItemView)
COMPONENT(WeirdButton)

void InventoryTabOpenWindow::Listen(const ui::Action& onBuy, const ui::Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_buyButton, onBuy);
}

void InventoryTabOpenManager::Open(InventoryTabOpenValue value) {
  _value = std::move(value);
  _view->SetCost(_value.Cost);
}
void InventoryTabOpenManager::Listen() {
  _view->Listen([this] { ui::Do(_value.OnBuy); }, OnBack());
}

void VideoOrDublonsExtendedBlockView::Listen(const ui::Action& buy, const ui::Action& video) {
  ListenTo(_buyButton, buy);
  ListenTo(_videoButton, video);
}

void VideoOrDublonsBaseWindowView::SetBlock(VideoOrDublonsTypeWindow type) {
  const auto block = std::find_if(_blocks.begin(), _blocks.end(),
                                  [=](const auto& each) { return each->TypeWindow == type; });
  if (block == _blocks.end()) {
    _currentBlock = nullptr;
    return engine::LogError("There is no block for " + std::string(engine::NameOf(type)));
  }
  _currentBlock = *block;
  for (const auto& each : _blocks) each->Owner().SetActive(each->TypeWindow == type);
}

void VideoOrDublonsBaseWindowView::Set(int cost, int countVideo, int maxVideo) {
  if (!_currentBlock) return;
  _currentBlock->SetCost(cost);
  _currentBlock->SetVideoWatch(_localization->GetText("WatchVideo.Count", countVideo, maxVideo));
}
void VideoOrDublonsBaseWindowView::EnableVideoButton(bool isEnable) {
  if (_currentBlock) _currentBlock->EnableVideoButton(isEnable);
}
void VideoOrDublonsBaseWindowView::Listen(const ui::Action& buy, const ui::Action& video,
                                          const ui::Action& close) {
  ListenToClose(close);
  if (_currentBlock) ListenTo(_currentBlock, buy, video);
}

void VideoOrDublonsExtendedManager::Open(VideoOrDublonsExtendedValue value) {
  _value = std::move(value);
  _view->SetBlock(_value.WindowType);
  _view->EnableVideoButton(!shop::PlayersAsBuyers::IsBuyer && _value.MaxWatchVideo > 0);
  SetView();
}

void VideoOrDublonsExtendedManager::Listen() {
  const auto video = [this] {
    _advertiseShow.ShowVideo(GetAnalyticsText(), [this](auto result) { OnShowVideo(result); });
  };
  _view->Listen([this] { OnBuy(); }, video, OnBack());
}

void VideoOrDublonsExtendedManager::SetView() {
  _view->Set(_value.Cost, _watchSaver.GetWatchCount(_value.WatchKey), _value.MaxWatchVideo);
}

void VideoOrDublonsExtendedManager::OnBuy() {
  _dublonSignals.DublonSubtract.Fire(
      {.Value = _value.Cost, .OnEnough = [this] { OnSuccessfullyBuy(); }, .Placement = GetAnalyticsText()});
}

void VideoOrDublonsExtendedManager::OnShowVideo(store::AdvertiseShow::Result result) {
  if (result != store::AdvertiseShow::Result::Success) return;
  _watchSaver.AddWatch(_value.WatchKey);
  if (_watchSaver.GetWatchCount(_value.WatchKey) >= _value.MaxWatchVideo)
    OnSuccessfullyBuy();
  else
    SetView();
}

void VideoOrDublonsExtendedManager::OnSuccessfullyBuy() {
  const ui::Action onBuy = _value.OnBuy;
  _watchSaver.Remove(_value.WatchKey);  // another locked cell may have this key later
  Close();
  ui::Do(onBuy);
}

void UINotEnoughSpacePopup::Listen(const ui::Action& onCreate, const ui::Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_createButton, onCreate);
}

void NoHaveItemView::SetItems(const std::vector<const Item*>& items, const std::vector<int>& quantity) {
  for (size_t index = 0; index < _slots.size(); ++index) {
    const bool isShown = index < items.size();
    _slots[index]->Owner().Parent()->SetActive(isShown);  // with its name
    if (!isShown) continue;
    _slots[index]->Set(*items[index], quantity.at(index), true, -1);
    _slotForNames[index]->SetText(_localization->Get(items[index]->GetUid(), "Name"));
  }
}
void NoHaveItemView::Listen(const ui::Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_ok, onClose);
}

}  // namespace game::items
