#include "game/progression/RewardsData.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Items.hpp"

namespace game::progression {
namespace {

using items::ItemForAdd;

/// Replaces each prize with an unknown item by the first valid prize of the table.
template <class Prize>
void MendItems(std::vector<Prize>& prizes) {
  const auto& items = engine::Asset<items::Items>("Items");
  const auto known =
      std::ranges::find_if(prizes, [&](const Prize& prize) { return items.Contains(prize.Uid); });
  const ItemForAdd other = known == prizes.end() ? ItemForAdd{"Dublon", 1} : *known;
  for (Prize& prize : prizes)
    if (!items.Contains(prize.Uid)) static_cast<ItemForAdd&>(prize) = other;
}

}  // namespace

const items::ItemForAdd& RewardsData::GetDaily(int day) const {
  if (0 <= day && day < std::ssize(_daily)) return _daily[day];
  engine::LogError("не найден ежедневный подарок для дня " + std::to_string(day));
  return _daily.front();
}

/// The first prize comes with the first day, whether that is called 0 or 1.
const TimeItemForAdd* RewardsData::GetWeekly(int day) const {
  const auto found = std::ranges::find(_weekly, GetWeeklyDay(day) + 1,
                                       [](const TimeItemForAdd& each) { return std::max(each.Time, 1); });
  return found == _weekly.end() ? nullptr : &*found;
}

void RewardsData::AfterLoad() {
  MendItems(_daily);
  MendItems(_weekly);
  MendItems(_time);
  MendDaily();
  MendWeekly();
}

void RewardsData::MendDaily() {
  if (_daily.size() >= kWeek) return;
  engine::LogError("tables/daily-prizes.tsv: a week has seven days, not " + std::to_string(_daily.size()));
  _daily.resize(kWeek, _daily.empty() ? ItemForAdd{"Dublon", 1} : _daily.front());
}

void RewardsData::MendWeekly() {
  std::ranges::stable_sort(_weekly, {}, &TimeItemForAdd::Time);
  if (!_weekly.empty() && _weekly.front().Time == 0 && _weekly.back().Time > 0) return;
  engine::LogError("tables/weekly-prizes.tsv: the first prize comes on day 0, and others follow");
  if (!_weekly.empty() && _weekly.back().Time < 1) _weekly.clear();
}

}  // namespace game::progression
