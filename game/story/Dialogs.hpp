// People of the story talk to the player, a phrase at a time. To start a talk, fire one of the signals with
// its event.
#pragma once

#include <deque>

#include "engine/audio/Audio.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowKeys.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::save {
class GameDataSaver;
}
namespace game::story {

struct StartDialog : engine::Signal<std::string> {};           // after a while
struct StartDialogInstantly : engine::Signal<std::string> {};  // ahead of other dialogs, once nothing is open
struct EndDialog : engine::Signal<> {};

struct DialogSignals {
  StartDialog& Start = engine::Bound();
  StartDialogInstantly& StartInstantly = engine::Bound();
  EndDialog& End = engine::Bound();
};

enum class PortraitType { Main, Queen };
NAMES(PortraitType, Main, Queen)

struct Character {
  struct Picture {
    std::string Name;
    PortraitType Type = PortraitType::Main;
    FIELDS(Picture, Name, Type)
  };

  std::string Uid;
  std::string Name;  // the text is "Character.<Name>.Name"
  Picture Portrait;
  std::string Icon;  // shown while the phone rings
  FIELDS(Character, Uid, Name, Portrait, Icon)
};

enum class DialogType {
  Default,
  Telephone,  // rings first, then speaks over the radio
  Radio       // speaks over the radio at once
};
NAMES(DialogType, Default, Telephone, Radio)

struct Dialog {
  struct Phrase {
    std::string CharacterUid, Text;
    std::string Until, Since;  // said only before or after these events, such as "repair.TraderBunker"
    FIELDS(Phrase, CharacterUid, Text, Until, Since)
  };

  std::string Uid;
  std::string Event;  // the name by which `StartDialog` starts the dialog
  DialogType Type = DialogType::Default;
  std::vector<Phrase> Phrases;
  std::string StartEvent;  // a statistic that starts the dialog, too
  FIELDS(Dialog, Uid, Event, Type, Phrases, StartEvent)
};

class Dialogs {
 public:
  const std::vector<Dialog>& GetAllDialogs() const { return _dialogs; }
  // Null for unknown names.
  const Character* GetCharacter(const std::string& uid) const;
  const Dialog* GetDialog(const std::string& event) const;
  const Dialog& GetDialog(size_t index) const { return _dialogs.at(index); }
  void Clear() { *this = {}; }
  /// Leaves out and logs dialogs that lack phrases or speakers.
  void AfterLoad();

 private:
  std::vector<Character> _characters;
  std::vector<Dialog> _dialogs;
  FIELDS(Dialogs, _characters, _dialogs)
};

/// Shows one dialog after the other, while the player has nothing else open.
class StartDialogManager : public core::IStepable {
 public:
  StartDialogManager();

  bool IsPaused() const override;
  void Step() override;

 private:
  static constexpr float TimePeriod = 4;  // seconds of waiting before a dialog

  void Start(const std::string& event) { Add(event, 0); }
  void StartInstantly(const std::string& event) { Add(event, TimePeriod); }
  void Add(const std::string& event, float timer);
  void OnStatistics(const std::string& key, int total);
  void OnEnd() { _isOpen = false; }
  void OnScreenState(core::ScreenState state) { _state = state; }
  void OnPause(bool isPause);

  const Dialogs& _dialogs = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  std::deque<const Dialog*> _queue;
  int _instant = 0;  // number of urgent dialogs at the front of `_queue`
  float _timer = 0;  // seconds
  core::ScreenState _state = core::ScreenState::None;
  bool _isPause = false, _isOpen = false;
};

/// A window with something to read. E and Space press its default button.
class TalkWindowPrefab : public ui::SlidingWindowPrefab,
                         public ui::IHasDefaultButton,
                         public ui::IHandlesKeys {
 private:
  void OnFrame() override;
};

/// Shows the speaker's portrait, with an image for each type of portrait.
class PortraitsSelector : public engine::Component {
 public:
  void SetPortrait(const std::string& portrait, PortraitType type);

 private:
  struct PortraitPlace {
    PortraitType Type = PortraitType::Main;
    engine::Ref<engine::Image> Image;
    FIELDS(PortraitPlace, Type, Image)
  };

  std::vector<PortraitPlace> _places;
  FIELDS(PortraitsSelector, _places)
};

/// A call as a small picture with a button beside it. Nothing in the game shows it at present.
class DialogTelephone : public engine::Component {
 public:
  void Show(const std::string& icon);
  void Listen(const ui::Action& onTake) { _takeCall->Listen(onTake); }

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<ui::UISimpleButton> _takeCall;
  FIELDS(DialogTelephone, _icon, _takeCall)
};

class DialogWindowView : public TalkWindowPrefab {
 public:
  void Listen(const ui::Action& onNext, const ui::Action& onClose);
  void ShowCall(const std::string& icon, const std::string& name);
  void ShowPhrase(const Character::Picture& portrait, const std::string& name, const std::string& text,
                  bool isLast);
  void Speak() { _voice->Play(); }  // plays a voice from the radio
  ui::UISimpleButton* DefaultButton() const override;

 private:
  engine::Ref<engine::Object> _panel, _telephone;
  engine::Ref<PortraitsSelector> _portraits;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _name, _text, _caller;
  engine::Ref<ui::UISimpleButton> _continue, _done, _takeCall;
  engine::Ref<engine::AudioSource> _voice;
  FIELDS(DialogWindowView, _panel, _telephone, _portraits, _icon, _name, _text, _caller, _continue, _done,
         _takeCall, _voice)
};

class DialogWindowManager : public ui::AbstractWindowManager<DialogWindowView>,
                            public ui::IPopUp,
                            public ui::IPausesTime,
                            public ui::IOpen<const Dialog*> {
 public:
  void Open(const Dialog* dialog) override;
  void Show() override;
  void Listen() override;
  void HideWithAnimation(ui::Action onComplete) override;

 private:
  void ShowCall();
  void ShowPhrase();

  const Dialogs& _dialogs = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  EndDialog& _end = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  construction::ResetReplace& _resetReplace = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  const Dialog* _current = nullptr;
  std::vector<Dialog::Phrase> _phrases;  // those whose `Until` and `Since` allow them now
  size_t _next = 0;                      // index in `_phrases`
};

}  // namespace game::story
