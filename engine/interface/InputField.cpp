/*
 * Lets the player edit a line or a block of text with keyboard, clipboard and mouse. One field at
 * a time is active, and it alone handles keys in its frame. Edits go through code points, so the
 * cursor counts letters and not bytes, and Text is put together again afterwards. After an edit
 * the label is refreshed first and then Changed is called; Ended follows when the field is left.
 * The cursor is placed anew in each frame from the label's layout.
 */
#include <algorithm>
#include <cmath>

#include "engine/app/Device.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(InputField)

namespace {

constexpr float kHintAlpha = 0.5f;
constexpr double kBlink = 0.5;                             // seconds
constexpr double kRepeatAfter = 0.4, kRepeatEvery = 0.04;  // seconds, of a held key

// Shared by all fields, which is how activating one can end another.
Ref<InputField> active;

/// Whether the key goes down now, or is repeated because it is held.
bool Strikes(Key key) {
  // One memory serves all keys, so a newly pressed key stops the repeats of the one before.
  static std::string held;
  static double next = 0;
  if (Input::WentDown(key)) {
    held = key;
    next = clock::Real() + kRepeatAfter;
    return true;
  }
  if (held != key || !Input::IsDown(key) || clock::Real() < next) return false;
  // Counts on from the planned moment and not from now, so that uneven frames don't slow the
  // repeats. A key pressed at 10.0 strikes again at 10.4 and is next due at 10.44.
  next += kRepeatEvery;
  return true;
}

}  // namespace

void InputField::OnCreated() {
  Owner().FindOrAdd<Rect>();
  if (Shown) {
    // Typed text is shown letter by letter, even if it looks like a tag.
    Shown->Tags = false;
    Shown->Wrap = Lines;
  }
  Show();
}

bool InputField::IsActive() const { return active == this; }
bool InputField::IsTyping() { return active; }

void InputField::SetText(std::string text) {
  std::u32string letters = CodePoints(text);
  // A limit of zero or less means none.
  if (MostLetters > 0 && letters.size() > static_cast<size_t>(MostLetters)) letters.resize(MostLetters);
  Text = FromCodePoints(letters);
  // A shorter text must not leave the cursor behind its end, where inserting would throw.
  _cursor = std::min(_cursor, letters.size());
  Show();
}

void InputField::Activate() {
  if (IsActive()) return;
  // Must come before active changes: Deactivate returns at once for a field that isn't active, and
  // Ended would be lost.
  if (active) active->Deactivate();
  active = this;
  _cursor = CodePoints(Text).size();
  _blinkFrom = clock::Real();
  Show();
}

void InputField::Deactivate() {
  if (!IsActive()) return;
  // Cleared before Show, which can then bring back the hint, and before Ended, whose listeners may
  // activate a field again.
  active = nullptr;
  Show();
  Ended.Call(Text);
}

void InputField::OnDisabled() { Deactivate(); }

void InputField::OnClick(PointerEvent& event) {
  Activate();
  if (!Shown || Text.empty()) return;
  const std::vector<glm::vec2>& cursors = Shown->GetLayout().cursors;
  glm::vec2 at = Shown->Owner().Find<Rect>()->ToLocal(event.position) - Shown->LayoutStart();
  at.y -= Shown->GetFontSize() / 3;  // letters stand above the baseline
  const auto distance = [&](const glm::vec2& cursor) {
    // With several lines, height counts twenty times as much, so the nearest line wins. A place
    // 100 aside on the same line counts 100, one that is 10 above counts 200.
    return std::abs(cursor.x - at.x) + (Lines ? 20 * std::abs(cursor.y - at.y) : 0);
  };
  _cursor = std::min_element(cursors.begin(), cursors.end(),
                             [&](const glm::vec2& one, const glm::vec2& other) {
                               return distance(one) < distance(other);
                             }) -
            cursors.begin();
  _blinkFrom = clock::Real();
}

