#include "game/shop/BankButtonsListener.hpp"

#include "game/analytics/AnalyticsPoldra.hpp"

namespace game::shop {

BankButtonsListener::BankButtonsListener() {
  engine::Bound<hud::UIHudStatusBar>().ListenButtonProcesses([this] { OpenShop(); }, [this] { OpenMoney(); });
}

void BankButtonsListener::OpenShop() {
  if (!_isBusy->Value() && _windows.OpenWindows() == 1) _analytics.OpenBankFromDove();
  Open(_marks.ScoreMarked() > 0 ? "Mail" : "Best");
}

void BankButtonsListener::Open(const std::string& rubric) {
  if (_isBusy->Value()) return _alertsShow.Fire("HookOut");
  _windows.Window<windows::BankManager, std::string>().Fire(rubric);
}

}  // namespace game::shop
