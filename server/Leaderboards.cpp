// Ranks doves by their worth, and by what was built during a tournament: the player's own among those of
// invented strangers. Nobody else plays on this machine, so a new player takes the place of the one before.
#include <crypt.h>

#include <algorithm>

#include "engine/base/Fields.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "server/Clock.hpp"
#include "server/Routes.hpp"
#include "server/Tables.hpp"

namespace server {
namespace {

using engine::clock::Ticks;

constexpr Ticks kHour = 3600 * engine::clock::kTicksPerSecond;
constexpr size_t kLongestName = 21, kLongestPassword = 100;  // letters, and bytes
constexpr size_t kRows = 100;
constexpr std::int64_t kMostHours = 1000;
constexpr std::int64_t kMost = std::numeric_limits<std::int64_t>::max();

struct Stranger {
  std::string Name;
  std::string Dove;  // name of the layout that the stranger lives on
  int Worth = 0;     // of the dove
  int Share = 0;     // percent of `Worth` that he builds during a whole tournament
  FIELDS(Stranger, Name, Dove, Worth, Share)
};

struct NewPlayer {
  std::int64_t id = 0;
  std::string password, name;
  FIELDS(NewPlayer, id, password, name)
};
struct Row {
  std::int64_t id = 0;  // below 0 for strangers
  std::string name;
  int score = 0;
  FIELDS(Row, id, name, score)
};
struct Place {
  int position = 0, score = 0;  // both 0 for somebody who isn't on the board
  FIELDS(Place, position, score)
};

/// `like` is an earlier hash of the same password, or "" for a new one.
std::string Hash(const std::string& password, const std::string& like = "") {
  const char* const salt = like.empty() ? crypt_gensalt("$5$", 0, nullptr, 0) : like.c_str();
  const char* const hash = salt ? crypt(password.c_str(), salt) : nullptr;
  if (!hash || *hash == '*') throw std::runtime_error("no hash of a password can be made");
  return hash;
}

std::string ReadName(const Request& request) {
  const std::string& name = request.Text("name", 4 * kLongestName);
  const std::u32string letters = engine::CodePoints(name);
  const bool isName = !letters.empty() && letters.size() <= kLongestName &&
                      std::ranges::none_of(letters, [](char32_t letter) { return letter < ' '; });
  if (!isName) throw Refusal{400, "name: not one of 1 to " + std::to_string(kLongestName) + " letters"};
  return name;
}

class Boards {
 public:
  Boards(engine::Database& database, const Clock& clock) : _database(database), _clock(clock) {
    const auto strangers = engine::files::Read(engine::files::Authored("online/strangers.json"));
    _strangers = engine::FromText<std::vector<Stranger>>(strangers.value_or("")).value_or(_strangers);
  }

  Answer Generate(const Request& request) {
    NewPlayer player{.password = NewPassword(), .name = "Player"};
    if (request.Fields.contains("name")) player.name = ReadName(request);
    WriteRow(_database, "players", [&] {
      _database.Run("DELETE FROM players; DELETE FROM entries");
      _database.Prepare("INSERT INTO players(name, password) VALUES(?, ?)")
          .Run(player.name, Hash(player.password));
      engine::Query number = _database.Prepare("SELECT id FROM players");
      number.Next();
      return player.id = number.Number(0);
    });
    return {engine::ToText(player)};
  }

  Answer Save(const Request& request) {
    const bool hasName = request.Fields.contains("name"), hasScore = request.Fields.contains("score");
    const std::string name = hasName ? ReadName(request) : "";
    const std::int64_t score = hasScore ? request.Number("score") : 0;
    const std::int64_t player = Authenticate(request, "id");
    if (hasName) Change(player, "UPDATE players SET name = ? WHERE id = ?", name, player);
    if (hasScore) TakeScore(player, score);
    return {"", "text/plain"};
  }

  /// Enters the player in a tournament. A player who is in it already keeps his entry.
  Answer Start(const Request& request) {
    const std::int64_t tournament = request.Number("tournament", 1);
    const Ticks end = _clock.Utc() + request.Number("hours", 1, kMostHours) * kHour;
    const std::int64_t player = Authenticate(request, "player");
    _database.Prepare("DELETE FROM entries WHERE tournament = ? AND end <= ?").Run(tournament, _clock.Utc());
    _database
        .Prepare("INSERT OR IGNORE INTO entries SELECT ?, id, ?, ?, score, score FROM players WHERE id = ?")
        .Run(tournament, _clock.Utc(), end, player);
    return {"", "text/plain"};
  }

  Answer GetTop(const Request&) { return Top(All()); }
  Answer GetPosition(const Request& request) { return Find(All(), request.Number("id", 0, kMost)); }
  Answer GetTournamentTop(const Request& request) { return Top(InTournament(request)); }
  Answer GetTournamentPosition(const Request& request) {
    return Find(InTournament(request), request.Number("player", 0, kMost));
  }

