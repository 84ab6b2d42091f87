#include "game/items/ExtendView.hpp"

#include "engine/scene/Describe.hpp"

namespace game::items {

COMPONENT(ExtendView)

void ExtendView::ShowExtendButton(bool show, int position) {
  engine::Object& button = ExtendButton->Owner();
  button.SetActive(show);
  if (!show || position >= static_cast<int>(ExtendContainer->Cells.size())) return;
  button.SetParent(&ExtendContainer->Cells[position]->Owner());
  button.Find<engine::Rect>()->Cover();
}

void ExtendView::Show(const IStorage* currentBackpack, bool isExtend) {
  const bool isSmall = currentBackpack && currentBackpack->Uid() == "StartBackpack";
  _blockedLine.at(0)->SetActive(!isExtend);
  _blockedLine.at(1)->SetActive(!currentBackpack);
  _blockedLine.at(2)->SetActive(!currentBackpack || isSmall);
}

}  // namespace game::items
