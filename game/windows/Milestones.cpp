#include "game/windows/Milestones.hpp"

#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/analytics/SideChannels.hpp"
#include "game/startup/GameBeginning.hpp"

namespace game::windows {

COMPONENT(EndTutorWindow)
COMPONENT(SandboxWindow)

void EndTutorWindowManager::Show() {
  _social.LogCompletedTutorialEvent(true, "");
  _replace.Reset.Fire();
  AbstractWindowManager::Show();
}

void SandboxWindow::Listen(const ui::Action& onClose, const ui::Action& onPlay) {
  HearClose(onClose);
  Hear(_playButton, onPlay);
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

/// Through the menu, where it begins: here the ordinary game would be saved in its place.
void SandboxWindowManager::OnPlay() {
  startup::GameBeginning::IsFreeBuildingNext = true;
  _loading.LoadScene("Map");
}

SandboxAdvStarter::SandboxAdvStarter() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &SandboxAdvStarter::OnStatistics);
}

void SandboxAdvStarter::OnStatistics(const std::string& key, int) {
  if (key == "show.sandbox.adv") _sequencer.AddInQueue<SandboxWindowManager>();
}

}  // namespace game::windows
