#include "game/world/WantedPanel.hpp"

#include <numeric>

#include "engine/audio/Audio.hpp"
#include "engine/scene/Describe.hpp"
#include "game/quests/Interactable.hpp"
#include "game/ui/Sprites.hpp"

namespace game::world {

COMPONENT(WantedSlot)
COMPONENT(ModernLongUnlockBlock)
COMPONENT(UIWantedPanel)

void WantedSlot::Show(const core::Ingredient& wanted, int have) {
  const bool isOneCard = wanted.Thing.Is("KeyCard") && wanted.Amount == 1;  // the lamp shows if a card is in
  Owner().Find<items::UIUpgradableResultSlot>()->Set(*wanted.Item, isOneCard ? 0 : wanted.Amount, false,
                                                     have);
  constexpr float kMissing = 0.4f;  // alpha of a card that isn't in yet
  Owner().FindOrAdd<engine::Group>().Alpha = isOneCard && have == 0 ? kMissing : 1;
}

void WantedSlot::ShowName(const std::string& name) {
  _name->Owner().SetActive(!name.empty());
  _name->SetText(name);
}

void WantedSlot::Listen(ui::Action onTap, ui::Action onDrop) {
  _onTap = std::move(onTap);
  _onDrop = std::move(onDrop);
}

void UIWantedPanel::ShowLayout(const std::string& uid) {
  _block = nullptr;
  for (const auto& block : _blocks) {
    block->Owner().SetActive(block->Uid() == uid);
    if (block->Uid() == uid) _block = block;
  }
  _picture->Owner().SetActive(!_block);
  _cells->SetActive(!_block);
}

void UIWantedPanel::ShowAsk(const Content& content) {
  constexpr float kName = 24;  // height of a name
  const bool isAsked = !content.Ask.empty();
  _ask->SetText(content.Ask);
  _ask->Owner().SetActive(isAsked);
  for (size_t slot = 0; slot < std::min(Slots().size(), content.Wanted.size()); ++slot)
    Slots()[slot]->ShowName(isAsked ? _localization->Get(content.Wanted[slot].Thing.Uid, "Name") : "");
  auto& cells = *_cells->Find<engine::Layout>();
  cells.Spacing = isAsked ? glm::vec2(64, 8 + kName) : glm::vec2(8);  // names are broader than icons
  cells.Padding.y = isAsked ? kName : 0;
}

void UIWantedPanel::Show(const Content& content) {
  ShowLayout(content.Layout);
  _header->SetText(content.Header);
  _text->SetText(content.Text + (content.Owned.empty() ? "" : "\n") + content.Owned);
  const bool hasNames = !content.Ask.empty();
  const size_t count = content.Wanted.size(), oneLine = hasNames ? 3 : 4;
  const bool isTwoLines = hasNames && count > oneLine;
  const bool isCrowded = isTwoLines || (!content.Owned.empty() && !content.IsCard);
  if (isCrowded) _picture->Owner().SetActive(false);
  const bool isExchange = !content.Offered.empty();  // which shows the offered items, too
  _picture->Owner().Find<engine::Rect>()->SetHeight(isExchange ? 56 : 120);
  Owner().Find<engine::Layout>()->Spacing.y = isExchange ? (isTwoLines ? 7 : 10) : 16;
  _buttonText->SetText(content.Button);
  ui::UISupport::SetSprite(_block ? _block->Picture() : _picture, content.Picture);
  _cells->Find<engine::Layout>()->Columns = static_cast<int>(count > oneLine ? (count + 1) / 2 : oneLine);
  int wanted = 0, have = 0;
  for (size_t slot = 0; slot < Slots().size(); ++slot) {
    Slots()[slot]->Owner().SetActive(slot < content.Wanted.size());
    if (slot >= content.Wanted.size()) continue;
    Slots()[slot]->Show(content.Wanted[slot], content.Have[slot]);
    wanted += content.Wanted[slot].Amount;
    have += std::min(content.Have[slot], content.Wanted[slot].Amount);
  }
  ShowAsk(content);
  constexpr float kSeconds = 1.5f;  // in which the finger brings the card
  _wanted[0]->Owner().FindOrAdd<quests::FlyingFingerComponent>().Set(content.IsCard ? "MoveKeyCard" : "", 2,
                                                                     kSeconds);
  _offer->SetActive(isExchange);
  for (size_t slot = 0; slot < _offered.size(); ++slot) {
    _offered[slot]->Owner().SetActive(slot < content.Offered.size());
    if (slot < content.Offered.size())
      _offered[slot]->Set(*content.Offered[slot].Item, content.Offered[slot].Amount, false, -1);
  }
  _tank->Owner().SetActive(content.IsTank);
  _tank->SetValue(wanted > 0 ? static_cast<float>(have) / static_cast<float>(wanted) : 0);
  _lamp->Owner().SetActive(content.IsCard);
  _isWhole = have == wanted;
  _lamp->Color = _isWhole ? _open : _locked;
  _button->SetBlockedWithChangeTransparency(!content.IsReady);
}

void UIWantedPanel::Explain(int slot) const {
  if (auto* const thing = Slots()[slot]->Owner().Find<items::ItemObjectDescription>()) thing->Click();
}

void UIWantedPanel::Listen(const ui::Action& onButton, const OnSlot& onTap, const OnSlot& onDrop) {
  ListenTo(_button, onButton);
  _button->ListenBlocked(onButton);
  for (size_t slot = 0; slot < Slots().size(); ++slot) {
    const int index = static_cast<int>(slot);
    ListenTo(
        Slots()[slot], [=] { ui::Do(onTap, index); }, [=] { ui::Do(onDrop, index); });
  }
}

void UIWantedPanel::Answer() const {
  if (_lamp->Owner().IsActive())
    _lamp->Owner().Find<engine::AudioSource>()->PlaySound(_isWhole ? "card-accepted" : "card-refused");
}

}  // namespace game::world
