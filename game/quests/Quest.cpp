#include "game/quests/Quest.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"

namespace game::quests {
namespace {

std::vector<std::string> Split(const std::string& text, char separator) {
  std::vector<std::string> parts;
  for (size_t from = 0; from <= text.size();) {
    const size_t to = std::min(text.find(separator, from), text.size());
    parts.push_back(text.substr(from, to - from));
    from = to + 1;
  }
  return parts;
}

struct WrittenStep {
  std::string Events, Controls;
  InteractableType Type = InteractableType::Temp;
  FIELDS(WrittenStep, Events, Controls, Type)
};

}  // namespace

int QuestType::GetIntParameter() const { return engine::ToNumber<int>(Parameter).value_or(-1); }

void ReadValue(engine::JsonReader& reader, SelectStep& step) {
  WrittenStep written;
  reader.Fields(written);
  step = {Split(written.Events, ','), Split(written.Controls, ','), written.Type};
  std::erase(step.Controls, "");
}

const QuestType* Quest::FindType(QuestType::Kind kind) const {
  const auto found = std::ranges::find(QuestTypes, kind, &QuestType::Type);
  return found == QuestTypes.end() ? nullptr : &*found;
}

const QuestConditionEntry* Quest::FindCondition(const std::string& part) const {
  const auto found = std::ranges::find_if(
      Conditions, [&](const QuestConditionEntry& each) { return each.Key.find(part) != each.Key.npos; });
  return found == Conditions.end() ? nullptr : &*found;
}

std::string PartOf(const std::string& key, int place) {
  const std::vector<std::string> parts = Split(key, '.');
  const int count = static_cast<int>(parts.size()), index = place < 0 ? count + place : place;
  return index < 0 || index >= count ? "" : parts[index];
}

}  // namespace game::quests
