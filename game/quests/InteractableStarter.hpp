// Points the hand at a control from the change of one statistic to the change of another. The table for this
// is empty at present.
#pragma once

#include <algorithm>

#include "game/core/Statistics.hpp"
#include "game/quests/InteractableInterface.hpp"

namespace game::quests {

class InteractableStarterData {
 public:
  struct InteractableValue {
    std::string StartKey, EndKey;
    std::string SelectorPath;  // the window and the name: "Main.Craft.Rope"
    FIELDS(InteractableValue, StartKey, EndKey, SelectorPath)
  };

  // The path of the control at which this statistic makes the hand point, or stop pointing, or "".
  std::string GetPathForStart(const std::string& key) const { return Get(&InteractableValue::StartKey, key); }
  std::string GetPathForEnd(const std::string& key) const { return Get(&InteractableValue::EndKey, key); }

 private:
  std::string Get(std::string InteractableValue::*field, const std::string& key) const {
    const auto found = std::ranges::find(_values, key, field);
    return found == _values.end() ? "" : found->SelectorPath;
  }

  std::vector<InteractableValue> _values;
  FIELDS(InteractableStarterData, _values)
};

class InteractableStarter {
 public:
  InteractableStarter() {
    engine::Bound<core::StatisticsChange>().Listen(this, &InteractableStarter::OnStatistics);
  }

 private:
  void OnStatistics(const std::string& key) {
    if (const std::string start = _data.GetPathForStart(key); !start.empty())
      _selectNow.Fire(start);
    else if (const std::string end = _data.GetPathForEnd(key); !end.empty())
      _deselectNow.Fire(end);
  }

  const InteractableStarterData& _data = engine::Bound();
  InteractableInterface::SelectComponentNow& _selectNow = engine::Bound();
  InteractableInterface::DeselectComponentNow& _deselectNow = engine::Bound();
};

}  // namespace game::quests
