// The player's game on a server, where the player's other devices find it. The device that uploaded last owns
// the game. A broken or incomplete answer of the server counts as a failure.
#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/container/Bound.hpp"
#include "engine/network/Http.hpp"
#include "game/save/GameData.hpp"
#include "game/save/InternetReachability.hpp"

namespace game::save {

class LoginProxy;

struct SaveToServerUrls {
  std::string SaveUrl, GetStatusUrl, GetDataUrl, GetSaveUrl;
  FIELDS(SaveToServerUrls, SaveUrl, GetStatusUrl, GetDataUrl, GetSaveUrl)
};

struct SaveToServerSettings {
  SaveToServerUrls Prod, Dev;  // only `Prod` is in use
  FIELDS(SaveToServerSettings, Prod, Dev)

  const SaveToServerUrls& Current() const { return Prod; }
  const SaveToServerUrls& Test() const { return Dev; }
};

/// The time stamp of an upload: milliseconds since 1970 by the server's clock, the same in every time zone.
std::int64_t MillisecondsOfUpload();

enum class Compression { None, Zip, Bytes };  // nothing compresses yet

/// An upload. `amid` is the device, `fbid` and `plid` are the player's accounts, empty when logged out.
struct SaveToServerData {
  std::string amid, fbid, plid;
  std::string time;  // Unix milliseconds
  std::string data;  // a `SaveDataList`
  Compression flags = Compression::None;
  std::string version;
  int level = 0, coins = 0;
  std::string platform;
};

/// Names the player to the server.
struct GetStatusInputData {
  std::string platform, amid, fbid, plid;
};
using GetDataInputData = GetStatusInputData;

struct GetStatusOutputData {
  enum class ResultState { Ok, NoAccess };

  std::string amid;  // the device that owns the player's game
  ResultState state = ResultState::Ok;

  static GetStatusOutputData Error() { return {"Error", ResultState::NoAccess}; }
  bool IsError() const { return amid == "Error"; }
  FIELDS(GetStatusOutputData, amid, state)
};

/// Describes the last upload of one device.
struct GetDataOutputData {
  std::string plid, fbid, amid, time;
  int level = 0, coins = 0;
  std::string version;
  FIELDS(GetDataOutputData, plid, fbid, amid, time, level, coins, version)
};

struct GetDataOutputDataList {
  std::optional<std::vector<GetDataOutputData>> list{std::in_place};  // none after a failure

  static GetDataOutputDataList Error() { return {std::nullopt}; }
  bool IsError() const { return !list; }
  bool IsNewPlayer() const {
    return list && std::ranges::all_of(*list, &std::string::empty, &GetDataOutputData::time);
  }
};

struct GetSaveInputData {
  std::string amid;
};

struct GetSaveOutputData {
  std::string data;
  Compression flags = Compression::None;
  std::string version;

  static GetSaveOutputData Error() { return {}; }
  bool IsError() const { return version.empty(); }
  SaveDataList DataFromJson() const { return engine::FromText<SaveDataList>(data).value_or(SaveDataList()); }
  FIELDS(GetSaveOutputData, data, flags, version)
};

struct ISaveToServer {
  virtual ~ISaveToServer() = default;
  /// Uploads what `data` returns. Another thread calls `data`, so it must work on copies. During an upload
  /// only the latest further request waits. Without a login nothing is uploaded, and `onSave` isn't called.
  virtual void StartSave(std::function<SaveToServerData()> data,
                         std::function<void(bool)> onSave = nullptr) = 0;
};

/// Each callback is called exactly once, with an `Error` when there is no good answer.
struct IGetFromServer {
  virtual ~IGetFromServer() = default;
  virtual void StartGetStatus(const GetStatusInputData& data,
                              std::function<void(const GetStatusOutputData&)> onGetStatus) = 0;
  virtual void StartGetData(const GetDataInputData& data,
                            std::function<void(const GetDataOutputDataList&)> onGetData) = 0;
  virtual void StartGetSave(const GetSaveInputData& data,
                            std::function<void(const GetSaveOutputData&)> onGetSave) = 0;
};

class SaveToServerManager : public ISaveToServer, public engine::Alive {
 public:
  static constexpr double TIMEOUT = 300;  // seconds; a lost upload must not block the later ones for good

  void StartSave(std::function<SaveToServerData()> data, std::function<void(bool)> onSave) override;

 private:
  LoginProxy& _loginManager = engine::Bound();
  const SaveToServerUrls& _urls = engine::Bound<SaveToServerSettings>().Current();
  IInternetReachability& _internetReachability = engine::Bound();
  engine::Http& _http = engine::Bound();
  bool _saveInProgress = false;
  std::function<void()> _next;  // the upload that waits for the present one
};

class GetFromServerManager : public IGetFromServer, public engine::Alive {
 public:
  static constexpr double TIMEOUT = 30;  // seconds

  void StartGetStatus(const GetStatusInputData& data,
                      std::function<void(const GetStatusOutputData&)> onGetStatus) override;
  void StartGetData(const GetDataInputData& data,
                    std::function<void(const GetDataOutputDataList&)> onGetData) override;
  void StartGetSave(const GetSaveInputData& data,
                    std::function<void(const GetSaveOutputData&)> onGetSave) override;

 private:
  template <class Answer>
  void Get(const std::string& url, std::optional<Answer> (*read)(engine::JsonReader&),
           std::function<void(const Answer&)> onGet);

  const SaveToServerUrls& _urls = engine::Bound<SaveToServerSettings>().Current();
  IInternetReachability& _internetReachability = engine::Bound();
  engine::Http& _http = engine::Bound();
};

}  // namespace game::save
