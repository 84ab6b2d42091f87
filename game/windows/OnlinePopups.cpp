#include "game/windows/OnlinePopups.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/PlayTime.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/windows/BankManager.hpp"

namespace game::windows {

COMPONENT(NoInternetWithShark)
COMPONENT(UIUpdatesAnnounceView)

void NoAdvManager::OnGotoBank() { _windows.Window<BankManager, std::string>().Fire("Offers"); }

void NoInternetWithSharkManager::Listen() {
  _view->SetHeader(_localization.Get("Popups." + _data.Uid + ".Header"));
  _view->SetText(_localization.GetText("Popups." + _data.Uid + ".Description", _data.Detail));
  _view->Listen([this] { OnClose(); }, [this] { OnClose(); });
}

void NoInternetWithSharkManager::OnClose() {
  Close();
  ui::Do(_data.OnClose);
}

void LoginErrorPopupManager::Listen() {
  _view->ShowButtons(_data.OkButtonShow, _data.CloseButtonShow);
  _view->Listen([this] { _levels.LoadScene("Splash"); }, _data.OnRepeat);
}

void UIUpdatesAnnounceView::Listen(const ui::Action& onMore, const ui::Action& onClose) {
  ListenTo(_more, onMore);
  ListenToClose(onClose);
}

void UpdatesAnnounceManager::Listen() {
  _view->SetVersion(_localization.GetText("GameOver.Version", engine::device::Version()));
  _view->ShowMore(!GetPage().empty());
  _view->Listen([this] { OnMore(); }, [this] { OnClose(); });
  core::TimeManager::OpenWindow();
}

void UpdatesAnnounceManager::OnClose() {
  _analytics.Event("window.look.Announce", {{"Time", core::TimeManager::CloseWindow()}});
  Close();
}

std::string UpdatesAnnounceManager::GetPage() const {
  const std::string networks = _localization.Get("Social.Networks");
  return _social.GetUrl(networks.substr(0, networks.find(',')));
}

void UpdatesAnnounceManager::OnMore() {
  const std::string address = GetPage();
  _analytics.Event("social.click", {{"url", address}});
  engine::device::OpenUrl(address);
}

}  // namespace game::windows
