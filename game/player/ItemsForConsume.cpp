#include "game/player/ItemsForConsume.hpp"

#include <algorithm>
#include <array>

namespace game::player {
namespace {

constexpr auto kWork = std::to_array<std::string_view>({"Health", "Hunger", "Thirst", "Temperature"});

bool IsWork(const std::string& characteristic) {
  return std::find(kWork.begin(), kWork.end(), characteristic) != kWork.end();
}

/// How much the effect adds to `characteristic`, or takes from it if `sign` is -1. None if that is nothing,
/// or if any action of the effect isn't an increment with this sign.
std::optional<int> Gives(const EffectData& effect, const std::string& characteristic, int sign) {
  std::optional<int> most;
  for (const EffectActionData& action : effect.Actions) {
    if (action.Type != EffectType::increment || action.Value * sign <= 0) return std::nullopt;
    if (action.Characteristic == characteristic) most = std::max(most.value_or(0), action.Value * sign);
  }
  return most;
}

bool IsOnlyWork(const EffectData& effect) {
  return std::all_of(effect.Actions.begin(), effect.Actions.end(),
                     [](const EffectActionData& action) { return IsWork(action.Characteristic); });
}

}  // namespace

ItemsForConsume::ItemsForConsume() { engine::Bound<OnConsumeFor>().Listen(this, &ItemsForConsume::Consume); }

items::CellRef ItemsForConsume::NeedForRefill(const std::string& characteristic, bool up) {
  if (!IsWork(characteristic)) return nullptr;
  items::CellRef best;
  int least = 0;
  for (const items::CellRef& cell : _backpacks.GetLargeBackpack()->Storage->Cells()) {
    const EffectData* const effect = cell->Thing() ? _effects.GetData(cell->Thing()->GetUid()) : nullptr;
    if (!effect || !IsOnlyWork(*effect) || !Gives(*effect, characteristic, up ? 1 : -1)) continue;
    const int score = GetPlusOrOver(*effect);
    if (best && GetBest(score, least) >= 0) continue;
    least = score;
    best = cell;
  }
  return best;
}

int ItemsForConsume::GetPlusOrOver(const EffectData& effect) {
  int over = 0, plus = 0;
  for (const EffectActionData& action : effect.Actions) {
    const ICharacteristic* const has = _characteristics.GetCharacteristic(action.Characteristic);
    if (!has) continue;
    const int rest = has->Max() - has->Value() - action.Value;
    (rest < 0 ? over : plus) += rest < 0 ? rest : action.Value;
  }
  return over < 0 ? over : plus;
}

const items::Item* ItemsForConsume::GetSuitableItem(const std::string& characteristic) const {
  if (!IsWork(characteristic)) return nullptr;
  const items::Item* best = nullptr;
  int most = 0;
  for (const items::Item& item : _items.All()) {
    const EffectData* const effect = _effects.GetData(item.GetUid());
    const int gives = effect ? Gives(*effect, characteristic, 1).value_or(0) : 0;
    if (gives <= most) continue;
    most = gives;
    best = &item;
  }
  return best;
}

const items::Item* ItemsForConsume::GetSuitableItemForBuyers(const std::string& characteristic) const {
  if (characteristic == "Thirst") return &_items.Get("Bottle");
  if (characteristic == "Hunger") return &_items.Get("Canned");
  return GetSuitableItem(characteristic);
}

void ItemsForConsume::Consume(std::string characteristic) {
  if (const items::CellRef cell = NeedForRefill(characteristic, true)) _consumator.Consume(*cell);
}

}  // namespace game::player