 private:
  /// The player whom the request names, if the password is right. When the database was lost, he is added
  /// again.
  std::int64_t Authenticate(const Request& request, const std::string& field) {
    const std::int64_t player = request.Number(field, 1, kMost);
    const std::string& password = request.Text("password", kLongestPassword);
    engine::Query known = _database.Prepare("SELECT id, password FROM players");
    if (!known.Next())
      Change(player, "INSERT INTO players(id, name, password) VALUES(?, ?, ?)", player, "Player",
             Hash(password));
    else if (known.Number(0) != player || Hash(password, known.Text(1)) != known.Text(1))
      throw Refusal{403, "password: not the one of this player"};
    return player;
  }

  template <class... Values>
  void Change(std::int64_t player, const char* sql, const Values&... values) {
    WriteRow(_database, "players", [&] {
      _database.Prepare(sql).Run(values...);
      return player;
    });
  }

  /// Sets the player's score. Tournaments count the highest score, which no shark can take away.
  void TakeScore(std::int64_t player, std::int64_t score) {
    WriteRow(_database, "players", [&] {
      _database.Prepare("UPDATE players SET score = ? WHERE id = ?").Run(score, player);
      _database
          .Prepare(
              "UPDATE entries SET first = IFNULL(first, ?1), last = MAX(IFNULL(last, ?1), ?1) "
              "WHERE player = ?2 AND end > ?3")
          .Run(score, player, _clock.Utc());
      return player;
    });
  }

  std::vector<Row> All() {
    std::vector<Row> rows;
    engine::Query players = _database.Prepare("SELECT id, name, IFNULL(score, 0) FROM players");
    while (players.Next())
      rows.push_back({players.Number(0), players.Text(1), static_cast<int>(players.Number(2))});
    for (const Stranger& each : _strangers) AddStranger(rows, each.Name, each.Worth);
    return Sorted(std::move(rows));
  }

  std::vector<Row> InTournament(const Request& request) {
    std::vector<Row> rows;
    std::int64_t hours = 0, length = 1;
    engine::Query entries = _database.Prepare(
        "SELECT id, name, MIN(MAX(IFNULL(last - first, 0), 0), ?), start, end "
        "FROM entries JOIN players ON id = player WHERE tournament = ?");
    entries.Bind(std::numeric_limits<int>::max(), request.Number("tournament", 1));
    while (entries.Next()) {
      rows.push_back({entries.Number(0), entries.Text(1), static_cast<int>(entries.Number(2))});
      length = std::max<std::int64_t>((entries.Number(4) - entries.Number(3)) / kHour, 1);
      hours = std::clamp<std::int64_t>((_clock.Utc() - entries.Number(3)) / kHour, 0, length);
    }
    for (const Stranger& each : _strangers)
      AddStranger(rows, each.Name, static_cast<int>(each.Worth * each.Share * hours / (100 * length)));
    return Sorted(std::move(rows));
  }

  static void AddStranger(std::vector<Row>& rows, const std::string& name, int score) {
    rows.push_back({-static_cast<std::int64_t>(rows.size()) - 1, name, score});
  }
  static std::vector<Row> Sorted(std::vector<Row> rows) {
    std::ranges::stable_sort(rows, std::greater(), &Row::score);
    return rows;
  }
  static Answer Top(std::vector<Row> rows) {
    rows.resize(std::min(rows.size(), kRows));
    return {engine::ToText(rows)};
  }
  static Answer Find(const std::vector<Row>& rows, std::int64_t player) {
    const auto found = std::ranges::find(rows, player, &Row::id);
    if (found == rows.end()) return {engine::ToText(Place())};
    return {engine::ToText(Place{static_cast<int>(found - rows.begin()) + 1, found->score})};
  }

  engine::Database& _database;
  const Clock& _clock;
  std::vector<Stranger> _strangers;
};

}  // namespace

void AddLeaderboards(Routes& routes, engine::Database& database, const Clock& clock) {
  const auto boards = std::make_shared<Boards>(database, clock);
  const auto answer = [&](const std::string& path, Answer (Boards::*give)(const Request&)) {
    routes[path] = [=](const Request& request) { return ((*boards).*give)(request); };
  };
  answer("GET /poldra/player/generate", &Boards::Generate);
  answer("POST /poldra/player/save", &Boards::Save);
  answer("GET /poldra/player/top", &Boards::GetTop);
  answer("GET /poldra/player/position", &Boards::GetPosition);
  answer("POST /poldra/tournament/start", &Boards::Start);
  answer("GET /poldra/tournament/top", &Boards::GetTournamentTop);
  answer("GET /poldra/tournament/position", &Boards::GetTournamentPosition);
}

}  // namespace server
