#include "server/Services.hpp"

#include "engine/base/Numbers.hpp"

namespace server {

const std::string& Request::Text(const std::string& name, size_t longest) const {
  static const std::string none;
  const auto field = Fields.find(name);
  if (field == Fields.end()) return none;
  if (field->second.size() > longest)
    throw Refusal{400, name + ": longer than " + std::to_string(longest) + " bytes"};
  return field->second;
}

std::int64_t Request::Number(const std::string& name, std::int64_t least, std::int64_t most) const {
  const auto number = engine::ToNumber<std::int64_t>(Text(name, 20));
  if (!number || *number < least || *number > most)
    throw Refusal{
        400, name + ": not a whole number from " + std::to_string(least) + " to " + std::to_string(most)};
  return *number;
}

}  // namespace server
