#include "engine/input/Input.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "tests/startup/GameFixture.hpp"

namespace purchase_popup_test {

using namespace game;

TEST_F(GameFixture, APurchasePopupAnswersHoweverItIsClosed) {
  engine::Container& scene = Enter("Game");
  const auto open =
      scene.Get<ui::WindowsController>().Window<windows::PurchasePopupManager, windows::PurchasePopupValue>();
  int closed = 0;
  const windows::PurchasePopupValue value = {.IsBigIcon = true,
                                             .Icon = "lootbox_02",
                                             .Quantity = 3,
                                             .IsSuperBox = true,
                                             .OnCloseWindow = [&] { ++closed; },
                                             .Things = {{"Rope", 11}, {"Cloth", 1}}};
  open.Fire(value);
  const std::string text =
      scene.Get<windows::UIPurchasePopup>().Owner().At("Main/Panel/Text")->Find<engine::Label>()->GetText();
  EXPECT_TRUE(text.starts_with("<b>Rope (11), Cloth</b>\n")) << text;
  Play(0.6);
  EXPECT_EQ(closed, 0);
  scene.Get<core::OnBack>().Fire();
  Play(0.6);
  EXPECT_EQ(closed, 1);
  open.Fire(value);
  scene.Get<core::OnBackFull>().Fire();
  EXPECT_EQ(closed, 2);
}

TEST_F(GameFixture, NobodyHearsOfMailThatIsGone) {
  for (const bool isThere : {true, false}) {
    engine::Container& scene = Enter("Game");
    Play(0.5);
    scene.Get<enemies::EnemyFabric>().DestroyAllEnemies();
    scene.Get<core::Swimming>().Fire(true);  // the popup waits
    Play(0.1);
    auto& mail = scene.Get<shop::MailManager>();
    mail.PutMessage({"Rope", 2});
    scene.Get<shop::ModernShopMail>().ShowSendMailWindow("lootbox_02", {"Rope"}, true);
    while (!isThere && mail.Find({"Rope", 2}) >= 0) mail.RemoveMessage(mail.Find({"Rope", 2}));
    scene.Get<core::Swimming>().Fire(false);
    Play(6);
    EXPECT_EQ(scene.Get<windows::UIPurchasePopup>().Owner().IsActive(), isThere);
  }
}

/// The key that has opened a window closes it, but whoever walks has opened none.
TEST_F(GameFixture, WhoWalksOnReadsWhatOpensByItself) {
  engine::Container& scene = Enter("Game");
  Play(0.5);
  const auto step = [] {
    for (const bool down : {true, false}) engine::Input::PressKey("W", down);
    Play(0.6);
  };
  scene.Get<ui::WindowsController>()
      .Window<windows::PurchasePopupManager, windows::PurchasePopupValue>()
      .Fire({.Things = {{"Rope", 1}}});
  step();
  step();
  EXPECT_TRUE(scene.Get<windows::UIPurchasePopup>().Owner().IsActive());
}

}  // namespace purchase_popup_test
