// Decides what each control of the play screen may do now.
#pragma once

#include "game/bundles/OpenMap.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/hud/HudControls.hpp"
#include "game/hud/QuestFlashing.hpp"
#include "game/map/MapWindows.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/MovementController.hpp"
#include "game/quests/EnabledButtonsInTutorialManager.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/story/StorySignals.hpp"
#include "game/ui/BackKey.hpp"

namespace game::hud {

class HudControlsManager : public IHud, public core::IStepable {
 public:
  /// Where the player is; the sandbox is always at anchor.
  static inline engine::Lasting<core::PositionType> PlayerPosition{core::PositionType::Anchor};

  /// What the controls hear.
  struct Signals {
    core::ScreenMessage& Message = engine::Bound();
    core::Pause& Pause = engine::Bound();
    core::PlayerOnIsland& OnIsland = engine::Bound();
    map::RemoteDoveFree& DoveFree = engine::Bound();
    core::LockInput& LockInput = engine::Bound();
    core::Swimming& Swimming = engine::Bound();
    core::OpenStation& OpenStation = engine::Bound();
    core::StatisticsAdd& Statistics = engine::Bound();
    core::SharkAttacked& Shark = engine::Bound();
    core::PressButton& Press = engine::Bound();
    core::SwitchToSlot& Slot = engine::Bound();
    story::BunkerStart& Bunker = engine::Bound();
  };

  /// What they tell others.
  struct Tells {
    core::ScreenStateChange& Screen = engine::Bound();
    core::OpenWindow& OpenWindow = engine::Bound();
    core::DisableFishing& DisableFishing = engine::Bound();
    core::AlertsShow& AlertsShow = engine::Bound();
    core::AlertsHide& AlertsHide = engine::Bound();
    bundles::OpenMap& OpenMap = engine::Bound();
    story::GoHomeDove& GoHome = engine::Bound();
    construction::ReplaceSignals& Replace = engine::Bound();
  };

  HudControlsManager();

  std::string Uid() const override { return "Controls"; }
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override;

  bool IsPaused() const override { return _isPauseInGame; }
  void Step() override;

  /// The map, or the way home from an island or from strangers.
  void OnMap();
  /// Crafting, at this recipe if there is one.
  void OnCrafting(const std::string& item);
  void CraftOpen(const std::string& item);  // whatever happens
  void ShowWaitMapButton(bool show, const ui::Action& onClick);
  void StartFlashing(bool all) { _flashing.Start(all); }
  void StartStopTraining() { _flashing.StartStopTraining(); }
  void SetInteractable(const std::string& uid) { _view->SetInteractable(uid); }

 private:
  void BindView();

  void OnPause();
  void OnBackpack();
  void OnCraftingButton();
  void OnPhoto();
  void OnReplace();
  void OnChangeMode();
  void OnBlocked();
  void OnExit();
  void OnJump();
  void OnPress(int index, bool pressed, engine::PointerEvent* finger);

  void OnPauseInGame(bool paused) { _isPauseInGame = paused; }
  void OnInitReplace() { SetReplace(true); }
  void OnResetReplace() { SetReplace(false); }
  void SetReplace(bool on);
  void OnPlayerOnIsland(bool onIsland, core::Index index);
  void OnPlayerPosition(core::PositionType position);
  void SetPlayerOnIsland(bool onIsland);
  void OnRemoteDoveFree(bool free);
  void OnLockInput(float seconds);
  void OnSwimming(bool swim);
  void OnOpenStation(stations::UIStationComponent& station);
  void OnStatistics(const std::string& key, double amount);
  void OnSharkAttacked(bool attack);
  void OnPressButton(core::TypeButtons button);
  void OnSwitchToSlot(int index);
  void OnBunker(bool start, const std::string& bunker);
  void OnReload(float seconds) { _view->StartReload(seconds); }

  void Show(core::ScreenState state);
  void BlockButtons();
  bool IsUseActivity() const { return _useActivity->Value(); }
  bool IsTutorialAndNoQuestToSwim() const;
  bool IsNeedLevelForHome() const;  // the map button is the way home
  bool IsNeedLevelForMap() const;   // the map may be opened

  engine::Ref<UIHudControlsPanel> _view = engine::Bound();
  ui::JoysPlayerSettings& _joys = engine::Bound();
  Signals _signals;
  Tells _tells;
  quests::QuestManager& _quests = engine::Bound();
  quests::EnabledButtonsInTutorialManager& _gate = engine::Bound();
  QuestFlashing& _flashing = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::BackKey& _backKey = engine::Bound();
  items::IStorage& _belt = engine::Bound("belt");
  player::ActivityController& _activities = engine::Bound();
  player::MovementController& _movement = engine::Bound();
  construction::NewBuildProxyHelper& _dove = engine::Bound();
  construction::ChangeModeBuilder& _changeMode = engine::Bound();
  map::PlayerPositionManager& _position = engine::Bound();
  map::ExitFromRemoteDoveManager& _remoteDove = engine::Bound();
  startup::MusicPlayer* _music = engine::Bound();

  core::ObservableRef<core::ScreenState> _screenState =
      std::make_shared<core::Observable<core::ScreenState>>("ScreenState", true);
  core::ObservableRef<bool> _useActivity = std::make_shared<core::Observable<bool>>("UseActivity", true);
  std::shared_ptr<core::IObserverLite<construction::ReplaceCondition>> _replaceCondition;
  std::shared_ptr<core::IObserverLite<core::PositionType>> _playerPosition;

  bool _listen = false, _isSwim = false, _isPauseInGame = false, _isSharkAttacked = false, _isReplace = false;
  bool _isPlayerOnIsland = false, _isRemoteDoveFree = false, _inBunker = false;
  bool _hasWay = false;  // to the map or home
  core::PositionType _positionPlayerInWorld = core::PositionType::Anchor;
  int _currentActiveButton = 0;
};

}  // namespace game::hud
