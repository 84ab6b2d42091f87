#include "game/save/SaveHistory.hpp"

#include "game/save/LoginProxy.hpp"
#include "game/save/SaveDataManager.hpp"

namespace game::save {

bool SaveHistory::HasSeen(const GetDataOutputData& save) const {
  const auto seen = engine::FromText<Uploads>(_settings.GetText(SEEN_KEY)).value_or(Uploads());
  const auto last = seen.find(save.amid);
  return last != seen.end() && last->second == save.time;
}

void SaveHistory::See(const std::vector<GetDataOutputData>& saves) {
  Uploads seen;
  for (const GetDataOutputData& save : saves) seen[save.amid] = save.time;
  _settings.SetText(SEEN_KEY, engine::ToText(seen));
}

bool SaveHistory::IsContinuedBy(const GetDataOutputData& save, const SaveDataList& content) const {
  SaveData last{_logins.GetId(), _saves.GetTime()};
  if (last.Value.empty())
    last = engine::FromText<SaveData>(_settings.GetText(TAKEN_KEY)).value_or(SaveData());
  if (last.Value.empty()) return false;
  if (last.Key == save.amid) return true;
  const auto history = std::ranges::find(content.List, KEY, &SaveData::Key);
  if (history == content.List.end()) return false;
  const auto uploads = engine::FromText<Uploads>(history->Value).value_or(Uploads());
  const auto known = uploads.find(last.Key);
  return known != uploads.end() && known->second == last.Value;
}

void SaveHistory::Take(const GetDataOutputData& save) {
  auto uploads = _data.GetObject(KEY, Uploads());
  uploads[save.amid] = save.time;
  _data.SetObject(KEY, uploads);
  _settings.SetText(TAKEN_KEY, engine::ToText(SaveData{save.amid, save.time}));
}

}  // namespace game::save
