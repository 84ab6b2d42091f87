#include "game/windows/NewGameManager.hpp"

#include "game/analytics/AbTestManager.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/InteractableTutorial.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/shop/TimeOffers.hpp"
#include "game/startup/MyVideoPlayer.hpp"

namespace game::windows {
namespace {

/// The keys of the sandbox's days and clock.
std::vector<std::string> SandboxKeys() {
  return {core::SettingsPrefs::GetKey("DaysManager"), core::SettingsPrefs::GetKey("WorldTimeManager")};
}

/// Keys that a new life keeps: the options, whether the intro was shown, and purchases in the store. The
/// player keeps those, and still gets what is on its way.
std::vector<std::string> LastingKeys() {
  return {"Settings.All",
          "player.one.buy",
          "Market.IsBuyer",
          "Market.Purchases",
          "restore.inapp.data",
          "funded.box.already.buy",
          startup::MyVideoPlayer::SAVE_KEY};
}

/// Keys that may still be written until the new life begins, such as for mail that comes meanwhile.
std::vector<std::string> OpenKeys() {
  std::vector<std::string> keys = LastingKeys();
  keys.push_back("mail.messages.data");
  return keys;
}

}  // namespace

bool NewGameManager::TakesSandboxToo() const {
  using construction::NewBuildSaver;
  return !core::SaveSwitches::SandboxEnabled && _data.Has(NewBuildSaver::GetSaveKey(NewBuildSaver::kSandbox));
}

void NewGameManager::Listen() {
  _view->Refresh(_localization.Get(TakesSandboxToo() ? "Popups.NewGameOfBoth" : "Popups.NewGame"),
                 _localization.Get("Popups.Alert.Attention"));
  _view->SetGrayButtons(true);
  _view->Listen([this] { OnYes(); }, OnBack());
}

void NewGameManager::OnYes() {
  _market.HoldBack();
  core::SaveSwitches::SandboxEnabled ? ClearSandbox() : ClearGame();
  _loading.LoadScene("Game");
}

void NewGameManager::ClearSandbox() {
  _builder.EraseAll();
  for (const std::string& key : SandboxKeys()) _data.Delete(key);
  _saves.Forget(OpenKeys());
  _data.Save(false);
}

void NewGameManager::ClearGame() {
  std::vector<std::pair<std::string, std::string>> kept;
  for (const auto& keys : {LastingKeys(), SandboxKeys()})
    for (const std::string& key : keys)
      if (_data.Has(key)) kept.emplace_back(key, _data.GetString(key));
  _gameData.Clear();
  EndLife();
  if (_timeOffers) _timeOffers->DeleteAllOffers();
  _analytics.PlayerRespawn(save::RespawnType::NewGame);
  _events.Event("options", {{"option", "newGame"}, {"action", "pressed"}});
  _analytics.DeleteIslands();
  _builder.EraseAll();

  _quests.Clear();
  _journal.Clear();
  _eventQuests.Clear();
  _tutorials.Clear();
  _data.Clear();
  _leaderboards.Forget();
  _mail.Forget();
  _characteristics.New();
  _effects.ClearAll();
  _statistics.ClearAll();
  _players.Save();
  for (const auto& [key, value] : kept) _data.SetString(key, value);
  _trials.Save();
  _saves.Forget(OpenKeys());
  _settings.Save();  // also writes everything else to the disk
}

/// Ends the old life. The player keeps the name and the premium currency.
void NewGameManager::EndLife() {
  save::PlayerJson nobody;
  _containers.Load(nobody);
  save::PlayerJson* const player = _players.GetPlayerJson();
  if (!player) return;
  player->RespawnType = save::RespawnType::NewGame;
  player->IsDie = true;
  player->SavedItems.clear();
  player->Level = 0;
}

}  // namespace game::windows
