// Lets the models of all stations show what is made there, and lets only few of them be heard at once.
#pragma once

#include "engine/container/Life.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationLook.hpp"

namespace game::stations {

class StationManager;

class StationLooks : public engine::ITickable {
 public:
  void Add(StationLook& look);
  void Tick() override;  // looks twice a second

 private:
  struct Seen {
    engine::Ref<StationLook> Look;
    engine::Ref<StationInstance> Station = nullptr;  // none before it stands
    std::unique_ptr<Production> Works = nullptr;
    int Ready = -1;  // how many things; -1 before the first look
  };
  /// What is heard of one station, as long as it is among the nearest.
  struct Voice {
    engine::Ref<engine::AudioSource> Source;
    engine::Ref<StationLook> Of = nullptr;
  };

  void Refresh(Seen& seen);
  void Hear();
  void MakeSounds();

  engine::Container& _container = engine::Bound();
  StationManager& _stations = engine::Bound();
  std::vector<Seen> _seen;
  std::vector<Voice> _voices;
  engine::Ref<engine::AudioSource> _bell;
  double _nextLook = 0;  // on the game's clock
};

}  // namespace game::stations
