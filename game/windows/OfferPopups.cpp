#include "game/windows/OfferPopups.hpp"

#include "engine/scene/Describe.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::windows {

COMPONENT(VideoOrDublonsPopup)
COMPONENT(UIItemsPurchasePopup)
COMPONENT(UIGiveMoneyPopup)
COMPONENT(UIVideoUnavailablePopup)

void VideoOrDublonsPopup::Listen(const ui::Action& onVideo, const ui::Action& onDublons,
                                 const ui::Action& onClose) {
  ListenTo(_video, onVideo);
  ListenTo(_dublons, onDublons);
  ListenToClose(onClose);
}

void VideoOrDublonsPopup::Set(const std::string& header, const std::string& description, int cost,
                              bool withVideo) {
  _header->SetText(header);
  _description->SetText(description);
  _dublons->SetType(cost == 0 ? ui::CostType::Free : ui::CostType::Dublon, cost);
  _video->Owner().SetActive(withVideo);
}

std::string VideoOrDublonsPopupManager::DescriptionKey() {
  const std::string own = "Popups." + _data.Uid + ".Description";
  if (_data.Uid != "NotEnoughSpace" && _localization.Has(own)) return own;
  return _data.DisableVideoButton ? "Popups.Dublons.Description" : "Popups.VideoOrDublons.Description";
}

void VideoOrDublonsPopupManager::Open(Data data) {
  _data = std::move(data);
  const std::string header = "Popups." + _data.Uid + ".Header";
  _view->Set(_localization.Get(_localization.Has(header) ? header : "Popups.Alert.Attention"),
             _localization.Get(DescriptionKey()), _data.DublonsCost, !_data.DisableVideoButton);
}

void VideoOrDublonsPopupManager::Listen() {
  _view->Listen([this] { ui::Do(_data.OnVideo); }, [this] { ui::Do(_data.OnDublons); }, OnBack());
}

void UIItemsPurchasePopup::Listen(const ui::Action& onYes, const ui::Action& onNo) {
  ListenTo(_yes, onYes);
  ListenTo(_no, onNo);
  ListenToClose(onNo);
}

void ItemsPurchasePopupManager::Open(Data data) {
  _onYes = std::move(data.OnYes);
  _view->SetQuestion(_localization.Get(_question));
  _view->SetValue(data.Value);
}

void ItemsPurchasePopupManager::Listen() {
  _view->Listen(
      [this] {
        Close();
        ui::Do(_onYes);
      },
      OnBack());
}

void UIGiveMoneyPopup::Listen(const ui::Action& onTake, const ui::Action& onClose) {
  ListenTo(_take, onTake);
  ListenTo(_close, onClose);
}

void GiveMoneyPopupManager::Open(GiveMoneyValue value) {
  _onTake = std::move(value.Take);
  _view->SetText(_localization.GetText("Popups.GiveMoney.Description", value.Money));
}

void GiveMoneyPopupManager::Listen() {
  _view->Listen(
      [this] {
        ui::Do(_onTake);
        Close();
      },
      OnBack());
}

void UIVideoUnavailablePopup::Listen(const ui::Action& onTake, const ui::Action& onClose) {
  ListenTo(_take, onTake);
  ListenToClose(onClose);
}

void UIVideoUnavailablePopup::SetItem(const items::Item* item, int quantity) {
  ui::SceneObjectHelpers::SetActive(_item, item);
  if (item) _item->Set(*item, quantity, false, -1);
}

void VideoUnavailablePopup::Listen() {
  _view->Listen([this] { OnTake(); }, OnBack());
  _item = _dropContainers.GetRandomPizeFromContainer("Support_Item");
  _view->SetItem(_item ? _items.Get(core::ThingType{_item->Item}) : nullptr, _item ? _item->Quantity : 0);
}

void VideoUnavailablePopup::OnTake() {
  if (const auto item = std::exchange(_item, std::nullopt))
    _addItem.Fire({.Items = {{item->Item, item->Quantity}}, .IfNotEnoughPlaceThenSendToMail = true});
  Close();
}

}  // namespace game::windows
