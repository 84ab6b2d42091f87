// Lets scripts make sure that nothing is lost: `count` what the player owns, and later it is still the
// `same`.
#include <fstream>
#include <thread>

#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/shop/MailManager.hpp"

namespace belongings_scripts {

using namespace game;
using Amounts = std::map<std::string, int>;

void Add(Amounts& amounts, const items::IStorage& storage) {
  for (const items::CellRef& cell : storage.Cells())
    if (cell->Thing()) amounts[cell->Thing()->GetUid()] += cell->Quantity();
}

/// All that the player owns, with the mailbox and what lies in boxes.
Amounts Belongings() {
  Amounts amounts;
  auto& services = engine::Scenes::Services();
  for (const auto& [uid, storage] : services.Get<items::ContainersFactory>().Storages())
    Add(amounts, *storage);
  auto& boxes = services.Get<world::DropContainerManager>();
  auto open = boxes.Current;  // a script's own box stands nowhere
  for (const auto& [id, looted] : boxes.All()) {
    if (looted.Box == open) open = nullptr;
    if (!services.Get<enemies::EnemyFabric>().GetManager(id)) Add(amounts, *looted.Box->ItemsToDrop);
  }
  if (open) Add(amounts, *open->ItemsToDrop);
  for (const auto& message : services.Get<shop::MailManager>().GetMessages())
    amounts[message.Item] += message.Quantity;
  for (const auto& building : services.Get<construction::INewBuild>().GetAllBuildings())
    ++amounts["built " + building.Value->Uid];
  return amounts;
}

std::string Text(const Amounts& amounts) {
  std::string text;
  for (const auto& [uid, amount] : amounts)
    text += (text.empty() ? "" : ", ") + uid + " " + std::to_string(amount);
  return text;
}

/// What there are more of than in the other.
Amounts More(Amounts amounts, const Amounts& other) {
  for (const auto& [uid, amount] : other) amounts[uid] -= amount;
  std::erase_if(amounts, [](const auto& each) { return each.second <= 0; });
  return amounts;
}

std::optional<Amounts> counted;  // outlives a restart

/// The microseconds in which other programs had this thread's place.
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
    while (settings.IsBusy()) std::this_thread::yield();  // the game saves when the disk has time
    const double displaced = Displaced(), start = engine::clock::Measured();
    engine::Scenes::Services().Get<save::SaveGameManager>().Save(true, "tick");
    const double took = 1e6 * (engine::clock::Measured() - start);
    times.push_back(took - (Displaced() - displaced));
  }
  std::ranges::sort(times);
  return engine::Format("{0} µs to save, {1} µs at most", int(times[times.size() / 2]), int(times.back()));
});

const engine::script::Report kBelongings("belongings", [] { return Text(Belongings()); });
const engine::script::Command kCount("count", [] { counted = Belongings(); });
const engine::script::Command kSame("same", [] {
  if (!counted) throw engine::script::Failure("a count before", "none");
  const Amounts now = Belongings();
  if (now == *counted) return;
  throw engine::script::Failure(
      "the same things as before",
      "\"" + Text(More(*counted, now)) + "\" missing and \"" + Text(More(now, *counted)) + "\" too many");
});

}  // namespace belongings_scripts
