// Gifts, prizes, offers and whatever else opens unasked wait here until they disturb nobody. The story
// doesn't, nor does what the player has bought or pressed.
#pragma once

#include <map>

#include "engine/base/Clock.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Loading.hpp"
#include "game/hud/Situation.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::hud {

class QuietMoment : public engine::ITickable {
 public:
  /// What opens under a name. Much may have changed since it was called, so it looks whether it still should.
  void Learn(const std::string& name, ui::Action open) { _known[name] = std::move(open); }
  /// However often it is called, it opens once, and also when the game is closed before.
  void Await(const std::string& name);
  void Tick() override;

 private:
  /// Ten seconds at home without fight, throw or other window. Who never has them can't wait for ever.
  bool IsNow();

  static constexpr const char* kWaiting = "moment.waiting";
  static constexpr double kBreath = 30;  // seconds, for who has just begun or climbs out of the water

  core::IDataService& _storage = engine::Bound();
  const ui::WindowsOpenSequencer& _windows = engine::Bound();
  const Situation& _situation = engine::Bound();
  engine::Ref<core::Loading> _loading = engine::Bound<core::Loading*>();
  std::map<std::string, ui::Action> _known;
  std::vector<std::string> _waiting =
      _storage.GetList<std::string>(kWaiting).value_or(std::vector<std::string>());
  double _quietFrom = engine::clock::Game() + kBreath;
  double _waited = 0;  // seconds of play at home since the last one opened
};

}  // namespace game::hud
