// The JSON library behind JsonReader and JsonWriter. The game's own files never include this.
#pragma once

#include <deque>
#include <functional>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>

#include "engine/base/Fields.hpp"

namespace engine {

using Json = nlohmann::ordered_json;

/// Called for every mistake in a text, with one line.
using TellMistake = std::function<void(const std::string& message)>;

/// Parses a text. None when it is no JSON, or longer, deeper or with larger numbers than the program can
/// stand. `tell` is called with the reason.
std::optional<Json> ParseJson(const std::string& text, const TellMistake& tell,
                              const Json::parser_callback_t& watch = nullptr);

/// A cell of a table: numbers and switches as such, "A|B" as a list, everything else as text.
Json CellValue(const std::string& cell);

/// Such as "settings/ExtraSettings.json: MinDelayNextSharkAttack: expected a whole number, found "soon"".
std::string MistakeText(const std::string& file, const std::string& place, const std::string& expected,
                        const Json& found);

struct JsonReader::Data {
  struct Place {
    const Json* value;
    std::string name;
    std::vector<std::string> asked{};  // when strict: the keys that were asked for
    bool mistaken = false;
  };

  explicit Data(Json json, std::string file = "");

  Json root;
  std::deque<Json> spread;  // records that the text has as "Log:2"
  std::vector<Place> at;
  std::string file;  // named in messages
  bool valid = true;
  /// For authored files: a key that nobody asks for is a mistake.
  bool strict = false;
  /// For settings: misnamed keys that were reported already, since a misnamed column is wrong in every row.
  std::optional<std::set<std::string>> misnamed;
  int mistakes = 0;
  TellMistake tell;
  /// The file that a value at this place comes from, if it isn't `file`, and the value's place there.
  struct Author {
    std::string file, place;
    TellMistake tell;
  };
  std::function<std::optional<Author>(const std::string& place)> findAuthor;
};

}  // namespace engine
