// A player who lacks things learns where to find them, can buy them, and is now and then offered a pack.
#include "engine/services/ServiceStubs.hpp"
#include "game/core/Lessons.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/shop/ItemsPurchaseManager.hpp"
#include "game/shop/OneItemOffer.hpp"
#include "tests/stations/Homestead.hpp"

namespace items_purchase_test {

using namespace game;
using namespace game::shop;

struct MissingThings : Homestead {
  MissingThings() {
    for (const engine::Service service : {engine::Service::Video, engine::Service::Store})
      Get<engine::ServiceStubs>().Set(service, engine::Conduct::Agree);
    core::Lessons::TutorialDone = true;
    Get<items::PlayerBackpacksManager>().GetLargeBackpack()->ClearAll();
    Play(0.5);
  }
  static auto Backpack() { return Get<items::PlayerBackpacksManager>().GetLargeBackpack(); }
  static void FillPockets() {
    while (Backpack()->GetFitAmount({"Stone"}, 1) > 0) Backpack()->Put({"Stone"}, 1);
  }
  /// Sets how many times something was missing so far.
  static void SetTimes(int times) { Get<core::IDataService>().SetInt("one.item.offer.starter", times); }

  void Want(const std::string& recipe, const std::vector<core::Ingredient>& ingredients) {
    Get<items::TryRemoveItems>().Fire({.Ingredients = ingredients,
                                       .OnEnough = [this] { ++made; },
                                       .Placement = "craft",
                                       .RecipeUid = recipe});
    Play(0.5);
  }
  template <class View>
  static void Press(const char* button) {
    Get<View>()
        .Owner()
        .At(std::string("Main/Panel/Buttons/") + button)
        ->template Find<ui::UISimpleButton>()
        ->Click();
    Play(1);
  }
  static bool TellsWhere() { return Get<UIItemPurchseWithVideoPopup>().Owner().IsActive(); }
  static std::string Text() {
    return Get<UIItemPurchseWithVideoPopup>().Owner().At("Main/Panel/Text")->Find<engine::Label>()->GetText();
  }
  static bool IsSold() {
    return Get<UIItemPurchseWithVideoPopup>().Owner().At("Main/Panel/Buttons")->IsActive();
  }
  static std::string NameOf(const std::string& product) {
    const auto& helper = Get<ModernShopHelper>();
    return product.empty() ? "" : helper.GetLook(*helper.GetIapItem(product)).Name;
  }
  /// The name of the pack that is offered, or "".
  static std::string Offer() {
    const engine::Object& offer = Get<OfferView>().Owner();
    return offer.IsActive() ? offer.At("Main/Panel/Header")->Find<engine::Label>()->GetText() : "";
  }
  static void CloseAll() {
    Get<core::OnBackFull>().Fire();
    Play(0.5);
  }

