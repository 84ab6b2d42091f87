#include "game/startup/PrivacyUpdate.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/Translation.hpp"

namespace game::startup {

COMPONENT(UIPrivacyUpdateView)

void UIPrivacyUpdateView::Listen(const ui::Action& onAccept, const ui::Action& onMore) {
  ListenTo(_accept, onAccept);
  ListenTo(_more, onMore);
}

void UIPrivacyUpdateView::ShowPages(const core::Links& links) {
  const bool areThere = !links.Terms.empty() && !links.Privacy.empty();
  _more->Owner().SetActive(areThere);
  _text->SetLinks({links.Terms, links.Privacy});
  _text->Owner().Find<ui::Translation>()->Set("Label", areThere ? "PrivacyText" : "PrivacyPlain");
}

void PrivacyUpdateManager::Listen() {
  _view->ShowPages(_links);
  _view->Listen([this] { OnAccept(); }, [this] { engine::device::OpenUrl(_links.Privacy); });
}

void PrivacyUpdateManager::OnAccept() {
  _ads.GrantConsent();
  _dataService.SetBool(SAVE_KEY, true);
  _dataService.Save(false);
  Close();
}

}  // namespace game::startup
