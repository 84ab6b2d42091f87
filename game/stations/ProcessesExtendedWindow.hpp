// Sells one more place for a station to work, for the one thing that the player was about to make.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/startup/ExtraSettings.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::stations {

struct ProcessesExtendedWindowValue {
  bool IsForDublons = false;  // else for a film
  const items::Item* Item = nullptr;
  ui::Action OnBuy;
  ui::Action OnMore;  // the player wants a place for longer; none when there are no more
};

class ProcessesExtendedWindowView : public ui::SlidingWindowPrefab {
 public:
  void Set(const ProcessesExtendedWindowValue& value, int cost);
  void Listen(const ui::Action& onDublons, const ui::Action& onVideo, const ui::Action& onMore,
              const ui::Action& onClose);

 private:
  engine::Ref<items::UIUpgradableResultSlot> _recipe;
  engine::Ref<engine::Label> _cost;
  engine::Ref<ui::UISimpleButton> _dublons, _video, _more;
  FIELDS(ProcessesExtendedWindowView, _recipe, _cost, _dublons, _video, _more)
};

class ProcessesExtendedWindowManager : public ui::AbstractWindowManager<ProcessesExtendedWindowView>,
                                       public ui::IPopUp,
                                       public ui::IOpen<ProcessesExtendedWindowValue> {
 public:
  void Open(ProcessesExtendedWindowValue value) override;
  void Listen() override;

 private:
  void OnDublons();
  void OnVideo();
  void OnSuccess();

  const startup::ExtraSettings& _settings = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  ProcessesExtendedWindowValue _value;
};

}  // namespace game::stations
