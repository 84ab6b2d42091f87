// Two small windows that tell the player of a low vital, and lead to a station that helps. Nothing in the
// game opens them at present.
#pragma once

#include "game/construction/ReplaceSignals.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::construction {
class NewBuildProxyHelper;
}
namespace game::core {
struct OpenStation;
}
namespace game::stations {
class StationManager;
}

namespace game::windows {

/// Closing such a window also ends the placing or moving of a building.
template <class View>
class LowVitalManager : public ui::AbstractWindowManager<View>, public ui::IPopUp, public ui::IPausesTime {
 public:
  void Hide(ui::Action onComplete) override {
    _replaceSignals.Reset.Fire();
    ui::AbstractWindowManager<View>::Hide(std::move(onComplete));
  }
  /// Hides the window at once, because another one may open.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 protected:
  player::PlayerStatus& _status = engine::Bound();

 private:
  construction::ReplaceSignals& _replaceSignals = engine::Bound();
};

class UIHpAlertView : public ui::SlidingWindowPrefab {
 public:
  void SetHp(int count) { _hpText->SetText(std::to_string(count)); }
  /// Shows the button that leads to the canopy, or only one that closes.
  void ShowButton(bool canopyShow);
  void Listen(const ui::Action& onClose, const ui::Action& onCanopy);

 private:
  engine::Ref<engine::Label> _hpText;
  engine::Ref<ui::UISimpleButton> _canopy, _ok;
  FIELDS(UIHpAlertView, _hpText, _canopy, _ok)
};

class HpAlertManager : public LowVitalManager<UIHpAlertView> {
 public:
  void Listen() override;

 private:
  void OnCanopy();

  ui::WindowsController& _windows = engine::Bound();
  const construction::NewBuildProxyHelper& _builder = engine::Bound();
  stations::StationManager& _stationManager = engine::Bound();
};

class UIThirstHungerAlertView : public ui::SlidingWindowPrefab {
 public:
  void SetHunger(int count, const engine::Color& color) { Set(*_hungerText, count, color); }
  void SetThirst(int count, const engine::Color& color) { Set(*_thirstText, count, color); }
  void Listen(const ui::Action& onClose, const ui::Action& onNet, const ui::Action& onRain);

 private:
  static void Set(engine::Label& label, int count, const engine::Color& color);

  engine::Ref<engine::Label> _thirstText, _hungerText;
  engine::Ref<ui::UISimpleButton> _net, _rain;
  FIELDS(UIThirstHungerAlertView, _thirstText, _hungerText, _net, _rain)
};

class ThirstHungerAlertManager : public LowVitalManager<UIThirstHungerAlertView> {
 public:
  void Listen() override;

 private:
  void OpenStation(const std::string& type);

  core::OpenStation& _openStation = engine::Bound();
};

}  // namespace game::windows
