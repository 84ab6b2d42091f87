// Asks the player to agree to the use of their data, as the European law demands.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/services/Ads.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Links.hpp"
#include "game/startup/InfoText.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

/// Closes only when the player agrees.
class UIPrivacyUpdateView : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onAccept, const ui::Action& onMore);
  /// Shows links to the terms and the privacy policy, or a text without links if an address is missing.
  void ShowPages(const core::Links& links);

 private:
  engine::Ref<ui::UISimpleButton> _accept, _more;
  engine::Ref<InfoText> _text;
  FIELDS(UIPrivacyUpdateView, _accept, _more, _text)
};

class PrivacyUpdateManager : public ui::AbstractWindowManager<UIPrivacyUpdateView> {
 public:
  static constexpr const char* SAVE_KEY = "IsPermissionShow";  // the player has agreed

  void Listen() override;

 private:
  void OnAccept();

  core::IDataService& _dataService = engine::Bound();
  engine::Ads& _ads = engine::Bound();
  const core::Links& _links = engine::Bound();
};

}  // namespace game::startup
