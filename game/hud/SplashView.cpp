#include "game/hud/SplashView.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "game/progression/LevelUp.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(SubMessage)
COMPONENT(SplashView)

void SubMessage::Set(const SplashSub& sub) {
  ui::UISupport::SetSprite(&*_icon, sub.Icon);
  ui::UISupport::SetSprite(&*_background, sub.Background);
  _lable->SetText(sub.Text);
}

void SplashView::DisableAllSubs() {
  for (const auto& message : _messages) message->Owner().SetActive(false);
}

void SplashView::ShowItemGet(const ItemAdd& item) {
  if (!item.Icon.empty()) ui::UISupport::SetSprite(&*_itemImage, item.Icon);
  if (!item.Name.empty()) _itemTitle->SetText(item.Name);
  DisableAllSubs();
  for (size_t line = 0; line < std::min(_messages.size(), item.Subs.size()); ++line) {
    _messages[line]->Owner().SetActive(true);
    _messages[line]->Set(item.Subs[line]);
  }
  const auto* const level = engine::World::Find<progression::LevelUp>();
  engine::Later(*this, level && level->IsAnimate() ? 6 : 0.5, [this] { _animItem->SetTrigger("Show"); });
}

}  // namespace game::hud
