// Keeps the last save of each device, for the 20 devices that uploaded last. A request names a device and
// logins: all saves with one of these belong to the same player. The device that uploaded the newest of them
// owns the player.
#include "engine/base/Fields.hpp"
#include "server/Routes.hpp"
#include "server/Tables.hpp"

namespace server {
namespace {

constexpr size_t kLongestId = 200;
constexpr size_t kLongestSave = 16 << 20;
constexpr int kMostSaves = 20;  // of as many devices

struct Status {
  std::string amid;
  int state = 0;  // 0 when the asking device is `amid`, which owns the player; else 1
  FIELDS(Status, amid, state)
};

struct ListedSave {
  std::string plid, fbid, amid, time;
  int level = 0, coins = 0;
  std::string version;
  FIELDS(ListedSave, plid, fbid, amid, time, level, coins, version)
};

struct WholeSave {
  std::string data;
  int flags = 0;
  std::string version;
  FIELDS(WholeSave, data, flags, version)
};

/// The uploaded save. Refuses a save that no game could load, as it would take the place of a good one.
const std::string& ReadSave(const Request& request) {
  const std::string& data = request.Text("data", kLongestSave);
  engine::JsonReader reader(data);
  if (!reader.IsValid() || !reader.Enter("List") || !reader.IsList())
    throw Refusal{400, "data: not the JSON of a save"};
  return data;
}

Answer Upload(engine::Database& database, const Request& request) {
  const std::string& device = request.Text("amid", kLongestId);
  // Clients take a device named "Error" for a failure of the server.
  if (device.empty() || device == "Error") throw Refusal{400, "amid: not the id of a device"};
  const std::string& version = request.Text("version", kLongestId);
  if (version.empty()) throw Refusal{400, "version: missing"};
  WriteRow(database, "saves", [&] {
    database
        .Prepare(
            "INSERT OR REPLACE INTO saves(amid, fbid, plid, time, data, flags, version, level, coins, "
            "platform) "
            "VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?, ?)")
        .Run(device, request.Text("fbid", kLongestId), request.Text("plid", kLongestId),
             request.Number("time", 0, std::numeric_limits<std::int64_t>::max()), ReadSave(request),
             request.Number("flags", 0, 2), version, request.Number("level"), request.Number("coins"),
             request.Text("platform", kLongestId));
    engine::Query last = database.Prepare("SELECT MAX(number) FROM saves");
    last.Next();
    return last.Number(0);
  });
  database
      .Prepare(
          "DELETE FROM saves WHERE number NOT IN "
          "(SELECT number FROM saves ORDER BY number DESC LIMIT ?)")
      .Run(kMostSaves);
  return {"", "text/plain"};
}

/// The saves of the player whom the request names, the newest upload last.
std::vector<ListedSave> SavesOfPlayer(engine::Database& database, const Request& request) {
  engine::Query query = database.Prepare(
      "SELECT plid, fbid, amid, time, level, coins, version FROM saves "
      "WHERE amid = ?1 OR (fbid = ?2 AND fbid <> '') OR (plid = ?3 AND plid <> '') ORDER BY number");
  query.Bind(request.Text("amid", kLongestId), request.Text("fbid", kLongestId),
             request.Text("plid", kLongestId));
  std::vector<ListedSave> saves;
  while (query.Next())
    saves.push_back({query.Text(0), query.Text(1), query.Text(2), query.Text(3),
                     static_cast<int>(query.Number(4)), static_cast<int>(query.Number(5)), query.Text(6)});
  return saves;
}

Answer GetStatus(engine::Database& database, const Request& request) {
  const std::string& device = request.Text("amid", kLongestId);
  const auto saves = SavesOfPlayer(database, request);
  const std::string& owner = saves.empty() ? device : saves.back().amid;
  return {engine::ToText(Status{owner, owner != device})};
}

Answer GetSave(engine::Database& database, const Request& request) {
  engine::Query query = database.Prepare("SELECT data, flags, version FROM saves WHERE amid = ?");
  if (!query.Bind(request.Text("amid", kLongestId)).Next()) throw Refusal{404, "no save of this device"};
  return {engine::ToText(WholeSave{query.Text(0), static_cast<int>(query.Number(1)), query.Text(2)})};
}

}  // namespace

void AddCloudSave(Routes& routes, engine::Database& database) {
  routes["POST /cloud/save"] = [&](const Request& request) { return Upload(database, request); };
  routes["GET /cloud/status"] = [&](const Request& request) { return GetStatus(database, request); };
  routes["GET /cloud/list"] = [&](const Request& request) -> Answer {
    return {engine::ToText(SavesOfPlayer(database, request))};
  };
  routes["GET /cloud/save"] = [&](const Request& request) { return GetSave(database, request); };
}

}  // namespace server
