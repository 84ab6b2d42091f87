#pragma once

#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::world {

struct LongUnlockDoneData {
  std::string Header, Description;
  int AmountDublon = 0;
};

class LongUnlockDonePopupWindow : public ui::SlidingWindowPrefab {
 public:
  void Set(const LongUnlockDoneData& data);
  void Listen(const ui::Action& onClose);

 private:
  engine::Ref<engine::Label> _header, _description, _amountDublonsText;
  engine::Ref<ui::UISimpleButton> _take;
  FIELDS(LongUnlockDonePopupWindow, _header, _description, _amountDublonsText, _take)
};

/// Tells how many dublons the player has found after a long repair.
class LongUnlockDonePopupManager : public ui::AbstractWindowManager<LongUnlockDonePopupWindow>,
                                   public ui::IPopUp,
                                   public ui::IPausesTime,
                                   public ui::IOpen<LongUnlockDoneData> {
 public:
  void Open(LongUnlockDoneData data) override { _view->Set(data); }
  void Listen() override { _view->Listen(OnBack()); }
};

}  // namespace game::world
