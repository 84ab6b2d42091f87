// Keeps what the player has written to us. It stays on this machine, where he can read it and hand it on.
#include "engine/base/Clock.hpp"
#include "engine/storage/Files.hpp"
#include "server/Routes.hpp"

namespace server {

void AddFeedback(Routes& routes, const engine::Path& letters) {
  routes["POST /poldra/feedback"] = [letters](const Request& request) -> Answer {
    constexpr size_t kLongestText = 10'000, kLongestName = 200;
    std::string letter = engine::clock::DateText(engine::clock::Local());
    for (const char* const fact : {"app_version", "platform", "device_manufacturer", "device_model"})
      letter += " " + request.Text(fact, kLongestName);
    letter += "\n";
    for (const char* const subject : {"graphics", "gameplay", "errors", "interface"})
      if (request.Number(subject, 0, 1)) letter += std::string(subject) + "\n";
    letter += request.Text("other", kLongestText) + "\n\n";
    if (!letters.empty() && !engine::files::Append(letters, letter))
      throw std::runtime_error("the letter can't be kept");
    return {"", "text/plain"};
  };
}

}  // namespace server