  int made = 0;
};

TEST_F(MissingThings, AreBroughtForAFilmForMoneyAndForGold) {
  Backpack()->Put({"Log"}, 1);
  Want("", {{{"Log"}, nullptr, 3}, {{"Rope"}, nullptr, 1}});
  EXPECT_EQ(made, 0);
  Press<UIItemPurchseWithVideoPopup>("Video");
  EXPECT_EQ(made, 1);
  EXPECT_EQ(Backpack()->Count(core::ThingType{"Log"}), 3);
  EXPECT_EQ(Backpack()->Count(core::ThingType{"Rope"}), 1);

  Want("", {{{"Plank"}, nullptr, 40}});
  Press<UIItemPurchseWithVideoPopup>("Buy");
  EXPECT_EQ(made, 2);

  Get<engine::ServiceStubs>().Set(engine::Service::Store, engine::Conduct::Refuse);
  Want("", {{{"Nails"}, nullptr, 40}});
  Press<UIItemPurchseWithVideoPopup>("Buy");
  EXPECT_EQ(made, 2);
  EXPECT_EQ(Backpack()->Count(core::ThingType{"Nails"}), 0);
  CloseAll();

  // What finds no room is paid for, too, and waits in the mailbox.
  FillPockets();
  Dublons() = 1000;
  Want("", {{{"Nails"}, nullptr, 40}});
  Press<UIItemPurchseWithVideoPopup>("Coins");
  EXPECT_EQ(made, 2);
  EXPECT_EQ(Owned()["Nails"], 40);
  EXPECT_LT(Dublons(), 1000);
  CloseAll();
  Want("", {{{"Nails"}, nullptr, 40}});
  EXPECT_THAT(Text(), testing::EndsWith("<b>In your mail</b>: Nails (40)"));
  EXPECT_FALSE(IsSold());  // the player has already paid for these
}

/// A purchase brings the things of its own request, also when another request comes before it ends.
TEST_F(MissingThings, DontGetMixedUp) {
  Get<engine::ServiceStubs>().Set(engine::Service::Store, engine::Conduct::Agree, 2);
  Want("", {{{"Plank"}, nullptr, 40}});
  Press<UIItemPurchseWithVideoPopup>("Buy");
  int other = 0;
  Get<items::TryRemoveItems>().Fire({.Ingredients = {{{"Glass"}, nullptr, 8}}, .OnEnough = [&] { ++other; }});
  Play(3);
  EXPECT_EQ(made, 1);
  EXPECT_EQ(other, 0);
  EXPECT_EQ(Backpack()->Count(core::ThingType{"Plank"}), 40);
  EXPECT_EQ(Backpack()->Count(core::ThingType{"Glass"}), 0);
}

/// What a slow purchase brings arrives without `OnEnough`, since the player does something else by then.
TEST_F(MissingThings, ArriveAloneForWhoeverHasGoneOn) {
  Get<engine::ServiceStubs>().Set(engine::Service::Store, engine::Conduct::Agree, 20);
  Want("", {{{"Plank"}, nullptr, 40}});
  Press<UIItemPurchseWithVideoPopup>("Buy");
  for (int second = 0; second < 26; ++second) engine::RunFrame(1);
  EXPECT_EQ(Backpack()->Count(core::ThingType{"Plank"}), 40);
  EXPECT_EQ(made, 0);
}

TEST_F(MissingThings, ArePartOfAPackEveryTenthTime) {
  const std::vector<core::Ingredient> wall{{{"Plank"}, nullptr, 3}, {{"Nails"}, nullptr, 1}};
  for (int time = 1; time <= 20; ++time) {
    Want("WoodenWall", wall);
    EXPECT_EQ(Offer(), NameOf(time % 10 == 0 ? "start_carpenter" : "")) << time;
    EXPECT_EQ(TellsWhere(), time % 10 != 0) << time;
    CloseAll();
  }
  core::Lessons::TutorialDone = false;
  SetTimes(9);
  Want("WoodenWall", wall);
  EXPECT_TRUE(TellsWhere());
}

/// Nobody sells what lies in a chest or is in the player's hand.
TEST_F(MissingThings, AreNotSoldToWhoeverHasThem) {
  const std::vector<core::Ingredient> wall{{{"Plank"}, nullptr, 40}, {{"Nails"}, nullptr, 1}};
  items::IStorage& chest = *Build("SmallChest").Storages.front();
  Put(chest, 0, "Plank", 2);
  Get<MailManager>().PutMessage({"Plank", 1});  // fewer than in the chest, so the text names only the chest
  SetTimes(9);
  Want("WoodenWall", wall);
  EXPECT_EQ(Offer(), "");
  EXPECT_THAT(Text(), testing::EndsWith("<b>Chest</b>: Plank (2)"));
  EXPECT_FALSE(IsSold());
  CloseAll();

  const auto belt = Get<items::ContainersFactory>().Belt();
  Put(*belt, 1, "MetalHook", 1);
  SetTimes(9);
  Want("ChristmasHook", {{{"MetalHook"}, nullptr, 1}, {{"Plank"}, nullptr, 40}});
  EXPECT_EQ(Offer(), "");
  EXPECT_THAT(Text(), testing::EndsWith("\n<b>In your hands</b>: Copper Hook\n<b>Chest</b>: Plank (2)"));
  CloseAll();

  belt->Cells()[1]->Reset();
  chest.Clear(true);
  Get<MailManager>().Remove("Plank", 1);
  SetTimes(9);
  Want("WoodenWall", wall);
  EXPECT_EQ(Offer(), NameOf("start_carpenter"));
}

TEST_F(MissingThings, HavePacksThatHelp) {
  const struct {
    const char *Recipe, *Missing, *Offer;
  } kCases[] = {{"Campfire", "Log", "BigLogPac"},
                {"Loom", "Rope", "start_carpenter"},
                {"SeaweedSoup1", "Bottle", "food_offer"},
                {"MetalHook", "CopperIngot", "thing_hook"},
                {"BigBackpack", "Leather", "big_backpack"},
                {"Rope", "PalmLeaf", ""},  // no pack, though some contain ropes
                {"Lantern", "Glass", ""}};
  for (const auto& each : kCases) {
    SetTimes(9);
    Want(each.Recipe, {{{each.Missing}, nullptr, 2}});
    EXPECT_EQ(Offer(), NameOf(each.Offer)) << each.Recipe;
    EXPECT_EQ(TellsWhere(), Offer().empty()) << each.Recipe;
    CloseAll();
  }
}

TEST_F(MissingThings, AreThereAfterAPackOrStillToldOf) {
  const auto wantWithPack = [&](const std::vector<core::Ingredient>& ingredients) {
    SetTimes(9);
    Want("SeaweedSoup1", ingredients);
    Press<OfferView>("Buy");
  };
  wantWithPack({{{"Bottle"}, nullptr, 2}});
  EXPECT_EQ(made, 1);
  wantWithPack({{{"Bottle"}, nullptr, 8}, {{"Seaweed"}, nullptr, 3}});
  EXPECT_EQ(made, 1);
  EXPECT_TRUE(TellsWhere());
  CloseAll();
  Backpack()->ClearAll();
  FillPockets();
  wantWithPack({{{"Bottle"}, nullptr, 2}});
  EXPECT_EQ(made, 1);
  EXPECT_EQ(Owned()["Bottle"], 6);
}

/// A player short of gold is offered a pack that covers the price, or else the largest one.
TEST_F(MissingThings, IncludeGold) {
  const struct {
    bool HasPaid;
    int Price, Gold;
  } kCases[] = {
      {false, 50, 125}, {false, 50, 250}, {false, 1000, 1250}, {true, 300, 500}, {true, 9999, 2500}};
  for (const auto& each : kCases) {
    MarketProxy::IS_ONE_BUY = each.HasPaid;
    Dublons() = 10;
    const auto pay = [&] {
      Get<core::DublonSignals>().DublonSubtract.Fire(
          {.Value = each.Price, .OnEnough = [&] { ++made; }, .Placement = "test"});
      Play(0.5);
    };
    made = 0;
    pay();
    EXPECT_EQ(made, 0);
    Press<OfferView>("Buy");
    EXPECT_EQ(Dublons(), 10 + each.Gold) << each.Price;
    CloseAll();
    pay();
    EXPECT_EQ(made, each.Gold >= each.Price);
    CloseAll();
  }
}

}  // namespace items_purchase_test
