#include "engine/services/Outside.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/shop/ItemsPurchaseWithVideo.hpp"
#include "game/shop/TryRemoveItems.hpp"
#include "tests/startup/GameFixture.hpp"

namespace items_purchase_test {

using namespace game;

TEST_F(GameFixture, MissingThingsAreBroughtForAFilm) {
  engine::Container& scene = Enter("Game");
  scene.Get<engine::Outside>().Set(engine::Service::Video, engine::Conduct::Agree);
  scene.Get<engine::Http>().SetReachability(engine::Reachability::Local);
  const auto backpack = scene.Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  backpack->ClearAll();
  backpack->Put({"Log"}, 1);
  int enough = 0;
  scene.Get<shop::TryRemoveItems>().Fire(
      {.Ingredients = {{{"Log"}, nullptr, 3, 0}, {{"Rope"}, nullptr, 1, 0}},
       .OnEnough = [&] { ++enough; },
       .Placement = "craft"});
  Play(1);
  EXPECT_EQ(enough, 0);
  const engine::Object& popup = scene.Get<shop::UIItemPurchseWithVideoPopup>().Owner();
  popup.At("Main/Panel/Buttons/Video")->Find<ui::UISimpleButton>()->Click();
  Play(1);
  EXPECT_EQ(enough, 1);
  EXPECT_EQ(backpack->Count("Log"), 3);
  EXPECT_EQ(backpack->Count("Rope"), 1);
}

}  // namespace items_purchase_test
