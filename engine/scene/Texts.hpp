// Authored texts: a folder of JSON files, each an object of names and their texts.
#pragma once

#include <string>
#include <utility>
#include <vector>

namespace engine {

/// Every text of the folder in the order of files and lines; mistakes are told in the log and left out.
std::vector<std::pair<std::string, std::string>> ReadTexts(const std::string& folder);

}  // namespace engine
