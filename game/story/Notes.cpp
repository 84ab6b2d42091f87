#include "game/story/Notes.hpp"

#include "engine/scene/Describe.hpp"

namespace game::story {

COMPONENT(NoteWindowView)

NoteWindowStarter::NoteWindowStarter() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &NoteWindowStarter::OnStatistics);
}

void NoteWindowStarter::OnStatistics(const std::string& key, int) {
  constexpr std::string_view kOpen = "OpenNote.";
  if (key.starts_with(kOpen)) _note = key.substr(kOpen.size());
}

void NoteWindowStarter::Step() {
  if (_windows.OpenWindows() != 1) return;  // the play screen alone
  _windows.Window<NoteWindowManager, std::string>().Fire(std::exchange(_note, ""));
}

void NoteWindowManager::Open(std::string note) {
  _note = std::move(note);
  _view->SetText(_localization.Get(_note));
}

/// However it closes.
void NoteWindowManager::HideWithAnimation(ui::Action onComplete) {
  AbstractWindowManager::HideWithAnimation(std::move(onComplete));
  if (!_note.empty()) _statisticsAdd.Fire("CloseNote." + std::exchange(_note, ""), 1);
}

}  // namespace game::story
