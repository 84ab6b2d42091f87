// A picture that can cover the screen around an advertisement. Nothing shows it at present.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/scene/Component.hpp"
#include "engine/scene/Object.hpp"

namespace game::store {

/// The run has one splash, in front of everything else in the game.
class AdvertiseSplash : public engine::Component {
 public:
  void Inject(engine::AppPaused& onAppPause) {
    onAppPause.Leave(this, &AdvertiseSplash::OnAppPause);
    onAppPause.Listen(this, &AdvertiseSplash::OnAppPause);
  }
  void Show() { Owner().SetActive(true); }
  void Hide() { Owner().SetActive(false); }

 private:
  /// Hides the splash when the player comes back to the game.
  void OnAppPause(bool isPaused) {
    if (!isPaused) Hide();
  }
};

}  // namespace game::store
