// A short message across the top of the screen, for what a player should be able to tell us.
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
