// Windows that tell what the player needs for an island. The game only opens `RequestManager` at present.
#pragma once

#include "game/stations/ItemLocator.hpp"
#include "game/story/RequiredItems.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Translation.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::core {
struct OpenStation;
}

namespace game::map {

class NeedWaterFoodWindow : public ui::SlidingWindowPrefab {
 public:
  /// `need` is "Water" or "Food". The domain and the key name the button's text.
  void SetTexts(const std::string& need, const std::string& buttonDomain, const std::string& buttonKey);
  void Listen(const ui::Action& onClose, const ui::Action& onOk);

 private:
  engine::Ref<ui::Translation> _description, _button;
  engine::Ref<ui::UISimpleButton> _ok;
  FIELDS(NeedWaterFoodWindow, _description, _button, _ok)
};

struct NeedWaterFood {
  ui::Action CloseParent;  // closes the window that opened this one
  bool NeedWater = false, NeedFood = false;
};

/// Says that the player is too thirsty or hungry for a journey. "OK" opens the station that helps, if any.
class NeedWaterFoodWindowManager : public ui::AbstractWindowManager<NeedWaterFoodWindow>,
                                   public ui::IPopUp,
                                   public ui::IOpen<NeedWaterFood> {
 public:
  void Open(NeedWaterFood value) override;
  void Listen() override;
  /// Hides without an animation, because another window opens.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  void OnOk();

  core::OpenStation& _openStation = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::Action _closeParent;
  std::string _stationName;
};

class NoBoatWindow : public ui::SlidingWindowPrefab {
 public:
  void SetDescription(const std::string& text) { _description->SetText(text); }
  void Listen(const ui::Action& onClose, const ui::Action& onBuild);

 private:
  engine::Ref<engine::Label> _description;
  engine::Ref<ui::UISimpleButton> _build;
  FIELDS(NoBoatWindow, _description, _build)
};

/// Says that the player needs a boat, and opens its recipe. `Open` gets the type of the island.
class NoBoatWindowManager : public ui::AbstractWindowManager<NoBoatWindow>,
                            public ui::IPopUp,
                            public ui::IOpen<std::string> {
 public:
  void Open(std::string island) override;
  void Listen() override;
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

struct IslandConditionCell {
  std::string Image, Description;
  std::string Amount;  // "2/6"
  FIELDS(IslandConditionCell, Image, Description, Amount)
};

class IslandConditionsView : public ui::SlidingWindowPrefab {
 public:
  /// `own` tells where the player has what is missing, or is "".
  void Set(const std::vector<IslandConditionCell>& cells, const std::string& own);
  void Listen(const ui::Action& onClose);

 private:
  engine::Ref<ui::UISimpleButton> _ok;
  engine::Ref<ui::List> _cells;
  engine::Ref<engine::Label> _own;
  FIELDS(IslandConditionsView, _ok, _cells, _own)
};

/// Lists what the story asks for on an island, and how much the player has. The window doesn't stop the
/// journey.
class RequestManager : public ui::AbstractWindowManager<IslandConditionsView>,
                       public ui::IPopUp,
                       public ui::IOpen<std::vector<story::RequiredItem>> {
 public:
  void Open(std::vector<story::RequiredItem> required) override;
  void Listen() override { _view->Listen(OnBack()); }
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  const stations::ItemLocator& _itemLocator = engine::Bound();
};

class IslandConditionsViewNew : public ui::AbstractWindowPrefab {
 public:
  void Set(const std::string& header, const std::string& description, const std::string& icon);
  void Listen(const ui::Action& onClose, const ui::Action& onBuild);

 private:
  engine::Ref<engine::Label> _header, _description;
  engine::Ref<engine::Image> _icon;
  engine::Ref<ui::UISimpleButton> _close, _build;
  FIELDS(IslandConditionsViewNew, _header, _description, _icon, _close, _build)
};

struct IslandRequest {
  std::string Island, Required, Icon;  // the island's type, the item, the sprite
};

/// Shows one item that an island asks for, and opens its recipe.
class RequestManagerNew : public ui::AbstractWindowManager<IslandConditionsViewNew>,
                          public ui::IOpen<IslandRequest> {
 public:
  void Open(IslandRequest value) override;
  void Listen() override;

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  std::string _required;
};

}  // namespace game::map
