// Answers that are the same for everybody, as they lie in data/online/.
#include "engine/storage/Files.hpp"
#include "server/Services.hpp"

namespace server {

void AddAuthoredFiles(Services& services) {
  const auto add = [&](const char* path, const char* name) {
    services[path] = [name](const Request&) -> Answer {
      const auto text = engine::files::Read(engine::files::Authored(std::string("online/") + name));
      if (!text) throw Refusal{404, "not here"};
      return {*text};
    };
  };
  add("GET /geodb/api/geo", "geo.json");
  add("GET /Poldra/Social.json", "Social.json");
}

}  // namespace server
