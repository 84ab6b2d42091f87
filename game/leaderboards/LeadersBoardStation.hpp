// The board for the leaderboards, which stands on the dove from the start, but not in the sandbox. It is
// broken, and shows the leaderboards only after the player has repaired it.
#pragma once

#include "game/construction/ConstructionParts.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Statistics.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::leaderboards {

class LeadersBoardStationChangeView : public engine::Component,
                                      public construction::IConstructionChangerAfterBuild {
 public:
  void SetView(bool isOrdinary);
  void Change() override { Apply(); }
  void Apply() override;

 private:
  engine::Ref<engine::Object> _destroyed, _ordinary;
  FIELDS(LeadersBoardStationChangeView, _destroyed, _ordinary)
};

/// Knows whether the board has been repaired.
class LeadersBoardStationDefineViewManager {
 public:
  static constexpr const char* SAVE_KEY = "is.ordinary.view.leaders";
  static inline engine::Lasting<bool> IsOrdinaryView{false};  // for `LeadersBoardStationChangeView`

  LeadersBoardStationDefineViewManager();

  bool IsOrdinaryViewNow() const { return _dataService.GetBool(SAVE_KEY); }
  void SetOrdinaryView();

 private:
  void OnBuildNow(engine::Object& building, const construction::NewBuildValue& value);

  core::IDataService& _dataService = engine::Bound();
};

/// Shows the board whole once the player has repaired it.
class LeadersBoardDestroyedWindowManager {
 public:
  LeadersBoardDestroyedWindowManager();

 private:
  void OnStatistics(const std::string& key, int value);

  LeadersBoardStationDefineViewManager& _defineView = engine::Bound();
};

class LeadersBoardWindowStarter {
 public:
  /// Opens the leaderboards, or shows what the player needs to repair the board.
  void OpenWindow();

 private:
  const LeadersBoardStationDefineViewManager& _defineView = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::leaderboards
