#include "game/leaderboards/GeneralSender.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"

namespace game::leaderboards {
namespace {

int NumberOf(const std::string& package) { return engine::ToNumber<int>(package).value_or(0); }

}  // namespace

GeneralSender::GeneralSender() : _list(_dataService.GetObject(SAVE_KEY, PlannedSendList())) {
  engine::Bound<SendSignal>().Listen(this, &GeneralSender::Send);
  engine::Bound<core::EndGameTimer>().Listen(this, &GeneralSender::OnEndGameTimer);
  std::erase_if(_list.List, [](const PlannedSend& planned) { return planned.Type == TypeSenders::Erased; });
  for (PlannedSend& planned : _list.List) planned.TimerId = StartTimer(PLANNED_REQUEST_TIME);
}

void GeneralSender::Send(TypeSenders type, std::string package) {
  std::erase_if(_list.List, [&](const PlannedSend& planned) {
    return planned.Type == type && planned.Package == package;
  });
  _list.List.push_back({StartTimer(PLANNED_REQUEST_TIME), type, std::move(package)});
  Save();
}

void GeneralSender::OnEndGameTimer(int id) {
  for (PlannedSend& planned : _list.List)
    if (planned.TimerId == id) {
      planned.TimerId = 0;
      return Deliver(PlannedSend(planned));
    }
}

void GeneralSender::Deliver(const PlannedSend& planned) {
  const auto tell = [=, this](TopTableIOResult result) { OnAnswer(planned, result); };
  if (planned.Type == TypeSenders::Name)
    _leadersBoardManager.SendName(planned.Package, tell);
  else
    _leadersBoardManager.SendStartTournament(NumberOf(planned.Package), tell);
}

void GeneralSender::OnAnswer(const PlannedSend& sent, TopTableIOResult result) {
  // A request that was made again meanwhile has a new timer. It stays on the list, and is sent once more.
  const auto planned = std::ranges::find_if(_list.List, [&](const PlannedSend& each) {
    return each.TimerId == 0 && each.Type == sent.Type && each.Package == sent.Package;
  });
  if (planned == _list.List.end()) return;
  const bool isOver = sent.Type == TypeSenders::StartTournament &&
                      NumberOf(sent.Package) != _tournamentsManager.CurrentTournament();
  if (result != TopTableIOResult::Ok && !isOver) {
    planned->TimerId = StartTimer(UNSUCCESSFUL_REQUEST_TIME);
    return;
  }
  // Earlier requests of this type are dropped, too: an old name must not replace this one later on.
  const auto end = std::remove_if(_list.List.begin(), planned,
                                  [&](const PlannedSend& each) { return each.Type == sent.Type; });
  _list.List.erase(end, planned + 1);
  Save();
}

void GeneralSender::Save() {
  _dataService.SetObject(SAVE_KEY, _list);
  _dataService.Save(false);
}

}  // namespace game::leaderboards
