#include "game/stations/StatusStorageManager.hpp"

#include <algorithm>
#include <climits>
#include <map>

#include "engine/interface/Pointer.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/stations/UpgradeStationManager.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::stations {

COMPONENT(UIStatusStoragePanel)

void UIStatusStoragePanel::Listen(const ui::Action& onUpgrade, const ui::Action& onVideoHealth) {
  ListenTo(_upgrade, onUpgrade);
  ListenTo(_statusVideo, onVideoHealth);
}

void UIStatusStoragePanel::Show(const std::string& name, const std::string& level,
                                const std::string& description, const std::string& icon) {
  _name->SetText(name);
  _level->SetText(level);
  _description->SetText(description);
  ui::UISupport::SetSprite(_icon, icon);
}

void UIStatusStoragePanel::SetStatusInfo(const std::string& value, const std::string& icon,
                                         const std::string& label, bool withVideo) {
  _statusValue->SetText(value);
  _statusText->SetText(label);
  for (const auto& image : _statusImages) ui::UISupport::SetSprite(image, icon);
  ui::SceneObjectHelpers::SetActive(_statusVideo, withVideo);
}

void UIStatusStoragePanel::ShowPowerUps(const PowerUp& next, const std::vector<core::Ingredient>& price,
                                        const items::StackContainer& backpack) {
  ui::SceneObjectHelpers::ShowEither(_upgradePanel, _maxLevel, true);
  _nextLevelText->SetText(next.Level);
  _powerText->SetText(next.Label);
  _forVideo->SetActive(next.IsForFilm);
  _before->SetText(std::to_string(next.Before));
  _after->SetText(std::to_string(next.After));
  ShowPrice(_slots, price, backpack);
}

void UIStatusStoragePanel::ShowMaxLevel() {
  ui::SceneObjectHelpers::ShowEither(_upgradePanel, _maxLevel, false);
}

/// Remembers the station, because another one may be opened above this window.
void StatusStorageManager::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _instance = _stationManager.Current;
}

void StatusStorageManager::Listen() {
  _view->Listen([this] { OnUpgrade(); }, [this] { OnVideoHealth(); });
  _selection.Listen(this, &StatusStorageManager::Show);  // the player may eat meanwhile
  Show();
}

void StatusStorageManager::Unlisten() {
  _selection.Unlisten(this, &StatusStorageManager::Show);
  AbstractPanelManager::Unlisten();
}

auto StatusStorageManager::ServedVital() const -> const Vital& {
  static const std::map<std::string, Vital> kVitals = {{"FoodStorage", {"Hunger", "canned"}},
                                                       {"WaterStorage", {"Thirst", "bottle_02"}},
                                                       {"Canopy", {"Health", "heart_icon_01"}}};
  return kVitals.at(_instance->Name());
}

const StationUpgrade* StatusStorageManager::Next() const {
  const std::vector<StationUpgrade>& steps = _instance->Type->Upgrades;
  return Level() < static_cast<int>(steps.size()) ? &steps[Level()] : nullptr;
}

void StatusStorageManager::Show() {
  if (!_view) return;
  const std::string& name = _instance->Name();
  _view->Show(_localization.Get(name, "Name"), _localization.GetText("Crafting.Level", Level() + 1),
              _localization.Get(name, "Description"), _items.Get(name).Icon);
  const Vital& vital = ServedVital();
  const player::Status& status = *_playerStatus.GetStatus(vital.Uid);
  const bool isHurt = status.Normalized() < 0.75f;
  _view->SetStatusInfo(engine::Format("{0}/{1}", status.Value, status.Maximum), vital.Icon,
                       _localization.Get("StatusStorage", vital.Uid),
                       IsCanopy() && isHurt && status.Regenerate > 0);

  const StationUpgrade* const next = Next();
  if (!next) return _view->ShowMaxLevel();
  const int before = IsCanopy() ? _regeneration.GetAmountRegeneration(Level()) : status.Maximum;
  const int after = IsCanopy() ? _regeneration.GetAmountRegeneration(Level() + 1)
                               : status.Maximum + next->Recipes.at(0).TimeCoef();
  _view->ShowPowerUps({.Level = _localization.GetText("Crafting.Level", Level() + 2),
                       .Label = _localization.Get(IsCanopy() ? "Time.For" : "Status.Max"),
                       .Before = before,
                       .After = after,
                       .IsForFilm = IsCanopy()},
                      next->Ingredients, *_backpacksManager.GetLargeBackpack());
}

void StatusStorageManager::OnUpgrade() {
  if (!Next()) return;
  _tryRemoveItems.Fire({.Ingredients = Next()->Ingredients,
                        .OnEnough = [this] { OnEnough(); },
                        .Placement = "buy.ingridients.upgrade",
                        .RecipeUid = _instance->Name()});
}

void StatusStorageManager::OnEnough() {
  const StationUpgrade* const step = Next();
  if (!step) return;
  _containersProxy.RemoveItems(step->Ingredients, *_backpacksManager.GetLargeBackpack(),
                               "Upgrade." + _instance->Name());
  ++_instance->Find("Level")->Value;
  _stationManager.RefreshStatus();
  Show();
  engine::Pointer::Renew();  // or a double click would buy the next level, too
}

void StatusStorageManager::OnVideoHealth() {
  _advertise.ShowVideo(
      "restoring",
      [this](store::AdvertiseShow::Result result) {
        if (result == store::AdvertiseShow::Result::Success) Cure();
      },
      "health");
}

void StatusStorageManager::Cure() {
  _characteristicsManager.Change(
      "Health", {.Type = player::EffectType::up, .Value = _playerStatus.Health.Regenerate, .Goal = INT_MAX});
  _analytics.Event("player.status.restore", {{"restoretype", "Health"}});
  _statisticsAdd.Fire("Canopy.Cure", 1);
  Show();
}

}  // namespace game::stations