void InputField::OnFrame() {
  if (IsActive()) HandleKeys();
  // Asked again, because the keys may just have ended the typing.
  if (IsActive() && Input::Pointer().wentDown) {
    const auto controls = Pointer::ControlsAt(Input::Pointer().position);
    if (controls.empty() || !controls.front()->IsBelow(Owner())) Deactivate();
  }
  ShowCursor();
}

void InputField::HandleKeys() {
  const auto length = [this] { return CodePoints(Text).size(); };  // callbacks may change the text
  const size_t before = _cursor;
  if (!Input::Typed().empty()) Insert(Input::Typed());
  if ((Input::IsDown("Left Ctrl") || Input::IsDown("Right Ctrl")) && Input::WentDown("V"))
    Insert(device::Clipboard());
  // The cursor steps back first. It then names the letter to remove, and is right already when
  // Changed is called.
  if (Strikes("Backspace") && _cursor > 0) Erase(--_cursor);
  if (Strikes("Delete") && _cursor < length()) Erase(_cursor);
  if (Strikes("Left") && _cursor > 0) --_cursor;
  if (Strikes("Right") && _cursor < length()) ++_cursor;
  if (Input::WentDown("Home")) _cursor = 0;
  if (Input::WentDown("End")) _cursor = length();
  // A moved cursor starts its blinking anew, and so is visible while one types.
  if (_cursor != before) _blinkFrom = clock::Real();
  const bool isEnter = Input::WentDown("Return") || Input::WentDown("Keypad Enter");
  if (isEnter && Lines) Insert("\n");
  // Comes last, so that letters typed in the same frame are in the text that Ended receives.
  if ((isEnter && !Lines) || Input::WentDown("Escape")) Deactivate();
}

void InputField::Insert(const std::string& text) {
  std::u32string letters = CodePoints(Text), added = CodePoints(text);
  // Drops control characters, such as tabs in pasted text. Line breaks stay if the field has
  // several lines.
  std::erase_if(added, [this](char32_t letter) {
    return (letter < U' ' && !(Lines && letter == U'\n')) || letter == 0x7f;
  });
  // The inner minimum keeps the unsigned difference from going below zero. With a limit of 10 and
  // 8 letters there, 2 of the added ones remain.
  if (MostLetters > 0)
    added.resize(std::min(added.size(), MostLetters - std::min<size_t>(letters.size(), MostLetters)));
  if (added.empty()) return;
  letters.insert(_cursor, added);
  _cursor += added.size();
  Text = FromCodePoints(letters);
  Show();
  Changed.Call(Text);
}

void InputField::Erase(size_t place) {
  std::u32string letters = CodePoints(Text);
  letters.erase(place, 1);
  Text = FromCodePoints(letters);
  Show();
  Changed.Call(Text);
}

void InputField::Show() {
  if (!Shown) return;
  const bool showsHint = Text.empty() && !IsActive();
  Shown->SetText(showsHint ? Hint : Text);
  Shown->Color.a = showsHint ? kHintAlpha : 1;
}

// Moves a single line of text aside if need be: with its right side at 200 and the cursor at 260,
// it goes 60 to the left.
void InputField::ShowCursor() {
  if (!Shown || !Cursor) return;
  // On for the first half of each second since the last move.
  const bool isOn = IsActive() && std::fmod(clock::Real() - _blinkFrom, 2 * kBlink) < kBlink;
  Cursor->Owner().SetActive(isOn);
  Rect& rect = *Shown->Owner().Find<Rect>();
  if (!IsActive()) return Lines ? void() : rect.SetPosition({0, 0});
  const std::vector<glm::vec2>& cursors = Shown->GetLayout().cursors;
  const glm::vec2 at = Shown->LayoutStart() + cursors[std::min(_cursor, cursors.size() - 1)];
  // A long text moves aside, so that the cursor stays in sight.
  if (!Lines) rect.SetPosition({std::min(0.f, rect.To().x - at.x), 0});
  // Worked out after the text has moved, so that the cursor moves with it.
  Cursor->Owner().SetPosition(Shown->Owner().ToWorld({at, 0}));
}

}  // namespace engine
