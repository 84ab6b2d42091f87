// Letters in bottles and pages of a diary: each waits somewhere from a certain moment on, and whoever finds
// it reads it at once. The table "diary-pages" tells where.
#pragma once

#include <string>
#include <vector>

#include "engine/container/Life.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Statistics.hpp"

namespace game::map {
class PlayerPositionManager;
}

namespace game::story {

struct DiaryPage {
  std::string Uid;
  std::string StartKey;            // what has to happen first
  int Island = 0;                  // the only one where it is found, if any
  std::vector<std::string> Boxes;  // or kinds of pickables; without any it comes by itself
  std::string Text;                // "" when it was read already
  FIELDS(DiaryPage, Uid, StartKey, Island, Boxes, Text)
};

struct DiaryPages {
  std::vector<DiaryPage> List;
  FIELDS(DiaryPages, List)
};

class DiaryManager : public engine::IInitializable {
 public:
  DiaryManager();

  /// Shows again what was open when the game ended.
  void Initialize() override;

  /// This box holds one now.
  bool IsNeedAddDiaryRecord(const std::string& box) { return _found = Waiting(box); }
  /// The box is there at all, wherever that is.
  bool IsDiaryDropActive(const std::string& box) const { return Waiting(box, true); }
  /// Reads the one of the box that was asked for last.
  void UseDiaryRecord() { Read(std::exchange(_found, nullptr)); }
  /// Reads what somebody has picked up, if a page waits there.
  void Find(const std::string& pickable) { Read(Waiting(pickable)); }
  /// Reads this one, wherever it may be, unless it was read.
  void Open(const std::string& page);

 private:
  struct Saved {
    std::vector<std::string> Waiting, Read;
    std::vector<std::string> Open;  // texts that were found, and not yet closed by their reader
    FIELDS(Saved, Waiting, Read, Open)
  };

  void OnStatistics(const std::string& key, int);
  /// Where it can be found from now on, if it has a place.
  bool LayDown(const DiaryPage& page);
  void OnClosed(const std::string& text);
  void ShowOpen();
  const DiaryPage* Waiting(const std::string& box, bool isAnywhere = false) const;
  void Read(const DiaryPage* page);

  const DiaryPages& _pages = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::StatisticsHappened& _happened = engine::Bound();
  const core::StatisticsManager& _statistics = engine::Bound();
  map::PlayerPositionManager* _position = engine::Bound();
  const DiaryPage* _found = nullptr;
};

}  // namespace game::story
