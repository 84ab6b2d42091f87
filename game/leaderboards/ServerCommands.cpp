#include "game/leaderboards/ServerCommands.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "game/leaderboards/BoardName.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::leaderboards {
namespace {

constexpr size_t kMostRows = 1000, kLongestName = 200, kLongestAnswer = 1 << 20;  // rows, bytes, bytes

struct NewPlayer {
  int id = 0;
  std::string password, name;
  FIELDS(NewPlayer, id, password, name)
};
struct OwnPlace {
  int position = 0, score = 0;
  FIELDS(OwnPlace, position, score)
};
struct Row {
  std::int64_t id = 0;
  std::string name;
  int score = 0;
  FIELDS(Row, id, name, score)
};

bool IsRight(const NewPlayer& player) {
  return player.id > 0 && !player.password.empty() && player.name.size() <= kLongestName;
}
bool IsRight(const OwnPlace& place) { return place.position >= 0; }
bool IsRight(const std::vector<Row>& rows) {
  return rows.size() <= kMostRows &&
         std::ranges::all_of(rows, [](const Row& row) { return row.name.size() <= kLongestName; });
}

bool HasShape(const engine::JsonReader& reader, const std::vector<Row>&) { return reader.IsList(); }
template <class Record>
bool HasShape(const engine::JsonReader& reader, const Record&) {
  return reader.IsRecord();
}

/// Returns false unless the text is a whole answer of the right kind.
template <class Answer>
bool Read(const std::string& text, Answer& answer) {
  if (text.size() > kLongestAnswer) return false;
  engine::JsonReader reader(text);
  if (!reader.IsValid() || !HasShape(reader, answer)) return false;
  reader.Value(answer);
  return reader.Mistakes() == 0 && IsRight(answer);
}

void TellBadAnswer(const std::string& text) {
  constexpr size_t kShown = 200;
  engine::LogError("[Poldra] Ошибка! Неправильный json " + text.substr(0, kShown));
}

ServerCommandPath Signed(const char* path, const char* idKey, const UserData& user) {
  return ServerCommandPath(path).AddCommand(idKey, user.Id).AddCommand("password", user.Password);
}

}  // namespace

void ServerCreateId::Run(const std::string& name, const OnUser& onCreate) {
  const bool isNameless = name == save::PlayerJson::kNameless;
  Get(isNameless ? URL : ServerCommandPath(URL).AddCommand("name", name).ToString(),
      [onCreate](const std::string& text, TopTableIOResult) {
        NewPlayer player;
        const bool isWhole = Read(text, player);
        if (!isWhole) TellBadAnswer("");  // the text may hold a password
        if (!onCreate) return;
        if (isWhole)
          onCreate({player.id, player.password}, player.name, TopTableIOResult::Ok);
        else
          onCreate({}, "", TopTableIOResult::Error);
      });
}

void ServerSendName::Run(const UserData& user, const std::string& name, const OnResult& result) {
  Post(URL, Signed(URL, "id", user).AddCommand("name", name).Form(), result);
}

void ServerSendScore::Run(const UserData& user, int score, const OnResult& result) {
  Post(URL, Signed(URL, "id", user).AddCommand("score", score).Form(), result);
}

void ServerStartTournament::Run(int tournament, int hours, const UserData& user, const OnResult& result) {
  Post(URL,
       Signed(URL, "player", user).AddCommand("tournament", tournament).AddCommand("hours", hours).Form(),
       result);
}

void ServerGetTop::RunGlobal(const OnTable& result) { Run(URL_GLOBAL, result); }
void ServerGetTop::RunTournament(int tournament, const OnTable& result) {
  Run(ServerCommandPath(URL_TOURNAMENT).AddCommand("tournament", tournament).ToString(), result);
}

void ServerGetTop::Run(const std::string& path, const OnTable& result) {
  Get(path, [result](const std::string& text, TopTableIOResult outcome) {
    std::vector<Row> answer;
    TopTableRows rows;
    if (outcome == TopTableIOResult::Ok && !Read(text, answer)) {
      TellBadAnswer(text);
      outcome = TopTableIOResult::Error;
    } else {
      for (const Row& row : answer)
        rows.push_back({row.id, static_cast<int>(rows.size()) + 1, CutName(row.name), row.score});
    }
    if (result) result(rows, outcome);
  });
}

void ServerGetMyPlace::RunGlobal(const UserData& user, const OnPlace& result) {
  Run(ServerCommandPath(URL_GLOBAL).AddCommand("id", user.Id).ToString(), user, result);
}
void ServerGetMyPlace::RunTournament(int tournament, const UserData& user, const OnPlace& result) {
  Run(ServerCommandPath(URL_TOURNAMENT)
          .AddCommand("player", user.Id)
          .AddCommand("tournament", tournament)
          .ToString(),
      user, result);
}

void ServerGetMyPlace::Run(const std::string& path, const UserData& user, const OnPlace& result) {
  Get(path, [result, id = user.Id](const std::string& text, TopTableIOResult outcome) {
    OwnPlace answer;
    if (outcome == TopTableIOResult::Ok && !Read(text, answer)) {
      TellBadAnswer(text);
      outcome = TopTableIOResult::Error;
    }
    if (!result) return;
    if (outcome == TopTableIOResult::Ok)
      result({id, answer.position, "", answer.score}, outcome);
    else
      result({}, outcome);
  });
}

}  // namespace game::leaderboards
