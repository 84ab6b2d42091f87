// The records of the diary: which ones wait to be found and which were.
#pragma once

#include "engine/base/Log.hpp"

namespace game::story {

class DiaryManager {
 public:
  /// Opens the next record that waits to be found, if there is one.
  void ActivateAndUseDiaryRecord() { engine::NotBuilt("the diary"); }
  /// Reads the active record, which leaves the selected cell.
  void UseDiaryRecord() { engine::NotBuilt("the diary"); }
};

}  // namespace game::story
