#include "game/progression/ExpData.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.hpp"

namespace game::progression {

const ExpValue* ExpData::Row(int playerLevel) const {
  const auto row = std::find_if(Levels.begin(), Levels.end(),
                                [=](const ExpValue& each) { return each.Level == playerLevel; });
  return row == Levels.end() ? nullptr : &*row;
}

const ExpValue& ExpData::GetValue(int level) const {
  if (const ExpValue* row = Row(level + 1)) return *row;
  if (Levels.empty()) throw std::logic_error("there are no levels");
  return Levels.back();
}

int ExpData::ExpForType(core::ExpType type, int level) const {
  const ExpValue& value = GetValue(level);
  switch (type) {
    case core::ExpType::Station:
      return value.Station;
    case core::ExpType::Quest:
      return value.Quest;
    case core::ExpType::Bot:
      return value.Bot;
    case core::ExpType::Enemy:
      return value.Enemy;
    case core::ExpType::Building:
      return value.Building;
    case core::ExpType::BotBuild:
      return value.BotBuild;
    default:
      return value.Loot;
  }
}

int ExpData::ExpForLevelUp(int currentExp, int level) const {
  const ExpValue* const next = Row(level + 2);
  // The next level may ask for less, but this one has to end first.
  return next ? std::max(next->ForLevel, GetValue(level).ForLevel) - currentExp : 0;
}

int ExpData::ExpForLevel(int playerLevel, int difference) const {
  int experience = 0;
  for (int level = playerLevel + 1; level <= playerLevel + difference; ++level) {
    if (const ExpValue* row = Row(level)) {
      experience += row->ForLevel;
      continue;
    }
    engine::LogError("не найдено значение опыта для уровня " + std::to_string(level));
    engine::LogError("Это как бы ненормально");
  }
  return experience;
}

}  // namespace game::progression
