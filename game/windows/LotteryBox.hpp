// The lucky box on the player's dove. It shows some prizes, and each opening gives one of them. Every few
// hours there are new prizes.
#pragma once

#include "game/core/Stepable.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/windows/BoxOpening.hpp"
#include "game/windows/BoxSettings.hpp"
#include "game/world/DropContainers.hpp"

namespace game::windows {

class UILotteryBoxWindow : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const ui::Action& onOpen);
  size_t SlotCount() const { return _slots.size(); }
  void SetPrizes(const std::vector<core::Ingredient>& prizes);
  void SetCost(int cost);  // as in `BoxSetting::Costs`
  void HideButton() { _open->Owner().Parent()->SetActive(false); }
  void SetTimer(const std::string& text) { _timer->SetText(text); }

 protected:
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;

 private:
  engine::Ref<ui::ButtonWithCost> _open;
  engine::Ref<engine::Label> _timer;
  engine::Ref<engine::Object> _textBoxRenew;  // shown while an opening is free
  FIELDS(UILotteryBoxWindow, _slots, _open, _timer, _textBoxRenew)
};

class LotteryBoxWindowManager : public ui::AbstractWindowManager<UILotteryBoxWindow>,
                                public ui::IPopUp,
                                public core::IStepable {
 public:
  void Show() override;
  void Listen() override;
  bool IsPaused() const override { return !_station || !_view->Owner().IsActive(); }
  void Step() override;

 private:
  const BoxSetting& Settings() const;
  core::Ticks Remaining() const;  // until there are new prizes
  std::int64_t& Opened() const;   // openings since the prizes were new; kept with the station
  bool Renew();
  void Draw();
  void BeginWait();
  void Refresh();
  void OnOpen();
  void Give();
  void OnClose();

  stations::StationManager& _stations = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
  BoxSettings& _settings = engine::Bound();
  const items::Items& _items = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  BoxOpening _opening;
  engine::Ref<stations::StationInstance> _station;
  std::vector<core::Ingredient> _prizes;
  bool _isFresh = false;  // the prizes were drawn after the last wait
};

}  // namespace game::windows
