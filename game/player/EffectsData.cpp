#include "game/player/EffectsData.hpp"

#include <algorithm>
#include <cstdlib>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Consumator.hpp"

namespace game::player {
namespace {

/// Effects without an item. Those with a dot, such as "Hunger.low", belong to a characteristic.
constexpr std::string_view kStates[] = {"Swimming", "Rain", "Fire", "EnergyBoost", "EnergyBoostMax"};

template <class Effects>
auto Find(Effects& effects, const std::string& uid) {
  const auto found =
      std::find_if(effects.begin(), effects.end(), [&](const EffectData& each) { return each.Uid == uid; });
  return found == effects.end() ? nullptr : &*found;
}

}  // namespace

ChangesData EffectActionData::Change(std::string source) const {
  return {Type, Value, HaveGoal ? std::optional(Goal) : std::nullopt, std::move(source)};
}

std::string EffectData::GetSecond() const {
  const size_t from = Uid.find('.') + 1;
  return from ? Uid.substr(from, Uid.find('.', from) - from) : "";
}

void EffectsData::AfterLoad() {
  const auto& characteristics = engine::Asset<CharacteristicsData>("CharacteristicsData");
  const auto& items = engine::Asset<items::Items>("Items");
  for (EffectData& effect : _effects) {
    if (!engine::Contains(effect.Uid, ".") && !items.Contains(effect.Uid) &&
        std::ranges::find(kStates, effect.Uid) == std::end(kStates))
      engine::LogError("effects.tsv: no item is called " + effect.Uid);
    std::erase_if(effect.Actions, [&](const EffectActionData& action) {
      if (characteristics.Get(action.Characteristic)) return false;
      engine::LogError("effects.tsv: " + effect.Uid + " lacks the characteristic that it changes");
      return true;
    });
  }
  for (const items::Item& item : items.All()) {
    AddFood(item);
    if (items::Consumator::Consumable(&item) && !Find(_effects, item.GetUid()))
      engine::LogError("items.tsv: " + item.GetUid() + " can be consumed, and does nothing");
  }
  _copyEffects = _effects;
}

void EffectsData::AddFood(const items::Item& item) {
  const struct {
    const char *characteristic, *icon;
    int value;
  } gifts[] = {{"Hunger", "meal", item.OnConsume.Hunger},
               {"Thirst", "water-drop", item.OnConsume.Thirst},
               {"Health", "health-normal", item.OnConsume.Health}};
  std::vector<EffectActionData> actions;
  for (const auto& [characteristic, icon, value] : gifts)
    if (value != 0)
      actions.push_back({.Characteristic = characteristic,
                         .Value = value,
                         .Localization = std::string("Effect.") + characteristic,
                         .Icon = icon});
  if (actions.empty()) return;
  EffectData* effect = Find(_effects, item.GetUid());
  if (!effect) {
    effect = &_effects.emplace_back();
    effect->Uid = item.GetUid();
  }
  effect->Actions.insert(effect->Actions.begin(), actions.begin(), actions.end());
}

const EffectData* EffectsData::GetOnStart(const std::string& text) const {
  constexpr std::string_view kOn = ".on";
  return text.ends_with(kOn) ? GetData(text.substr(0, text.size() - kOn.size())) : nullptr;
}

const EffectData* EffectsData::GetData(const std::string& uid) const { return Find(_copyEffects, uid); }

template <class Test>
std::vector<const EffectData*> EffectsData::FindWithAction(Test test) const {
  std::vector<const EffectData*> found;
  for (const EffectData& effect : _copyEffects)
    if (std::any_of(effect.Actions.begin(), effect.Actions.end(), test)) found.push_back(&effect);
  return found;
}

std::vector<const EffectData*> EffectsData::GetRealTimeEffects() const {
  return FindWithAction([](const EffectActionData& action) { return action.IsRealTime; });
}

std::vector<const EffectData*> EffectsData::GetAffectingOnCharacteristic(
    const std::string& characteristic) const {
  return FindWithAction([&](const EffectActionData& each) { return each.Characteristic == characteristic; });
}

int EffectsData::GetArmor(const std::string& uid) const {
  const EffectData* const effect = GetData(uid);
  if (!effect) {
    engine::LogError("Нет такой одежды " + uid);
    return 0;
  }
  for (const EffectActionData& action : effect->Actions)
    if (action.Characteristic == "Armor") return action.Value;
  engine::LogError("Не определено значение защиты для одежды " + uid);
  return 0;
}

std::vector<WindowView> EffectsData::GetWindowView(const std::string& uid) const {
  const EffectData* const effect = GetData(uid);
  std::vector<WindowView> views;
  if (!effect) return views;
  for (const EffectActionData& action : effect->Actions) {
    const bool isLimit = action.Type == EffectType::maxLimit || action.Type == EffectType::minLimit;
    const int number = !isLimit ? action.Value : std::abs(action.HaveGoal ? action.Goal : 0);
    views.push_back({action.Localization, action.Icon, std::to_string(number)});  // below 0 for raw fish
  }
  return views;
}

void EffectsData::ChangeEffectOnCoef(const std::string& uid, float coef) {
  EffectData* const effect = Find(_copyEffects, uid);
  if (!effect) return;
  const EffectData& authored = *Find(_effects, uid);
  const auto better = [=](int number) { return static_cast<int>(engine::Round(number * double(coef))); };
  for (size_t index = 0; index < effect->Actions.size(); ++index) {
    effect->Actions[index].Goal = better(authored.Actions[index].Goal);
    effect->Actions[index].Value = better(authored.Actions[index].Value);
  }
}

}  // namespace game::player
