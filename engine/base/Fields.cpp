#include "engine/base/Fields.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Json.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"

namespace engine {

struct JsonWriter::Data {
  /// The text, ready for the next value: a comma is added unless this is the first one or belongs to a key.
  std::string& Next() {
    if (!text.empty() && std::string_view("[{:").find(text.back()) == std::string_view::npos) text += ',';
    return text;
  }

  std::string text;
  std::string ends;  // the closing brackets of what is open
};

namespace {

void AddText(std::string& json, std::string_view text) {
  const size_t start = json.size();
  json += '"';
  for (const char letter : text) {
    if (static_cast<signed char>(letter) < ' ') {  // bytes beyond ASCII, too
      json.resize(start);
      json += Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
      return;
    }
    if (letter == '"' || letter == '\\') json += '\\';
    json += letter;
  }
  json += '"';
}

}  // namespace

JsonWriter::JsonWriter() : _data(std::make_unique<Data>()) {}
JsonWriter::~JsonWriter() = default;

void JsonWriter::Open(char kind) {
  _data->Next() += kind;
  _data->ends += kind == '{' ? '}' : ']';
}

void JsonWriter::Close() {
  _data->text += _data->ends.back();
  _data->ends.pop_back();
}

void JsonWriter::Key(const char* name) {
  AddText(_data->Next(), name);
  _data->text += ':';
}

void JsonWriter::Put(bool value) { _data->Next() += value ? "true" : "false"; }
void JsonWriter::Put(std::int64_t value) { _data->Next() += NumberText(value); }
void JsonWriter::Put(const std::string& value) { AddText(_data->Next(), value); }
void JsonWriter::PutNone() { _data->Next() += "null"; }

void JsonWriter::Put(double value) {
  if (!std::isfinite(value))
    return Put(std::string(std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity"));
  char text[64];
  _data->Next().append(text, nlohmann::detail::to_chars(text, text + sizeof text, value));  // "5.0", not "5"
}

void JsonWriter::Numbers(std::initializer_list<Number> numbers) {
  Open('{');
  for (const Number& number : numbers) {
    Key(number.name);
    Put(number.value);
  }
  Close();
}

std::string JsonWriter::Text() const { return _data->text; }

JsonReader::Data::Data(Json json, std::string file)
    : root(std::move(json)), file(std::move(file)), tell(LogWarning) {
  at.push_back({&root, ""});
}

JsonReader::JsonReader(const std::string& text) {
  std::optional<Json> json;
  if (!text.empty())
    json = ParseJson(text, [](const std::string& mistake) { LogWarning("unreadable JSON: " + mistake); });
  _data = std::make_unique<Data>(json ? std::move(*json) : Json());
  _data->valid = json.has_value();
}

JsonReader::JsonReader(std::unique_ptr<Data> data) : _data(std::move(data)) {}
JsonReader::~JsonReader() = default;

bool JsonReader::IsValid() const { return _data->valid; }

bool JsonReader::Enter(const char* name) {
  const Json& outer = *_data->at.back().value;
  if (!outer.is_object()) return false;
  if (_data->strict) _data->at.back().asked.push_back(name);
  const auto field = outer.find(name);
  if (field == outer.end()) return false;
  _data->at.push_back({&*field, name});
  return true;
}

bool JsonReader::Enter(size_t index) {
  const Json& outer = *_data->at.back().value;
  if (!outer.is_array() || index >= outer.size()) return false;
  _data->at.push_back({&outer[index], std::to_string(index)});
  return true;
}

void JsonReader::Leave() {
  if (_data->strict) RefuseUnknown();
  _data->at.pop_back();
}

void JsonReader::RefuseUnknown() {
  const Data::Place here = _data->at.back();
  if (!here.value->is_object() || here.mistaken) return;
  for (const auto& [key, value] : here.value->items()) {
    if (std::find(here.asked.begin(), here.asked.end(), key) != here.asked.end()) continue;
    std::string known;
    for (const std::string& name : here.asked) known += (known.empty() ? "one of " : ", ") + name;
    if (_data->misnamed && !_data->misnamed->insert(key + ": " + known).second) continue;
    _data->at.push_back({&value, key});
    Complain(known.empty() ? "nothing" : known);
    _data->at.pop_back();
  }
}

size_t JsonReader::Size() const { return IsList() ? _data->at.back().value->size() : 0; }
bool JsonReader::IsNone() const { return _data->at.back().value->is_null(); }
bool JsonReader::IsText() const { return _data->at.back().value->is_string(); }
bool JsonReader::IsList() const { return _data->at.back().value->is_array(); }
bool JsonReader::IsRecord() const { return _data->at.back().value->is_object(); }
int JsonReader::Mistakes() const { return _data->mistakes; }

bool JsonReader::IsAuthored() const { return _data->strict; }

std::string JsonReader::Path() const {
  std::string path;
  for (const Data::Place& place : _data->at)
    if (!place.name.empty()) path += (path.empty() ? "" : "/") + place.name;
  return path;
}

std::string MistakeText(const std::string& file, const std::string& place, const std::string& expected,
                        const Json& found) {
  std::string text = found.dump(-1, ' ', false, Json::error_handler_t::replace);
  if (text.size() > 60) text = text.substr(0, 57) + "...";
  return (file.empty() ? "" : file + ": ") + (place.empty() ? "" : place + ": ") + "expected " + expected +
         ", found " + text;
}

void JsonReader::Complain(const std::string& expected) {
  _data->at.back().mistaken = true;
  ++_data->mistakes;
  Remark(expected);
}

void JsonReader::Remark(const std::string& expected) const {
  const Json& found = *_data->at.back().value;
  const auto author = _data->findAuthor ? _data->findAuthor(Path()) : std::nullopt;
  if (author)
    author->tell(MistakeText(author->file, author->place, expected, found));
  else
    _data->tell(MistakeText(_data->file, Path(), expected, found));
}

void JsonReader::Spread(const std::vector<const char*>& names) {
  const std::string text = *_data->at.back().value;
  Json& record = _data->spread.emplace_back(Json::object());
  size_t from = 0;
  for (const char* const name : names) {
    const size_t to = std::min(text.find(':', from), text.size());
    record[name] = CellValue(text.substr(from, to - from));
    from = to + 1;
    if (from > text.size()) break;
  }
  if (from <= text.size()) Complain("at most " + std::to_string(names.size()) + " values");
  _data->at.push_back({&record, ""});
}

void JsonReader::Take(bool& value) {
  const Json& json = *_data->at.back().value;
  if (json.is_boolean())
    value = json;
  else if (!json.is_null())
    Complain("true or false");
}

void JsonReader::Take(std::int64_t& value) {
  const Json& json = *_data->at.back().value;
  if (json.is_number_unsigned() && json.get<std::uint64_t>() > INT64_MAX)
    Complain("a whole number of 64 bits");
  else if (json.is_number_integer())
    value = json;
  else if (json.is_number_float() && std::abs(json.get<double>()) < 9.2e18)
    value = static_cast<std::int64_t>(json.get<double>());
  else if (!json.is_null())
    Complain("a whole number");
}

void JsonReader::Take(double& value) {
  const Json& json = *_data->at.back().value;
  if (json.is_number())
    value = json;
  else if (json == "NaN")
    value = std::numeric_limits<double>::quiet_NaN();
  else if (json == "Infinity")
    value = std::numeric_limits<double>::infinity();
  else if (json == "-Infinity")
    value = -std::numeric_limits<double>::infinity();
  else if (!json.is_null())
    Complain("a number");
}

void JsonReader::Take(std::string& value) {
  const Json& json = *_data->at.back().value;
  if (json.is_string())
    value = json;
  else if (json.is_number() && IsAuthored())
    value = json.dump();  // a table's cell can't tell "6" from 6
  else if (!json.is_null())
    Complain("a text");
}

void JsonReader::Numbers(std::initializer_list<Number> numbers) {
  if (IsNone()) return;
  if (IsList() ? Size() != numbers.size() : !IsRecord())
    return Complain("a list of " + std::to_string(numbers.size()) + " numbers");
  size_t index = 0;
  for (const Number& number : numbers) {
    if (!(IsList() ? Enter(index++) : Enter(number.name))) continue;
    Value(*number.value);
    Leave();
  }
}

}  // namespace engine
