#include "server/Clock.hpp"
#include "server/Routes.hpp"

namespace server {

void AddTime(Routes& routes, const Clock& clock) {
  const auto unixSeconds = [&](const Request&) -> Answer {
    const engine::clock::Ticks since = clock.Utc() - engine::clock::kUnixEpoch;
    return {std::to_string(since / engine::clock::kTicksPerSecond), "text/plain"};
  };
  for (const char* path : {"GET /poldra/time", "GET /t/info.txt", "GET /utc/now"}) routes[path] = unixSeconds;
}

}  // namespace server
