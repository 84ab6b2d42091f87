#include "game/windows/Descriptions.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/DragItemCell.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/windows/BankManager.hpp"

namespace game::windows {

COMPONENT(ItemDescriptionView)

using items::ThingClass;
using ui::SceneObjectHelpers;

std::vector<player::WindowView> NumbersOfStation(int level, int recipes) {
  return {{"Hint.Header.Level", "upgrade", std::to_string(level)},
          {"Descriptions.Recipes", "scroll-unfurled", std::to_string(recipes)}};
}

std::vector<player::WindowView> NumbersOfTool(int level, int distance, int durability) {
  return {{"Hint.Header.Level", "upgrade", std::to_string(level)},
          {"Descriptions.Distance", "on-target", std::to_string(distance)},
          {"Descriptions.Wear.Title", "durability", std::to_string(durability)}};
}

void ItemDescriptionView::Offer(const engine::Ref<ui::UISimpleButton>& button, const ui::Action& action) {
  SceneObjectHelpers::SetActive(button, static_cast<bool>(action));
  if (!action) return;
  ListenTo(button, [this, action] {
    const ui::Action chosen = action;  // a copy, since hiding the tooltip deletes the button's callback
    Hide();
    chosen();
  });
}

void ItemDescriptionView::Inject(ui::LocalizationManager& localization, const ui::UIColorAtlas& colorAtlas) {
  _localization = &localization;
  _colorAtlas = &colorAtlas;
}

void ItemDescriptionView::SetPicture(const DescriptionData& data) {
  ui::UISupport::SetSprite(_icon, data.Icon);
  ui::UISupport::SetSprite(_background, data.Background);
  _icon->Color = data.Paint ? ui::ToColor(*data.Paint) : engine::Color{};
  if (data.Paint) _icon->SetSprite(_colorAtlas->GetSprite(data.Icon));
}

void ItemDescriptionView::SetEffects(const std::vector<player::WindowView>& effects) {
  SceneObjectHelpers::SetActive(_effects, !effects.empty());
  for (size_t line = 0; line < _effectViews.size(); ++line) {
    SceneObjectHelpers::SetActive(_effectViews[line], line < effects.size());
    if (line >= effects.size()) continue;
    const player::WindowView& effect = effects[line];
    _effectViews[line]->Set(_localization->Get(effect.Localization), effect.Value, effect.Icon);
  }
}

void ItemDescriptionView::Show(const DescriptionData& data, const engine::Rect& source) {
  Unlisten();
  _title->SetText(data.Title);
  _text->SetText(data.Text);
  _hint->SetText(data.Hint);
  SceneObjectHelpers::SetActive(_hint, !data.Hint.empty());
  _count->SetText(data.Count);
  SetPicture(data);
  SetEffects(data.Effects);
  const std::pair<engine::Ref<ui::UISimpleButton>, ui::Action> buttons[] = {
      {_use, data.Use},       {_equip, data.Equip}, {_install, data.Install}, {_read, data.Read},
      {_repair, data.Repair}, {_make, data.Make},   {_remove, data.Remove}};
  bool hasButton = false;
  for (const auto& [button, action] : buttons) {
    Offer(button, action);
    hasButton |= static_cast<bool>(action);
  }
  SceneObjectHelpers::SetActive(_buttons, hasButton);
  ShowAt(source, data.OnHide);
}

DescriptionManager::DescriptionManager()
    : _crafting(engine::Bound<ui::WindowsController>().Window<CraftingStudiedManager, CraftOpenValue>()) {
  engine::Bound<items::DescriptionClick>().Listen(this, &DescriptionManager::OnClick);
  engine::Bound<items::DescriptionHide>().Listen(this, &DescriptionManager::OnHide);
  _selectionManager.Listen(this, &DescriptionManager::Hide);
}

void DescriptionManager::OnHide(items::BaseObjectDescription& source) {
  if (_source.Get() == &source && _view) Hide();
}

void DescriptionManager::OnClick(items::BaseObjectDescription& source) {
  if (const auto* const link = dynamic_cast<LinkObjectDescription*>(&source)) return _links.Show(*link);
  if (dynamic_cast<const items::QuestObjectDescription*>(&source)) return ShowQuest(source);
  if (!_items.Expect(source.Name(), "a description")) return;
  const items::Item& item = _items.Get(source.Name());
  _source = source;
  DescriptionData data = Describe(item);
  const auto* const cell = source.Owner().Find<items::UIDragItemCell>();
  if (cell && cell->IsItem()) {  // an empty cell shows an item that the player needs
    if (!source.IsGlance()) AddActions(data, item);
  } else {
    AddOrigin(data, item.GetUid());
    AddOwned(data, item.GetUid());
  }
  _view->Show(data, *source.Owner().Find<engine::Rect>());
}

void DescriptionManager::ShowQuest(items::BaseObjectDescription& source) {
  _source = source;
  _view->Show({.Title = _localization.Get("Quest.Name", source.Name()),
               .Text = _localization.Get("Quest.Description", source.Name())},
              *source.Owner().Find<engine::Rect>());
}

DescriptionData DescriptionManager::Describe(const items::Item& item) const {
  const std::string& uid = item.GetUid();
  const std::string more = uid + ".Description2";  // few items have this text
  return {.Title = _localization.Get(uid, "Name"),
          .Text = _localization.Get(uid, "Description") +
                  (_localization.Has(more) ? "\n" + _localization.Get(more) : ""),
          .Icon = item.Icon,
          .Background = item.BackgroundIcon,
          .Paint = item.Kind == ThingClass::Skin ? std::optional(item.SkinColor) : std::nullopt,
          .Effects =
              _effectData.GetData(uid) ? _effectData.GetWindowView(uid) : std::vector<player::WindowView>()};
}

void DescriptionManager::AddActions(DescriptionData& data, const items::Item& item) {
  items::Cell* const cell = _selectionManager.GetSelected();
  if (!cell || cell->Thing() != &item) return;
  if (cell->Quantity() > 1) data.Count = std::to_string(cell->Quantity());
  const auto& container = _selectionManager.SelectedContainer;
  const std::string storage = container && container->Storage ? container->Storage->Uid() : "";
  const bool isWorn = storage == "Equipment" || storage == "Belt";
  const ui::Action wear = isWorn ? ui::Action() : [this] { _putInPlayer.Fire(); };
  switch (item.Kind) {
    case ThingClass::Food:
    case ThingClass::Consumable:
    case ThingClass::Water:
      data.Use = [this] { _selectionManager.OnConsume(); };
      _statisticsInc.Fire("window.consumable." + item.GetUid() + ".open");
      data.OnHide = [this] { _statisticsInc.Fire("window.consumable.close"); };
      break;
    case ThingClass::Tools:
    case ThingClass::Weapon:
    case ThingClass::Hat:
    case ThingClass::Cape:
    case ThingClass::Pants:
    case ThingClass::Boots:
      if (items::RepairManager::CanRepair(*cell))
        data.Repair = [this, selected = _selectionManager.Selected] { _repairManager.Open(selected); };
      else
        data.Equip = wear;
      break;
    case ThingClass::Backpack:
      data.Equip = wear;
      break;
    case ThingClass::DiaryRecord:
      data.Read = [this] { _diaryManager.UseDiaryRecord(); };
      return;
    case ThingClass::Skin:
      data.Use = [this] { _selectionManager.OnUseSkin(); };
      break;
    case ThingClass::Build:
      data.Hint = _localization.Get("Interface.Station.Available");
      break;
    default:
      if (!core::SaveSwitches::SandboxEnabled) {
        const auto* const made = _stations.GetRecipeWithResult(item.GetUid());
        data.Make = WayToMake(item.GetUid(), made ? made->Station : "");
      }
      break;
  }
  const bool isHook = item.GetUid() == "Hook" || item.GetUid() == "MetalHook";
  const bool isWornBackpack = item.Kind == ThingClass::Backpack && storage == "Belt";
  if (_selectionManager.IsSelectedDesctructable() && !isHook && !isWornBackpack)
    data.Remove = [this] { _actions.ThrowAway(); };
}

bool DescriptionManager::IsAfloat(const std::string& uid) const {
  const auto kinds = _generator.GetPickableUids();
  return std::any_of(kinds.begin(), kinds.end(), [&](const std::string& kind) {
    const auto& entries = _generator.Get(kind)->Items;
    return std::any_of(entries.begin(), entries.end(), [&](const auto& entry) { return entry.Name == uid; });
  });
}

bool DescriptionManager::GrowsAshore(const std::string& uid) const {
  return std::ranges::any_of(_plants.All(), [&](const world::Res& plant) {
    return std::ranges::find(plant.Drops, uid, &world::DropsInRes::Item) != plant.Drops.end();
  });
}

void DescriptionManager::AddOwned(DescriptionData& data, const std::string& uid) {
  if (const int sent = _mail.CountOf(uid); sent > 0) {
    data.Hint = _localization.GetText("Origin.Mail", sent) + "\n" + data.Hint;
    if (!core::SaveSwitches::SandboxEnabled)
      data.Make = [this, uid] {
        _mail.BringToTop(uid);
        _windows.Window<BankManager, std::string>().Fire("Mail");
      };
  }
  const auto [amount, fullest] = _stationManager.FindInChests(uid);
  if (amount == 0) return;
  data.Hint = _localization.GetText("Origin.Chest", amount) + "\n" + data.Hint;
  if (_place->Value() == core::PositionType::Anchor)
    data.Make = [this, chest = fullest] { _stationManager.OpenUid(chest); };
}

bool DescriptionManager::CanMake(const stations::StationRecipe& recipe) const {
  int level = 1;  // of a new workshop
  for (const stations::StationInstance* const station : _stationManager.FindStations(recipe.Station))
    level = std::max(level, station->GetLevel() + 1);
  const items::Recipe* const workshop = _items.GetRecipeWithResultItem(recipe.Station);
  return level >= recipe.Level && (!workshop || _rules.IsLevelEnough(*workshop));
}

void DescriptionManager::AddOrigin(DescriptionData& data, const std::string& uid) {
  const std::string own = "Origin." + uid;  // some items have a text of their own
  const bool isAfloat = IsAfloat(uid), isAshore = GrowsAshore(uid) || _localization.Has(own);
  const items::Recipe* const byHand = _items.GetRecipeWithResultItem(uid);
  const bool isByHand = byHand && _rules.IsLevelEnough(*byHand);
  const stations::StationRecipe* const made = isByHand ? nullptr : _stations.GetRecipeWithResult(uid);
  // A workshop that can't make it yet is told of only when there is no other way.
  const bool hasOtherWay = isAfloat || isAshore || byHand;
  const std::string station = made && (CanMake(*made) || !hasOtherWay) ? made->Station : "";

  const auto tell = [&](const std::string& way) { data.Hint += (data.Hint.empty() ? "" : "\n") + way; };
  if (!station.empty()) tell(_localization.GetText("Origin.Station", _localization.Get(station, "Name")));
  if (isByHand) tell(_localization.Get("Origin.Hands"));
  if (isAfloat) tell(_localization.Get("Origin.Afloat"));
  if (isAshore)
    tell(_localization.Get(_localization.Has(own) ? own : "Origin.Ashore"));
  else if (data.Hint.empty())
    tell(byHand ? _localization.GetText("Origin.Later", byHand->Level) : _localization.Get("Origin.Ashore"));
  data.Make = WayToMake(uid, station);
}

/// Null in many cases, such as away from home, or for an item whose recipe is in another tab than
/// "Decorative".
ui::Action DescriptionManager::WayToMake(const std::string& uid, const std::string& station) {
  const items::Recipe* const byHand = _items.GetRecipeWithResultItem(uid);
  if (_place->Value() != core::PositionType::Anchor || (byHand && byHand->Type != "Decorative"))
    return nullptr;
  const stations::Station* const type = _stations.Find(station);
  if (type && type->Kind == stations::StationKind::Catcher)
    return nullptr;  // fish nets and lobster traps have no window
  if (!station.empty() && _builder.IsItemAlreadyBuild(station))
    return [=, this] { _stationManager.Open(station, uid); };
  const items::Recipe* const recipe = station.empty() ? byHand : _items.GetRecipeWithResultItem(station);
  const bool isSeaNearer = recipe && !station.empty() && IsAfloat(uid) && !_rules.IsLevelEnough(*recipe);
  const bool isLater = recipe && station.empty() && !_rules.IsLevelEnough(*recipe);
  if (!recipe || isSeaNearer || isLater) return nullptr;
  return [this, recipe] { _crafting.Fire({.Recipe = recipe->Uid}); };
}

}  // namespace game::windows
