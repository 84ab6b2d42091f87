#include "game/save/CloudSave.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/Strings.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/save/ReadWhole.hpp"

namespace game::save {
namespace {

engine::HttpRequest::Pairs FormOf(const SaveToServerData& data) {
  return {{"amid", data.amid},
          {"fbid", data.fbid},
          {"plid", data.plid},
          {"time", data.time},
          {"data", data.data},
          {"flags", std::to_string(static_cast<int>(data.flags))},
          {"version", data.version},
          {"level", std::to_string(data.level)},
          {"coins", std::to_string(data.coins)},
          {"platform", data.platform}};
}

/// Adds the values to an address as its query. Empty ones are left out.
std::string WithQuery(std::string url, const engine::HttpRequest::Pairs& values) {
  for (const auto& [name, value] : values) core::AddQuery(url, name, engine::PercentEncode(value));
  return url;
}

std::optional<GetStatusOutputData> ReadStatus(engine::JsonReader& reader) {
  using State = GetStatusOutputData::ResultState;
  constexpr State kUnknown{-1};
  GetStatusOutputData status{.state = kUnknown};
  reader.Value(status);
  const bool isOwner = status.state == State::Ok;
  const bool isAnother = status.state == State::NoAccess && !status.amid.empty();
  if (!isOwner && !isAnother) return std::nullopt;
  return status;
}

std::optional<GetDataOutputDataList> ReadList(engine::JsonReader& reader) {
  if (!reader.IsList()) return std::nullopt;
  GetDataOutputDataList saves;
  reader.Value(*saves.list);
  return saves;
}

/// None when the save has no readable player, since a loaded save replaces the local player.
std::optional<GetSaveOutputData> ReadSave(engine::JsonReader& reader) {
  GetSaveOutputData save;
  reader.Value(save);
  if (save.IsError() || save.flags != Compression::None) return std::nullopt;
  const auto entries = ReadWhole<SaveDataList>(save.data);
  if (!entries) return std::nullopt;
  const auto player = std::ranges::find(entries->List, PlayerJson::KEY, &SaveData::Key);
  if (player == entries->List.end() || !ReadWhole<PlayerJson>(player->Value)) return std::nullopt;
  return save;
}

}  // namespace

std::int64_t MillisecondsOfUpload() {
  return core::TimeUtil::GetEpochTimestampMilliseconds(engine::clock::Server());
}

void SaveToServerManager::StartSave(std::function<SaveToServerData()> data,
                                    std::function<void(bool)> onSave) {
  if (!onSave) onSave = [](bool) {};
  if (_internetReachability.IsInternetNotAvailable()) return onSave(false);
  if (!_loginManager.IsLogin()) return;
  if (_saveInProgress) {
    _next = [=, this] { StartSave(data, onSave); };
    return;
  }
  _saveInProgress = true;
  auto build = [url = _urls.SaveUrl, data = std::move(data)]() -> engine::HttpRequest {
    return {.Url = url, .Method = engine::HttpMethod::Post, .Form = FormOf(data()), .TimeOut = TIMEOUT};
  };
  _http.SendLong(std::move(build), this, [this, onSave](const engine::HttpResponse& response) {
    _saveInProgress = false;
    if (response.IsError()) engine::LogError("the game isn't in the cloud: " + response.Error);
    onSave(!response.IsError());
    // After a failure the waiting upload is dropped, as another device may have uploaded something newer.
    const auto next = std::exchange(_next, nullptr);
    if (next && !response.IsError() && !core::SaveSwitches::StopSave) next();
  });
}

template <class Answer>
void GetFromServerManager::Get(const std::string& url, std::optional<Answer> (*read)(engine::JsonReader&),
                               std::function<void(const Answer&)> onGet) {
  if (!onGet) onGet = [](const Answer&) {};
  if (_internetReachability.IsInternetNotAvailable()) return onGet(Answer::Error());
  _http.Send({.Url = url, .TimeOut = TIMEOUT}, this, [=](const engine::HttpResponse& response) {
    if (const engine::clock::Ticks date = response.Date(); date > 0) engine::clock::SetServer(date);
    std::optional<Answer> good;
    std::string error = response.Error;
    if (!response.IsError()) {
      engine::JsonReader reader(response.Body);
      if (reader.IsValid()) good = read(reader);
      if (reader.Mistakes() > 0) good.reset();
      if (!good) error = "not the expected answer";
    }
    if (!good) engine::LogError("the cloud save doesn't answer: " + error);
    onGet(good.value_or(Answer::Error()));
  });
}

void GetFromServerManager::StartGetStatus(const GetStatusInputData& data,
                                          std::function<void(const GetStatusOutputData&)> onGetStatus) {
  const std::string url =
      WithQuery(_urls.GetStatusUrl,
                {{"platform", data.platform}, {"amid", data.amid}, {"fbid", data.fbid}, {"plid", data.plid}});
  Get(url, ReadStatus, std::move(onGetStatus));
}

void GetFromServerManager::StartGetData(const GetDataInputData& data,
                                        std::function<void(const GetDataOutputDataList&)> onGetData) {
  const std::string url =
      WithQuery(_urls.GetDataUrl,
                {{"platform", data.platform}, {"fbid", data.fbid}, {"plid", data.plid}, {"amid", data.amid}});
  Get(url, ReadList, std::move(onGetData));
}

void GetFromServerManager::StartGetSave(const GetSaveInputData& data,
                                        std::function<void(const GetSaveOutputData&)> onGetSave) {
  Get(_urls.GetSaveUrl + "?amid=" + engine::PercentEncode(data.amid), ReadSave, std::move(onGetSave));
}

}  // namespace game::save
