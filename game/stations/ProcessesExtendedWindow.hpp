// Sells a place for one more working station, only for the item that the player was about to make.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/Stepable.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::stations {

struct ProcessesExtendedWindowValue {
  bool IsForDublons = false;  // false: the place costs a film
  const items::Item* Item = nullptr;
  ui::Action OnBuy;
  ui::Action OnMore;  // offers places that last for hours or days; may be null
};

/// A place that was bought for some hours or days.
struct RunningPlace {
  std::string Icon, Time, Left;
  FIELDS(RunningPlace, Icon, Time, Left)
};

class ProcessesExtendedWindowView : public ui::SlidingWindowPrefab {
 public:
  void ShowRunning(const std::vector<RunningPlace>& places);
  void ShowPlaces(const std::string& text, const std::string& counts);
  /// While a place is free, "Make" stands instead of the button that sells one. A finger that rests on either
  /// of them doesn't press the other when they change.
  void ShowButtons(bool isFree, bool isForDublons, bool isMore);
  void Set(const ProcessesExtendedWindowValue& value, int cost);
  void Listen(const ui::Action& onMake, const ui::Action& onDublons, const ui::Action& onVideo,
              const ui::Action& onMore, const ui::Action& onClose);

 private:
  engine::Ref<items::UIUpgradableResultSlot> _recipe;
  engine::Ref<engine::Label> _cost, _noProcesses, _counts;
  engine::Ref<engine::Object> _noMore;
  engine::Ref<ui::UISimpleButton> _make, _dublons, _video, _more;
  engine::Ref<ui::List> _running;
  FIELDS(ProcessesExtendedWindowView, _recipe, _cost, _noProcesses, _counts, _noMore, _make, _dublons, _video,
         _more, _running)
};

class ProcessesExtendedWindowManager : public ui::AbstractWindowManager<ProcessesExtendedWindowView>,
                                       public ui::IPopUp,
                                       public ui::IOpen<ProcessesExtendedWindowValue>,
                                       public core::IStepable {
 public:
  void Open(ProcessesExtendedWindowValue value) override;
  void Listen() override;
  bool IsPaused() const override { return !_view->Owner().IsActive(); }
  void Step() override;

 private:
  void OnDublons();
  void OnVideo();
  void OnSuccess();

  const core::ExtraSettings& _settings = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  const ProcessesManager& _processes = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ProcessesExtendedWindowValue _value;
};

}  // namespace game::stations
