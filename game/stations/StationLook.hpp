// Shows on a station's model what the station does: parts move while it works, plants grow, and ready
// products lie there.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/scene/Object.hpp"

namespace game::stations {

class StationLookManager;

class StationLook : public engine::Component {
 public:
  /// What one place of the station makes.
  struct Made {
    std::string Item;  // "" when the place is free
    float Part = 0;    // progress of the item from 0 to 1; at 1 the item is ready
  };

  void Inject(StationLookManager* looks) { _looks = looks; }

  /// `made` lists the places in their order. Missing ones are free.
  void Show(const std::vector<Made>& made);
  bool IsWorking() const { return _isWorking; }
  const engine::ClipRef& Sound() const { return _sound; }

 private:
  void OnStarted() override;

  void Grow(size_t place, float part);
  void Lay(size_t place, const std::string& item);

  StationLookManager* _looks = nullptr;  // none in the preview of a construction
  bool _isWorking = false;
  std::vector<std::string> _lying;

  // In templates all of these are visible, because icons are made from templates. An animator beside this
  // component has the bool "Working".
  std::vector<engine::Ref<engine::Object>> _working;  // visible only while the station works
  std::vector<engine::Ref<engine::Object>> _ready;    // visible only while something is ready
  // One object for each place of the station: plants, whose children are leaves, and spots where products
  // lie. A product is at most as long as its spot's scale.
  std::vector<engine::Ref<engine::Object>> _growing, _places;
  engine::Ref<engine::Object> _rising;  // water, at its full height when something is ready
  engine::ClipRef _sound;               // played while the station works
  FIELDS(StationLook, _working, _ready, _growing, _places, _rising, _sound)
};

}  // namespace game::stations
