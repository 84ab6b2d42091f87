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
  _close->Listen(onClose);
  ListenClose(onClose);
  _volume1->Changed.Add(onVolume1);
  _volume2->Changed.Add(onVolume2);
  _sensivity->Changed.Add(onSensivity);
  _onSensivity = onSensivity;
  _languageFwd->Listen(onLanguage, 1);
  _languageBack->Listen(onLanguage, -1);
  _vibrationOn->Listen(onVibrate);
  _vibrationOff->Listen(onVibrate);
  _graphicsOn->Listen(onGraphics);
  _graphicsOff->Listen(onGraphics);
  _fps30->Listen(onFps);
  _fps60->Listen(onFps);
  _restorePurchases->Listen(onRestore);
  _vkButton->Listen(onSocial, "Vk");
  _facebookButton->Listen(onSocial, "Facebook");
  _instagramButton->Listen(onSocial, "Instagram");
  _discordButton->Listen(onSocial, "Discord");
  _rateUsButton->Listen(onRateUs);
  _mainMenuButton->Listen(onMainMenu);
  _saveProgressButton->Listen(onSaveProgress);
  _copy->Listen(onCopy);
  const bool isInGame = engine::Scenes::ActiveName() == "Game";
  if (isInGame) _newGame->Listen(onNewGame);
  _newGame->Owner().SetActive(isInGame);
}

void UIPauseView::Unlisten() {
  for (engine::Slider* slider : {&*_volume1, &*_volume2, &*_sensivity}) slider->Changed.RemoveAll();
  for (UISimpleButton* button : Owner().FindAllBelow<UISimpleButton>(engine::Search::InactiveToo))
    button->Unlisten();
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
