#include "game/story/Notes.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/Strings.hpp"

namespace game::story {

COMPONENT(NoteWindowView)

NoteWindowStarter::NoteWindowStarter() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &NoteWindowStarter::OnStatistics);
}

void NoteWindowStarter::Initialize() {
  if (_place->Value() == core::PositionType::Anchor) ReadOn();
}

void NoteWindowStarter::ReadOn() {
  if (!core::SaveSwitches::SandboxEnabled) _note = Unread();
}

std::string NoteWindowStarter::Unread() const {
  const auto notes = _dataService.GetList<std::string>(SAVE_KEY);
  return notes && !notes->empty() ? notes->back() : "";
}

void NoteWindowStarter::OnStatistics(const std::string& key, int) {
  constexpr std::string_view kClose = "CloseNote.";
  if (key == "home.arrived" || key.starts_with("island.arrived.")) return ReadOn();
  if (engine::Contains(key, "OpenNote")) {
    _note = core::Without(key, "OpenNote.");
    _dataService.SetList<std::string>(SAVE_KEY, {_note});
  } else if (key.starts_with(kClose) && key.substr(kClose.size()) == Unread()) {
    _dataService.Delete(SAVE_KEY);
    _note.clear();
  } else {
    return;
  }
  _dataService.Save(false);
}

void NoteWindowStarter::Step() {
  if (_windows.OpenWindows() != 1) return;  // only the play screen may be open
  _windows.Window<NoteWindowManager, std::string>().Fire(std::exchange(_note, ""));
}

void NoteWindowManager::Open(std::string note) {
  _note = std::move(note);
  _view->SetText(_localization.Get(_note));
}

/// Counts the note as read, however the window closes.
void NoteWindowManager::HideWithAnimation(ui::Action onComplete) {
  AbstractWindowManager::HideWithAnimation(std::move(onComplete));
  if (!_note.empty()) _statisticsAdd.Fire("CloseNote." + std::exchange(_note, ""), 1);
}

}  // namespace game::story
