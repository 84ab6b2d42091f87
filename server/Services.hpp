// The services of the local server, subject by subject. A service knows nothing of connections: it gets the
// fields of a request and returns an answer, or throws a Refusal. Only one service runs at a time.
#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <string>

#include "engine/storage/Database.hpp"

namespace server {

class Clock;

/// Thrown by a service. The reason is answered as plain text.
struct Refusal {
  int Status = 400;
  std::string Reason;
};

/// The fields of a query or a posted form.
struct Request {
  std::map<std::string, std::string> Fields;

  /// The text of a field, "" when it is absent. Refuses a longer text.
  const std::string& Text(const std::string& name, size_t longest) const;
  /// The number in a field. Refuses whatever isn't a whole number from `least` to `most`.
  std::int64_t Number(const std::string& name, std::int64_t least = std::numeric_limits<std::int32_t>::min(),
                      std::int64_t most = std::numeric_limits<std::int32_t>::max()) const;
};

struct Answer {
  std::string Body;
  const char* Kind = "application/json";
};

/// The services by method and path: "GET /poldra/time".
using Services = std::map<std::string, std::function<Answer(const Request&)>, std::less<>>;

/// Returns a new password each time, which nobody can guess.
std::string NewPassword();

void AddCloudSave(Services& services, engine::Database& database);
void AddTime(Services& services, const Clock& clock);
void AddLeaderboards(Services& services, engine::Database& database, const Clock& clock);
/// `letters` is the file that keeps what players write.
void AddFeedback(Services& services, const engine::Path& letters);
void AddAuthoredFiles(Services& services);

}  // namespace server
