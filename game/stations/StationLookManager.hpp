// Shows on the models of stations what they make, and plays the sounds of the nearest ones.
#pragma once

#include "engine/container/LifeCycle.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationLook.hpp"

namespace game::stations {

class StationManager;

class StationLookManager : public engine::ITickable {
 public:
  void Add(StationLook& look);
  void Tick() override;  // works twice a second

 private:
  struct Seen {
    engine::Ref<StationLook> Look;
    engine::Ref<StationInstance> Station = nullptr;  // null until the station is on the dove
    std::unique_ptr<Production> Works = nullptr;
    int Ready = -1;  // how many products were ready last time; -1 at first
  };
  /// A source of sound, and the station that it plays for at the moment.
  struct Voice {
    engine::Ref<engine::AudioSource> Source;
    engine::Ref<StationLook> Of = nullptr;
  };

  void Refresh(Seen& seen);
  void PlaySounds();
  void MakeSounds();

  engine::Container& _container = engine::Bound();
  StationManager& _stations = engine::Bound();
  std::vector<Seen> _seen;
  std::vector<Voice> _voices;
  engine::Ref<engine::AudioSource> _bell;
  double _nextLook = 0;  // on the game's clock
};

}  // namespace game::stations
