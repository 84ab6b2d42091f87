#include "game/stations/StationLookManager.hpp"

#include <algorithm>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Template.hpp"
#include "game/stations/StationManager.hpp"

namespace game::stations {
namespace {

constexpr double kBetweenLooks = 0.5;
constexpr float kReach = 7;  // metres from which a station is heard

using Made = StationLook::Made;

float PartOf(core::Ticks start, core::Ticks left) {
  const core::Ticks over = engine::clock::Local() - start;
  if (left <= 0) return 1;
  return over <= 0 ? 0 : static_cast<float>(static_cast<double>(over) / static_cast<double>(over + left));
}

std::vector<Made> MadeIn(const Production& works) {
  std::vector<Made> made(Production::kPlaces);
  for (int place = 0; place < Production::kPlaces; ++place) {
    const CellState state = works.State(place);
    if (state < CellState::Producing || !works.Product(place).Item) continue;
    made[place] = {works.Product(place).Thing.Uid,
                   state == CellState::Queued  ? 0
                   : state == CellState::Ready ? 1
                                               : PartOf(works.StartTime(place), works.Remaining(place))};
  }
  return made;
}

/// For stations without a `Production`: what nets and traps are catching, how long the lucky box still waits,
/// and what lies in other stations.
std::vector<Made> MadeIn(const StationInstance& station) {
  std::vector<Made> made;
  const auto starts = station.FindAll("Timestamp"), lengths = station.FindAll("Duration");
  if (station.Kind() == StationKind::LotteryBox && !starts.empty() && !lengths.empty())
    return {{station.Name(),
             PartOf(starts[0]->Value, starts[0]->Value + lengths[0]->Value - engine::clock::Local())}};
  if (!station.StorageOutput) return made;
  for (const items::CellRef& cell : station.StorageOutput->Cells()) {
    const size_t place = made.size();
    made.push_back({cell->Thing() ? cell->Thing()->GetUid() : "", 1});
    if (station.Kind() == StationKind::Catcher && place < std::min(starts.size(), lengths.size()))
      made[place].Part =
          PartOf(starts[place]->Value, starts[place]->Value + lengths[place]->Value - engine::clock::Local());
  }
  return made;
}

}  // namespace

void StationLookManager::Add(StationLook& look) { _seen.push_back({look}); }

void StationLookManager::Tick() {
  if (_nextLook > engine::clock::Game()) return;
  _nextLook = engine::clock::Game() + kBetweenLooks;
  std::erase_if(_seen, [](const Seen& seen) { return !seen.Look; });
  for (Seen& seen : _seen) Refresh(seen);
  PlaySounds();
}

void StationLookManager::Refresh(Seen& seen) {
  if (!seen.Station) {
    seen.Works = nullptr;
    const auto* const component = seen.Look->Owner().Find<UIStationComponent>();
    seen.Station = component && !component->Uid.empty() ? _stations.FindInstance(component->Uid) : nullptr;
    if (!seen.Station) return;
    seen.Works = ProductionOf(*seen.Station);
  }
  if (seen.Works) seen.Works->Advance();
  const std::vector<Made> made = seen.Works ? MadeIn(*seen.Works) : MadeIn(*seen.Station);
  const int ready = static_cast<int>(
      std::ranges::count_if(made, [](const Made& each) { return !each.Item.empty() && each.Part >= 1; }));
  seen.Look->Show(made);
  if (seen.Ready >= 0 && ready > seen.Ready) {
    MakeSounds();
    _bell->Owner().SetPosition(seen.Look->Owner().Position());
    _bell->Play();
  }
  seen.Ready = ready;
}

void StationLookManager::MakeSounds() {
  if (_bell) return;
  engine::Object& sounds = engine::Instantiate(_container, *engine::FindTemplate("Common/StationSounds"));
  _bell = sounds.Child("Done")->Find<engine::AudioSource>();
  for (const char* name : {"Near", "Next"})
    _voices.push_back({sounds.Child(name)->Find<engine::AudioSource>()});
}

/// Plays the sounds of the nearest working stations, but no sound twice.
void StationLookManager::PlaySounds() {
  const engine::Camera* const ears = engine::Camera::Main();
  if (!ears) return;
  std::vector<std::pair<float, StationLook*>> near;
  for (const Seen& seen : _seen) {
    if (!seen.Look->IsWorking() || !seen.Look->Sound()) continue;
    float distance = glm::distance(seen.Look->Owner().Position(), ears->Owner().Position());
    // What is heard already counts as a metre nearer, so that the sounds don't change at every step.
    if (std::ranges::any_of(_voices, [&](const Voice& voice) { return voice.Of == seen.Look; })) --distance;
    if (distance < kReach) near.emplace_back(distance, seen.Look);
  }
  if (!near.empty()) MakeSounds();
  std::ranges::stable_sort(near, {}, &std::pair<float, StationLook*>::first);
  std::vector<StationLook*> heard;
  for (const auto& [distance, look] : near)
    if (heard.size() < _voices.size() &&
        std::ranges::none_of(heard, [&](const StationLook* each) { return each->Sound() == look->Sound(); }))
      heard.push_back(look);

  for (Voice& voice : _voices) {
    if (std::erase(heard, voice.Of.Get()) > 0) continue;
    voice.Source->Stop();
    voice.Of = nullptr;
  }
  for (Voice& voice : _voices) {
    if (heard.empty()) return;
    if (voice.Of) continue;
    voice.Of = heard.front();
    heard.erase(heard.begin());
    voice.Source->Owner().SetPosition(voice.Of->Owner().Position());
    voice.Source->Play(voice.Of->Sound());
  }
}

}  // namespace game::stations
