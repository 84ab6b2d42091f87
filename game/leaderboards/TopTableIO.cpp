#include "game/leaderboards/TopTableIO.hpp"

#include "engine/base/Clock.hpp"

namespace game::leaderboards {

using enum TopTableIOResult;

void TopTableIOServer::StartTournament(int tournament, int hours, const UserData& user,
                                       const OnResult& result) {
  AwaitStart();
  _startTournament.Run(tournament, hours, user, [this, result](TopTableIOResult outcome) {
    if (outcome == Ok) DropStart();
    if (result) result(outcome);
  });
}

void TopTableIOServer::GetTournamentTable(int tournament, const OnTable& result) {
  if (!_isWaitingStartTournament) return _getTop.RunTournament(tournament, result);
  if (_waitingResult && tournament != _waitingTournament) AnswerWaiting({}, Error);
  if (!_waitingResult) _waitingTime = engine::clock::Real();
  _waitingTournament = tournament;
  // One request will do for all who wait for this table.
  _waitingResult = [result, earlier = std::move(_waitingResult)](const TopTableRows& rows,
                                                                 TopTableIOResult outcome) {
    if (earlier) earlier(rows, outcome);
    if (result) result(rows, outcome);
  };
}

void TopTableIOServer::DropStart() {
  _isWaitingStartTournament = false;
  if (const OnTable result = std::exchange(_waitingResult, nullptr))
    _getTop.RunTournament(_waitingTournament, result);
}

void TopTableIOServer::Tick() {
  constexpr double kLongest = 30;  // seconds
  if (_waitingResult && engine::clock::Real() - _waitingTime >= kLongest) AnswerWaiting({}, Error);
}

void TopTableIOServer::AnswerWaiting(const TopTableRows& rows, TopTableIOResult result) {
  std::exchange(_waitingResult, nullptr)(rows, result);
}

namespace {

const TopTableValue kOwnPlace{1, 1555, "Castaway", 1};

TopTableRows TestRows() {
  TopTableRows rows;
  for (const int score : {10000, 5400, 4800, 4000, 3800, 2500, 1400, 800, 500, 400}) {
    const int place = static_cast<int>(rows.size()) + 1;
    rows.push_back({place + 1, place, "Sailor " + std::to_string(place), score});
  }
  return rows;
}

}  // namespace

void TopTableIOTest::CreateId(const std::string&, const OnUser& onCreate) {
  onCreate({kOwnPlace.Id, "test"}, kOwnPlace.Name, Ok);
}
void TopTableIOTest::SendScore(const UserData&, int, const OnResult& result) { result(Ok); }
void TopTableIOTest::SendName(const UserData&, const std::string&, const OnResult& result) { result(Ok); }
void TopTableIOTest::GetGlobalTable(const OnTable& result) { result(TestRows(), Ok); }
void TopTableIOTest::GetMyGlobalPlace(const UserData&, const OnPlace& result) { result(kOwnPlace, Ok); }
void TopTableIOTest::StartTournament(int, int, const UserData&, const OnResult& result) { result(Ok); }
void TopTableIOTest::GetTournamentTable(int, const OnTable& result) { result(TestRows(), Ok); }
void TopTableIOTest::GetMyTournamentPlace(int, const UserData&, const OnPlace& result) {
  result(kOwnPlace, Ok);
}

}  // namespace game::leaderboards
