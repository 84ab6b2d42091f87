#include "game/startup/PauseManager.hpp"

#include "engine/app/Device.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/windows/AlertPopups.hpp"

namespace game::save {
class SelectLoginServiceManager;
}
namespace game::windows {
class NewGameManager;
}

namespace game::startup {

void PauseManager::Show() {
  _onPauseSettings.Fire(true);
  Fill();
  _resetReplace.Fire();
  AbstractWindowManager::Show();
}

void PauseManager::Fill() {
  _view->SetId(_identifiers.DeviceId);
  _view->SetVibration(_settings.Vibration());
  _view->SetGraphics(_settings.Graphics());
  _view->SetFps(_settings.Fps());
  _view->SetSensivity(_settings.Sensitivity());
  _view->SetVolume(_settings.Volume1(), _settings.Volume2());
  _view->SetVisibleVkontakteButton(_language.CurrentLanguage() == ui::Language::Russian);
}

void PauseManager::Hide(ui::Action onComplete) {
  _onPauseSettings.Fire(false);
  AbstractWindowManager::Hide(std::move(onComplete));
}

void PauseManager::Listen() {
  _view->Listen(
      [this] { OnClose(); }, [this](float value) { _settings.SetVolume1(value); },
      [this](float value) { _settings.SetVolume2(value); },
      [this](float value) { _settings.SetSensitivity(value); },
      [this](int direction) { OnLanguage(direction); },
      [this] { _view->SetVibration(_settings.SetVibration()); },
      [this] { _view->SetGraphics(_settings.SetGraphics()); },
      [this] { _view->SetFps(_settings.ChangeFps()); },
      [this] {
        _windows.Window<windows::AlertAttentionPopupManager, std::string>().Fire("RestorePurchases");
      },
      [this] { _windows.Window<windows::NewGameManager>().Fire(); },
      [this](const std::string& id) { OnSocial(id); }, [this] { OnRateUs(); },
      [this] { engine::device::SetClipboard(_identifiers.DeviceId); },
      [this] { _windows.Window<save::SelectLoginServiceManager>().Fire(); }, [this] { OnMainMenu(); });
}

void PauseManager::OnClose() {
  _settings.Save();
  Close();
}

void PauseManager::OnLanguage(int direction) {
  direction > 0 ? _settings.NextLanguage() : _settings.PrevLanguage();
  _view->SetVisibleVkontakteButton(_language.CurrentLanguage() == ui::Language::Russian);
}

void PauseManager::OnSocial(const std::string& id) {
  _analytics.Event("social.in_pause_click", {{"url", id}});
  engine::device::OpenAddress(_socialManager.GetUrl(id));
}

void PauseManager::OnRateUs() {
  engine::device::OpenAddress(_links.Store);
  _analytics.Event("press_rate_us");
}

void PauseManager::OnMainMenu() {
  _windows.Window<windows::YesNoPopupManager, windows::YesNoData>().Fire(
      {.Uid = "MainMenu", .OnYes = [this] { OnGoMainMenu(); }, .YesAfter = false});
}

void PauseManager::OnGoMainMenu() {
  _settings.Save();
  _analytics.Event("options", {{"option", "mainMenu"}, {"action", "pressed"}});
  quests::QuestManager::IsLoaded = false;
  _loading.LoadScene("Map");
}

}  // namespace game::startup
