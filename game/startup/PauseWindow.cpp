#include "game/startup/PauseWindow.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/Lessons.hpp"
#include "game/startup/GameLauncher.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::save {
class SelectLoginServiceManager;
}
namespace game::windows {
class NewGameManager;
}

namespace game::startup {

COMPONENT(UIPauseView)

void UIPauseView::Listen(const Actions& actions) {
  ListenToClose(actions.Close);
  ListenTo(_volume1, actions.Volume1);
  ListenTo(_volume2, actions.Volume2);
  ListenTo(_sensivity, actions.Sensivity);
  _onSensivity = actions.Sensivity;
  ListenTo(_languageFwd, actions.Language, 1);
  ListenTo(_languageBack, actions.Language, -1);
  ListenTo(_vibrationOn, actions.Vibrate);
  ListenTo(_vibrationOff, actions.Vibrate);
  ListenTo(_graphicsOn, actions.Graphics);
  ListenTo(_graphicsOff, actions.Graphics);
  ListenTo(_fps30, actions.Fps);
  ListenTo(_fps60, actions.Fps);
  ListenTo(_restorePurchases, actions.Restore);
  ListenTo(_vkButton, actions.Social, "Vk");
  ListenTo(_facebookButton, actions.Social, "Facebook");
  ListenTo(_instagramButton, actions.Social, "Instagram");
  ListenTo(_discordButton, actions.Social, "Discord");
  ListenTo(_rateUsButton, actions.RateUs);
  ListenTo(_mainMenuButton, actions.MainMenu);
  ListenTo(_saveProgressButton, actions.SaveProgress);
  ListenTo(_copy, actions.Copy);
  const bool isInGame = engine::Scenes::ActiveName() == "Game";
  if (isInGame) ListenTo(_newGame, actions.NewGame);
  _newGame->Owner().SetActive(isInGame);
}

void UIPauseView::ShowPages(const std::vector<std::string>& networks, bool hasStore) {
  const std::pair<const char*, engine::Ref<ui::UISimpleButton>> buttons[] = {{"Vk", _vkButton},
                                                                             {"Facebook", _facebookButton},
                                                                             {"Instagram", _instagramButton},
                                                                             {"Discord", _discordButton}};
  for (const auto& [id, button] : buttons) button->Owner().SetActive(std::ranges::count(networks, id) > 0);
  _rateUsButton->Owner().SetActive(hasStore);
  _pages->SetActive(hasStore || !networks.empty());
}
void UIPauseView::SetVibration(bool vibrate) {
  ui::SceneObjectHelpers::ShowEither(&_vibrationOn->Owner(), &_vibrationOff->Owner(), vibrate);
}
void UIPauseView::SetGraphics(bool cellShader) {
  ui::SceneObjectHelpers::ShowEither(&_graphicsOn->Owner(), &_graphicsOff->Owner(), cellShader);
}
void UIPauseView::SetFps(bool on) {
  ui::SceneObjectHelpers::ShowEither(&_fps30->Owner(), &_fps60->Owner(), on);
}

void UIPauseView::SetVolume(float value1, float value2) {
  _volume1->SetValue(value1);
  _volume2->SetValue(value2);
}

void UIPauseView::SetSensivityRange(float least, float most) {
  _sensivity->SetRange(least, most);
  ui::Do(_onSensivity, _sensivity->GetValue());
}

void UIPauseView::SetAlpha(float alpha) {
  for (engine::Group* group : Owner().FindAllBelow<engine::Group>()) group->Alpha = alpha;
}

void UIPauseView::Show(ui::Action listen) {
  SetAlpha(1);
  ui::AnimationWindowPrefab::Show(std::move(listen));
}

void UIPauseView::Hide(ui::Action onComplete) {
  SetAlpha(0);
  ui::AnimationWindowPrefab::Hide(std::move(onComplete));
}

void UIPauseView::SetId(const std::string& id) {
  const size_t middle = id.find('-', id.size() / 2);
  _userId->SetText(middle == std::string::npos ? id
                                               : id.substr(0, middle + 1) + "\n" + id.substr(middle + 1));
}

void PauseManager::Show() {
  Fill();
  _resetReplace.Fire();
  AbstractWindowManager::Show();
}

void PauseManager::Fill() {
  _view->SetId(_identifiers.MetricsDeviceId);
  _view->ShowVibration(engine::device::CanVibrate());
  _view->SetVibration(_settings.Vibration());
  _view->SetGraphics(_settings.Graphics());
  _view->SetFps(_settings.Fps());
  _view->SetSensivity(_settings.Sensitivity());
  _view->SetVolume(_settings.Volume1(), _settings.Volume2());
  ShowPages();
}

void PauseManager::Listen() {
  _view->Listen({.Close = [this] { OnClose(); },
                 .Volume1 = [this](float value) { _settings.SetVolume1(value); },
                 .Volume2 = [this](float value) { _settings.SetVolume2(value); },
                 .Sensivity = [this](float value) { _settings.SetSensitivity(value); },
                 .Language = [this](int direction) { OnLanguage(direction); },
                 .Vibrate = [this] { _view->SetVibration(_settings.SetVibration()); },
                 .Graphics = [this] { _view->SetGraphics(_settings.SetGraphics()); },
                 .Fps = [this] { _view->SetFps(_settings.ChangeFps()); },
                 .Restore = [this] { _market.Restore(); },
                 .NewGame = [this] { _windows.Window<windows::NewGameManager>().Fire(); },
                 .Social = [this](const std::string& id) { OnSocial(id); },
                 .RateUs = [this] { OnRateUs(); },
                 .Copy = [this] { OnCopy(); },
                 .SaveProgress = [this] { _windows.Window<save::SelectLoginServiceManager>().Fire(); },
                 .MainMenu = [this] { OnMainMenu(); }});
}

void PauseManager::OnClose() {
  _settings.Save();
  Close();
}

void PauseManager::OnLanguage(int direction) {
  direction > 0 ? _settings.NextLanguage() : _settings.PrevLanguage();
  ShowPages();
}

void PauseManager::OnSocial(const std::string& id) {
  _analytics.Event("social.in_pause_click", {{"url", id}});
  engine::device::OpenUrl(_socialManager.GetUrl(id));
}

void PauseManager::OnRateUs() {
  engine::device::OpenUrl(_links.Store);
  _analytics.Event("press_rate_us");
}

void PauseManager::OnCopy() {
  engine::device::SetClipboard(_identifiers.MetricsDeviceId);
  _view->SetId(_localization.Get("Interface.Copied"));
  engine::Later(*_view, 1.5, [this] { _view->SetId(_identifiers.MetricsDeviceId); }).RealTime();
}

void PauseManager::OnMainMenu() {
  _windows.Window<ui::YesNoPopupManager, ui::YesNoData>().Fire(
      {.Uid = "MainMenu", .OnYes = [this] { OnGoMainMenu(); }, .YesAfter = false});
}

void PauseManager::OnGoMainMenu() {
  _settings.Save();
  _analytics.Event("options", {{"option", "mainMenu"}, {"action", "pressed"}});
  core::Lessons::IsLoaded = false;
  GameLauncher::IsFreeBuildingNext = false;
  _loading.LoadScene("Map");
}

}  // namespace game::startup
