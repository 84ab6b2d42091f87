// A short message on the screen, for errors that players should be able to report. Nothing in the game shows
// one at present.
#pragma once

#include "engine/interface/Controls.hpp"

namespace game::ui {

class ErrorsOnGUI : public engine::Component {
 public:
  void ShowErrorEverywhere(const std::string& text) { ShowError(text); }
  void ShowErrorInEditor(const std::string&) {}
  void ShowErrorInTestBuild(const std::string&) {}
  void ShowError(const std::string& text);

 private:
  void OnFrame() override;

  float _timeForEraseMessage = 6;  // seconds
  engine::Ref<engine::Object> _line;
  double _timeForErase = 0;
  FIELDS(ErrorsOnGUI, _timeForEraseMessage)
};

}  // namespace game::ui
