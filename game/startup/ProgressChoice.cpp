#include "game/startup/ProgressChoice.hpp"

#include "engine/app/Device.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/save/SaveDataManager.hpp"

namespace game::startup {
namespace {

constexpr std::int64_t kStillPlaying = 60'000;  // milliseconds; a running game uploads once a minute

std::int64_t ToTime(const std::string& text) { return engine::ToNumber<std::int64_t>(text).value_or(0); }

/// The first of the latest ones.
const save::GetDataOutputData& Newest(const std::vector<save::GetDataOutputData>& list) {
  return *std::ranges::max_element(list, {}, [](const auto& save) { return ToTime(save.time); });
}

}  // namespace

COMPONENT(ProgressChoice)

void ProgressChoice::Inject(core::IDataService& dataService, save::LoginProxy& loginManager,
                            save::IGetFromServer& getFromServer, save::SaveDataManager& saveDataManager,
                            core::BaseTimeProvider& timeProvider, ui::LocalizationManager& localization,
                            const Links& links) {
  _dataService = &dataService;
  _loginManager = &loginManager;
  _getFromServer = &getFromServer;
  _saveDataManager = &saveDataManager;
  _timeProvider = &timeProvider;
  _localization = &localization;
  _links = &links;
}

void ProgressChoice::CheckTimeError(const save::GetDataOutputDataList& result, ui::Action onStart,
                                    ui::Action onPlaying) {
  _onStart = std::move(onStart);
  _onPlaying = std::move(onPlaying);
  if (result.IsError()) return _onStart();
  const std::vector<Save>& list = *result.list;
  if (list.empty()) return Start();
  list.size() == 1 ? CheckLocalAndServerTime(list.front()) : ChooseSaveData(list);
}

void ProgressChoice::ChooseSaveData(const std::vector<Save>& list) {
  const std::string login = _dataService->GetString(LOGIN_UID_TO_CHECK);
  login.empty() || _saveDataManager->AwaitsCloud() ? CheckLocalAndServerTime(Newest(list))
                                                   : ChooseAmIdToCheckSaveData(list, login);
}

void ProgressChoice::CheckLocalAndServerTime(const Save& save) {
  if (CheckSaveVersionError(save.version)) return ShowWindowVersionError();
  const bool awaits = _saveDataManager->AwaitsCloud();
  if ((awaits ? 0 : ToTime(_saveDataManager->GetTime())) >= ToTime(save.time)) return Start();
  // Without a network a life could begin that nobody has compared with this one.
  const bool isAnother = awaits && _dataService->GetObject<save::PlayerJson>(save::PlayerJson::KEY);
  isAnother ? ShowWindowSelectSave(save.amid) : TakeServerSave(save.amid, false);
}

void ProgressChoice::ChooseAmIdToCheckSaveData(std::vector<Save> list, const std::string& uidToCheck) {
  std::erase_if(list, [&](const Save& save) {
    return (save.fbid != uidToCheck && save.plid != uidToCheck) || save.amid == _loginManager->GetId();
  });
  if (list.empty()) return _onStart();
  const Save& save = Newest(list);
  if (CheckSaveVersionError(save.version)) return ShowWindowVersionError();
  IsPlaying(save) ? _onPlaying() : ShowWindowSelectSave(save.amid);
}

bool ProgressChoice::IsPlaying(const Save& save) const {
  return _timeProvider->GetEpochTimestampMilliseconds() < ToTime(save.time) + kStillPlaying;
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

void ProgressChoice::ShowWindowVersionError() {
  _loginVersionErrorPopup->Show([this] {
    const std::string id = _loginManager->GetId();
    _loginVersionErrorPopup->SetIdText("User Id: " + id);
    _loginVersionErrorPopup->Listen([] {}, [=] { engine::device::SetClipboard(id); },
                                    [this] { engine::device::OpenAddress(_links->Store); });
  });
  _loginVersionErrorPopup->Animate();
}

void ProgressChoice::ShowWindowSelectSave(const std::string& amid) {
  _selectProgressWindow->Show([=, this] {
    _selectProgressWindow->Listen([this] { OnCancelGetServerSave(); },
                                  [=, this] { OpenConfirmWindow(amid); });
  });
  _selectProgressWindow->Animate();
}

void ProgressChoice::OpenConfirmWindow(const std::string& amid) {
  _selectProgressWindow->Unlisten();
  _selectProgressWindow->HideWithAnimation([=, this] {
    _selectProgressWindow->Hide(nullptr);
    _selectProgressConfirmWindow->Show([=, this] {
      const auto player = _dataService->GetObject(save::PlayerJson::KEY, save::PlayerJson());
      _selectProgressConfirmWindow->SetText(
          _localization->GetText("Popups.SelectProgress.Description2", player.Name, "\n"));
      _selectProgressConfirmWindow->Listen([this] { OnCancelGetServerSave(); },
                                           [=, this] { OnConfirmGetServerSave(amid); });
    });
    _selectProgressConfirmWindow->Animate();
  });
}

void ProgressChoice::OnCancelGetServerSave() {
  _selectProgressWindow->Unlisten();
  _selectProgressConfirmWindow->Unlisten();
  _dataService->Delete(LOGIN_UID_TO_CHECK);
  Start();
}

void ProgressChoice::OnConfirmGetServerSave(const std::string& amid) {
  _selectProgressConfirmWindow->Unlisten();
  TakeServerSave(amid, true);
}

void ProgressChoice::TakeServerSave(const std::string& amid, bool isChosen) {
  _getFromServer->StartGetSave(
      {amid}, [=, this, watch = engine::Ref<ProgressChoice>(this)](const save::GetSaveOutputData& save) {
        if (!watch) return;
        if (isChosen) _dataService->Delete(LOGIN_UID_TO_CHECK);
        if (save.IsError()) return _onStart();
        OverWriteLocalData(save.DataFromJson());
        Start();
      });
}

void ProgressChoice::OverWriteLocalData(const save::SaveDataList& list) {
  _dataService->Clear();
  for (const auto& [key, value] : list.List) _dataService->SetString(key, value);
  _dataService->Save(false);
}

void ProgressChoice::Start() {
  _saveDataManager->SetAwaitsCloud(false);
  _onStart();
}

}  // namespace game::startup
