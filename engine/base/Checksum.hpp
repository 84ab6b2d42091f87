#pragma once

#include <string>
#include <string_view>

namespace engine {

/// SHA-256, which nobody can forge, as 64 hexadecimal digits.
std::string Checksum(std::string_view bytes);

}  // namespace engine
