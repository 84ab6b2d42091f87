#include "engine/scene/Texts.hpp"

#include <set>

#include "engine/scene/Authored.hpp"
#include "engine/storage/Files.hpp"

namespace engine {

std::vector<std::pair<std::string, std::string>> ReadTexts(const std::string& folder) {
  std::vector<std::pair<std::string, std::string>> texts;
  std::set<std::string> names;
  for (const std::string& name : files::AuthoredIn(folder)) {
    const std::string file = folder + "/" + name;
    const auto json = ReadAuthored(file);
    if (!json) continue;
    for (const auto& [key, text] : json->items()) {
      if (!text.is_string())
        LogWarning(file + ": " + key + ": expected a text");
      else if (!names.insert(key).second)
        LogWarning(file + ": " + key + " stands in two files");
      else
        texts.emplace_back(key, text);
    }
  }
  return texts;
}

}  // namespace engine
