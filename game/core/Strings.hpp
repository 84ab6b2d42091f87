// Small functions on texts, numbers and bytes.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EnumNames.hpp"

namespace game::core {

struct Helpers {
  /// Digits in groups of three from the right: "1234567" becomes "1 234 567".
  static std::string SetSpaces(const std::string& input);
  /// The text with U+FFFD in place of bytes that are no UTF-8.
  static std::string ToUtf8(const std::string& text);
  static std::string RemoveSpace(std::string value);
  /// "01:02:03", "02:03" or "12s"; none when no time is left.
  static std::optional<std::string> FormatTime(std::int64_t seconds);
};

/// Splits `text` at each letter that is one of `separators`. Empty parts count too.
std::vector<std::string> Split(std::string_view text, std::string_view separators);

/// `text` without any occurrence of `part`.
std::string Without(std::string text, std::string_view part);

/// Random names and ids, and names that follow from others.
struct StringRandom {
  static constexpr std::string_view Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcedfghijklmnopqrstuvwxyz";
  static constexpr std::string_view FileLetters =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcedfghijklmnopqrstuvwxyz1234567890-_";
  static constexpr std::string_view KeyboardLetters =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcedfghijklmnopqrstuvwxyz1234567890-=!@#$%^&*(){}";
  /// `Get(length)` never draws the last letter.
  static constexpr std::string_view Alphabet = "qW7eRt3YuIoP5aSdF9gHjK1lZxCv8BnMQw2ErTy6UiOpA4sDfGhJk0LzXcV";

  static std::string Get(int length, std::string_view alphabet);
  static std::string Get(int length) { return Get(length, Alphabet.substr(0, Alphabet.size() - 1)); }
  static std::string Filename(int length, int extension) { return Get(length) + "." + Get(extension); }

  using Mix = std::function<int(int value, int password, int offset)>;
  /// A name made of letters of `Alphabet`. The same three texts always give the same name.
  static std::string Secure(std::string_view value, std::string_view password, std::string_view offset,
                            const Mix& mix);
  static int Q(int a, int b, int c) { return ((a ^ b) + c) % 256; }
  static int P(int a, int b, int c) { return ((a ^ c) + 256 - b % 256) % 256; }
  static char NearestAscii(int value);
};

/// Adds "name=value" to an address; an empty name or value changes nothing. Neither is escaped.
std::string& AddQuery(std::string& address, std::string_view name, std::string_view value);

/// The enumerator of exactly this name, else the default.
template <class T>
T ToEnum(std::string_view name, T defaultValue) {
  return engine::FromName<T>(name).value_or(defaultValue);
}

/// Whole numbers in an array of bytes, the low byte first, and texts mixed with a key. What lies outside the
/// array raises an error. Nothing in the game uses them at present.
struct BinaryUtils {
  static void Write(std::span<std::uint8_t> bytes, size_t offset, std::int32_t value);
  static void WriteIntList(std::span<std::uint8_t> bytes, size_t offset,
                           const std::vector<std::int32_t>& values);
  static std::vector<std::int32_t> ReadIntList(std::span<const std::uint8_t> bytes, size_t offset);
  static std::u16string Xor(std::u16string text, std::u16string_view key);
};

}  // namespace game::core
