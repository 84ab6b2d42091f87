// Shows the effects on the play screen, one icon for each characteristic. A tap on an icon can offer a remedy
// from the backpack, or relief in return for a film.
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/player/EffectPanel.hpp"
#include "game/player/ItemsForConsume.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::quests {
class QuestManager;
}
namespace game::player {

class EffectViewManager : public ui::AbstractPanelManager<UiEffectPanel, hud::IHud> {
 public:
  void Create(const EffectData& effect);
  void Remove(const EffectData& effect);

  std::string Uid() const override { return "EffectPanelManager"; }
  void Attach(engine::Object* parent) override;

 private:
  void OnHintClick(items::HintStatusDataBase& data);
  void OnOkClick();
  void Warn(const EffectData& effect);
  void FindHelp(const std::string& uid);
  void GiveFood(const std::string& characteristic);

  ItemsForConsume& _items = engine::Bound();
  items::Consumator& _consumator = engine::Bound();
  const quests::QuestManager& _quests = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::StatisticsAdd& _statistics = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::CharacteristicChanged& _changed = engine::Bound();

  std::vector<std::string> _effects;      // shown
  std::map<std::string, double> _warned;  // when each hint was last shown
  // What the last hint offers.
  items::CellRef _need;
  std::string _uid;  // of the effect that a film brings
  bool _isVideo = false;
};

}  // namespace game::player
