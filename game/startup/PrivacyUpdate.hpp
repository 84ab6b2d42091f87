// What the player has to agree to before the game may use what it knows of them, or their device.
#pragma once

#include "engine/services/Ads.hpp"
#include "game/core/DataService.hpp"
#include "game/startup/Links.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class PrivacyUpdateManager : public ui::AbstractWindowManager {
 public:
  static constexpr const char* SAVE_KEY = "IsPermissionShow";  // the player has agreed

  PrivacyUpdateManager(ui::UIPrivacyUpdateView& view, core::IDataService& dataService, engine::Ads& ads,
                       const Links& links, core::OnBack& onBack)
      : AbstractWindowManager(view),
        _window(&view),
        _dataService(dataService),
        _ads(ads),
        _links(links),
        _onBack(onBack) {}

  void Listen() override;

 private:
  void OnAccept();

  engine::Ref<ui::UIPrivacyUpdateView> _window;
  core::IDataService& _dataService;
  engine::Ads& _ads;
  const Links& _links;
  core::OnBack& _onBack;
};

}  // namespace game::startup
