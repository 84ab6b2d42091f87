// Lets scripts make sure that the player loses nothing. `count` counts the belongings, and `same` fails if
// they have changed since. `outage 40` ends the run right before the 40th save, like a power cut, and `same`
// then compares with the 39th:
//   outage 40
//   evening 60 7
//   scene Game
//   same
#include <fstream>
#include <set>
#include <thread>

#include "engine/app/ScriptRunner.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/items/AddInventory.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/progression/DailyPrizes.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationManager.hpp"

namespace loss_check_scripts {

using namespace game;
using Amounts = std::map<std::string, int>;

void Add(Amounts& amounts, const items::IStorage& storage) {
  for (const items::CellRef& cell : storage.Cells())
    if (cell->Thing()) amounts[cell->Thing()->GetUid()] += cell->Quantity();
}

/// What the player has: pockets, chests, mail, workshops with what they make, the dove, its paints and
/// experience. Also the number of daily prizes, which shows when a prize comes twice.
Amounts Possessions() {
  Amounts amounts;
  auto& services = engine::Scenes::Services();
  const auto& stations = services.Get<stations::StationManager>().GetAllStations();
  std::set<const items::IStorage*> nets;  // left out, as they catch something all the time
  for (const auto& station : stations)
    if (station->Kind() == stations::StationKind::Catcher ||
        station->Kind() == stations::StationKind::Collector)
      nets.insert(&*station->StorageOutput);
  for (const auto& [uid, storage] : services.Get<items::ContainersFactory>().Storages())
    if (!nets.contains(&*storage)) Add(amounts, *storage);
  for (const auto& message : services.Get<shop::MailManager>().GetMessages())
    amounts[message.Item] += message.Quantity;
  for (const auto& building : services.Get<construction::INewBuild>().GetAllBuildings())
    ++amounts["built " + building.Value->Uid];
  for (const auto& station : stations) {
    ++amounts[station->Name() + " of level " + std::to_string(station->GetLevel() + 1)];
    if (station->Kind() != stations::StationKind::Sequence) continue;  // others make things in a storage
    const auto production = stations::ProductionOf(*station);
    for (int place = 0; place < stations::Production::kPlaces; ++place) {
      const core::Ingredient made = production->Product(place);
      if (!made.Thing.Uid.empty()) amounts[made.Thing.Uid] += made.Amount;
    }
  }
  for (const auto& building : services.Get<progression::SkinsData>().GetAll())
    for (const std::string& skin :
         services.Get<progression::SkinsBuyManager>().GetBoughtSkins(building.BuildingUid))
      ++amounts[skin + " " + building.BuildingUid];
  amounts["prize of a day"] = services.Get<progression::UltraModernDailyPrizeManager>().GetRealDay();
  amounts["bought pocket"] = services.Get<items::AddInventory>().CurrentLevel();
  const auto& player = *services.Get<save::SaveGameManager>().GetPlayer();
  amounts["Dublon"] = player.Dublon;
  amounts["experience of level " + std::to_string(player.Level)] = int(player.CurrentExpirience);
  return amounts;
}

/// The possessions and what lies in boxes around.
Amounts Belongings() {
  Amounts amounts = Possessions();
  auto& services = engine::Scenes::Services();
  auto& boxes = services.Get<world::DropContainerManager>();
  auto open = boxes.Current;  // a box that a script has opened isn't in the list
  for (const auto& [id, lootable] : boxes.All()) {
    if (lootable.Box == open) open = nullptr;
    const auto* const enemy = services.Get<enemies::EnemyFabric>().GetManager(id);
    if (!enemy || !enemy->IsAlive()) Add(amounts, *lootable.Box->ItemsToDrop);
  }
  if (open) Add(amounts, *open->ItemsToDrop);
  return amounts;
}

std::string Text(const Amounts& amounts) {
  std::string text;
  for (const auto& [uid, amount] : amounts)
    text += (text.empty() ? "" : ", ") + uid + " " + std::to_string(amount);
  return text;
}

/// The amounts by which `amounts` exceeds `other`.
Amounts More(Amounts amounts, const Amounts& other) {
  for (const auto& [uid, amount] : other) amounts[uid] -= amount;
  std::erase_if(amounts, [](const auto& each) { return each.second <= 0; });
  return amounts;
}

// The last count. It outlives a restart of the game.
std::optional<Amounts> counted;
std::set<std::string> running;
Amounts (*countAgain)() = Belongings;

/// Leaves out daily quests, which end with their day.
std::set<std::string> RunningQuests() {
  std::set<std::string> running;
  for (const auto& quest : engine::Scenes::Services().Get<quests::QuestManager>().Started())
    if (quest.Row->Tab != quests::QuestTabType::Daily) running.insert(quest.Uid);
  return running;
}

void CountBy(Amounts (*count)()) {
  countAgain = count;
  counted = count();
  running = RunningQuests();
}

/// Fails unless the player has the same things as at the last count, and still all quests that ran then.
/// Waits for the quests, which begin a moment after the game.
engine::Routine Same() {
  if (!counted) throw engine::script::Failure("a count before", "none");
  const Amounts now = countAgain();
  if (now != *counted)
    throw engine::script::Failure(
        "the same things as before",
        "\"" + Text(More(*counted, now)) + "\" missing and \"" + Text(More(now, *counted)) + "\" too many");
  const auto lost = [] {
    std::string lost;
    const auto now = RunningQuests();
    for (const std::string& quest : running)
      if (!now.contains(quest)) lost += " " + quest;
    return lost;
  };
  co_await engine::script::WaitFor(
      "the same quests as before", [=] { return lost().empty(); }, [=] { return "none of" + lost(); });
}

/// Counts the possessions before each save. Ends the run right before the last of `saves`, like a power cut.
class Outage {
 public:
  void Await(int saves) {
    _left = saves;
    auto& saving = engine::Scenes::RunServices().Get<engine::SettingsStore>().Committing;
    saving.Leave(this, &Outage::OnSave);
    saving.Listen(this, &Outage::OnSave);
  }

