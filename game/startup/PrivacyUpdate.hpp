// What the player has to agree to before the game may use what it knows of them, or their device.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/services/Ads.hpp"
#include "game/core/DataService.hpp"
#include "game/startup/Links.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class PrivacyUpdateManager : public ui::AbstractWindowManager<ui::UIPrivacyUpdateView> {
 public:
  static constexpr const char* SAVE_KEY = "IsPermissionShow";  // the player has agreed

  void Listen() override;

 private:
  void OnAccept();

  core::IDataService& _dataService = engine::Bound();
  engine::Ads& _ads = engine::Bound();
  const Links& _links = engine::Bound();
};

}  // namespace game::startup
