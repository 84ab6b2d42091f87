#include "game/core/Strings.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"

namespace game::core {

std::string Helpers::SetSpaces(const std::string& input) {
  std::string grouped = input;
  for (int place = static_cast<int>(input.size()) - 3; place > 0; place -= 3) grouped.insert(place, 1, ' ');
  return grouped;
}

std::string Helpers::ToUtf8(const std::string& text) {
  return engine::FromCodePoints(engine::CodePoints(text));
}

std::string Helpers::RemoveSpace(std::string value) {
  std::erase(value, ' ');
  return value;
}

std::optional<std::string> Helpers::FormatTime(std::int64_t seconds) {
  if (seconds <= 0) return std::nullopt;
  const std::int64_t hours = seconds / 3600, minutes = seconds / 60 % 60;
  if (hours > 0) return engine::Format("{0:D2}:{1:D2}:{2:D2}", hours, minutes, seconds % 60);
  if (minutes > 0) return engine::Format("{0:D2}:{1:D2}", minutes, seconds % 60);
  return std::to_string(seconds) + "s";
}

std::vector<std::string> Split(std::string_view text, std::string_view separators) {
  std::vector<std::string> parts(1);
  for (const char letter : text)
    if (separators.find(letter) != separators.npos)
      parts.emplace_back();
    else
      parts.back() += letter;
  return parts;
}

std::string Without(std::string text, std::string_view part) {
  for (size_t at = text.find(part); at != text.npos; at = text.find(part)) text.erase(at, part.size());
  return text;
}

std::string StringRandom::Get(int length, std::string_view alphabet) {
  std::string text;
  while (static_cast<int>(text.size()) < length) text += engine::Chance().Any(alphabet);
  return text;
}

std::string StringRandom::Secure(std::string_view value, std::string_view password, std::string_view offset,
                                 const Mix& mix) {
  std::string name;
  const auto letter = [](std::string_view text, size_t place) {
    return text.empty() ? 0 : static_cast<unsigned char>(text[place % text.size()]);
  };
  for (size_t place = 0; place < value.size(); ++place)
    name += NearestAscii(mix(letter(value, place), letter(password, place), letter(offset, place)));
  return name;
}

char StringRandom::NearestAscii(int value) {
  for (int step = 191; step > 0; --step) {
    if (Alphabet.find(static_cast<char>(value)) != Alphabet.npos) return static_cast<char>(value);
    value = (value + step) % 256;
  }
  return Alphabet[value % Alphabet.size()];
}

std::string& AddQuery(std::string& address, std::string_view name, std::string_view value) {
  if (name.empty() || value.empty()) return address;
  address += address.find('?') == address.npos ? '?' : '&';
  return address.append(name).append("=").append(value);
}

void BinaryUtils::Write(std::span<std::uint8_t> bytes, size_t offset, std::int32_t value) {
  if (offset > bytes.size() || bytes.size() - offset < 4) throw std::out_of_range("no room for a number");
  for (int byte = 0; byte < 4; ++byte) bytes[offset + byte] = static_cast<std::uint32_t>(value) >> 8 * byte;
}

void BinaryUtils::WriteIntList(std::span<std::uint8_t> bytes, size_t offset,
                               const std::vector<std::int32_t>& values) {
  Write(bytes, offset, static_cast<std::int32_t>(values.size()));
  for (const std::int32_t value : values) Write(bytes, offset += 4, value);
}

std::vector<std::int32_t> BinaryUtils::ReadIntList(std::span<const std::uint8_t> bytes, size_t offset) {
  const auto read = [&](size_t place) {
    if (place > bytes.size() || bytes.size() - place < 4)
      throw std::out_of_range("the numbers end too early");
    std::uint32_t value = 0;
    for (int byte = 0; byte < 4; ++byte) value |= std::uint32_t{bytes[place + byte]} << 8 * byte;
    return static_cast<std::int32_t>(value);
  };
  std::vector<std::int32_t> values;
  for (std::int32_t left = read(offset); left > 0; --left) values.push_back(read(offset += 4));
  return values;
}

std::u16string BinaryUtils::Xor(std::u16string text, std::u16string_view key) {
  for (char16_t& letter : text)
    for (const char16_t by : key) letter ^= by;
  return text;
}

}  // namespace game::core
