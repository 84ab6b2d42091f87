// Sells places for more working stations. Each place lasts for some hours or days.
#pragma once

#include "game/stations/ProcessesManager.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::stations {

struct PlaceForSale {
  std::string Count;  // such as "5 hours"
  std::string Cost;   // in dublons, "" for a film
  bool Coin = false, Film = false;
  FIELDS(PlaceForSale, Count, Cost, Coin, Film)
};

class BuyMoreView : public ui::SlidingWindowPrefab {
 public:
  void Show(const std::vector<PlaceForSale>& places) { _places->Show(places); }
  void Listen(const std::function<void(int)>& onBuy, const ui::Action& onClose);
  using SlidingWindowPrefab::Show;

 private:
  engine::Ref<ui::List> _places;
  FIELDS(BuyMoreView, _places)
};

/// Opened with an action that runs once a place has been bought.
class BuyMoreManager : public ui::AbstractWindowManager<BuyMoreView>,
                       public ui::IPopUp,
                       public ui::IOpen<ui::Action> {
 public:
  void Open(ui::Action onBought) override;
  void Listen() override;

  /// Such as "5 hours" or "1 day".
  static std::string PrintTime(int seconds, ui::LocalizationManager& localization);
  /// "05:09" or "01:05:09" for less than a day, else "1 day" and the like.
  static std::string PrintLeft(int seconds, ui::LocalizationManager& localization);

 private:
  void OnClick(int timer);

  ui::LocalizationManager& _localization = engine::Bound();
  ProcessesManager& _processes = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  ui::Action _onBought;
};

}  // namespace game::stations
