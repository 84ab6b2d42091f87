#include "game/story/Dialogs.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/ui/Sprites.hpp"

namespace game::story {

COMPONENT(DialogWindowView)
COMPONENT(PortraitsSelector)
COMPONENT(DialogTelephone)

const Character* Dialogs::GetCharacter(const std::string& uid) const {
  const auto found = std::ranges::find(_characters, uid, &Character::Uid);
  return found == _characters.end() ? nullptr : &*found;
}
const Dialog* Dialogs::GetDialog(const std::string& event) const {
  const auto found = std::ranges::find(_dialogs, event, &Dialog::Event);
  return found == _dialogs.end() ? nullptr : &*found;
}

void Dialogs::AfterLoad() {
  std::erase_if(_dialogs, [&](const Dialog& dialog) {
    bool isSpoken = !dialog.Phrases.empty(), hasCaller = false;
    for (const Dialog::Phrase& phrase : dialog.Phrases) {
      isSpoken = isSpoken && GetCharacter(phrase.CharacterUid);
      hasCaller = hasCaller || phrase.CharacterUid != "Player";
    }
    if (isSpoken && (hasCaller || dialog.Type != DialogType::Telephone)) return false;
    engine::LogError("dialogs.tsv: nobody speaks " + dialog.Uid + "; the row is left out");
    return true;
  });
}

StartDialogManager::StartDialogManager() {
  engine::Bound<StartDialog>().Listen(this, &StartDialogManager::Start);
  engine::Bound<StartDialogInstantly>().Listen(this, &StartDialogManager::StartInstantly);
  engine::Bound<EndDialog>().Listen(this, &StartDialogManager::OnEnd);
  engine::Bound<core::StatisticsHappened>().Listen(this, &StartDialogManager::OnStatistics);
  engine::Bound<core::ScreenStateChange>().Listen(this, &StartDialogManager::OnScreenState);
  engine::Bound<core::Pause>().Listen(this, &StartDialogManager::OnPause);
}

void StartDialogManager::Add(const std::string& event, float timer) {
  const Dialog* const dialog = _dialogs.GetDialog(event);
  if (!dialog) return;
  _queue.insert(timer < TimePeriod ? _queue.end() : _queue.begin() + _instant++, dialog);
  _timer = timer;
}

void StartDialogManager::OnStatistics(const std::string& key, int) {
  const auto& all = _dialogs.GetAllDialogs();
  const auto dialog = std::ranges::find(all, key, &Dialog::StartEvent);
  if (dialog == all.end()) return;
  dialog->Type == DialogType::Telephone ? Start(dialog->Event) : StartInstantly(dialog->Event);
}

/// When the game goes on, no dialog is open any more, whatever has closed it.
void StartDialogManager::OnPause(bool isPause) {
  _isPause = isPause;
  if (!isPause) _isOpen = false;
}

bool StartDialogManager::IsPaused() const {
  return _queue.empty() || _isPause || _isOpen || _state != core::ScreenState::None;
}

void StartDialogManager::Step() {
  _timer += engine::clock::Delta();
  if (_timer < TimePeriod) return;
  _timer = 0;
  _isOpen = true;
  _windows.AddInQueue<DialogWindowManager>(_queue.front());
  _queue.pop_front();
  _instant = std::max(0, _instant - 1);
}

void TalkWindowPrefab::OnFrame() {
  if (IsFresh()) return;  // just opened: the key may have been meant for a jump
  for (const char* const key : {"Space", "E"})
    if (engine::Input::WentDown(key)) return DefaultButton()->Click();
}

void DialogWindowView::Listen(const ui::Action& onNext, const ui::Action& onClose) {
  ListenTo(_continue, onNext);
  ListenTo(_takeCall, onNext);
  ListenTo(_done, onClose);
}

void DialogWindowView::ShowCall(const std::string& icon, const std::string& name) {
  _panel->SetActive(false);
  _telephone->SetActive(true);
  _icon->SetSprite(ui::UIAtlases::GetSprite(icon));
  _caller->SetText(name);
}

void PortraitsSelector::SetPortrait(const std::string& portrait, PortraitType type) {
  const auto place = std::ranges::find(_places, type, &PortraitPlace::Type);
  if (place == _places.end()) return engine::LogError("Не найдено картинка " + portrait);
  for (const PortraitPlace& each : _places) each.Image->Owner().SetActive(false);
  place->Image->Owner().SetActive(true);
  place->Image->SetSprite(ui::UIAtlases::GetSprite(portrait));
}

void DialogTelephone::Show(const std::string& icon) { _icon->SetSprite(ui::UIAtlases::GetSprite(icon)); }

void DialogWindowView::ShowPhrase(const Character::Picture& portrait, const std::string& name,
                                  const std::string& text, bool isLast) {
  _telephone->SetActive(false);
  _panel->SetActive(true);
  _portraits->SetPortrait(portrait.Name, portrait.Type);
  _name->SetText(name);
  _text->SetText(text);
  _continue->Owner().SetActive(!isLast);
  _done->Owner().SetActive(isLast);
}

ui::UISimpleButton* DialogWindowView::DefaultButton() const {
  if (_telephone->IsActive()) return _takeCall;
  return _done->Owner().IsActive() ? _done : _continue;
}

void DialogWindowManager::Open(const Dialog* dialog) {
  _current = dialog;
  _phrases = dialog->Phrases;
  std::erase_if(_phrases, [this](const Dialog::Phrase& phrase) {
    return (!phrase.Until.empty() && _gameData.Contain(phrase.Until)) ||
           (!phrase.Since.empty() && !_gameData.Contain(phrase.Since));
  });
  _next = 0;
}

void DialogWindowManager::Show() {
  _resetReplace.Fire();
  if (_next == 0) _current->Type == DialogType::Telephone ? ShowCall() : ShowPhrase();
  AbstractWindowManager::Show();
}

void DialogWindowManager::Listen() {
  _view->Listen([this] { ShowPhrase(); }, OnBack());
}

void DialogWindowManager::ShowCall() {
  const auto phrase = std::ranges::find_if(
      _current->Phrases, [](const Dialog::Phrase& each) { return each.CharacterUid != "Player"; });
  const Character& caller = *_dialogs.GetCharacter(phrase->CharacterUid);
  _view->ShowCall(caller.Icon, _localization.Get("Character." + caller.Name + ".Name"));
}

void DialogWindowManager::ShowPhrase() {
  if (_next >= _phrases.size()) return;
  const Dialog::Phrase& phrase = _phrases[_next];
  _statisticsInc.Fire(_current->Uid + "." + std::to_string(_next) + ".show");
  ++_next;
  const Character& speaker = *_dialogs.GetCharacter(phrase.CharacterUid);
  const bool isPlayer = engine::Contains(phrase.CharacterUid, "Player");
  _view->ShowPhrase(
      speaker.Portrait,
      _localization.Get(isPlayer ? "GameOver.Video.Name" : "Character." + speaker.Name + ".Name"),
      _localization.Get(phrase.Text), _next == _phrases.size());
  if (_current->Type != DialogType::Default && !isPlayer) _view->Speak();
}

/// Ends the dialog, however the window closes.
void DialogWindowManager::HideWithAnimation(ui::Action onComplete) {
  AbstractWindowManager::HideWithAnimation(std::move(onComplete));
  if (!_current) return;
  const std::string uid = std::exchange(_current, nullptr)->Uid;
  _end.Fire();
  _statisticsInc.Fire(uid + ".done");
}

}  // namespace game::story
