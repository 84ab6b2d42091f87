// The window of the leaderboards: the present or last tournament with its prizes, and the best doves.
#pragma once

#include "game/core/Stepable.hpp"
#include "game/items/HintStatus.hpp"
#include "game/leaderboards/LeadersBoardManager.hpp"
#include "game/leaderboards/TopTableView.hpp"
#include "game/leaderboards/TournamentPrizeView.hpp"
#include "game/progression/PrizeGiver.hpp"
#include "game/ui/Tabs.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::leaderboards {

class ErrorWindowForTopTable : public ui::AbstractView {
 public:
  void Listen(const ui::Action& onRetry) { ListenTo(_retryButton, onRetry); }

 private:
  engine::Ref<ui::UISimpleButton> _retryButton;
  FIELDS(ErrorWindowForTopTable, _retryButton)
};

enum class BoardTab { Tournament, Global };

class LeadersBoardOrdinaryView : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const std::function<void(int)>& onTab, const ui::Action& onRetry,
              const ui::Action& onTakePrize);
  void Unlisten() override;

  /// Selects a tab, and hides the signs for loading and errors on all tabs.
  void SwitchTab(BoardTab tab);
  void SwitchContainer(BoardTab tab);
  void ShowErrorWindow(BoardTab tab, bool isShow);
  void ShowLoadingWindow(BoardTab tab, bool isShow);

  void SetTable(BoardTab tab, const TopTableRows& list, const TopTableValue& my);
  /// An empty name hides everything about the tournament, because no tournament is known yet.
  void SetTournamentName(const std::string& name);
  /// Shows how long the tournament still runs, or how long it is until the next one. `text` is empty while
  /// the time isn't known.
  void SetTime(bool isTournamentEnd, const std::string& text);
  void SetPrizes(const std::vector<TournamentPrize>& prizes, const std::vector<int>& takenPrizes,
                 bool isButtonEnable);
  glm::vec2 GetTakeButtonPosition() const { return _prizeView->GetTakeButtonPosition(); }

 private:
  engine::Ref<ui::UITabsSwitcher> _switcher;
  engine::Ref<engine::Object> _containerTournament, _containerGlobal;
  engine::Ref<engine::Object> _tournament;  // all about the tournament except its table
  engine::Ref<engine::Label> _tournamentName;
  engine::Ref<TopTableView> _topTableTournament, _topTableGlobal;
  engine::Ref<engine::Object> _tournamentLeft, _tournamentEnd;
  engine::Ref<engine::Label> _tournamentTimeText, _tournamentNewStartTimeText;
  engine::Ref<TournamentPrizeView> _prizeView;
  std::vector<engine::Ref<ErrorWindowForTopTable>> _errorWindows;  // by tab
  std::vector<engine::Ref<engine::Object>> _loadingWindows;
  FIELDS(LeadersBoardOrdinaryView, _switcher, _containerTournament, _containerGlobal, _tournament,
         _tournamentName, _topTableTournament, _topTableGlobal, _tournamentLeft, _tournamentEnd,
         _tournamentTimeText, _tournamentNewStartTimeText, _prizeView, _errorWindows, _loadingWindows)
};

class LeadersBoardOrdinaryWindowManager : public ui::AbstractWindowManager<LeadersBoardOrdinaryView>,
                                          public core::IStepable {
 public:
  static constexpr const char* SAVE_KEY = "cache.tournament.save";

  LeadersBoardOrdinaryWindowManager();

  void Listen() override;
  void Unlisten() override;
  bool IsPaused() const override { return false; }
  void Step() override;

 private:
  /// A table as the server last sent it.
  struct Cache {
    TopTableRows List;
    TopTableValue MyPlace;
    int Tournament = 0;  // 0 for the table of all doves
    bool IsFinal = false;
    FIELDS(Cache, List, MyPlace, Tournament, IsFinal)
  };

  void OnSendSignal(TypeSenders type, const std::string& package);
  void OnTabSwitch(BoardTab tab);
  void Init(BoardTab tab);
  void ShowTab(BoardTab tab);
  void Load(BoardTab tab);
  void LoadLastTournament();
  /// A callback that keeps and shows a table for this tab.
  LeadersBoardManager::OnTables Answer(BoardTab tab, int tournament = 0);
  void Fail(BoardTab tab);
  void Fill(BoardTab tab);
  void ShowTournament();
  /// The player's score in the tournament that is shown. 0 until its table has arrived.
  int MyScore();
  void OnTakePrize();
  Cache& Of(BoardTab tab) { return _caches[static_cast<int>(tab)]; }
  core::Ticks& KeptUntil(BoardTab tab) { return _keptUntil[static_cast<int>(tab)]; }

  LeadersBoardManager& _leadersBoardManager = engine::Bound();
  TournamentsManager& _tournamentsManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  progression::PrizeGiver& _prizeGiver = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  items::HintStatusManager& _hintStatusManager = engine::Bound();
  BoardTab _currentTab = BoardTab::Tournament;
  Cache _caches[2];
  core::Ticks _keptUntil[2]{};  // when each table has to be asked for again, by the steady clock
  core::Ticks _lastLook = 0;    // when the window last asked the server, by the steady clock
};

}  // namespace game::leaderboards
