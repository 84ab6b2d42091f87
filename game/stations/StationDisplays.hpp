// Parts of the panel of a station that can be upgraded: the chosen recipe, and the station's level.
#pragma once

#include "game/hud/SelectorButton.hpp"
#include "game/items/Containers.hpp"
#include "game/items/EffectInfoView.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/player/EffectsData.hpp"
#include "game/stations/Stations.hpp"

namespace game::stations {

class UIUpgradableResultDisplay : public engine::Component {
 public:
  void Inject(engine::Container& di) { _di = &di; }

  void Listen(ui::Action onBack, ui::Action onCook);
  void Unlisten();
  /// `container` tells how much the player has of each ingredient.
  void SetRecipe(const StationRecipe& recipe, const items::StackContainer& container,
                 const std::vector<player::WindowView>& effects);
  void SetInput(int index, const StationRecipe& recipe, const items::StackContainer& container);
  void SetDescription(const items::Item& item);
  void SetEffects(const std::vector<player::WindowView>& effects);
  void FocusButton(bool flashing) { _cook->ShowSelect(flashing); }
  /// While `on`, a text in place of the cook button tells that no place is left.
  void EnableHintEndSlots(bool on);
  void SetTimer(const std::string& time) { _duration->SetText(time); }

 private:
  void OnCreated() override;

  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _input;
  engine::Ref<items::UIUpgradableResultSlot> _output;
  engine::Ref<engine::Label> _duration;
  engine::Ref<ui::UISimpleButton> _back;
  engine::Ref<hud::UISelectorButton> _cook;
  engine::Ref<engine::Object> _effectContent, _hintEndSlots;
  std::vector<engine::Ref<items::EffectInfoView>> _effectViews;
  FIELDS(UIUpgradableResultDisplay, _input, _output, _duration, _back, _cook, _hintEndSlots, _effectContent,
         _effectViews)

  engine::Container* _di = nullptr;
  engine::Ref<items::ItemObjectDescription> _descr;
  engine::Ref<items::ItemObjectFindDescription> _desc;
};

class UIUpgradableDisplay : public engine::Component {
 public:
  void Listen(ui::Action onUpgradeEnabled, ui::Action onSpeedUp);
  void Unlisten();
  void SetMaxLevel();
  void SetLevel(const std::string& prev, const std::string& next);
  void SetRemainingTime(const std::string& text) { _remainingTimeForUpgrade->SetText(text); }
  /// `normalized` is the progress of an upgrade. At 0 and at 1 none is under way.
  void SetProgress(float normalized, bool isSpeedUp);
  void EnableUpgradeButton(bool isEnable) { _upgradeEnabled->SetBlockedWithChangeTransparency(!isEnable); }

 private:
  engine::Ref<engine::Label> _prevLevel, _nextLevel;
  engine::Ref<engine::Slider> _progressBar;
  engine::Ref<ui::UISimpleButton> _upgradeEnabled, _speedUp;
  engine::Ref<engine::Label> _remainingTimeForUpgrade, _maxLevel;
  FIELDS(UIUpgradableDisplay, _prevLevel, _nextLevel, _progressBar, _upgradeEnabled, _speedUp,
         _remainingTimeForUpgrade, _maxLevel)
};

}  // namespace game::stations
