#include "game/leaderboards/TournamentsData.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Items.hpp"

namespace game::leaderboards {

const TournamentValue* TournamentsData::Get(int uid) const {
  const auto found = std::ranges::find(_res, uid, &TournamentValue::Uid);
  if (found != _res.end()) return &*found;
  engine::LogError("Не найдено оповещение с uid = " + std::to_string(uid));
  return nullptr;
}

std::vector<const TournamentValue*> TournamentsData::GetAfter(int lastEnded) const {
  std::vector<const TournamentValue*> next;
  for (const TournamentValue& each : _res)
    if (std::ranges::count(each.StartAfter, lastEnded, &TournamentStartAfter::N)) next.push_back(&each);
  return next;
}

void TournamentsData::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  std::erase_if(_res, [&](const TournamentValue& each) {
    const std::string place = "tables/tournaments.tsv: " + std::to_string(each.Uid);
    const bool hasLength = each.Uid > 0 && each.ActionTime > 0;
    if (!hasLength) engine::LogError(place + " needs a number and a length above 0");
    const auto isKnown = [&](const TournamentPrize& prize) { return items.Contains(prize.PrizeUid); };
    return !std::ranges::all_of(each.Prizes, isKnown) || !hasLength;
  });
}

}  // namespace game::leaderboards
