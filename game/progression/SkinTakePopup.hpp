// Shows a skin that the player has received.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/items/Items.hpp"
#include "game/progression/SkinsSelector.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/ui/SkinColor.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::progression {

struct SkinTakePopupValue {
  std::string Building;
  ui::ColorType SkinColor = ui::ColorType::Blue;
  bool IsAlreadyBought = false;
  int Price = 0;  // dublons that the player got instead, if `IsAlreadyBought`
  ui::Action OnClose = nullptr;
};

class SkinTakePopupView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onGo, const ui::Action& onClose);
  void SetDescription(const std::string& text) { _description->SetText(text); }
  void SetIcon(const std::string& icon, ui::ColorType paint);

 private:
  engine::Ref<engine::Label> _description;
  engine::Ref<ui::UISimpleButton> _goButton;
  engine::Ref<engine::Image> _icon;
  FIELDS(SkinTakePopupView, _description, _goButton, _icon)
};

class SkinTakePopupManager : public ui::AbstractWindowManager<SkinTakePopupView>,
                             public ui::IPopUp,
                             public ui::IOpen<SkinTakePopupValue> {
 public:
  void Open(SkinTakePopupValue value) override;
  void Listen() override;
  void Hide(ui::Action onComplete) override;

 private:
  void OnGo();
  void SelectSkin();

  ui::LocalizationManager& _localization = engine::Bound();
  ISkinsSelector& _skinsSelector = engine::Bound();
  const SkinsData& _skins = engine::Bound();
  const items::Items& _items = engine::Bound();
  construction::INewBuild* _dove = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  SkinTakePopupValue _value;
};

}  // namespace game::progression
