// The routes of the local server, subject by subject. Their handlers know nothing of connections: they get
// the fields of a request and return an answer, or throw a Refusal. Only one handler runs at a time.
#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <string>

#include "engine/storage/Database.hpp"

namespace server {

class Clock;

/// Thrown by a handler. The reason is answered as plain text.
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

/// The handlers by method and path: "GET /poldra/time".
using Routes = std::map<std::string, std::function<Answer(const Request&)>, std::less<>>;

/// Returns a new password each time, which nobody can guess.
std::string NewPassword();

void AddCloudSave(Routes& routes, engine::Database& database);
void AddTime(Routes& routes, const Clock& clock);
void AddLeaderboards(Routes& routes, engine::Database& database, const Clock& clock);
/// `letters` is the file that keeps what players write.
void AddFeedback(Routes& routes, const engine::Path& letters);
void AddAuthoredFiles(Routes& routes);

}  // namespace server
