#include "game/story/CheckerForExitIsland.hpp"

#include "engine/scene/World.hpp"
#include "game/core/StorySignals.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/items/HintStatus.hpp"
#include "game/map/BackToMapPopup.hpp"

namespace game::story {

CheckerForExitIsland::CheckerForExitIsland() {
  engine::Bound<core::GoHomeDove>().Listen(this, &CheckerForExitIsland::GoHome);
  engine::Bound<map::RemoteDoveFree>().Listen(this, &CheckerForExitIsland::OnRemoteDoveFree);
}

/// Asks whether to leave. A player who had no room for some things may first see an offer of more room.
void CheckerForExitIsland::GoHome() {
  if (_map.IsOpen() || RefuseExit()) return;
  if (_playerPositionManager.GetState() == core::PositionType::EnemyAnchor) return _remoteDove.AskToLeave();
  _escapes = 0;
  const int windows = _windows.OpenWindows();
  const bool hasLeftThings = items::DropContainerManagerOpened::NoSpaceWasInDrop;
  if (hasLeftThings && _addInventoryOffer.CheckShowOffer("ExitIsland", nullptr) &&
      _windows.OpenWindows() > windows)
    _windows.OpenNext<map::BackToMapPopupManager>();
  else
    _windows.Window<map::BackToMapPopupManager, ui::Action>().Fire(nullptr);
}

bool CheckerForExitIsland::RefuseExit() {
  using Kind = TypeDiaryExecutors;
  constexpr int kMostEscapes = 3;
  if (_playerPositionManager.InBunker)
    _alertsShow.Fire("NotInBunker");
  else if (_playerPositionManager.GetState() == core::PositionType::EnemyAnchor && !_isRemoteDoveFree)
    _alertsShow.Fire("NotAsGuest");
  else if (IsExpected(13, Kind::BotGenerator))
    _dialogSignals.StartInstantly.Fire("Interaction.noExitIsland");
  else if (IsExpected(11, Kind::HangarNote))
    _dialogSignals.StartInstantly.Fire("Interaction.HangarDisableExit");
  else if (IsExpected(9, Kind::FarExplosion))
    _statisticsAdd.Fire("EnterArea.FarExplosion", 1);
  else if (IsExpected(8, Kind::CreateBotsForPlane) && _escapes++ < kMostEscapes)
    ShowHint();
  else if (IsExpected(8, Kind::PlaneIslandNewspaper))
    _statisticsAdd.Fire("PlaneNewspaper.take", 1);
  else
    return false;
  return true;
}

bool CheckerForExitIsland::IsExpected(int island, TypeDiaryExecutors by) {
  const core::PlayerPosition& here = _playerPositionManager.PlayerPosition();
  if (here.State() != core::PositionType::Island || here.Kelvar.Point.Id != island) return false;
  const auto executor = std::ranges::find(_executors, by, &IDiaryExecutor::Type);
  const auto* const who =
      executor == _executors.end() ? nullptr : dynamic_cast<const IDiaryExecutorWithCheckEnable*>(*executor);
  return who && who->IsEnable();
}

void CheckerForExitIsland::ShowHint() {
  const auto hints = engine::World::FindAll<items::HintStatusComponent>();
  const auto hint = std::ranges::find(hints, "NoMap", &items::HintStatusComponent::Uid);
  if (hint != hints.end()) (*hint)->Click();
}

}  // namespace game::story
