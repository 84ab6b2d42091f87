#include "game/analytics/RateUs.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/SendMail.hpp"

namespace game::analytics {
namespace {

constexpr const char* kEvent = "game.rate.us";

}  // namespace

COMPONENT(RateUsWindowView)

void RateUsWindowView::Listen(const ui::Action& onClose, const ui::Action& onRate, const ui::Action& onSend) {
  ListenToClose(onClose);
  ListenTo(_rate, onRate);
  ListenTo(_rateIos, onRate);
  ListenTo(_sendMail, onSend);
}

void RateUsWindowView::ShowButtons(bool areTwo) {
  _rate->Owner().SetActive(areTwo);
  _sendMail->Owner().SetActive(areTwo);
  _rateIos->Owner().SetActive(!areTwo);
}

void RateUsWindowManager::Open(ui::Action onRate) {
  _onRate = std::move(onRate);
  _analytics.Event(kEvent, "impression");
}

void RateUsWindowManager::Listen() {
  _view->ShowTwoButtons();
  _view->Listen([this] { OnClose(); }, [this] { Rate(); }, [this] { SendMail(); });
}

void RateUsWindowManager::OnClose() {
  _analytics.Event(kEvent, "click");
  ui::Do(std::exchange(_onRate, nullptr));
  Close();
}

/// Lets the platform ask for the rating. Where it can't, the game's page in the store opens.
void RateUsWindowManager::Rate() {
  constexpr int kFirstWithReviews = 21;
  if (_phone.GetFacts().ApiLevel < kFirstWithReviews) return ShowStore();
  _review.Prepare(this, [this](const std::string& error) {
    if (!error.empty()) return ShowStore();
    _review.Show(this, [this](const std::string& trouble) { trouble.empty() ? OnClose() : ShowStore(); });
  });
}

void RateUsWindowManager::ShowStore() {
  const bool isOpen = engine::device::OpenUrl(_links.Store);
  OnClose();
  if (!isOpen) _alertsShow.Fire("NotRated");
}

void RateUsWindowManager::SendMail() {
  Close();
  _windows.Window<SendMailManager>().Fire();
}

RateUsController::RateUsController() {
  engine::Bound<core::LevelUpSignal>().Listen(this, &RateUsController::OnLevelUp);
}

void RateUsController::OnLevelUp(int level) {
  if (level >= PLAYER_LEVEL && IsDue()) _queue.Add([this] { ShowWindow(); });
}

/// Opens the window, unless it has been opened before: several levels may have asked for it.
void RateUsController::ShowWindow() {
  if (!IsDue()) return;
  _windows.Window<RateUsWindowManager, ui::Action>().Fire([this] { _dataService.SetInt(SHOW_COUNT_KEY, 1); });
  _dataService.SetInt(SHOW_COUNT_KEY, _dataService.GetInt(SHOW_COUNT_KEY) + 1);
}

}  // namespace game::analytics
