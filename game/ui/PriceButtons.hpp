// Buttons that cost a film, dublons or a wait, and a view of the player's dublons.
#pragma once

#include "game/ui/Buttons.hpp"

namespace game::ui {

enum class CostType { Free = -1, Video = 0, Dublon = 1 };
NAMES(CostType, Free, Video, Dublon)

class ButtonWithCost : public UISimpleButton {
 public:
  void SetType(CostType type, int cost);
  void SetType(int cost);  // -1 is free, 0 a film, more the price in dublons
  CostType GetType() const { return _type; }

 private:
  engine::Ref<engine::Object> _freeView, _videoView, _dublonView;
  engine::Ref<engine::Label> _cost;
  CostType _type = CostType::Free;
  FIELDS(ButtonWithCost, _freeView, _videoView, _dublonView, _cost, _type)
};

class UIVideoButton : public UIBlinkButton {
 public:
  enum class ButtonType { None, Video, Dublons, NoInternet };

  void Initialize(ButtonType type);
  void SetCost(int cost);

 private:
  engine::Ref<engine::Object> _videoButton, _dublonsButton, _noInternetButton;
  engine::Ref<engine::Label> _costText;
  FIELDS(UIVideoButton, _videoButton, _dublonsButton, _noInternetButton, _costText)
};

/// A button that can be used again about `_timer` seconds after each click. A new button begins with a short
/// wait.
class ButtonWithWaitTimer : public UISimpleButton {
 public:
  void Click() override;
  void SetTimer();  // begins the wait without a click

 private:
  void OnFrame() override;
  void Show();

  int _timer = 0;
  engine::Ref<engine::Object> _enabledState, _disabledState;
  engine::Ref<engine::Label> _timerText;
  bool _enabled = false;
  double _timerCounter = 0;  // in real seconds, when the wait ends
  int _pauseUpdate = 0;      // frames since the last look at the clock
  FIELDS(ButtonWithWaitTimer, _timer, _enabledState, _disabledState, _timerText)
};

/// How many dublons the player has, with a button that leads to the shop.
class UIDublonView : public engine::Component {
 public:
  void Listen(Action onShop) { _shop->Listen(std::move(onShop)); }
  void Unlisten() { _shop->Unlisten(); }
  void Show();
  void Hide();
  void SetDublon(int count);

 private:
  void OnCreated() override;

  engine::Ref<engine::Animator> _animator;  // by default this object's animator
  engine::Ref<UISimpleButton> _shop;
  engine::Ref<engine::Label> _dublonCount;
  FIELDS(UIDublonView, _animator, _shop, _dublonCount)
};

}  // namespace game::ui
