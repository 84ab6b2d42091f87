// Reading what people write by hand: mistakes are told with their place. Only source files of the engine and tools
// include this.
#pragma once

#include "engine/base/Json.hpp"
#include "engine/base/Log.hpp"

namespace engine {

/// For files that the program can't go on without: throws a ContentError.
[[noreturn]] void RaiseMistake(const std::string& message);
/// The JSON of a text; none when it is no JSON, told with the line.
std::optional<Json> ParseAuthored(const std::string& text, const std::string& file, const TellMistake& tell);
/// The same for a file in `data/`; none without a word when there is no such file.
std::optional<Json> ReadAuthored(const std::string& file, const TellMistake& tell = LogWarning);
/// A reader to which unknown keys are mistakes.
std::unique_ptr<Reader::Data> StrictData(Json json, const std::string& file);

}  // namespace engine
