#include "game/windows/PurchasePopup.hpp"
#include "tests/startup/GameFixture.hpp"

namespace purchase_popup_test {

using namespace game;

TEST_F(GameFixture, APurchasePopupAnswersHoweverItIsClosed) {
  engine::Container& scene = Enter("Game");
  const auto open =
      scene.Get<ui::WindowsController>().Window<windows::PurchasePopupManager, windows::PurchasePopupValue>();
  int closed = 0;
  const windows::PurchasePopupValue value = {
      .IsBigIcon = true, .Icon = "lootbox_02", .Quantity = 3, .IsSuperBox = true, .OnCloseWindow = [&] {
        ++closed;
      }};
  open.Fire(value);
  Play(0.6);
  EXPECT_EQ(closed, 0);
  scene.Get<core::OnBack>().Fire();
  Play(0.6);
  EXPECT_EQ(closed, 1);
  open.Fire(value);
  scene.Get<core::OnBackFull>().Fire();
  EXPECT_EQ(closed, 2);
}

}  // namespace purchase_popup_test
