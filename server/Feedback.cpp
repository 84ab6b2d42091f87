// Keeps what the player has written to us. It stays on this machine.
#include "server/Services.hpp"

namespace server {

void AddFeedback(Services& services, engine::Database& database) {
  database.Run(
      "CREATE TABLE IF NOT EXISTS feedback(number INTEGER PRIMARY KEY, graphics, gameplay, errors, "
      "interface, "
      "other, platform, app_version, device_manufacturer, device_model)");
  services["POST /poldra/feedback"] = [&database](const Request& request) -> Answer {
    constexpr size_t kLongestText = 10'000, kLongestName = 200;
    constexpr int kMost = 100;
    const auto tick = [&](const char* name) { return request.Number(name, 0, 1); };
    const auto name = [&](const char* field) { return request.Text(field, kLongestName); };
    database
        .Prepare(
            "INSERT INTO feedback(graphics, gameplay, errors, interface, other, platform, app_version, "
            "device_manufacturer, device_model) VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?)")
        .Run(tick("graphics"), tick("gameplay"), tick("errors"), tick("interface"),
             request.Text("other", kLongestText), name("platform"), name("app_version"),
             name("device_manufacturer"), name("device_model"));
    database
        .Prepare(
            "DELETE FROM feedback WHERE number NOT IN (SELECT number FROM feedback ORDER BY number DESC "
            "LIMIT ?)")
        .Run(kMost);
    return {"", "text/plain"};
  };
}

}  // namespace server
