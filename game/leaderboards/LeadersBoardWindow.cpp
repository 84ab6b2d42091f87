#include "game/leaderboards/LeadersBoardWindow.hpp"

#include "engine/scene/Describe.hpp"
#include "game/windows/PurchasePopup.hpp"

namespace game::leaderboards {
namespace {

constexpr core::Ticks kSecond = engine::clock::kTicksPerSecond, kRequestTime = 30 * kSecond;

}  // namespace

COMPONENT(ErrorWindowForTopTable)
COMPONENT(LeadersBoardOrdinaryView)

void LeadersBoardOrdinaryView::Listen(const ui::Action& onClose, const std::function<void(int)>& onTab,
                                      const ui::Action& onRetry, const ui::Action& onTakePrize) {
  ListenToClose(onClose);
  _switcher->Listen(onTab);
  for (const auto& error : _errorWindows) error->Listen(onRetry);
  _prizeView->Listen(onTakePrize);
}

void LeadersBoardOrdinaryView::Unlisten() {
  AbstractWindowPrefab::Unlisten();
  _switcher->Unlisten();
  for (const auto& error : _errorWindows) error->Unlisten();
  _prizeView->Unlisten();
}

void LeadersBoardOrdinaryView::SwitchTab(BoardTab tab) {
  for (const BoardTab each : {BoardTab::Tournament, BoardTab::Global}) {
    ShowErrorWindow(each, false);
    ShowLoadingWindow(each, false);
  }
  _switcher->Select(static_cast<int>(tab));
}

void LeadersBoardOrdinaryView::SwitchContainer(BoardTab tab) {
  _containerTournament->SetActive(tab == BoardTab::Tournament);
  _containerGlobal->SetActive(tab == BoardTab::Global);
}

void LeadersBoardOrdinaryView::ShowErrorWindow(BoardTab tab, bool isShow) {
  _errorWindows.at(static_cast<int>(tab))->Owner().SetActive(isShow);
}

void LeadersBoardOrdinaryView::ShowLoadingWindow(BoardTab tab, bool isShow) {
  _loadingWindows.at(static_cast<int>(tab))->SetActive(isShow);
}

void LeadersBoardOrdinaryView::SetTable(BoardTab tab, const TopTableRows& list, const TopTableValue& my) {
  (tab == BoardTab::Tournament ? _topTableTournament : _topTableGlobal)->Set(list, my);
}

void LeadersBoardOrdinaryView::SetTournamentName(const std::string& name) {
  _tournament->SetActive(!name.empty());
  _tournamentName->SetText(engine::Upper(name));
}

void LeadersBoardOrdinaryView::SetTime(bool isTournamentEnd, const std::string& text) {
  _tournamentLeft->SetActive(!text.empty() && !isTournamentEnd);
  _tournamentEnd->SetActive(!text.empty() && isTournamentEnd);
  (isTournamentEnd ? _tournamentNewStartTimeText : _tournamentTimeText)->SetText(text);
}

void LeadersBoardOrdinaryView::SetPrizes(const std::vector<TournamentPrize>& prizes,
                                         const std::vector<int>& takenPrizes, bool isButtonEnable) {
  _prizeView->SetPrizes(prizes);
  _prizeView->SetAvailable(takenPrizes);
  _prizeView->ActivateTakeButton(isButtonEnable);
}

LeadersBoardOrdinaryWindowManager::LeadersBoardOrdinaryWindowManager() {
  engine::Bound<SendSignal>().Listen(this, &LeadersBoardOrdinaryWindowManager::OnSendSignal);
}

void LeadersBoardOrdinaryWindowManager::Listen() {
  _view->Listen(
      OnBack(), [this](int tab) { OnTabSwitch(static_cast<BoardTab>(tab)); },
      [this] { OnTabSwitch(_currentTab); }, [this] { OnTakePrize(); });
  _view->SwitchTab(_currentTab);
}

void LeadersBoardOrdinaryWindowManager::Unlisten() {
  _hintStatusManager.Close();
  AbstractWindowManager::Unlisten();
}

/// Has the tables loaded anew, because they have the old name, or the score of an earlier tournament.
void LeadersBoardOrdinaryWindowManager::OnSendSignal(TypeSenders type, const std::string&) {
  KeptUntil(BoardTab::Tournament) = 0;
  if (type == TypeSenders::Name) KeptUntil(BoardTab::Global) = 0;
  if (type != TypeSenders::StartTournament) return;
  Of(BoardTab::Tournament) = {};
  _dataService.Delete(SAVE_KEY);
}

void LeadersBoardOrdinaryWindowManager::OnTabSwitch(BoardTab tab) {
  _currentTab = tab;
  _view->SwitchContainer(tab);
  Init(tab);
}

void LeadersBoardOrdinaryWindowManager::Init(BoardTab tab) {
  _view->ShowErrorWindow(tab, false);
  _view->ShowLoadingWindow(tab, true);
  ShowTournament();
  _lastLook = engine::clock::Steady();
  _leadersBoardManager.Init(
      [this, tab](TopTableIOResult result) {
        _view->ShowLoadingWindow(tab, false);
        if (result == TopTableIOResult::Ok) return ShowTab(tab);
        _view->SetTime(false, "");
        Fail(tab);
      },
      tab == BoardTab::Tournament);
}

void LeadersBoardOrdinaryWindowManager::ShowTab(BoardTab tab) {
  ShowTournament();
  if (!Of(tab).List.empty() && engine::clock::Steady() < KeptUntil(tab)) return Fill(tab);
  KeptUntil(tab) = engine::clock::Steady() + kRequestTime;
  Load(tab);
}

void LeadersBoardOrdinaryWindowManager::Load(BoardTab tab) {
  if (tab == BoardTab::Tournament && !_tournamentsManager.IsTournamentNow()) return LoadLastTournament();
  _view->ShowLoadingWindow(tab, true);
  if (tab == BoardTab::Global) return _leadersBoardManager.GetGlobal(Answer(tab));
  const int current = _tournamentsManager.CurrentTournament();
  _leadersBoardManager.GetTournament(current, Answer(tab, current));
}

/// Shows the tournament that has ended. The save keeps its table, and once the server has closed the
/// tournament, too, it is no longer asked for.
void LeadersBoardOrdinaryWindowManager::LoadLastTournament() {
  constexpr BoardTab kTab = BoardTab::Tournament;
  const int last = _tournamentsManager.LastEndedTournament();
  if (last == 0) return;
  auto kept = _dataService.GetObject<Cache>(SAVE_KEY);
  if (kept && kept->Tournament != last) kept.reset();
  if (kept && kept->IsFinal) {
    Of(kTab) = std::move(*kept);
    return Fill(kTab);
  }
  _view->ShowLoadingWindow(kTab, true);
  _leadersBoardManager.GetTournament(last, [this, last, kept, answer = Answer(kTab, last)](
                                               const auto& rows, const auto& my, TopTableIOResult result) {
    // Somebody who is no longer on the board has another identity by now, as on another device.
    const bool isHeard = result == TopTableIOResult::Ok && my && (my->Place > 0 || !kept);
    if (!isHeard && kept) return answer(kept->List, kept->MyPlace, TopTableIOResult::Ok);
    if (isHeard) {
      _dataService.SetObject(SAVE_KEY, Cache{rows, *my, last, _tournamentsManager.IsLastClosed()});
      _dataService.Save(false);
    }
    answer(rows, my, result);
  });
}

LeadersBoardManager::OnTables LeadersBoardOrdinaryWindowManager::Answer(BoardTab tab, int tournament) {
  return
      [=, this](const TopTableRows& rows, const std::optional<TopTableValue>& my, TopTableIOResult result) {
        _view->ShowLoadingWindow(tab, false);
        if (result != TopTableIOResult::Ok || !my) return Fail(tab);
        Of(tab) = {rows, *my, tournament};
        Fill(tab);
      };
}

void LeadersBoardOrdinaryWindowManager::Fail(BoardTab tab) {
  KeptUntil(tab) = 0;
  _view->ShowErrorWindow(tab, true);
}

void LeadersBoardOrdinaryWindowManager::Fill(BoardTab tab) {
  _view->SetTable(tab, Of(tab).List, Of(tab).MyPlace);
  ShowTournament();
}

void LeadersBoardOrdinaryWindowManager::ShowTournament() {
  const std::string name = _tournamentsManager.GetTournamentName();
  _view->SetTournamentName(name.empty() ? "" : _localization.Get(name));
  _view->SetPrizes(_tournamentsManager.GetPrizesForTournament(), _tournamentsManager.GetTakenPrizes(),
                   _tournamentsManager.IsPrizeReadyToTake(MyScore()));
}

int LeadersBoardOrdinaryWindowManager::MyScore() {
  const Cache& heard = Of(BoardTab::Tournament);
  return heard.Tournament == _tournamentsManager.ShownTournament() ? heard.MyPlace.Score : 0;
}

void LeadersBoardOrdinaryWindowManager::OnTakePrize() {
  std::vector<items::ItemForAdd> prizes;
  for (const TournamentPrize& prize : _tournamentsManager.GetPrizesForTake(MyScore()))
    prizes.push_back({.Uid = prize.PrizeUid, .Quantity = prize.Quantity});
  if (prizes.empty()) {
    _hintStatusManager.Show(
        _view->GetTakeButtonPosition(), _tournamentsManager.IsTournamentNow() ? "NoReward" : "TournamentOver",
        items::HintDirection::Above, items::HintType::Status, items::HintViewType::Base, nullptr, false);
    return;
  }
  _prizeGiver.GiveSilently(prizes);
  ShowTournament();
  _windows.Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(
      {.IsBigIcon = true, .Icon = "lootbox_02", .IsSuperBox = true, .Things = std::move(prizes)});
}

/// Shows the time until the tournament ends or the next one starts, and then asks the server again.
void LeadersBoardOrdinaryWindowManager::Step() {
  const bool isSeen = _view && _view->Owner().IsActive() && _currentTab == BoardTab::Tournament;
  if (!isSeen || !_leadersBoardManager.IsInitialize()) return;
  const bool isNow = _tournamentsManager.IsTournamentNow();
  const std::string text = isNow ? _tournamentsManager.GetEndTimeCurrentTournament()
                                 : _tournamentsManager.GetStartTimeNewTournament();
  _view->SetTime(!isNow, text);
  if (!text.empty() || engine::clock::Steady() < _lastLook + kSecond) return;
  KeptUntil(BoardTab::Tournament) = 0;
  Init(BoardTab::Tournament);
}

}  // namespace game::leaderboards
