#include "game/store/CrossPromoWindow.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"

namespace game::store {

COMPONENT(CrossPromoObject)
COMPONENT(CrossPromoWindowView)
COMPONENT(ObjectOnTop)

void CrossPromoObject::Inject(CrossPromoManager& promo, ui::ILocalizationLanguage& language) {
  _promo = &promo;
  _language = &language;
}

void CrossPromoObject::OnCreated() { _body->SetActive(false); }

void CrossPromoObject::OnFrame() {
  if (!_promo->IsLoaded()) return;
  const ui::Language now = _language->CurrentLanguage();
  if (_body->IsActiveItself() && now == _currentLanguage) return;
  _currentLanguage = now;
  _randomApp = engine::Chance().Int(0, _promo->GetCount());
  if (_appIcon) _appIcon->SetSprite(_promo->GetPicture(_randomApp));
  if (_appName) _appName->SetText(_promo->GetTitle(_randomApp));
  _body->SetActive(true);
}

void CrossPromoObject::OnClick(engine::PointerEvent&) { _promo->OpenAppLink(_randomApp); }

void CrossPromoWindowView::Listen(const ui::Action& onClose, const ui::Action& onOk) {
  ListenToClose(onClose);
  if (_ok) ListenTo(_ok, onOk);
}

void CrossPromoWindowManager::Listen() {
  _view->Listen(OnBack(), [this] { OnOk(); });
  _view->SetImage(_promo.GetPicture(_randomApp));
}

void CrossPromoWindowManager::OnOk() {
  _promo.OpenAppLink(_randomApp);
  Close();
}

void CrossPromoWindowStarter::Start() {
  if (_isCrosspromAlreadyStarted || !IsNeedShow()) return;
  const int app = AppWithFreeImpressions();
  if (app < 0) return;
  _windows.Window<CrossPromoWindowManager, int>().Fire(app);
  _isCrosspromAlreadyStarted = true;
}

/// True once in `GetFrequency` calls, beginning with the first. The number of calls is saved.
bool CrossPromoWindowStarter::IsNeedShow() {
  if (!_promo.IsLoaded()) return false;
  const int counter = _dataService.Has(SAVE_SHOW_COUNTER) ? _dataService.GetInt(SAVE_SHOW_COUNTER) + 1 : 0;
  _dataService.SetInt(SAVE_SHOW_COUNTER, counter);
  _dataService.Save(false);
  return counter % _promo.GetFrequency() == 0;
}

int CrossPromoWindowStarter::AppWithFreeImpressions() {
  const int count = _promo.GetCount();
  const int first = engine::Chance().Int(0, count);
  for (int step = 0; step < count; ++step)
    if (const int app = (first + step) % count; _promo.IsFreeImpressions(app)) return app;
  return -1;
}

void ObjectOnTop::OnFrame() {
  if (_count > 5 || ++_paus < 10) return;
  _paus = 0;
  ++_count;
  Owner().MoveToLast();
}

}  // namespace game::store
