#include "game/startup/PauseWindow.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/Lessons.hpp"
#include "game/startup/GameBeginning.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/windows/AlertPopups.hpp"

namespace game::save {
class SelectLoginServiceManager;
}
namespace game::windows {
class NewGameManager;
}

namespace game::startup {

COMPONENT(UIPauseView)

void UIPauseView::Listen(const ui::Action& onClose, const Change& onVolume1, const Change& onVolume2,
                         const Change& onSensivity, const std::function<void(int)>& onLanguage,
                         const ui::Action& onVibrate, const ui::Action& onGraphics, const ui::Action& onFps,
                         const ui::Action& onRestore, const ui::Action& onNewGame,
                         const std::function<void(std::string)>& onSocial, const ui::Action& onRateUs,
                         const ui::Action& onCopy, const ui::Action& onSaveProgress,
                         const ui::Action& onMainMenu) {
  HearClose(onClose);
  Hear(_volume1, onVolume1);
  Hear(_volume2, onVolume2);
  Hear(_sensivity, onSensivity);
  _onSensivity = onSensivity;
  Hear(_languageFwd, onLanguage, 1);
  Hear(_languageBack, onLanguage, -1);
  Hear(_vibrationOn, onVibrate);
  Hear(_vibrationOff, onVibrate);
  Hear(_graphicsOn, onGraphics);
  Hear(_graphicsOff, onGraphics);
  Hear(_fps30, onFps);
  Hear(_fps60, onFps);
  Hear(_restorePurchases, onRestore);
  Hear(_vkButton, onSocial, "Vk");
  Hear(_facebookButton, onSocial, "Facebook");
  Hear(_instagramButton, onSocial, "Instagram");
  Hear(_discordButton, onSocial, "Discord");
  Hear(_rateUsButton, onRateUs);
  Hear(_mainMenuButton, onMainMenu);
  Hear(_saveProgressButton, onSaveProgress);
  Hear(_copy, onCopy);
  const bool isInGame = engine::Scenes::ActiveName() == "Game";
  if (isInGame) Hear(_newGame, onNewGame);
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
  _view->Listen([this] { OnClose(); }, [this](float value) { _settings.SetVolume1(value); },
                [this](float value) { _settings.SetVolume2(value); },
                [this](float value) { _settings.SetSensitivity(value); },
                [this](int direction) { OnLanguage(direction); },
                [this] { _view->SetVibration(_settings.SetVibration()); },
                [this] { _view->SetGraphics(_settings.SetGraphics()); },
                [this] { _view->SetFps(_settings.ChangeFps()); }, [this] { _market.Restore(); },
                [this] { _windows.Window<windows::NewGameManager>().Fire(); },
                [this](const std::string& id) { OnSocial(id); }, [this] { OnRateUs(); }, [this] { OnCopy(); },
                [this] { _windows.Window<save::SelectLoginServiceManager>().Fire(); },
                [this] { OnMainMenu(); });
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
  engine::device::OpenAddress(_socialManager.GetUrl(id));
}

void PauseManager::OnRateUs() {
  engine::device::OpenAddress(_links.Store);
  _analytics.Event("press_rate_us");
}

void PauseManager::OnCopy() {
  engine::device::SetClipboard(_identifiers.MetricsDeviceId);
  _view->SetId(_localization.Get("Interface.Copied"));
  engine::Later(*_view, 1.5, [this] { _view->SetId(_identifiers.MetricsDeviceId); }).RealTime();
}

void PauseManager::OnMainMenu() {
  _windows.Window<windows::YesNoPopupManager, windows::YesNoData>().Fire(
      {.Uid = "MainMenu", .OnYes = [this] { OnGoMainMenu(); }, .YesAfter = false});
}

void PauseManager::OnGoMainMenu() {
  _settings.Save();
  _analytics.Event("options", {{"option", "mainMenu"}, {"action", "pressed"}});
  core::Lessons::IsLoaded = false;
  GameBeginning::IsFreeBuildingNext = false;
  _loading.LoadScene("Map");
}

}  // namespace game::startup
