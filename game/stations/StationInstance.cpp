#include "game/stations/StationInstance.hpp"

#include <algorithm>

namespace game::stations {

StationInstance::Entry StationInstance::Find(const std::string& key) const {
  const auto entry =
      std::find_if(Data.begin(), Data.end(), [&](const Entry& each) { return each->Key == key; });
  return entry == Data.end() ? nullptr : *entry;
}

std::vector<StationInstance::Entry> StationInstance::FindAll(const std::string& part) const {
  std::vector<Entry> found;
  for (const Entry& entry : Data)
    if (entry->Key.find(part) != std::string::npos) found.push_back(entry);
  return found;
}

std::int64_t StationInstance::GetRemainingTimeInSeconds(int place) const {
  const std::vector<Entry> starts = FindAll("Timestamp"), lengths = FindAll("Duration");
  const size_t index = static_cast<size_t>(place);
  if (index >= starts.size() || index >= lengths.size()) return -1;
  return core::BaseTimeProvider::GetSecond(starts[index]->Value + lengths[index]->Value -
                                           engine::clock::Local());
}

std::string StationInstance::GetItemInOutput(int cell) const {
  if (!StorageOutput || cell < 0 || cell >= StorageOutput->Length()) return "";
  const items::Item* item = StorageOutput->Cells()[cell]->Thing();
  return item ? item->GetUid() : "";
}

void StationInstance::AddTime(core::Ticks span) {
  const bool countsSeconds = Kind() == "Manufacture" || Kind() == "Fabric";
  for (const Entry& entry : FindAll("Timestamp")) {
    if (entry->Value == 0) continue;  // nothing has begun
    entry->Value += countsSeconds && entry->Key == "Timestamp" ? core::BaseTimeProvider::GetSecond(span) : span;
  }
}

}  // namespace game::stations