 private:
  void OnSave() {
    const bool isPlaying = engine::Scenes::Services().Try<items::ContainersFactory>();
    if (!isPlaying || engine::Scenes::IsLeaving()) return;
    if (--_left > 0) return CountBy(Possessions);  // a restart begins at home, away from boxes ashore
    if (_left < 0) return;
    auto& settings = engine::Scenes::RunServices().Get<engine::SettingsStore>();
    while (settings.IsBusy()) std::this_thread::yield();
    engine::script::Runner::Kill();
  }

  int _left = 0;
} outage;

/// The microseconds for which this thread has waited for a processor.
double Displaced() {
  std::ifstream counts("/proc/thread-self/schedstat");
  double ran = 0, waited = 0;  // nanoseconds
  counts >> ran >> waited;
  return waited / 1000;
}

const engine::script::Report kAutosave("autosave", [] {
  std::vector<double> times;
  const auto& settings = engine::Scenes::RunServices().Get<engine::SettingsStore>();
  for (int time = 0; time < 9; ++time) {
    while (settings.IsBusy()) std::this_thread::yield();  // the game, too, saves only when the disk has time
    const double displaced = Displaced(), start = engine::clock::Measured();
    engine::Scenes::Services().Get<save::SaveGameManager>().Save(true, "tick");
    const double took = 1e6 * (engine::clock::Measured() - start);
    times.push_back(took - (Displaced() - displaced));
  }
  std::ranges::sort(times);
  return engine::Format("{0} µs to save, {1} µs at most", int(times[times.size() / 2]), int(times.back()));
});

const engine::script::Report kBelongings("belongings", [] { return Text(Belongings()); });
const engine::script::Command kCount("count", [] { CountBy(Belongings); });
const engine::script::Command kOutage("outage SAVES", [](int saves) { outage.Await(saves); });
const engine::script::Command kSame("same", Same);

}  // namespace loss_check_scripts
