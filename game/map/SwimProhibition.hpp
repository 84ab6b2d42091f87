#pragma once

#include "game/items/Items.hpp"
#include "game/map/MapPointToString.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::map {

struct StartPlace;

struct SwimProhibitionWindowValue {
  core::Index IslandIndex;
  std::string Item;       // that the player has to have first
  ui::Action SwimOnDove;  // offers to sail home, where the item can be made
};

class SwimProhibitionWindowView : public ui::SlidingWindowPrefab {
 public:
  void Show(const std::string& island, const std::string& need, const std::string& icon);
  void Listen(const ui::Action& onClose, const ui::Action& onBuild);
  using SlidingWindowPrefab::Show;

 private:
  engine::Ref<engine::Label> _islandNameText, _needText;
  engine::Ref<engine::Image> _iconItem;
  engine::Ref<ui::UISimpleButton> _buildButton;
  FIELDS(SwimProhibitionWindowView, _islandNameText, _needText, _iconItem, _buildButton)
};

/// Tells which item the player needs for an island. The button opens the item's recipe, or offers to sail
/// home.
class SwimProhibitionWindowManager : public ui::AbstractWindowManager<SwimProhibitionWindowView>,
                                     public ui::IPopUp,
                                     public ui::IOpen<SwimProhibitionWindowValue> {
 public:
  void Open(SwimProhibitionWindowValue value) override;
  void Listen() override;
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  void OnBuild();

  PlayerPositionManager& _position = engine::Bound();
  const items::Items& _items = engine::Bound();
  MapPointToString& _pointToString = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  StartPlace& _startPlace = engine::Bound();
  SwimProhibitionWindowValue _value;
};

}  // namespace game::map
