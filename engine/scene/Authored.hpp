// Reads files that people write by hand, and reports mistakes with their place. The game's own files never
// include this.
#pragma once

#include "engine/base/Json.hpp"
#include "engine/base/Log.hpp"

namespace engine {

/// Throws a ContentError. To be passed as `tell` for files that the program can't go on without.
[[noreturn]] void RaiseMistake(const std::string& message);
/// The JSON of a text. None, after a call of `tell`, when it is no JSON or has a key twice.
std::optional<Json> ParseAuthored(const std::string& text, const std::string& file, const TellMistake& tell);
/// The JSON of a file in `data/`, with its tables filled in. None, without a message, when there is no such
/// file.
std::optional<Json> ReadAuthored(const std::string& file, const TellMistake& tell = LogWarning);
/// The data for a `JsonReader` that reports unknown keys as mistakes.
std::unique_ptr<JsonReader::Data> StrictData(Json json, const std::string& file);

}  // namespace engine
