// Gifts, prizes, offers and other things that open unasked can wait here until they disturb nobody. The story
// doesn't wait, nor does what the player has bought or pressed.
#pragma once

#include <map>

#include "engine/base/Clock.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Loading.hpp"
#include "game/hud/PlayerSituation.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::hud {

class QuietMomentQueue : public engine::ITickable {
 public:
  /// `open` runs when `name` has waited long enough. Much may have changed by then, so `open` has to check
  /// whether there still is something to open.
  void Register(const std::string& name, ui::Action open) { _known[name] = std::move(open); }
  /// Opens what `name` stands for at the next quiet moment: only once, however often this is called until
  /// then, and also after a restart.
  void Enqueue(const std::string& name);
  void Tick() override;

 private:
  /// True after ten seconds at home without a fight, a throw or another window. After minutes of waiting less
  /// is enough.
  bool UpdateWait();

  static constexpr const char* kWaiting = "moment.waiting";
  static constexpr double kBreath = 30;  // seconds, after the game begins or the player swims

  core::IDataService& _storage = engine::Bound();
  const ui::WindowsOpenSequencer& _windows = engine::Bound();
  const PlayerSituation& _situation = engine::Bound();
  engine::Ref<core::Loading> _loading = engine::Bound<core::Loading*>();
  std::map<std::string, ui::Action> _known;
  std::vector<std::string> _waiting =
      _storage.GetList<std::string>(kWaiting).value_or(std::vector<std::string>());
  double _quietFrom = engine::clock::Game() + kBreath;
  double _waited = 0;  // seconds of play at home for which something has waited
};

}  // namespace game::hud
