#include "engine/base/Color.hpp"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {
namespace {

constexpr std::pair<std::string_view, std::array<int, 3>> kNamed[] = {
    {"white", {255, 255, 255}}, {"black", {0, 0, 0}},      {"red", {255, 0, 0}},
    {"green", {0, 128, 0}},     {"lime", {0, 255, 0}},     {"blue", {0, 0, 255}},
    {"yellow", {255, 235, 4}},  {"orange", {255, 165, 0}}, {"grey", {128, 128, 128}},
    {"gray", {128, 128, 128}},  {"cyan", {0, 255, 255}},   {"magenta", {255, 0, 255}},
    {"brown", {165, 42, 42}},   {"purple", {128, 0, 128}},
};

/// The keys before and after a time, and how far the time lies between them.
template <class Key>
std::tuple<const Key*, const Key*, float> Between(const std::vector<Key>& keys, float time) {
  const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.Time > time; });
  if (next == keys.begin()) return {&keys.front(), &keys.front(), 0.f};
  if (next == keys.end()) return {&keys.back(), &keys.back(), 0.f};
  const Key& last = *std::prev(next);
  return {&last, &*next, (time - last.Time) / (next->Time - last.Time)};
}

}  // namespace

std::optional<Color> Color::FromText(std::string_view text) {
  for (const auto& [name, bytes] : kNamed)
    if (name == text) return FromBytes(bytes[0], bytes[1], bytes[2]);
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
  int bytes[4] = {0, 0, 0, 255};
  for (size_t at = 1; at < text.size(); ++at) {
    const char digit = static_cast<char>(text[at] | 0x20);
    const int value = digit >= '0' && digit <= '9'   ? digit - '0'
                      : digit >= 'a' && digit <= 'f' ? digit - 'a' + 10
                                                     : -1;
    if (value < 0) return std::nullopt;
    int& byte = bytes[(at - 1) / 2];
    byte = at % 2 ? value * 16 : byte + value;
  }
  return FromBytes(bytes[0], bytes[1], bytes[2], bytes[3]);
}

std::string Color::Text() const {
  std::string text = "#";
  for (const float part : {r, g, b, a}) {
    const int byte = static_cast<int>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
    text += "0123456789ABCDEF"[byte / 16];
    text += "0123456789ABCDEF"[byte % 16];
  }
  return text;
}

Color Mix(const Color& from, const Color& to, float part) {
  const auto mix = [part](float one, float other) { return one + (other - one) * part; };
  return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

void ReadValue(JsonReader& reader, Color& color) {
  if (reader.IsText()) {
    std::string text;
    reader.Take(text);
    if (const auto read = Color::FromText(text))
      color = *read;
    else
      reader.Complain("a colour such as \"#ffcc66\"");
    return;
  }
  reader("r", color.r);
  reader("g", color.g);
  reader("b", color.b);
  reader("a", color.a);
}

void WriteValue(JsonWriter& writer, Color& color) {
  writer.Open('{');
  writer("r", color.r);
  writer("g", color.g);
  writer("b", color.b);
  writer("a", color.a);
  writer.Close();
}

float Curve::At(float time) const {
  if (Keys.empty()) return 0;
  const auto [from, to, part] = Between(Keys, time);
  return from->Value + (to->Value - from->Value) * (Smooth ? part * part * (3 - 2 * part) : part);
}

Color Gradient::At(float time) const {
  if (Keys.empty()) return {};
  const auto [from, to, part] = Between(Keys, time);
  return Mix(from->Value, to->Value, part);
}

}  // namespace engine
