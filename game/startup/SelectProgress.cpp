#include "game/startup/SelectProgress.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"

namespace game::startup {
namespace {

/// The time in the device's time zone, as the player's language writes it.
std::string TimeText(ui::LocalizationManager& texts, std::int64_t milliseconds) {
  using namespace engine::clock;
  const Ticks time = kUnixEpoch + milliseconds * (kTicksPerSecond / 1000);
  const std::string date = DateText(LocalAt(time));  // "2024-05-31_17-04-09"
  const auto part = [&](size_t from, size_t length) { return date.substr(from, length); };
  return texts.GetText("Time.Moment", part(0, 4), part(5, 2), part(8, 2), part(11, 2), part(14, 2),
                       part(17, 2));
}

}  // namespace

COMPONENT(SelectProgressPanel)
COMPONENT(SelectProgressWindow)

std::string TextOf(ui::LocalizationManager& texts, const SaveToChoose& save, const std::string& place) {
  const auto text = [&](const std::string& key) { return texts.Get("Popups.SelectProgress." + key); };
  return text(place) + "\n" + text("Time") + " - " + TimeText(texts, save.Time) + ".\n" +
         engine::Format("{0} - {1}. {2} - {3}.", text("Level"), save.Level, text("Dublons"), save.Dublons);
}

void SelectProgressWindow::SetPanels(const SelectData& data) {
  _header->SetText(_localizationManager->Get("Popups.SelectProgress.Header"));
  _local->Set(TextOf(*_localizationManager, data.Local, "Local"));
  _server->Set(TextOf(*_localizationManager, data.Server, "Server"));
}

void SelectProgressWindow::Listen(const ui::Action& onLocal, const ui::Action& onServer) {
  ListenTo(_local, onLocal);
  ListenTo(_server, onServer);
}

void SelectProgressWindowManager::Listen() {
  _view->Listen(_data.Local.OnClick, _data.Server.OnClick);
  _view->SetPanels(_data);
}

}  // namespace game::startup
