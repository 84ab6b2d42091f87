#include "server/Routes.hpp"

#include <random>

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"

namespace server {

std::string NewPassword() {
  std::random_device chance;
  std::string password;
  for (int part = 0; part < 8; ++part) password += engine::Format("{0:D5}", chance() % 100'000);
  return password;
}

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
