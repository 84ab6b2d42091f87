#include "game/windows/DownloadWindows.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Strings.hpp"

namespace game::windows {

COMPONENT(WaitInternet)
COMPONENT(WaitLoadingWindow)
COMPONENT(HelpLoadingWindow)
COMPONENT(DownloadAssetsWindowView)

void WaitInternet::Show(ui::Action onEnd) {
  _onEnd = std::move(onEnd);
  _end = engine::clock::Game() + _waitTime;
  Owner().SetActive(true);
}

void WaitInternet::Stop() {
  _onEnd = nullptr;
  Owner().SetActive(false);
}

void WaitInternet::OnFrame() {
  if (engine::clock::Game() < _end && _internet->IsInternetNotAvailable()) return;
  const ui::Action onEnd = std::move(_onEnd);
  Stop();
  ui::Do(onEnd);
}

void WaitLoadingWindow::ShowVideo(bool isVideo) {
  ShowPicture(false);
  _video->Ready.RemoveAll();
  _video->Stop();
  if (!isVideo) return;
  _video->Ready.Add([this] { ShowPicture(true); });
  _video->Play();
}

void WaitLoadingWindow::ShowPicture(bool isVideo) {
  _video->Owner().Find<engine::Image>()->SetEnabled(isVideo);
  _image->SetActive(!isVideo);
}

void WaitLoadingWindow::EnableWaitInternet(const ui::Action& onEnd) { _waitInternet->Show(onEnd); }

/// Closes only by its buttons, since a press beside the window is too easily made.
void WaitLoadingWindow::Listen(const ui::Action& onOk, const ui::Action& onClose, const ui::Action& onHelp) {
  ListenTo(_okButton, onOk);
  ListenTo(_closeButton, onClose);
  ListenTo(_helpButton, onHelp);
}

/// A hidden window no longer waits for the network.
void WaitLoadingWindow::Unlisten() {
  SlidingWindowPrefab::Unlisten();
  _waitInternet->Stop();
}

void WaitLoadingWindow::Hide(ui::Action onComplete) {
  _video->Stop();
  SlidingWindowPrefab::Hide(std::move(onComplete));
}

void WaitLoadingWindowManager::Open(WaitLoadingMapWindowAnswer answer) {
  _answer = std::move(answer);
  _isNew = true;
  Tell("map.window.show");
}

void WaitLoadingWindowManager::Listen() {
  _view->SetButtonName(_localization.Get(_answer.Repeat ? "Buttons.Repeat" : "WaitLoadingMap.Ok"));
  _view->SetDescription(_localization.GetText("WaitLoadingMap.Description", _bundles.Megabytes()));
  if (std::exchange(_isNew, false)) _view->ShowVideo(_answer.ShowVideo);
  _view->Listen([this] { OnButton(); }, [this] { OnClose(); },
                [this] { _windows.Window<HelpLoadingWindowManager>().Fire(); });
}

void WaitLoadingWindowManager::OnButton() {
  _events.SendClickOnWaitMap(++_clicks);
  if (!_internet.IsInternetNotAvailable()) return OnOk();
  Tell("map.window.nointernet");
  _view->EnableWaitInternet([this] { OnOk(); });
}

void WaitLoadingWindowManager::OnOk() {
  Tell("map.window.click");
  Close();
  ui::Do(_answer.OnOk);
}

void WaitLoadingWindowManager::OnClose() {
  Tell("map.window.close");
  Close();
  ui::Do(_answer.OnClose);
}

void WaitLoadingWindowManager::Tell(const std::string& step) { _analytics.Event("game.quest.steps", step); }

void HelpLoadingWindow::Listen(const ui::Action& onClose) {
  ListenTo(_ok, onClose);
  ListenToClose(onClose);
}

int DownloadAssetsWindowView::Percent(std::int64_t total, std::int64_t current) {
  return total > 0 ? static_cast<int>(current * 100 / total) : 0;
}

std::string DownloadAssetsWindowView::GetKB(std::int64_t bytes) {
  return core::Helpers::SetSpaces(std::to_string(bytes / 1024));
}

void DownloadAssetsWindowView::RefreshProgress(std::int64_t total, std::int64_t current,
                                               bundles::ProgressType type) {
  const int percent = Percent(total, current);
  _progressBar->SetValue(static_cast<float>(percent) / 100);
  _percentText->SetText(std::to_string(percent) + "%");
  const bool isFull = type == bundles::ProgressType::Full;
  _downloadedText->SetText(isFull ? GetKB(current) + "/" + GetKB(total) + " Kb" : "");
}

void DownloadAssetsWindowView::ResetView() {
  _progressBar->Owner().SetActive(true);
  for (const auto& text : {_downloadedText, _progressText, _percentText}) text->Owner().SetActive(true);
}

void DownloadAssetsWindowManager::Show() {
  _view->ResetView();
  RefreshProgress(100, 0, bundles::ProgressType::Simple);
  AbstractWindowManager::Show();
}

void DownloadAssetsWindowManager::Listen() {
  _view->Listen([this] {
    Close();
    Left.Fire();
  });
}

void DownloadAssetsWindowManager::RefreshProgress(std::int64_t total, std::int64_t current,
                                                  bundles::ProgressType type) {
  _view->RefreshProgress(total, current, type);
  const bool isFull = type == bundles::ProgressType::Full;
  _view->SetStage(_localization.Get(
      _texts.GetLocalizationKey(isFull ? DownloadAssetsWindowView::Percent(total, current) : 100)));
}

}  // namespace game::windows
