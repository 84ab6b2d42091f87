// The records of the diary: which ones wait to be found and which were.
#pragma once

#include <string>

namespace game::story {

class DiaryManager {
 public:
  // The boxes that hold a page of it. As long as there are no pages, none does.
  bool IsNeedAddDiaryRecord(const std::string& /*box*/) const { return false; }
  std::string GetItemForDrop(const std::string& /*box*/) const { return "DiaryRecord"; }
  bool IsDiaryDropActive(const std::string& /*box*/) const { return false; }

  /// Opens the next record that waits to be found, if there is one.
  void ActivateAndUseDiaryRecord() {}
  /// Reads the active record, which leaves the selected cell.
  void UseDiaryRecord() {}
};

}  // namespace game::story
