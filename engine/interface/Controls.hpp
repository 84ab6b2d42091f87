// The controls that windows are made of. They bring their rectangle along.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/TextLayout.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/interface/Rect.hpp"

namespace engine {

/// Anything drawn inside a rectangle.
class Graphic : public Component {
 public:
  engine::Color Color;
  bool TakesPointer = true;

 protected:
  friend class Canvas;
  virtual void Draw(const Rect& rect, const engine::Color& tint) = 0;

  FIELDS(Graphic, Color, TakesPointer)
};

class Image : public Graphic {
 public:
  enum class Form { Simple, Sliced, Filled, Round };  // Round: filled like a clock hand

  SpriteRef Sprite;  // none: a plain area
  Form Kind = Form::Simple;
  float Fill = 1;         // 0 to 1, of Filled and Round
  glm::vec2 FillFrom{0};  // the side it grows from: (0, 0) left, (1, 0) right, (0, 1) bottom, (1, 1) top
  bool KeepShape = false;
  float HitAlpha = 0;  // the pointer passes where the picture is more transparent

  void SetSprite(SpriteRef sprite) { Sprite = std::move(sprite); }
  void SetNativeSize();

 private:
  void Draw(const Rect& rect, const engine::Color& tint) override;

  FIELDS_AFTER(Graphic, Image, Sprite, Kind, Fill, FillFrom, KeepShape, HitAlpha)
};
NAMES(Image::Form, Simple, Sliced, Filled, Round)

class Label : public Graphic {
 public:
  enum class Side { Left, Center, Right };

  Label();
  ~Label() override;

  const std::string& GetText() const { return Text; }
  void SetText(std::string text);
  void SetFontSize(float size);
  float GetFontSize() const { return FontSize; }
  glm::vec2 PreferredSize()
      const;  // of the text; its height follows the width of the rectangle when it wraps
  const TextLayout& GetLayout() const;

 private:
  void Draw(const Rect& rect, const engine::Color& tint) override;

  std::string Text;
  float FontSize = 22;
  bool Bold = false, Wrap = true;
  bool Shrink = false;     // smaller letters when there is no room
  bool FitHeight = false;  // the rectangle takes the text's height
  bool FitWidth = false;
  Side Align = Side::Left;
  float Upright = 0.5f;  // 0 bottom, 1 top
  mutable std::unique_ptr<struct LabelCache> _cache;

  FIELDS_AFTER(Graphic, Label, Text, FontSize, Bold, Wrap, Shrink, FitHeight, FitWidth, Align, Upright)
};
NAMES(Label::Side, Left, Center, Right)

/// Fades and locks everything below it.
class Group : public Component {
 public:
  float Alpha = 1;  // groups multiply
  bool TakesPointer = true;

 private:
  FIELDS(Group, Alpha, TakesPointer)
};

/// Hides what its children draw outside its rectangle.
class Mask : public Component {};

/// A callback that can be taken back by its number.
template <class... Values>
class Callbacks {
 public:
  int Add(std::function<void(Values...)> callback) {
    _all.emplace_back(++_last, std::move(callback));
    return _last;
  }
  void Remove(int number) {
    std::erase_if(_all, [=](const auto& entry) { return entry.first == number; });
  }
  void RemoveAll() { _all.clear(); }
  void Call(Values... values) const {
    const auto all = _all;
    for (const auto& [number, callback] : all) callback(values...);
  }

 private:
  std::vector<std::pair<int, std::function<void(Values...)>>> _all;
  int _last = 0;
};

class Button : public Component {
 public:
  Callbacks<> Clicked;
  bool Interactable = true;

  void Press();  // as a click

 private:
  void OnClick(PointerEvent& event) override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;

  FIELDS(Button, Interactable)
};

/// Handle and Bar follow the value; either may be missing.
class Slider : public Component {
 public:
  Callbacks<float> Changed;  // by finger or code, when the value differs

  float GetValue() const { return Value; }
  void SetValue(float value, bool tell = true);
  void SetRange(float least, float most);
  float Least() const { return From; }
  float Most() const { return To; }

 private:
  void OnCreated() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void Show();

  float Value = 0, From = 0, To = 1;
  bool Whole = false, Interactable = true;
  Ref<Image> Bar;
  Ref<Rect> Handle;

  FIELDS(Slider, Value, From, To, Whole, Interactable, Bar, Handle)
};

/// Moves Content under a window of its own size, by finger, wheel, bar and code. Positions are 1 at the top
/// and 0 at the bottom; an elastic one passes them while dragged.
class ScrollArea : public Component {
 public:
  Callbacks<glm::vec2> Scrolled;

  glm::vec2 GetPosition() const;
  void SetPosition(const glm::vec2& position);
  Rect& GetContent() const { return *Content; }
  Rect& View() const;
  void SetScrolls(bool sideways, bool upright);
  void SetElastic(bool elastic) { Elastic = elastic; }

 protected:
  void OnDragBegin(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;

 private:
  void OnFrame() override;

  bool Sideways = false, Upright = true, Elastic = true;
  Ref<Rect> Content;
  Ref<Slider> Bar;
  glm::vec2 _speed{0};
  bool _held = false;

  FIELDS(ScrollArea, Sideways, Upright, Elastic, Content, Bar)
};

class InputField : public Component {
 public:
  Callbacks<std::string> Changed, Ended;

  const std::string& GetText() const { return Text; }
  void SetText(std::string text);
  void Activate();  // takes the keyboard
  bool IsActive() const;

 private:
  void OnClick(PointerEvent& event) override;
  void OnFrame() override;
  void OnDisabled() override;
  void Show();

  std::string Text, Hint;
  int MostLetters = 0;  // 0 is endless
  bool Lines = false;
  Ref<Label> Shown;
  size_t _cursor = 0;

  FIELDS(InputField, Text, Hint, MostLetters, Lines, Shown)
};

}  // namespace engine
