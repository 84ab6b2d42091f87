// Shows on a station's model what it does: parts move while it works, plants grow, and what is ready lies
// there.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/scene/Object.hpp"

namespace game::stations {

class StationLooks;

class StationLook : public engine::Component {
 public:
  /// In one place of the station.
  struct Made {
    std::string Item;  // "" when the place is free
    float Part = 0;    // of its time that is over; 1 is ready
  };

  void Inject(StationLooks* looks) { _looks = looks; }

  /// All places in their order; those that aren't named are free.
  void Show(const std::vector<Made>& made);
  bool IsWorking() const { return _isWorking; }
  const engine::ClipRef& Sound() const { return _sound; }

 private:
  void OnStarted() override;

  void Grow(size_t place, float part);
  void Lay(size_t place, const std::string& item);

  StationLooks* _looks = nullptr;  // none while it is only about to be built
  bool _isWorking = false;
  std::vector<std::string> _lying;

  // Templates show everything, as pictures do. An animator beside it has the switch "Working".
  std::vector<engine::Ref<engine::Object>> _working;  // there only while it works
  std::vector<engine::Ref<engine::Object>> _ready;    // there only while something is ready
  // One for each place of the station: plants whose leaves come one after the other, and where the product
  // lies, which is at most as long as that object's scale.
  std::vector<engine::Ref<engine::Object>> _growing, _places;
  engine::Ref<engine::Object> _rising;  // water, at its full height when something is ready
  engine::ClipRef _sound;               // while it works
  FIELDS(StationLook, _working, _ready, _growing, _places, _rising, _sound)
};

}  // namespace game::stations
