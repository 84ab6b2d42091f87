// The controls that windows are made of. Those that need a rectangle add it to their object.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/TextLayout.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/interface/Rect.hpp"

namespace engine {

/// Anything drawn inside a rectangle. An object shows only one of its graphics.
class Graphic : public Component {
 public:
  engine::Color Color;
  bool TakesPointer = true;

 protected:
  friend class Canvas;
  void OnCreated() override;
  virtual void Draw(const Rect& rect, const engine::Color& tint) = 0;
  /// The width (axis 0) or height (axis 1, at that width) that the graphic gives its rectangle; -1 to leave
  /// it alone.
  virtual float Fit([[maybe_unused]] int axis, [[maybe_unused]] float width) const { return -1; }
  /// Whether the pointer hits the graphic at a point of the rectangle, seen from the pivot.
  virtual bool IsHit(const Rect&, const glm::vec2&) const { return true; }

  FIELDS(Graphic, Color, TakesPointer)
};

class Image : public Graphic {
 public:
  /// Round is filled as the hand of a clock turns. A Vignette needs no sprite and has most of its colour in
  /// the corners.
  enum class Form { Simple, Sliced, Filled, Round, Vignette };

  SpriteRef Sprite;  // null: a plain area
  Form Kind = Form::Simple;
  float Fill = 1;     // 0 to 1, of Round, and of Filled, which grows from the left
  float Edge = 0.5f;  // of Sliced: units that a pixel of the sprite's border takes
  float Outset = 0;   // units drawn beyond the rectangle, where the sprite has its shadow
  bool KeepShape = false;
  float HitAlpha = 0;  // the pointer passes through where the sprite's alpha is lower

  void SetSprite(SpriteRef sprite) { Sprite = std::move(sprite); }

 private:
  void Draw(const Rect& rect, const engine::Color& tint) override;
  bool IsHit(const Rect& rect, const glm::vec2& point) const override;

  FIELDS_AFTER(Graphic, Image, Sprite, Kind, Fill, Edge, Outset, KeepShape, HitAlpha)
};
NAMES(Image::Form, Simple, Sliced, Filled, Round, Vignette)

class Label : public Graphic {
 public:
  using Side = TextStyle::Side;

  Label();
  ~Label() override;

  const std::string& GetText() const { return Text; }
  void SetText(std::string text) { Text = std::move(text); }
  void SetFontSize(float size) { FontSize = size; }
  float GetFontSize() const { return FontSize; }
  /// The size of the text. When it wraps, its height follows the width of the rectangle.
  glm::vec2 PreferredSize() const;
  const TextLayout& GetLayout() const;
  glm::vec2 LayoutStart() const;  // where the layout's upper left corner stands, seen from the pivot

 private:
  friend class InputField;
  void Draw(const Rect& rect, const engine::Color& tint) override;
  float Fit(int axis, float width) const override;
  const TextLayout& LayOut(float width) const;

  std::string Text;
  float FontSize = 22;
  bool Bold = false, Wrap = true;
  bool Shrink = false;     // smaller letters when there is no room
  bool FitHeight = false;  // the rectangle takes the text's height
  bool FitWidth = false;
  bool Tags = true;       // false: the text is shown as it is, such as what a player typed
  bool Capitals = false;  // shown in capitals, however the text is written
  Side Align = Side::Left;
  float Upright = 0.5f;  // where the text stands: 0 bottom, 1 top
  float Shadow = 0;      // how dark the shadow is, for texts in front of the scene
  mutable std::unique_ptr<struct LabelCache> _cache;

  FIELDS_AFTER(Graphic, Label, Text, FontSize, Bold, Wrap, Shrink, FitHeight, FitWidth, Tags, Capitals, Align,
               Upright, Shadow)
};
NAMES(Label::Side, Left, Center, Right)

/// Fades everything below its object, or shuts it off from the pointer.
class Group : public Component {
 public:
  float Alpha = 1;  // multiplied by that of the groups above
  bool TakesPointer = true;

 private:
  FIELDS(Group, Alpha, TakesPointer)
};

/// Hides what its children draw outside its rectangle.
class Mask : public Component {};

/// Callbacks, each of which can be removed by the id that `Add` returned.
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

/// Sinks in while held, and fades while it can't be used.
class Button : public Component {
 public:
  Callbacks<> Clicked;
  bool Interactable = true;

  void Press();  // as a click

 private:
  void OnClick(PointerEvent& event) override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnFrame() override;
  void OnDisabled() override;
  void Sink(float depth);

  bool _held = false, _looksUsable = true;
  float _depth = 0;  // 0 to 1
  glm::vec3 _scale{1};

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
  /// How much of the slider's length the handle takes, as on a scroll bar. At 1 the handle is hidden.
  void SetHandlePart(float part);

 private:
  void OnCreated() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void Show();

  float Value = 0, From = 0, To = 1;
  bool Whole = false, Interactable = true;
  bool Upright = false;  // grows from the bottom to the top
  Ref<Image> Bar;
  Ref<Rect> Handle;
  float _handlePart = 0;
  float _grabbed = 0;  // where the pointer grabbed the handle, from the handle's middle

  FIELDS(Slider, Value, From, To, Whole, Interactable, Upright, Bar, Handle)
};

/// Moves Content inside the rectangle of its parent, by finger, wheel, bar and code. Positions are 1 at the
/// top and 0 at the bottom, 0 on the left and 1 on the right. While dragged, Content can go past its ends.
class ScrollArea : public Component {
 public:
  Callbacks<glm::vec2> Scrolled;

  glm::vec2 GetPosition() const;
  void SetPosition(const glm::vec2& position);
  Rect& GetContent() const { return *Content; }
  Rect& View() const;
  void SetScrolls(bool sideways, bool upright);
  bool IsSideways() const { return Sideways; }
  bool IsUpright() const { return Upright; }

 protected:
  void OnPointerDown(PointerEvent& event) override;  // a touch stops the glide
  void OnDragBegin(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;

 private:
  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override { _held = false; }
  glm::vec2 Hidden() const;  // how much larger the content is than the view
  glm::vec2 Passed() const;  // how far the content has moved from its start, to the left and up
  void MoveBy(const glm::vec2& way);
  void ShowOnBar();

  bool Sideways = false, Upright = true;
  Ref<Rect> Content;
  Ref<Slider> Bar;
  glm::vec2 _speed{0};  // units a second
  glm::vec2 _last{0};   // where the finger was
  glm::vec2 _told{0, 1};
  bool _held = false;

  FIELDS(ScrollArea, Sideways, Upright, Content, Bar)
};

class InputField : public Component {
 public:
  Callbacks<std::string> Changed, Ended;

  const std::string& GetText() const { return Text; }
  void SetText(std::string text);
  void Activate();  // takes the keyboard
  void Deactivate();
  bool IsActive() const;
  /// Whether a field has the keyboard, so that keys mean letters.
  static bool IsTyping();

 private:
  void OnCreated() override;
  void OnClick(PointerEvent& event) override;
  void OnFrame() override;
  void OnDisabled() override;
  void Show();
  void ShowCursor();
  void Insert(const std::string& text);
  void Erase(size_t place);
  void HandleKeys();

  std::string Text, Hint;
  int MostLetters = 0;  // 0: any number
  bool Lines = false;
  Ref<Label> Shown;
  Ref<Rect> Cursor;
  size_t _cursor = 0;     // index of the letter behind the cursor
  double _blinkFrom = 0;  // real seconds

  FIELDS(InputField, Text, Hint, MostLetters, Lines, Shown, Cursor)
};

}  // namespace engine
