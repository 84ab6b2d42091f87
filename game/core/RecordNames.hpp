// Names by which authored records refer to records in other files:
//   struct Gift { core::ItemName Item; int Amount = 1; FIELDS(Gift, Item, Amount) };
// A name that no record has is logged with its file and row when it is read.
#pragma once

#include <string>

#include "engine/base/Fields.hpp"

// Each of these reports a name that no such record has.
namespace game::items {
void ExpectItem(engine::JsonReader& reader, const std::string& uid);
}
namespace game::enemies {
void ExpectEnemy(engine::JsonReader& reader, const std::string& uid);
}
namespace game::store {
void ExpectProduct(engine::JsonReader& reader, const std::string& uid);
}

namespace game::core {

template <void (*Expect)(engine::JsonReader&, const std::string&)>
struct RecordName : std::string {
  using std::string::string;
  RecordName() = default;
  RecordName(std::string name) : std::string(std::move(name)) {}
};
template <void (*Expect)(engine::JsonReader&, const std::string&)>
void ReadValue(engine::JsonReader& reader, RecordName<Expect>& name) {
  reader.Take(name);
  if (reader.IsAuthored() && !name.empty()) Expect(reader, name);
}
template <void (*Expect)(engine::JsonReader&, const std::string&)>
void WriteValue(engine::JsonWriter& writer, RecordName<Expect>& name) {
  writer.Put(name);
}

using ItemName = RecordName<items::ExpectItem>;  // also of a building
using EnemyName = RecordName<enemies::ExpectEnemy>;
using ProductName = RecordName<store::ExpectProduct>;

}  // namespace game::core
