// The prizes of a tournament with the scores that they need, and a button that takes all that were reached.
#pragma once

#include "game/items/ResultSlot.hpp"
#include "game/leaderboards/TournamentsData.hpp"

namespace game::leaderboards {

class TournamentPrizeValue : public engine::Component {
 public:
  void Set(const TournamentPrize& prize, const items::Item& item);
  void SetAvailable(bool isAvailable) { _front->Alpha = isAvailable ? 1 : 0.5f; }

 private:
  engine::Ref<engine::Label> _score;
  engine::Ref<items::UIUpgradableResultSlot> _prizeSlot;
  engine::Ref<engine::Group> _front;
  FIELDS(TournamentPrizeValue, _score, _prizeSlot, _front)
};

class TournamentPrizeView : public ui::AbstractView {
 public:
  void Inject(const items::Items& items) { _items = &items; }

  void SetPrizes(const std::vector<TournamentPrize>& prizes);
  void SetAvailable(const std::vector<int>& takenPrizes);
  void ActivateTakeButton(bool isActive) { _buttonTake->Set(isActive); }
  void Listen(const ui::Action& onPrizeTake) { ListenTo(_buttonTake, onPrizeTake); }
  glm::vec2 GetTakeButtonPosition() const { return _buttonTake->Owner().Position(); }

 private:
  std::vector<engine::Ref<TournamentPrizeValue>> _cells;
  engine::Ref<ui::UISwitchButton2> _buttonTake;
  FIELDS(TournamentPrizeView, _cells, _buttonTake)
  const items::Items* _items = nullptr;
};

}  // namespace game::leaderboards
