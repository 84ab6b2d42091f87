#include "engine/scene/Tables.hpp"

#include <sstream>

#include "engine/base/Log.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

std::vector<std::string> CellsOf(const std::string& line) {
  std::vector<std::string> cells(1);
  for (const char letter : line)
    if (letter == '\t')
      cells.emplace_back();
    else if (letter != '\r')
      cells.back() += letter;
  return cells;
}

std::string TableFile(const std::string& table) { return "tables/" + table + ".tsv"; }

/// One object a row, from the columns' names; "OnConsume.Health" is a field of a field. Empty cells are left
/// out.
Json ReadTable(const std::string& name, const std::string& file, const TellMistake& tell) {
  Json rows = Json::array();
  const auto text = files::Read(files::Authored(TableFile(name)));
  if (!text) {
    tell(file + ": expected a table, found no " + TableFile(name));
    return rows;
  }
  std::istringstream lines(*text);
  std::string line;
  std::getline(lines, line);
  const std::vector<std::string> columns = CellsOf(line);
  while (std::getline(lines, line)) {
    if (line.empty()) continue;
    Json row = Json::object();
    const std::vector<std::string> cells = CellsOf(line);
    if (cells.size() > columns.size()) tell(TableFile(name) + ": too many cells in the row of " + cells[0]);
    for (size_t column = 0; column < std::min(cells.size(), columns.size()); ++column) {
      if (cells[column].empty()) continue;
      Json* field = &row;
      std::istringstream path(columns[column]);
      for (std::string part; std::getline(path, part, '.');) field = &(*field)[part];
      *field = CellValue(cells[column]);
    }
    rows.push_back(std::move(row));
  }
  return rows;
}

bool IsTable(const Json& json) {
  return json.is_object() && json.size() == 1 && json.contains("table") && json["table"].is_string();
}

}  // namespace

void FillTables(Json& json, const std::string& file, const TellMistake& tell) {
  if (!json.is_structured()) return;
  if (IsTable(json)) {
    json = ReadTable(json["table"].get<std::string>(), file, tell);
    return;
  }
  for (Json& inner : json) FillTables(inner, file, tell);
}

std::optional<JsonReader::Data::Author> FindRow(const Json& written, const Json& filled,
                                                const std::string& place) {
  const auto at = [&](size_t end) { return Json::json_pointer("/" + place.substr(0, end)); };
  for (size_t end = place.find('/'); end != place.npos; end = place.find('/', end + 1)) {
    if (!written.contains(at(end))) return std::nullopt;
    const Json& table = written[at(end)];
    if (!IsTable(table)) continue;
    const size_t row = std::min(place.find('/', end + 1), place.size());
    const Json& first = filled[at(row)].front();
    const std::string name = first.is_string() ? first.get<std::string>() : first.dump();
    return {{TableFile(table["table"]), name + place.substr(row), LogWarning}};
  }
  return std::nullopt;
}

}  // namespace engine
