// One station on the dove. All that lasts lies in its storages and entries, which the player's save keeps; so
// it can be taken apart and made again at any time.
#pragma once

#include "game/core/TimeProvider.hpp"
#include "game/stations/Manufacture.hpp"

namespace game::stations {

enum class StoragesState { None, Empty, FilledOut };

/// What a place of a station does; stored as a number.
enum class CellState { Disabled = -1, Locked, Empty, Producing, Ready };

class StationInstance {
 public:
  using Entry = std::shared_ptr<save::LongEntry>;
  using TextEntry = std::shared_ptr<save::StringEntry>;

  virtual ~StationInstance() = default;

  std::string Uid;  // there is one of it on the dove
  const Station* Type = nullptr;
  std::shared_ptr<items::IStorage> StorageInput, StorageOutput;  // either may be none
  std::vector<Entry> Data;                                       // shared with whoever reads or changes them
  std::vector<TextEntry> StringData;
  std::unique_ptr<IManufacture> Manufacture;  // none in what makes nothing

  const std::string& Name() const { return Type->Uid; }
  const std::string& Kind() const { return Type->Kind; }

  /// The entry of exactly this key, or none.
  Entry Find(const std::string& key) const;
  /// All whose keys have this in them, in their order: "Timestamp" finds "Timestamp0" and so on.
  std::vector<Entry> FindAll(const std::string& part) const;

  /// Seconds left of the production in this place, 0 or less when it is over; -1 in what has no times.
  std::int64_t GetRemainingTimeInSeconds(int place) const;
  /// The item in this cell of the output, or "".
  std::string GetItemInOutput(int cell) const;
  int GetAmountCells() const { return static_cast<int>(FindAll("Duration").size()); }
  /// Everything that is under way ends that much later.
  void AddTime(core::Ticks span);
};

}  // namespace game::stations
