#include "engine/base/Json.hpp"

#include "engine/base/Numbers.hpp"

namespace engine {
namespace {

constexpr size_t kLongest = 64 << 20;  // bytes; the largest save has a quarter of that
constexpr int kDeepest = 256;          // levels; more could overflow the stack of recursive functions

bool IsTooDeep(const std::string& text) {
  int depth = 0;
  bool isQuoted = false;
  for (size_t place = 0; place < text.size(); ++place) {
    const char letter = text[place];
    if (letter == '"')
      isQuoted = !isQuoted;
    else if (isQuoted)
      place += letter == '\\';
    else if (letter == '{' || letter == '[')
      ++depth;
    else if (letter == '}' || letter == ']')
      --depth;
    if (depth > kDeepest) return true;
  }
  return false;
}

}  // namespace

std::optional<Json> ParseJson(const std::string& text, const TellMistake& tell,
                              const Json::parser_callback_t& watch) {
  if (text.size() > kLongest)
    tell("longer than " + std::to_string(kLongest) + " bytes");
  else if (IsTooDeep(text))
    tell("nested more than " + std::to_string(kDeepest) + " levels deep");
  else
    try {
      return Json::parse(text, watch);
    } catch (const Json::exception& error) {
      const std::string what = error.what();  // "[json.exception.parse_error.101] parse error at line 3, …"
      const size_t line = what.find("line "), reason = what.find("] ");
      tell(line != what.npos ? what.substr(line) : reason != what.npos ? what.substr(reason + 2) : what);
    }
  return std::nullopt;
}

Json CellValue(const std::string& cell) {
  if (cell.find('|') != cell.npos) {
    Json list = Json::array();
    size_t from = 0;
    for (size_t to = 0; to != cell.npos; from = to + 1) {
      to = cell.find('|', from);
      list.push_back(CellValue(cell.substr(from, to - from)));
    }
    return list;
  }
  if (cell == "true" || cell == "false") return cell == "true";
  if (const auto whole = ToNumber<std::int64_t>(cell); whole && std::to_string(*whole) == cell) return *whole;
  if (const auto number = ToNumber<double>(cell);
      number && cell.find_first_not_of("-.0123456789") == cell.npos)
    return *number;
  return cell;
}

}  // namespace engine
