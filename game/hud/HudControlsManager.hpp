// Decides what each control of the play screen may do now.
#pragma once

#include "game/bundles/OpenMap.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/hud/AlertSignals.hpp"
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
  static inline engine::Lasting<map::PositionType> PlayerPosition{map::PositionType::Anchor};

  /// What the controls hear.
  struct Signals {
    Signals(core::ScreenMessage& message, ui::Pause& pause, core::PlayerOnIsland& onIsland,
            map::RemoteDoveFree& doveFree, core::LockInput& lockInput, core::Swimming& swimming,
            core::OpenStation& openStation, core::StatisticsAdd& statistics, ui::SharkAttacked& shark,
            core::PressButton& press, core::SwitchToSlot& slot, story::BunkerStart& bunker)
        : Message(message),
          Pause(pause),
          OnIsland(onIsland),
          DoveFree(doveFree),
          LockInput(lockInput),
          Swimming(swimming),
          OpenStation(openStation),
          Statistics(statistics),
          Shark(shark),
          Press(press),
          Slot(slot),
          Bunker(bunker) {}

    core::ScreenMessage& Message;
    ui::Pause& Pause;
    core::PlayerOnIsland& OnIsland;
    map::RemoteDoveFree& DoveFree;
    core::LockInput& LockInput;
    core::Swimming& Swimming;
    core::OpenStation& OpenStation;
    core::StatisticsAdd& Statistics;
    ui::SharkAttacked& Shark;
    core::PressButton& Press;
    core::SwitchToSlot& Slot;
    story::BunkerStart& Bunker;
  };

  /// What they tell others.
  struct Tells {
    Tells(core::ScreenStateChange& screen, core::OpenWindow& openWindow, core::DisableFishing& fishing,
          AlertsShow& alertsShow, AlertsHide& alertsHide, bundles::OpenMap& openMap,
          story::GoHomeDove& goHome, construction::ReplaceSignals& replace)
        : Screen(screen),
          OpenWindow(openWindow),
          DisableFishing(fishing),
          AlertsShow(alertsShow),
          AlertsHide(alertsHide),
          OpenMap(openMap),
          GoHome(goHome),
          Replace(replace) {}

    core::ScreenStateChange& Screen;
    core::OpenWindow& OpenWindow;
    core::DisableFishing& DisableFishing;
    hud::AlertsShow& AlertsShow;
    hud::AlertsHide& AlertsHide;
    bundles::OpenMap& OpenMap;
    story::GoHomeDove& GoHome;
    construction::ReplaceSignals& Replace;
  };

  HudControlsManager(UIHudControlsPanel& view, ui::JoysPlayerSettings& joys, Signals& signals, Tells& tells,
                     quests::QuestManager& quests, quests::EnabledButtonsInTutorialManager& gate,
                     QuestFlashing& flashing, ui::WindowsController& windows, ui::BackKey& backKey,
                     core::ObserverManager& observers, engine::Named<items::IStorage, "belt"> belt,
                     player::ActivityController& activities, player::MovementController& movement,
                     construction::NewBuildProxyHelper& dove, construction::ChangeModeBuilder& changeMode,
                     map::PlayerPositionManager& position, map::ExitFromRemoteDoveManager& remoteDove,
                     startup::MusicPlayer* music);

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
  void OnExit();
  void OnJump();
  void OnPress(int index, bool pressed, engine::PointerEvent* finger);

  void OnPauseInGame(bool paused) { _isPauseInGame = paused; }
  void OnInitReplace() { SetReplace(true); }
  void OnResetReplace() { SetReplace(false); }
  void SetReplace(bool on);
  void OnPlayerOnIsland(bool onIsland, world::Index index);
  void OnPlayerPosition(map::PositionType position);
  void SetPlayerOnIsland(bool onIsland);
  void OnRemoteDoveFree(bool free);
  void OnLockInput(float seconds);
  void OnSwimming(bool swim);
  void OnOpenStation(stations::UIStationComponent& station);
  void OnStatistics(const std::string& key, double amount);
  void OnSharkAttacked(bool attack);
  void OnPressButton(TypeButtons button);
  void OnSwitchToSlot(int index);
  void OnBunker(bool start, const std::string& bunker);
  void OnReload(float seconds) { _view->StartReload(seconds); }

  void Show(ScreenState state);
  void BlockButtons();
  bool IsUseActivity() const { return _useActivity->Value(); }
  bool IsTutorialAndNoQuestToSwim() const;
  bool IsNeedLevelForHome() const;  // the map button is the way home
  bool IsNeedLevelForMap() const;   // the map may be opened

  engine::Ref<UIHudControlsPanel> _view;
  ui::JoysPlayerSettings& _joys;
  Signals& _signals;
  Tells& _tells;
  quests::QuestManager& _quests;
  quests::EnabledButtonsInTutorialManager& _gate;
  QuestFlashing& _flashing;
  ui::WindowsController& _windows;
  ui::BackKey& _backKey;
  items::IStorage& _belt;
  player::ActivityController& _activities;
  player::MovementController& _movement;
  construction::NewBuildProxyHelper& _dove;
  construction::ChangeModeBuilder& _changeMode;
  map::PlayerPositionManager& _position;
  map::ExitFromRemoteDoveManager& _remoteDove;
  engine::Ref<startup::MusicPlayer> _music;

  core::ObservableRef<ScreenState> _screenState =
      std::make_shared<core::Observable<ScreenState>>("ScreenState", true);
  core::ObservableRef<bool> _useActivity = std::make_shared<core::Observable<bool>>("UseActivity", true);
  std::shared_ptr<core::IObserverLite<construction::ReplaceCondition>> _replaceCondition;
  std::shared_ptr<core::IObserverLite<map::PositionType>> _playerPosition;

  bool _listen = false, _isSwim = false, _isPauseInGame = false, _isSharkAttacked = false, _isReplace = false;
  bool _isPlayerOnIsland = false, _isRemoteDoveFree = false, _inBunker = false;
  map::PositionType _positionPlayerInWorld = map::PositionType::Anchor;
  int _currentActiveButton = 0;
};

}  // namespace game::hud
