#include "game/startup/ProgressChoice.hpp"

#include "engine/app/Device.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/save/SaveHistory.hpp"

namespace game::startup {
namespace {

constexpr std::int64_t kStillPlaying = 60'000;  // milliseconds; a running game uploads once a minute

/// 0 for a text that is no time.
std::int64_t ToTime(const std::string& text) {
  constexpr std::int64_t kYear9999 = 253'370'764'800'000;
  const auto time = engine::ToNumber<std::int64_t>(text).value_or(0);
  return time > 0 && time < kYear9999 ? time : 0;
}

/// The latest save, or the first of several with the same time.
const save::GetDataOutputData& Newest(const std::vector<save::GetDataOutputData>& list) {
  return *std::ranges::max_element(list, {}, [](const auto& save) { return ToTime(save.time); });
}

}  // namespace

COMPONENT(ProgressChoice)

void ProgressChoice::Inject(core::IDataService& dataService, save::LoginProxy& loginManager,
                            save::IGetFromServer& getFromServer, save::SaveDataManager& saveDataManager,
                            save::SaveHistory& history, ui::LocalizationManager& localization,
                            const core::Links& links, core::TimeExit& timeExit) {
  _dataService = &dataService;
  _loginManager = &loginManager;
  _getFromServer = &getFromServer;
  _saveDataManager = &saveDataManager;
  _history = &history;
  _localization = &localization;
  _links = &links;
  _timeExit = &timeExit;
}

void ProgressChoice::CheckTimeError(const save::GetDataOutputDataList& result, ui::Action onStart,
                                    ui::Action onPlaying, ui::Action onNoDownload) {
  _onStart = std::move(onStart);
  _onPlaying = std::move(onPlaying);
  _onNoDownload = std::move(onNoDownload);
  if (result.IsError()) return _onStart();
  _list = *result.list;
  std::erase_if(_list, [](const Save& save) { return save.time.empty(); });
  if (_list.empty()) return Start();
  CanRepairFromCloud() ? RepairFromCloud() : ChooseSaveData();
}

bool ProgressChoice::CanRepairFromCloud() const {
  const bool isUploaded = std::ranges::count(_list, _loginManager->GetId(), &Save::amid) > 0;
  return isUploaded && HasPlayer() && !_saveDataManager->GetDamagedKeys().empty();
}

/// Takes only what has to be repaired from this device's last upload.
void ProgressChoice::RepairFromCloud() {
  Download(_loginManager->GetId(), [this](const save::SaveDataList& content) {
    const std::vector<std::string> keys = _saveDataManager->GetKeysToRepair();
    for (const auto& [key, value] : content.List)
      if (std::ranges::count(keys, key)) _dataService->SetString(key, value);
    _saveDataManager->SetAwaitsCloud(false);
    ChooseSaveData();
  });
}

void ProgressChoice::ChooseSaveData() {
  const std::string login = _dataService->GetString(LOGIN_UID_TO_CHECK);
  const bool isSettled = login.empty() || _saveDataManager->AwaitsCloud() || _list.size() == 1;
  isSettled ? CheckLocalAndServerTime(Newest(_list)) : ChooseAmIdToCheckSaveData(login);
}

void ProgressChoice::CheckLocalAndServerTime(const Save& save) {
  if (!_saveDataManager->AwaitsCloud()) return CompareWithOthers();
  // The life on this device may have begun without a network, so nobody has compared it with the save.
  if (HasPlayer()) return ShowWindowSelectSave(save);
  DownloadLife(save, [=, this](const save::SaveDataList& content) { OverWriteLocalData(save, content); });
}

/// Compares only with games of other devices, since this device's own upload is never newer than its game.
void ProgressChoice::CompareWithOthers() {
  std::vector<Save> others = _list;
  std::erase_if(others, [this](const Save& save) {
    return save.amid == _loginManager->GetId() || _history->HasSeen(save);
  });
  if (others.empty()) return Start();
  const Save save = Newest(others);
  Download(save.amid, [=, this](const save::SaveDataList& content) {
    if (IsTooNew(content)) return LeaveOut(save);
    const bool isContinued = _history->IsContinuedBy(save, content);
    if (isContinued && !_saveDataManager->HasPlayedOn()) return OverWriteLocalData(save, content);
    _offered = content;
    ShowWindowSelectSave(save);
  });
}

/// Goes on without this save. It counts as not seen, so that a later version can take it.
void ProgressChoice::LeaveOut(const Save& save) {
  std::erase_if(_list, [&](const Save& each) { return each.amid == save.amid; });
  CompareWithOthers();
}

void ProgressChoice::ChooseAmIdToCheckSaveData(const std::string& uidToCheck) {
  std::vector<Save> others = _list;
  std::erase_if(others, [&](const Save& save) {
    return (save.fbid != uidToCheck && save.plid != uidToCheck) || save.amid == _loginManager->GetId();
  });
  if (others.empty()) return CheckLocalAndServerTime(Newest(_list));
  const Save& save = Newest(others);
  IsPlaying(save) ? _onPlaying() : ShowWindowSelectSave(save);
}

bool ProgressChoice::IsPlaying(const Save& save) {
  return std::abs(save::MillisecondsOfUpload() - ToTime(save.time)) < kStillPlaying;
}

bool ProgressChoice::HasPlayer() const {
  return _dataService->GetObject<save::PlayerJson>(save::PlayerJson::KEY).has_value();
}

int ProgressChoice::GetVersion(const std::string& version) {
  const size_t from = version.find_first_of(".,");
  if (from == std::string::npos) return -1;
  const size_t to = version.find_first_of(".,", from + 1);
  return engine::ToNumber<int>(std::string_view(version).substr(from + 1, to - from - 1)).value_or(-1);
}

bool ProgressChoice::CheckSaveVersionError(const std::string& saveVersion) {
  return GetVersion(engine::device::Version()) < GetVersion(saveVersion);
}

/// Whether the saved game needs a newer version of the program, which only its content tells.
bool ProgressChoice::IsTooNew(const save::SaveDataList& life) {
  const auto version = std::ranges::find(life.List, save::SaveDataManager::VERSION_KEY, &save::SaveData::Key);
  return version != life.List.end() && CheckSaveVersionError(version->Value);
}

bool ProgressChoice::IsOwnTooNew() const {
  return CheckSaveVersionError(_dataService->GetString(save::SaveDataManager::VERSION_KEY));
}

void ProgressChoice::ShowWindowVersionError() {
  const bool canGoOn = HasPlayer() && !IsOwnTooNew();
  const auto onClose = [=, this] {
    if (!canGoOn) return;
    _loginVersionErrorPopup->Unlisten();
    _loginVersionErrorPopup->Hide(nullptr);
    _onStart();
  };
  _loginVersionErrorPopup->Show([=, this] {
    const std::string id = _loginManager->GetId();
    _loginVersionErrorPopup->SetIdText("User Id: " + id);
    _loginVersionErrorPopup->SetText(
        _localization->Get(canGoOn ? "Popups.NewVersion.OrGoOn" : "Popups.NewVersion.Description"));
    _loginVersionErrorPopup->ShowStore(!_links->Store.empty());
    _loginVersionErrorPopup->Listen(
        onClose, [=] { engine::device::SetClipboard(id); },
        [this] { engine::device::OpenUrl(_links->Store); });
  });
  _loginVersionErrorPopup->Animate();
}

SaveToChoose ProgressChoice::LocalSave() const {
  const auto player = _dataService->GetObject(save::PlayerJson::KEY, save::PlayerJson());
  _timeExit->Load();
  return {.Level = player.Level + 1,
          .Dublons = player.Dublon,
          .Time = save::MillisecondsOfUpload() - _timeExit->GetSecondAfterExit() * 1000};
}

void ProgressChoice::ShowWindowSelectSave(const Save& save) {
  _selectProgressWindow->Show([=, this] {
    _selectProgressWindow->SetText(
        _localization->Get("Popups.SelectProgress.Offer") + "\n\n" +
        TextOf(*_localization, LocalSave(), "Local") + "\n\n" +
        TextOf(*_localization, {.Level = save.level + 1, .Dublons = save.coins, .Time = ToTime(save.time)},
               "Server"));
    _selectProgressWindow->Listen([this] { OnCancelGetServerSave(); },
                                  [=, this] { OpenConfirmWindow(save); });
  });
  _selectProgressWindow->Animate();
}

void ProgressChoice::OpenConfirmWindow(const Save& save) {
  _selectProgressWindow->Unlisten();
  _selectProgressWindow->HideWithAnimation([=, this] {
    _selectProgressWindow->Hide(nullptr);
    _selectProgressConfirmWindow->Show([=, this] {
      const auto player = _dataService->GetObject(save::PlayerJson::KEY, save::PlayerJson());
      _selectProgressConfirmWindow->SetText(_localization->GetText(
          "Popups.SelectProgress.Description2", player::NameOf(player, *_localization), "\n"));
      _selectProgressConfirmWindow->Listen([this] { OnCancelGetServerSave(); },
                                           [=, this] { OnConfirmGetServerSave(save); });
    });
    _selectProgressConfirmWindow->Animate();
  });
}

void ProgressChoice::OnCancelGetServerSave() {
  _selectProgressWindow->Unlisten();
  _selectProgressConfirmWindow->Unlisten();
  Start();
}

void ProgressChoice::OnConfirmGetServerSave(const Save& save) {
  _selectProgressConfirmWindow->Unlisten();
  // The game that was compared with this one is downloaded already, whatever the network does now.
  if (!_offered.List.empty()) return OverWriteLocalData(save, _offered);
  DownloadLife(save, [=, this](const save::SaveDataList& content) { OverWriteLocalData(save, content); });
}

void ProgressChoice::Download(const std::string& amid,
                              std::function<void(const save::SaveDataList&)> onSave) {
  _getFromServer->StartGetSave(
      {amid}, [=, this, watch = engine::Ref<ProgressChoice>(this)](const save::GetSaveOutputData& save) {
        if (!watch) return;
        if (!save.IsError()) return onSave(save.DataFromJson());
        _selectProgressConfirmWindow->Hide(nullptr);
        _onNoDownload();
      });
}

void ProgressChoice::DownloadLife(const Save& save, std::function<void(const save::SaveDataList&)> onLife) {
  Download(save.amid, [this, onLife = std::move(onLife)](const save::SaveDataList& content) {
    if (!IsTooNew(content)) return onLife(content);
    _selectProgressConfirmWindow->Hide(nullptr);
    ShowWindowVersionError();
  });
}

void ProgressChoice::OverWriteLocalData(const Save& save, const save::SaveDataList& content) {
  _dataService->Clear();
  for (const auto& [key, value] : content.List)
    if (save::SaveDataManager::IsOfTheGame(key)) _dataService->SetString(key, value);
  _history->Take(save);
  Start();
}

void ProgressChoice::Start() {
  _history->See(_list);
  _saveDataManager->SetAwaitsCloud(false);
  _dataService->Delete(LOGIN_UID_TO_CHECK);
  _dataService->Save(false);
  _onStart();
}

}  // namespace game::startup
