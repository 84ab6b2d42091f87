#include "game/save/UpdateManager.hpp"

#include <algorithm>

#include "engine/app/Device.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/storage/Files.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/quests/SavedQuests.hpp"
#include "game/save/SaveDataManager.hpp"

namespace game::save {
namespace {

constexpr const char *kStartedQuests = "save.started.event.quests", *kQuests = "Quests.Progress",
                     *kTutorialEnd = "PreEndTutorial"_quest, *kPlane = "repair.AirplaneBroken";
constexpr int kUnknownVersion = 158;
constexpr std::int64_t kHalfADay = 12 * 60 * 60;

/// 199 for "1.199.3".
int NumberOf(const std::string& version) {
  const size_t from = version.find('.') + 1, to = version.find('.', from);
  if (from == 0) return kUnknownVersion;
  return engine::ToNumber<int>(version.substr(from, to - from)).value_or(kUnknownVersion);
}

}  // namespace

void UpdateManager::CheckUpdateGame() {
  const std::string saved = _dataService.GetString(SaveDataManager::VERSION_KEY);
  engine::LogInfo("[Poldra] AnnounceManager saveVersion = " + saved +
                  ", appVersion = " + engine::device::Version());
  if (!saved.empty() && saved != engine::device::Version()) {
    _dataService.Delete("DownloadedArchiveSaveKey");
    _dataService.Delete("DownloadedBundlesSaveKey");
    engine::files::Delete(engine::files::Saved() / "AssetBundles.zip");
    Update(NumberOf(saved));
  }
  _dataService.Save(false);
  _players.Read();  // the player that was read at the start may have been replaced since
}

void UpdateManager::Update(int version) {
  if (version <= 60) ForgetMap();
  if (version <= 108 && IsStarted("TakeLog")) SetStarted(kTutorialEnd);
  if (version < 149 && !Update149()) return;
  if (version < 160) Update160();
  if (version < 161) Update161();
  if (version < 174) IsUpdateGame = true;
  if (version < 194) Update193();
  if (version < 198) Update197();
  if (version < 199) Update199();
}

void UpdateManager::CustomOldVersionIOS(int version) {
  if (version < 80) {
    ForgetMap();
    SetStarted(kTutorialEnd);
  } else if (version < 87) {
    Update149();
  } else if (version <= 92) {
    Update193();
    Update197();
  }
}

/// Forgets the places on the map, because the map is another one now.
void UpdateManager::ForgetMap() {
  _dataService.Delete(core::SettingsPrefs::GetKey("PlayerPositionManager"));
  _dataService.Delete(core::SettingsPrefs::GetKey("AvailablePlacesManager"));
  if (_dataService.Has(kStartedQuests)) SetStarted(kTutorialEnd);
}

/// Prepares the save for bunkers, which the older game lacked. False when the player has to start over,
/// because the tutorial has changed.
bool UpdateManager::Update149() {
  if (auto player = _dataService.GetObject<PlayerJson>(core::SettingsPrefs::GetKey("Player"))) {
    if (!IsStarted(kTutorialEnd)) {
      StartOver();
      return false;
    }
    player->Name = PlayerJson::kNameless;
    _dataService.SetObject(core::SettingsPrefs::GetKey("Player"), *player);
    if (player->Level >= 1) IsBunkerUpdateGame = true;
    ForgetBunker();
  }
  if (_gameDataSaver.Contain(kPlane)) CountAtQuestLoad({"open.AirplaneBroken", kPlane});
  return true;
}

void UpdateManager::StartOver() {
  _dataService.Clear();
  _gameDataSaver.Load();
  _statistics.Start();
}

/// Undoes the repair of the first bunker, which is done in another way now. A player who was about to repair
/// it begins again from home.
void UpdateManager::ForgetBunker() {
  _gameDataSaver.Delete("repair.Bunker1");
  _dataService.Delete("bot.in.bunker.Bunker1");
  auto quests = _dataService.GetObject<quests::QuestsJson>(kQuests);
  if (!quests) return;
  const bool hadRepair = IsRunning("RepairBunker");
  std::erase_if(quests->Quests,
                [](const auto& each) { return each.U == "RepairBunker" || each.U == "DoorBunker"; });
  _dataService.SetObject(kQuests, *quests);
  if (hadRepair)
    _dataService.SetObject(core::SettingsPrefs::GetKey("PlayerPositionManager"),
                           core::PlayerPosition::First());
}

void UpdateManager::Update160() {
  if (IsStarted("BunkerDiary4") && !IsRunning("BunkerDiary4"))
    CountAtQuestLoad({"quest.end.BunkerDiary4"_quest});
  if (_gameDataSaver.Contain(kPlane)) CountAtQuestLoad({"open.AirplaneBroken", kPlane});
  const auto player = _dataService.GetObject<PlayerJson>(core::SettingsPrefs::GetKey("Player"));
  if (player && player->Level > 2) SetStarted(kTutorialEnd);
}

void UpdateManager::Update161() {
  if (IsStarted("CreateArmsWorkbench") && !IsRunning("CreateArmsWorkbench"))
    CountAtQuestLoad({"quest.end.CreateArmsWorkbench"_quest});
}

/// Things on islands come back some time after they were taken. Sets all these times to half a day ago.
void UpdateManager::Update193() {
  constexpr const char* kTimes = "destroy.times.save";
  _dataService.Delete("saved.resonisland.with.timelive");
  auto times = _dataService.GetObject<core::SerializableDictionary<std::int64_t>>(kTimes);
  if (!times) return;
  for (auto& [uid, time] : *times) time = _timeProvider.GetSeconds() - kHalfADay;
  _dataService.SetObject(kTimes, *times);
}

/// The wrecked plane is now repaired with nails and planks instead of rivets and scrap metal.
void UpdateManager::Update197() {
  if (IsStarted("BunkerDiary8")) _dataService.SetBool("show.diary.airplane", true);
  auto player = _dataService.GetObject<PlayerJson>(core::SettingsPrefs::GetKey("Player"));
  if (!player) return;
  for (core::StorageJson& storage : player->Containers) {
    if (storage.U != "AirplaneBroken") continue;
    for (const auto& [old, now] : {std::pair("Rivets", "Nails"), std::pair("ScrapMetal", "Plank")}) {
      const auto cell =
          std::find_if(storage.C.begin(), storage.C.end(), [&](const auto& each) { return each.U == old; });
      if (cell != storage.C.end()) cell->U = now;
    }
  }
  _dataService.SetObject(core::SettingsPrefs::GetKey("Player"), *player);
}

/// Writes these texts once more, because older versions wrote them without telling the cloud save.
void UpdateManager::Update199() {
  for (const char* key : {kStartedQuests, "save.data.list.new.build.ordinary_build",
                          "save.data.list.new.build.sandbox_build", "mail.messages.data", "my.video.showed"})
    if (_dataService.Has(key)) _dataService.SetString(key, _dataService.GetString(key));
}

/// Whether the save has ever begun a quest of this name. The table may call it otherwise by now.
bool UpdateManager::IsStarted(const std::string& quest) const {
  const auto started = _dataService.GetObject(kStartedQuests, quests::QuestsForSave()).Quests;
  return std::find(started.begin(), started.end(), quest) != started.end();
}

bool UpdateManager::IsRunning(const std::string& quest) const {
  const auto running = _dataService.GetObject(kQuests, quests::QuestsJson()).Quests;
  return std::any_of(running.begin(), running.end(), [&](const auto& each) { return each.U == quest; });
}

void UpdateManager::SetStarted(const std::string& quest) {
  if (IsStarted(quest)) return;
  auto started = _dataService.GetObject(kStartedQuests, quests::QuestsForSave());
  started.Quests.push_back(quest);
  _dataService.SetObject(kStartedQuests, started);
}

/// Counts these statistics up once the quests are loaded, so that quests which wait for them are done.
void UpdateManager::CountAtQuestLoad(const Keys& keys) {
  core::Lessons::OnLoad->push_back([keys, &add = _statisticsAdd] {
    for (const std::string& key : keys) add.Fire(key, 1);
  });
}

}  // namespace game::save
