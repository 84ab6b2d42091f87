#include "engine/scene/Authored.hpp"

#include <set>

#include "engine/scene/Tables.hpp"
#include "engine/scene/Template.hpp"
#include "engine/storage/Files.hpp"

namespace engine {

void RaiseMistake(const std::string& message) { throw ContentError(message); }

std::optional<Json> ParseAuthored(const std::string& text, const std::string& file, const TellMistake& tell) {
  // Refuses equal keys. The JSON library keeps only the last one, so a component would be lost without a
  // word.
  std::vector<std::set<std::string>> open;
  bool twice = false;
  const auto watch = [&](int, Json::parse_event_t event, Json& value) {
    if (event == Json::parse_event_t::object_start) open.emplace_back();
    if (event == Json::parse_event_t::object_end) open.pop_back();
    if (event == Json::parse_event_t::key && !open.back().insert(value).second) {
      tell(file + ": expected each key once, found two of " + value.dump());
      twice = true;
    }
    return true;
  };
  auto json = ParseJson(
      text, [&](const std::string& mistake) { tell(file + ": " + mistake); }, watch);
  return twice ? std::nullopt : std::move(json);
}

std::optional<Json> ReadAuthored(const std::string& file, const TellMistake& tell) {
  const Path path = files::Authored(file);
  if (!files::Exists(path)) return std::nullopt;
  const auto text = files::Read(path);
  if (!text) return std::nullopt;
  auto json = ParseAuthored(*text, file, tell);
  if (json) FillTables(*json, file, tell);
  return json;
}

std::unique_ptr<JsonReader::Data> StrictData(Json json, const std::string& file) {
  auto data = std::make_unique<JsonReader::Data>(std::move(json), file);
  data->strict = true;
  return data;
}

}  // namespace engine
