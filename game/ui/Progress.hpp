// Controls that show how far something is. Each fills an image, or a bar as in `Controls/Bar`, whose ends
// stay round.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/ui/Action.hpp"

namespace game::ui {

/// A bar that fades out while its value is 0.
class UIProgressBarHideable : public engine::Component {
 public:
  void Set(float value);

 private:
  void OnCreated() override;
  void OnStarted() override;

  engine::Ref<engine::Group> _container;  // by default this object's group
  engine::Ref<engine::Image> _bar;
  float _value = 0;
  FIELDS(UIProgressBarHideable, _container, _bar)
};

/// A round fill that runs empty, such as while a gun is reloaded.
class UIRoundProgressBar : public engine::Component {
 public:
  void StartProgress(float delay);  // from full to empty, in seconds
  engine::Routine DoProgress(float delay);

 private:
  void OnCreated() override;
  void OnDisabled() override;

  engine::Ref<engine::Image> _image;
  FIELDS(UIRoundProgressBar, _image)
};

/// An image that fills or empties to each new value at the same speed, also while the game is paused.
class ContinuousFillImage : public engine::Component {
 public:
  void Set(float value);
  void SetCallback(Action onEnd) { _onEnd = std::move(onEnd); }  // once, when the present change is complete

 private:
  void OnCreated() override;
  void OnFrame() override;

  float _timeForFullFill = 2;  // seconds from empty to full
  engine::Ref<engine::Image> _image;
  float _newValue = -1;  // below 0 while nothing changes
  float _startValue = 0;
  double _startTime = 0, _fillTime = 0;
  Action _onEnd;
  FIELDS(ContinuousFillImage, _timeForFullFill)
};

}  // namespace game::ui
