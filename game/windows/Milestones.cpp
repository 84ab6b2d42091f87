#include "game/windows/Milestones.hpp"

#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/analytics/AnalyticsServices.hpp"
#include "game/startup/GameLauncher.hpp"

namespace game::windows {

COMPONENT(EndTutorWindow)
COMPONENT(SandboxWindow)

void EndTutorWindowManager::Show() {
  _social.LogCompletedTutorialEvent(true, "");
  _replace.Reset.Fire();
  _view->SetText(GetText());
  AbstractWindowManager::Show();
}

std::string EndTutorWindowManager::GetText() const {
  const auto list = [](const std::vector<std::string>& names) {
    std::string text;
    for (const std::string& name : names) text += (text.empty() ? "" : ", ") + name;
    return text;
  };
  const map::IslandUnlocks::Names islands = _islands.GetNames();
  const std::string open = _localization.GetText("Label.TutorialEndText", list(islands.Open));
  if (islands.Next.empty()) return open;
  return open + "\n" +
         _localization.GetText("Label.TutorialEndNext", list(islands.Next), list(islands.Needs));
}

void SandboxWindow::Listen(const ui::Action& onClose, const ui::Action& onPlay) {
  ListenToClose(onClose);
  ListenTo(_playButton, onPlay);
}

void SandboxWindowManager::Show() {
  AbstractWindowManager::Show();
  _analytics.SandboxUnlock();
}

void SandboxWindowManager::Listen() {
  const auto close = [this] {
    Close();
    _replace.Reset.Fire();
  };
  _view->Listen(close, [this] { OnPlay(); });
}

/// Goes to the menu, which starts the sandbox. If the sandbox were started from here, the ordinary game would
/// be saved as the sandbox.
void SandboxWindowManager::OnPlay() {
  startup::GameLauncher::IsFreeBuildingNext = true;
  _loading.LoadScene("Map");
}

SandboxAdvStarter::SandboxAdvStarter() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &SandboxAdvStarter::OnStatistics);
  _quietMoments.Register("Sandbox", [this] { _windows.Window<SandboxWindowManager>().Fire(); });
}

void SandboxAdvStarter::OnStatistics(const std::string& key, int) {
  if (key == "show.sandbox.adv") _quietMoments.Enqueue("Sandbox");
}

}  // namespace game::windows
