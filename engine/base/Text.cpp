#include "engine/base/Text.hpp"

#include <unicode/brkiter.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include "engine/base/Numbers.hpp"

namespace engine {
namespace {

// Changes letters by the rules of the root locale, so that the device's locale makes no difference.
std::string Changed(const std::string& text, void (*change)(icu::UnicodeString&)) {
  icu::UnicodeString letters = icu::UnicodeString::fromUTF8(text);
  change(letters);
  std::string changed;
  return letters.toUTF8String(changed);
}

std::string Padded(std::string digits, size_t least) {
  const size_t sign = digits.starts_with('-');
  if (digits.size() - sign < least) digits.insert(sign, least - (digits.size() - sign), '0');
  return digits;
}

/// "D2" and "00" both mean two digits at least.
std::string Written(const FormatValue& value, std::string_view form) {
  if (const auto* text = std::get_if<std::string>(&value)) return *text;
  const auto* whole = std::get_if<std::int64_t>(&value);
  const std::string digits = whole ? std::to_string(*whole) : NumberText(std::get<double>(value));
  if (form.empty()) return digits;
  if (form[0] == 'D') {
    const auto least = ToNumber<int>(form.substr(1));
    if (!least || !whole) throw FormatError("no such number form: " + std::string(form));
    return Padded(digits, *least);
  }
  if (form.find_first_not_of('0') != form.npos)
    throw FormatError("no such number form: " + std::string(form));
  return Padded(whole ? digits : std::to_string(static_cast<std::int64_t>(Round(std::get<double>(value)))),
                form.size());
}

}  // namespace

std::string Upper(const std::string& text) {
  return Changed(text, [](icu::UnicodeString& letters) { letters.toUpper(icu::Locale::getRoot()); });
}
std::string Lower(const std::string& text) {
  return Changed(text, [](icu::UnicodeString& letters) { letters.toLower(icu::Locale::getRoot()); });
}
std::string Title(const std::string& text) {
  return Changed(text, [](icu::UnicodeString& letters) { letters.toTitle(nullptr, icu::Locale::getRoot()); });
}

std::u32string CodePoints(std::string_view text) {
  const auto letters = icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())});
  std::u32string points(letters.countChar32(), U'\0');
  UErrorCode error = U_ZERO_ERROR;
  letters.toUTF32(reinterpret_cast<UChar32*>(points.data()), static_cast<int>(points.size()), error);
  return points;
}

std::string FromCodePoints(std::u32string_view points) {
  std::string text;
  icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(points.data()),
                                static_cast<int>(points.size()))
      .toUTF8String(text);
  return text;
}

bool IsLetter(char32_t point) { return u_isalpha(point); }
bool IsDigit(char32_t point) { return u_isdigit(point); }
bool IsSpace(char32_t point) { return u_isUWhiteSpace(point); }

std::string FormatValues(std::string_view text, const std::vector<FormatValue>& values) {
  std::string result;
  for (size_t at = 0; at < text.size(); ++at) {
    const char letter = text[at];
    if (letter != '{' && letter != '}') {
      result += letter;
      continue;
    }
    if (at + 1 < text.size() && text[at + 1] == letter) {
      result += text[at++];
      continue;
    }
    const size_t end = text.find('}', at);
    if (letter == '}' || end == text.npos)
      throw FormatError("a brace without its other half: " + std::string(text));
    const std::string_view inner = text.substr(at + 1, end - at - 1);
    const size_t colon = inner.find(':');
    const auto index = ToNumber<size_t>(inner.substr(0, colon));
    if (!index || *index >= values.size())
      throw FormatError("no value for {" + std::string(inner) + "}: " + std::string(text));
    result += Written(values[*index], colon == inner.npos ? "" : inner.substr(colon + 1));
    at = end;
  }
  return result;
}

}  // namespace engine
