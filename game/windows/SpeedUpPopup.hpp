// Offers to shorten a wait, for dublons or for a film.
#pragma once

#include <functional>

#include "game/core/Statistics.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::windows {

class SpeedUpPopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onVideo, const ui::Action& onDublons, const ui::Action& onClose);
  void SetCost(int cost);
  /// `text` makes the description from the seconds that are left.
  void SetDescription(std::function<std::string(int seconds)> text, int seconds);
  void SetVideo(const std::string& text, bool isTextOnly = false) {
    _videoSpeedUp->SetText(text);
    _video->Owner().At("Icon")->SetActive(!isTextOnly);
  }
  void ShowVideoButton(bool show) { _video->Owner().SetActive(show); }

 private:
  void OnFrame() override;

  engine::Ref<ui::ButtonWithCost> _dublons;
  engine::Ref<ui::UISimpleButton> _video;
  engine::Ref<engine::Label> _description, _videoSpeedUp;
  FIELDS(SpeedUpPopup, _dublons, _video, _description, _videoSpeedUp)

  std::function<std::string(int)> _text;
  double _end = 0;  // of the wait, in real time
  int _shown = 0;   // seconds
};

struct SpeedUpData {
  enum class Type { CookSpeedUp, UpgradeSpeedUp, WithoutVideo };

  ui::Action OnVideo, OnDublons;  // close the popup themselves when they are done
  int DublonsCost = 0;            // 0 is free
  std::string VideoSpeedUp;       // what the film saves, such as "- 00:30"
  int RemainingTime = 0;          // seconds
  std::string Description;        // the key of another text than the usual one
  Type WindowType = Type::CookSpeedUp;
  std::string StationName, Recipe;
  std::function<bool()> IsOver = [] { return false; };  // true when nothing is left to hurry up
};

class SpeedUpPopupManager : public ui::AbstractWindowManager<SpeedUpPopup>,
                            public ui::IPopUp,
                            public ui::IOpen<SpeedUpData>,
                            public engine::ITickable {
 public:
  using Data = SpeedUpData;
  static constexpr int MIN_SECONDS_FOR_VIDEO_BUTTON = 20;

  void Open(Data data) override;
  void Listen() override;
  void Unlisten() override;
  void Tick() override;  // closes the popup when the wait is over

 private:
  std::string DescriptionKey() const;

  ui::LocalizationManager& _localization = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  ui::Action UnlessOver(const ui::Action& action) const;

  Data _data;
  bool _isOnTop = false;
};

}  // namespace game::windows
