#include "game/map/SwimProhibition.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/ui/Panels.hpp"
#include "game/ui/Sprites.hpp"
#include "game/windows/CraftOpenValue.hpp"

namespace game::map {

COMPONENT(SwimProhibitionWindowView)

void SwimProhibitionWindowView::Show(const std::string& island, const std::string& need,
                                     const std::string& icon) {
  _islandNameText->SetText(island);
  _needText->SetText(need);
  ui::UISupport::SetSprite(_iconItem, icon);
}

void SwimProhibitionWindowView::Listen(const ui::Action& onClose, const ui::Action& onBuild) {
  ListenToClose(onClose);
  ListenTo(_buildButton, onBuild);
}

void SwimProhibitionWindowManager::Open(SwimProhibitionWindowValue value) {
  _value = std::move(value);
  const items::Item& item = _items.Get(_value.Item);
  _view->Show(_pointToString.ToString({core::MapPointType::Island, _value.IslandIndex.Island}),
              engine::Format(_localization.Get("RequestManagerNew.Description"),
                             engine::Upper(_localization.Get(_value.Item + ".Name"))),
              item.Icon);
}

void SwimProhibitionWindowManager::Listen() {
  _view->Listen(OnBack(), [this] { OnBuild(); });
}

void SwimProhibitionWindowManager::OnBuild() {
  Close();
  if (!_position.IsPlayerOnDove()) return ui::Do(_value.SwimOnDove);
  // The player is at home, but may still sit in the boat.
  _startPlace.Fire({core::MapPointType::PlayerAnchor, _position.GetAnchor()}, [this, item = _value.Item] {
    _windows.CloseAllWindows();
    _windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire({.Recipe = item});
  });
}

}  // namespace game::map
