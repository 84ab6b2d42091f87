// A tooltip beside the pressed cell, slot or quest button. It tells what an item is, what can be done with it
// and where it comes from, or what a quest is about.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/SharedValues.hpp"
#include "game/items/DescriptionSources.hpp"
#include "game/items/EffectInfoView.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/Repair.hpp"
#include "game/player/ActionWithItemsManager.hpp"
#include "game/player/EffectsData.hpp"
#include "game/shop/MailManager.hpp"
#include "game/stations/RecipeRules.hpp"
#include "game/stations/StationManager.hpp"
#include "game/stations/Stations.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/ui/Localization.hpp"
#include "game/windows/BaseDescription.hpp"
#include "game/windows/CraftOpenValue.hpp"
#include "game/windows/LinkDescription.hpp"
#include "game/world/ResOnIslandData.hpp"

namespace game::windows {

struct DescriptionData {
  std::string Title, Text, Icon, Background;
  std::optional<ui::ColorType> Paint;  // of a skin
  std::string Hint;                    // such as where the item comes from
  std::string Count;
  std::vector<player::WindowView> Effects;
  // What the buttons do, after hiding the tooltip. A button without an action is hidden.
  ui::Action Use, Equip, Install, Read, Repair, Make, Remove;
  ui::Action OnHide;
};

// Lines for `Effects`, with the numbers of a station or a tool.
std::vector<player::WindowView> NumbersOfStation(int level, int recipes);
std::vector<player::WindowView> NumbersOfTool(int level, int distance, int durability);

class ItemDescriptionView : public BaseDescription {
 public:
  void Inject(ui::LocalizationManager& localization, const ui::UIColorAtlas& colorAtlas);
  void Show(const DescriptionData& data, const engine::Rect& source);

 private:
  void SetPicture(const DescriptionData& data);
  void SetEffects(const std::vector<player::WindowView>& effects);
  void Offer(const engine::Ref<ui::UISimpleButton>& button, const ui::Action& action);

  engine::Ref<engine::Label> _title, _text, _hint, _count;
  engine::Ref<engine::Image> _icon, _background;
  engine::Ref<engine::Object> _effects, _buttons;
  std::vector<engine::Ref<items::EffectInfoView>> _effectViews;
  engine::Ref<ui::UISimpleButton> _use, _equip, _install, _read, _repair, _make, _remove;
  FIELDS_AFTER(BaseDescription, ItemDescriptionView, _title, _text, _hint, _count, _icon, _background,
               _effects, _buttons, _effectViews, _use, _equip, _install, _read, _repair, _make, _remove)

  ui::LocalizationManager* _localization = nullptr;
  const ui::UIColorAtlas* _colorAtlas = nullptr;
};

class DescriptionManager {
 public:
  DescriptionManager();

 private:
  void OnClick(items::BaseObjectDescription& source);
  void OnHide(items::BaseObjectDescription& source);
  void Hide() { _view->Hide(); }
  void ShowQuest(items::BaseObjectDescription& source);

  DescriptionData Describe(const items::Item& item) const;
  /// What the player can do with the selected cell.
  void AddActions(DescriptionData& data, const items::Item& item);
  /// Returns what opens the station that makes the item, or else the recipe for the station or the item.
  ui::Action WayToMake(const std::string& uid, const std::string& station);
  void AddOrigin(DescriptionData& data, const std::string& uid);
  bool IsAfloat(const std::string& uid) const;
  bool GrowsAshore(const std::string& uid) const;
  /// Whether the player has a workshop that makes this, or could build one.
  bool CanMake(const stations::StationRecipe& recipe) const;
  /// Adds how many of the item lie in chests and in the mail, and a button that opens the mailbox or a chest.
  void AddOwned(DescriptionData& data, const std::string& uid);

  LinkDescriptionManager& _links = engine::Bound();
  engine::Ref<ItemDescriptionView> _view = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  const items::Items& _items = engine::Bound();
  const items::ItemGenerator& _generator = engine::Bound();
  const world::ResOnIslandData& _plants = engine::Bound();
  const stations::Stations& _stations = engine::Bound();
  stations::RecipeRules& _rules = engine::Bound();
  stations::StationManager& _stationManager = engine::Bound();
  construction::NewBuildProxyHelper& _builder = engine::Bound();
  items::SelectionManager& _selectionManager = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  items::RepairManager& _repairManager = engine::Bound();
  player::ActionWithItemsManager& _actions = engine::Bound();
  core::PutInPlayer& _putInPlayer = engine::Bound();
  const player::EffectsData& _effectData = engine::Bound();
  story::DiaryManager& _diaryManager = engine::Bound();
  shop::MailManager& _mail = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  const ui::OpenSignal<CraftingStudiedManager, CraftOpenValue> _crafting;
  engine::Ref<items::BaseObjectDescription> _source;
};

}  // namespace game::windows
