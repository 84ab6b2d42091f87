#include "game/story/Computer.hpp"

#include "engine/base/Text.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/QuestNames.hpp"
#include "game/save/GameDataSaver.hpp"

namespace game::story {
namespace {

constexpr std::string_view kCode = "4071320586";  // the ten digits that the trader remembers
constexpr double kWakes = 0.5;                    // seconds until the open button can be pressed

}  // namespace

COMPONENT(ComputerWindowView)

void ComputerWindowView::Show(const std::string& text, const std::string& code) {
  std::string places;
  for (size_t place = 0; place < kCode.size(); ++place) {
    if (place > 0) places += ' ';
    places += place < code.size() ? code[place] : '_';
  }
  _text->SetText(text);
  _code->SetText(places);
}

void ComputerWindowView::Listen(const std::function<void(int)>& onKey, const ui::Action& onOpen,
                                const ui::Action& onClose) {
  for (int key = 0; key < static_cast<int>(_keys.size()); ++key) ListenTo(_keys[key], onKey, key);
  ListenTo(_open, onOpen);
  ListenToClose(onClose);
}

void ComputerWindowView::OnLateFrame() {
  using engine::Input;
  SlidingWindowPrefab::OnLateFrame();
  if (IsFresh()) return;
  for (int digit = 0; digit < kErase; ++digit)
    if (const std::string key = std::to_string(digit);
        Input::WentDown(key) || Input::WentDown("Keypad " + key))
      _keys[digit]->Click();
  if (Input::WentUp("Backspace")) _keys[kErase]->Click();
  if (Input::WentUp("Return") || Input::WentUp("Keypad Enter")) _open->Click();
}

void ComputerWindowManager::Open(TypeComputer state) {
  _state = state;
  _outcome = "CloseComp." + std::string(engine::NameOf(state));
  _code.clear();
  _view->EnableOpenButton(false);
  engine::Later(*_view, kWakes, [this] {
    _view->EnableOpenButton(_state != TypeComputer::Broken);
  }).RealTime();
  Say(state == TypeComputer::Broken     ? "Label.ComputerBroken"
      : state == TypeComputer::Repaired ? "Label.ComputerRepaired"
                                        : "Label.Computer");
}

void ComputerWindowManager::Say(const std::string& text) { _view->Show(_localization.Get(text), _code); }

void ComputerWindowManager::Listen() {
  _view->Listen([this](int key) { OnKey(key); }, [this] { OnOpen(); }, OnBack());
}

void ComputerWindowManager::OnKey(int key) {
  if (_state == TypeComputer::Broken) return Say("Hint.Text.BrokenComp");
  if (key == ComputerWindowView::kErase)
    _code.resize(_code.empty() ? 0 : _code.size() - 1);
  else if (_code.size() < kCode.size())
    _code += static_cast<char>('0' + key);
  Say(_state == TypeComputer::Ready ? "Label.Computer" : "Label.ComputerRepaired");
}

bool ComputerWindowManager::IsEarly() const {
  return _code == kCode && !_gameData.Contain("quest.end.BunkerDiary34"_quest);
}

void ComputerWindowManager::OnOpen() {
  if (_state == TypeComputer::Ready) {
    if (_code != kCode) return Say("Hint.Text.WrongPass");
    _outcome = "Enter.Right.Code";
  } else if (IsEarly()) {
    return Say("Hint.Text.EarlyPass");
  }
  Close();
}

/// Counts the statistic `_outcome`, however the window closes.
void ComputerWindowManager::HideWithAnimation(ui::Action onComplete) {
  AbstractWindowManager::HideWithAnimation(std::move(onComplete));
  if (!_outcome.empty()) _statisticsAdd.Fire(std::exchange(_outcome, ""), 1);
}

void ComputerStarter::OnStatistics(const std::string& key, int) {
  if (!engine::Contains(key, "Open.Computer")) return;
  _windows.Window<ComputerWindowManager, TypeComputer>().Fire(key.ends_with(".2")   ? TypeComputer::Repaired
                                                              : key.ends_with(".3") ? TypeComputer::Ready
                                                                                    : TypeComputer::Broken);
}

}  // namespace game::story
