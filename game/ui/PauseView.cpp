#include "game/ui/PauseView.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::ui {

COMPONENT(UIPauseView)

void UIPauseView::Listen(const Action& onClose, const Change& onVolume1, const Change& onVolume2,
                         const Change& onSensivity, const std::function<void(int)>& onLanguage,
                         const Action& onVibrate, const Action& onGraphics, const Action& onFps,
                         const Action& onRestore, const Action& onNewGame,
                         const std::function<void(std::string)>& onSocial, const Action& onRateUs,
                         const Action& onCopy, const Action& onSaveProgress, const Action& onMainMenu) {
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

void UIPauseView::SetVisibleVkontakteButton(bool visible) {
  SceneObjectHelpers::ShowEither(&_vkButton->Owner(), &_facebookButton->Owner(), visible);
}
void UIPauseView::SetVibration(bool vibrate) {
  SceneObjectHelpers::ShowEither(&_vibrationOn->Owner(), &_vibrationOff->Owner(), vibrate);
}
void UIPauseView::SetGraphics(bool cellShader) {
  SceneObjectHelpers::ShowEither(&_graphicsOn->Owner(), &_graphicsOff->Owner(), cellShader);
}
void UIPauseView::SetFps(bool on) { SceneObjectHelpers::ShowEither(&_fps30->Owner(), &_fps60->Owner(), on); }

void UIPauseView::SetVolume(float value1, float value2) {
  _volume1->SetValue(value1);
  _volume2->SetValue(value2);
}

void UIPauseView::SetSensivityRange(float least, float most) {
  _sensivity->SetRange(least, most);
  Do(_onSensivity, _sensivity->GetValue());
}

void UIPauseView::SetAlpha(float alpha) {
  for (engine::Group* group : Owner().FindAllBelow<engine::Group>()) group->Alpha = alpha;
}

void UIPauseView::Show(Action listen) {
  SetAlpha(1);
  AnimationWindowPrefab::Show(std::move(listen));
}

void UIPauseView::Hide(Action onComplete) {
  SetAlpha(0);
  AnimationWindowPrefab::Hide(std::move(onComplete));
}

void UIPauseView::SetId(const std::string& id) {
  const size_t middle = id.find('-', id.size() / 2);
  _userId->SetText(middle == std::string::npos ? id
                                               : id.substr(0, middle + 1) + "\n" + id.substr(middle + 1));
}

}  // namespace game::ui
