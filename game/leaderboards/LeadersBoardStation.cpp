#include "game/leaderboards/LeadersBoardStation.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/leaderboards/LeadersBoardWindow.hpp"
#include "game/ui/Panels.hpp"
#include "game/world/LongUnlockManager.hpp"

namespace game::leaderboards {
namespace {

constexpr const char* kBoard = "LeadersBoard";

}  // namespace

COMPONENT(LeadersBoardStationChangeView)

void LeadersBoardStationChangeView::SetView(bool isOrdinary) {
  _ordinary->SetActive(isOrdinary);
  _destroyed->SetActive(!isOrdinary);
}

void LeadersBoardStationChangeView::Apply() {
  SetView(*LeadersBoardStationDefineViewManager::IsOrdinaryView);
}

LeadersBoardStationDefineViewManager::LeadersBoardStationDefineViewManager() {
  engine::Bound<construction::BuildNow>().Listen(this, &LeadersBoardStationDefineViewManager::OnBuildNow);
}

void LeadersBoardStationDefineViewManager::SetOrdinaryView() {
  _dataService.SetBool(SAVE_KEY, true);
  IsOrdinaryView = true;
}

void LeadersBoardStationDefineViewManager::OnBuildNow(engine::Object& building,
                                                      const construction::NewBuildValue& value) {
  if (value.Uid != kBoard) return;
  IsOrdinaryView = IsOrdinaryViewNow();
  if (auto* const view = building.Find<LeadersBoardStationChangeView>()) view->Apply();
}

LeadersBoardDestroyedWindowManager::LeadersBoardDestroyedWindowManager() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &LeadersBoardDestroyedWindowManager::OnStatistics);
}

void LeadersBoardDestroyedWindowManager::OnStatistics(const std::string& key, int) {
  if (key != std::string("repair.") + kBoard) return;
  _defineView.SetOrdinaryView();
  if (auto* const view = engine::World::Find<LeadersBoardStationChangeView>()) view->Apply();
}

void LeadersBoardWindowStarter::OpenWindow() {
  if (_defineView.IsOrdinaryViewNow()) return _windows.Window<LeadersBoardOrdinaryWindowManager>().Fire();
  world::LongUnlockManager::LockUid = kBoard;
  _windows.Window<windows::BackpackManager, std::string>().Fire("LongUnlock");
}

}  // namespace game::leaderboards
