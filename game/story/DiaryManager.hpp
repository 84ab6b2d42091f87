// Letters in bottles and pages of a diary: each waits somewhere from a certain moment on, and whoever finds
// it reads it at once.
#pragma once

#include "engine/container/Life.hpp"
#include "game/core/Statistics.hpp"
#include "game/story/DiarySaver.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::items {
class SelectionManager;
}
namespace game::map {
class PlayerPositionManager;
}

namespace game::story {

class DiaryManager : public engine::IInitializable {
 public:
  DiaryManager();

  /// Shows again what was open when the game ended.
  void Initialize() override;

  /// This box holds one now, and `UseDiaryRecord` takes it.
  bool IsNeedAddDiaryRecord(const std::string& box);
  std::string GetItemForDrop(const std::string& box) const;
  DiaryValueState StateOf(const std::string& box) const;
  bool IsDiaryDropActive(const std::string& box) const { return StateOf(box) == DiaryValueState::Active; }

  void UseDiaryRecord();
  /// The first one that waits, wherever that is.
  void ActivateAndUseDiaryRecord();
  /// This one, whatever it waits for, unless it was taken.
  void ActivateAndUseDiaryRecord(const std::string& record);

 private:
  void OnStatistics(const std::string& key, int);
  bool IsHere(const DiaryValue& record) const;
  void TakeFromSelected();
  void Show(const DiaryValue& record);
  void OpenDiaryWindow(const DiaryValue& record);
  /// Texts that were found, and not yet closed by their reader.
  std::vector<std::string> Open() const;
  void SetOpen(const std::vector<std::string>& texts);
  void ShowOpen();
  void OnClosed(const std::string& text);

  const DiaryData& _diary = engine::Bound();
  DiarySaver& _saver = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::StatisticsHappened& _happened = engine::Bound();
  const core::StatisticsManager& _statistics = engine::Bound();
  map::PlayerPositionManager* _position = engine::Bound();
  items::SelectionManager* _selection = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  std::string _activeDiaryRecord;
};

}  // namespace game::story
