// Shows a skin that the player has received.
#pragma once

#include "game/progression/SkinsSelector.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/ui/SkinCell.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::progression {

struct SkinTakePopupValue {
  std::string Building, Icon;
  ui::ColorType SkinColor = ui::ColorType::Blue;
  bool IsAlreadyBought = false;
};

class SkinTakePopupView : public ui::SlidingWindowPrefab {
 public:
  void Listen(ui::Action onGo, const ui::Action& onClose);
  void Unlisten() override;
  void SetDescription(const std::string& text) { _description->SetText(text); }
  void SetIcon(const std::string& icon, ui::ColorType color);

 private:
  engine::Ref<engine::Label> _description;
  engine::Ref<ui::UISimpleButton> _goButton, _closeButton;
  engine::Ref<ui::SkinCell> _skinCell;
  FIELDS(SkinTakePopupView, _description, _goButton, _closeButton, _skinCell)
};

class SkinTakePopupManager : public ui::AbstractWindowManager,
                             public ui::IPopUp,
                             public ui::IOpen<SkinTakePopupValue> {
 public:
  SkinTakePopupManager(SkinTakePopupView& view, ui::LocalizationManager& localization,
                       ISkinsSelector& skinsSelector, const SkinsData& skins, ui::WindowsController& windows,
                       core::OnBack& onBack)
      : AbstractWindowManager(view),
        _popup(view),
        _localization(localization),
        _skinsSelector(skinsSelector),
        _skins(skins),
        _windows(windows),
        _onBack(onBack) {}

  void Open(SkinTakePopupValue value) override;
  void Listen() override;

 private:
  void OnGo();
  void SelectSkin();

  engine::Ref<SkinTakePopupView> _popup;
  ui::LocalizationManager& _localization;
  ISkinsSelector& _skinsSelector;
  const SkinsData& _skins;
  ui::WindowsController& _windows;
  core::OnBack& _onBack;
  SkinTakePopupValue _value;
};

}  // namespace game::progression
