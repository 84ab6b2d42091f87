#include "game/leaderboards/TournamentPrizeView.hpp"

#include "engine/scene/Describe.hpp"
#include "game/leaderboards/TopTableView.hpp"

namespace game::leaderboards {

COMPONENT(TournamentPrizeValue)
COMPONENT(TournamentPrizeView)

void TournamentPrizeValue::Set(const TournamentPrize& prize, const items::Item& item) {
  _score->SetText(ScoreText(prize.Score));
  _prizeSlot->Set(item, prize.Quantity, true, -1);
}

void TournamentPrizeView::SetPrizes(const std::vector<TournamentPrize>& prizes) {
  for (size_t place = 0; place < _cells.size(); ++place) {
    _cells[place]->Owner().SetActive(place < prizes.size());
    if (place < prizes.size()) _cells[place]->Set(prizes[place], _items->Get(prizes[place].PrizeUid));
  }
}

void TournamentPrizeView::SetAvailable(const std::vector<int>& takenPrizes) {
  for (int place = 0; place < static_cast<int>(_cells.size()); ++place)
    _cells[place]->SetAvailable(!std::ranges::count(takenPrizes, place));
}

}  // namespace game::leaderboards
