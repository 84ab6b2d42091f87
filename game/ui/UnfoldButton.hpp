// Shows one of several buttons, and slides open a strip that shows them all.
#pragma once

#include <vector>

#include "game/ui/Buttons.hpp"

namespace game::ui {

class UIUnfoldButton : public engine::Component {
 public:
  static constexpr float BACK_START_SIZE = 56;  // the width of the closed strip
  static constexpr float ANIMATION_TIME = 0.2f;
  static constexpr float TIME_TO_CLOSE = 10;  // seconds that the strip stays open

  /// Takes the buttons into the strip, all disabled. The first enabled button is the main one, which is seen
  /// while the strip is closed.
  void Initialization(const std::vector<UISimpleButton*>& buttons);
  void EnableButton(int index, bool isEnable);
  bool IsEnabledButton(int index) const { return _buttons[index].IsEnabled; }
  bool IsMain(int index) const;
  void SetMain(int index);  // moves the button to the front of all; the others keep their order
  void Listen(const std::function<void(int)>& onClick);

  void OnOpen();
  void OnClose();

 private:
  struct InnerButton {
    engine::Ref<UISimpleButton> Button;
    bool IsEnabled = false;
  };

  void OnCreated() override;
  void OnFrame() override;
  int Enabled() const;  // how many buttons are enabled
  int Main() const;     // -1 when none is enabled
  void Slide(float width, Action then);

  engine::Ref<UISimpleButton> _openButton, _closeButton;
  engine::Ref<engine::Rect> _strip;
  engine::Ref<engine::Layout> _back;  // holds the buttons; the strip shows a part of it
  std::vector<InnerButton> _buttons;
  double _timeForClose = 0;
  FIELDS(UIUnfoldButton, _openButton, _closeButton, _strip, _back)
};

}  // namespace game::ui
