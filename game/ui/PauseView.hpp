// The settings and what else a player looks for while the game stands still.
#pragma once

#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::ui {

class UIPauseView : public AnimationWindowPrefab {
 public:
  using Change = std::function<void(float)>;

  /// `onLanguage` gets 1 for the next and -1 for the one before, `onSocial` the name of a network.
  void Listen(const Action& onClose, const Change& onVolume1, const Change& onVolume2,
              const Change& onSensivity, const std::function<void(int)>& onLanguage, const Action& onVibrate,
              const Action& onGraphics, const Action& onFps, const Action& onRestore, const Action& onNewGame,
              const std::function<void(std::string)>& onSocial, const Action& onRateUs, const Action& onCopy,
              const Action& onSaveProgress, const Action& onMainMenu);

  void SetId(const std::string& id);             // in two lines, or it would be too small to read
  void SetVisibleVkontakteButton(bool visible);  // instead of the other network
  void SetVibration(bool vibrate);
  void SetGraphics(bool cellShader);
  void SetFps(bool on);
  void SetSensivity(float value) { _sensivity->SetValue(value); }
  void SetVolume(float value1, float value2);

  float SensivityMin() const { return _sensivity->Least(); }
  float SensivityMax() const { return _sensivity->Most(); }
  void SetSensivityMin(float value) { SetSensivityRange(value, SensivityMax()); }
  void SetSensivityMax(float value) { SetSensivityRange(SensivityMin(), value); }

  void Show(Action listen) override;
  void Hide(Action onComplete) override;

 private:
  void SetSensivityRange(float least, float most);
  void SetAlpha(float alpha);

  engine::Ref<UISimpleButton> _newGame;
  engine::Ref<engine::Slider> _volume1, _volume2, _sensivity;
  engine::Ref<UISimpleButton> _languageFwd, _languageBack;
  engine::Ref<UIButton> _vibrationOn, _vibrationOff, _graphicsOn, _graphicsOff, _fps30, _fps60;
  engine::Ref<UISimpleButton> _restorePurchases, _saveProgressButton, _mainMenuButton, _facebookButton,
      _vkButton, _instagramButton, _discordButton, _rateUsButton;
  engine::Ref<engine::Label> _userId;
  engine::Ref<UISimpleButton> _copy;
  Change _onSensivity;
  FIELDS_AFTER(AnimationWindowPrefab, UIPauseView, _newGame, _volume1, _volume2, _sensivity, _languageFwd,
               _languageBack, _vibrationOn, _vibrationOff, _graphicsOn, _graphicsOff, _fps30, _fps60,
               _restorePurchases, _saveProgressButton, _mainMenuButton, _facebookButton, _vkButton,
               _instagramButton, _discordButton, _rateUsButton, _userId, _copy)
};

}  // namespace game::ui
