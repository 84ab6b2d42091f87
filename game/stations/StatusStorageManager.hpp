// The panel of the larder, the water tank and the canopy, which improve the player's vitals. Their upgrades
// take no time.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/HealthRegenerationSettings.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/stations/StationManager.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Panels.hpp"

namespace game::stations {

class UIStatusStoragePanel : public ui::AbstractPanel {
 public:
  struct PowerUp {
    std::string Level, Label;
    int Before = 0, After = 0;
    bool IsForFilm = false;  // `Before` and `After` are health for each film
  };

  void Listen(const ui::Action& onUpgrade, const ui::Action& onVideoHealth);
  void Show(const std::string& name, const std::string& level, const std::string& description,
            const std::string& icon);
  void SetStatusInfo(const std::string& value, const std::string& icon, const std::string& label,
                     bool withVideo);
  /// What the next level brings and costs.
  void ShowPowerUps(const PowerUp& next, const std::vector<core::Ingredient>& price,
                    const items::StackContainer& backpack);
  void ShowMaxLevel();

 private:
  engine::Ref<engine::Label> _name, _level, _description;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _statusText, _statusValue;
  std::vector<engine::Ref<engine::Image>> _statusImages;  // icons of the vital
  engine::Ref<ui::UISimpleButton> _statusVideo, _upgrade;
  engine::Ref<engine::Object> _upgradePanel, _maxLevel, _forVideo;
  engine::Ref<engine::Label> _nextLevelText, _powerText, _before, _after;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;
  FIELDS(UIStatusStoragePanel, _name, _level, _description, _icon, _statusText, _statusValue, _statusImages,
         _statusVideo, _upgrade, _upgradePanel, _maxLevel, _forVideo, _nextLevelText, _powerText, _before,
         _after, _slots)
};

class StatusStorageManager : public ui::AbstractPanelManager<UIStatusStoragePanel, ui::IBackpack> {
 public:
  std::string Uid() const override { return "StatusStorage"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;
  void Unlisten() override;

 private:
  struct Vital {
    std::string Uid, Icon;
  };

  const Vital& ServedVital() const;
  bool IsCanopy() const { return _instance->Name() == "Canopy"; }
  int Level() const { return static_cast<int>(_instance->Find("Level")->Value); }
  /// Null at the highest level.
  const StationUpgrade* Next() const;
  void Show();
  void OnUpgrade();
  void OnEnough();
  void OnVideoHealth();
  void Cure();

  StationManager& _stationManager = engine::Bound();
  const items::Items& _items = engine::Bound();
  player::PlayerStatus& _playerStatus = engine::Bound();
  player::ICharacteristicManager& _characteristicsManager = engine::Bound();
  const player::HealthRegenerationSettings& _regeneration = engine::Bound();
  items::PlayerBackpacksManager& _backpacksManager = engine::Bound();
  items::SelectionManager& _selection = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  engine::Ref<StationInstance> _instance;
};

}  // namespace game::stations
