#pragma once

#include <optional>
#include <string>

#include "engine/base/Fields.hpp"

namespace game::save {

/// Reads a record. None when any of its values has another type than expected.
template <class Record>
std::optional<Record> ReadWhole(const std::string& text) {
  engine::JsonReader reader(text);
  if (!reader.IsRecord()) return std::nullopt;
  Record record;
  reader.Value(record);
  if (reader.Mistakes() > 0) return std::nullopt;
  return record;
}

}  // namespace game::save
