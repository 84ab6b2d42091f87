// Gives the player letters in bottles and pages of a diary, each from a certain moment on. The journal keeps
// those that were found.
#pragma once

#include "engine/container/LifeCycle.hpp"
#include "game/core/AlertSignals.hpp"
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

  void Initialize() override;

  /// Whether this box holds a page now. If so, `UseDiaryRecord` takes that page.
  bool IsNeedAddDiaryRecord(const std::string& box);
  std::string GetItemForDrop(const std::string& box) const;
  DiaryValueState StateOf(const std::string& box) const;
  bool IsDiaryDropActive(const std::string& box) const { return StateOf(box) == DiaryValueState::Active; }

  void UseDiaryRecord();
  /// Takes the first page that waits in things of this kind, such as bottles.
  void UseRecordOf(const std::string& thing);
  /// Takes this page, whatever it waits for, unless it was taken before.
  void ActivateAndUseDiaryRecord(const std::string& record);
  /// Opens the journal if the page that was taken last opens by itself. Returns whether it does.
  bool OpenDiaryWindowIfNeed();
  /// Opens the journal at this page, once nothing else is open.
  void OpenDiaryWindow(const std::string& record);
  void ShowNewRecord() { _alertsShow.Fire("NewDiaryRecord"); }

 private:
  void OnStatistics(const std::string& key, int);
  bool IsHere(const DiaryValue& record) const;
  void TakeFromSelected();
  void OnNoteRead(const std::string& text);

  const DiaryData& _diary = engine::Bound();
  DiarySaver& _saver = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::StatisticsHappened& _happened = engine::Bound();
  const core::StatisticsManager& _statistics = engine::Bound();
  map::PlayerPositionManager* _position = engine::Bound();
  items::SelectionManager* _selection = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  std::string _activeDiaryRecord;
};

}  // namespace game::story
