// Prize boxes give every prize once, also when the player leaves or restarts.
#include <gmock/gmock.h>

#include "engine/services/ServiceStubs.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/windows/PrizeBoxes.hpp"
#include "game/windows/SuperboxManager.hpp"
#include "game/windows/SuperboxReceivePrize.hpp"
#include "tests/stations/Homestead.hpp"

namespace prizes_test {

using namespace game;
using namespace game::windows;

struct Prizes : Homestead {
  Prizes() {
    Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree);
    Dublons() = 20;
  }

  static world::DropContainerManager& Boxes() { return Get<world::DropContainerManager>(); }
  static world::ContainerRef Place(const std::string& uid) {
    engine::Object& object = engine::Object::Make(uid);
    object.SetTag("DropContainer");
    auto& component = object.Add<world::DropContainerComponent>();
    component.Uid = uid;
    object.SetPosition(engine::World::FindByTag("Player")->Position());
    const world::ContainerRef box = Boxes().CreateContainer(component, false);
    Boxes().Open(component);
    Play(0.5);
    return box;
  }

  template <class View>
  static engine::Object& Button(const char* name) {
    return *Get<View>().Owner().At(std::string("Main/Panel/Buttons/") + name);
  }
  template <class View>
  static void Press(const char* name) {
    Button<View>(name).template Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  }
  template <class View>
  static bool IsOpen() {
    return Get<View>().Owner().IsActive();
  }
  static void OpenLuckyBox() {
    Stations().Current = &Station("LotteryBox");
    Get<ui::WindowsController>().Window<LotteryBoxWindowManager>().Fire();
    Play(0.5);
  }
};

TEST_F(Prizes, TheStrongboxGivesAllThatItHolds) {
  const world::ContainerRef box = Place("MainBox");
  std::map<std::string, int> held = Owned();
  for (const auto& cell : box->ItemsToDrop->Cells())
    if (cell->Thing()) held[cell->Thing()->GetUid()] += cell->Quantity();
  for (int step = 0; step < 4; ++step) {
    if (step == 2) Press<UIMainBoxPrizeOpen>("Take");  // the player leaves, and comes back later
    if (step == 2) EXPECT_FALSE(IsOpen<UIMainBoxOpenView>());
    if (step == 2) Boxes().Open(*engine::World::FindByName("MainBox")->Find<world::DropContainerComponent>());
    if (step == 1 || step == 3) Press<UIMainBoxPrizeOpen>("Again");
    Press<UIMainBoxOpenView>("Open");
    ASSERT_TRUE(IsOpen<UIMainBoxPrizeOpen>()) << step;
  }
  EXPECT_FALSE(Button<UIMainBoxPrizeOpen>("Again").IsActive());
  Press<UIMainBoxPrizeOpen>("Take");
  EXPECT_EQ(Owned(), held);
  EXPECT_EQ(Dublons(), 10);
  EXPECT_FALSE(engine::World::FindByName("MainBox"));
}

TEST_F(Prizes, AnArmyBoxCannotBeOpenedTwice) {
  const auto count = [] {
    int count = 0;
    for (const auto& [uid, amount] : Owned()) count += amount;
    return count;
  };
  Place("ArmyBox");
  Get<core::OnBackFull>().Fire();
  ASSERT_TRUE(engine::World::FindByName("ArmyBox"));  // a box that was only looked at stays
  Boxes().Open(*engine::World::FindByName("ArmyBox")->Find<world::DropContainerComponent>());
  Play(0.5);
  const int before = count();
  Press<UIArmyBoxOpenView>("Open");
  EXPECT_FALSE(engine::World::FindByName("ArmyBox"));
  for (int step = 1; step < 3; ++step) {
    Press<UIMainBoxPrizeOpen>("Again");
    Press<UIArmyBoxOpenView>("Open");
  }
  EXPECT_EQ(count(), before + 3);
  EXPECT_EQ(Dublons(), 14);
  EXPECT_EQ(Counted("player.open.ArmyBox"), 1);
}

TEST_F(Prizes, TheSuperChestGivesBeforeItsWheelStops) {
  const auto open = [] {
    Get<ui::WindowsController>().Window<SuperboxManager, SuperboxWindowValue>().Fire({});
    Play(0.5);
  };
  open();
  const std::map<std::string, int> before = Owned();
  const int dublons = Dublons();
  Press<SuperboxWindow>("Film");
  Play(0.5);
  ASSERT_TRUE(IsOpen<SuperboxWindowReceivePrize>());
  EXPECT_TRUE(Owned() != before || Dublons() != dublons);
  Play(6);
  EXPECT_TRUE(IsOpen<UIMainBoxPrizeOpen>());
  Press<UIMainBoxPrizeOpen>("Take");
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 1);

  Later(-30 * 24 * 60 * 60);  // the clock was a month ahead
  open();
  EXPECT_FALSE(Button<SuperboxWindow>("Film").IsActive());  // the next film is for tomorrow
  EXPECT_TRUE(Button<SuperboxWindow>("Wait").IsActive());
  Get<core::OnBackFull>().Fire();
  Later(24 * 60 * 60);
  open();
  EXPECT_TRUE(Button<SuperboxWindow>("Film").IsActive());
}

TEST_F(Prizes, AChestFromTheMailKeepsItsLooksWhenItIsOpened) {
  for (const char* const chest : {"SuperBox", "QuestBox", "AchivBox"}) {
    Get<shop::MailManager>().PutMessage({chest, 1});
    Get<shop::ModernShopMail>().Take(0);
    Play(0.5);
    const engine::Object& picture = *Get<SuperboxWindow>().Owner().At("Main/Panel/Content/Row/Chest");
    EXPECT_EQ(picture.Find<engine::Image>()->Sprite,
              ui::UISupport::GetSprite(Get<items::Items>().Get(chest).Icon))
        << chest;
    Get<ui::WindowsController>().CloseAllWindows();
    Get<shop::MailManager>().RemoveLootBox(chest);
    Play(0.5);
  }
}

TEST_F(Prizes, ABoxAmongThemIsNotToldOfBeforeItIsShown) {
  auto& windows = Get<ui::WindowsController>();
  windows.Window<SuperboxManager, SuperboxWindowValue>().Fire({});
  PrizeForMainBox prize{.Item = &Get<items::Items>().Get("SailorBox")};
  engine::Scenes::Services().New<BoxOpening>()->GiveSilently(prize, "Superbox");
  EXPECT_EQ(windows.OpenWindows(), 2);
  EXPECT_EQ(Owned()["SailorBox"], 1);
  EXPECT_TRUE(prize.IsMailed);
}

TEST_F(Prizes, TheLuckyBoxIsNoFullerAfterARestart) {
  const auto isFree = [] { return Button<UILotteryBoxWindow>("Open").At("Free")->IsActive(); };
  OpenLuckyBox();
  EXPECT_TRUE(isFree());
  Press<UILotteryBoxWindow>("Open");
  SaveAndBegin();
  Later(-30 * 24 * 60 * 60);  // the clock was a month ahead
  OpenLuckyBox();
  EXPECT_FALSE(isFree());
  Get<core::OnBackFull>().Fire();
  Later(4 * 60 * 60);
  OpenLuckyBox();
  EXPECT_TRUE(isFree());
}

TEST_F(Prizes, TheLuckyBoxHoldsNoMoreThanItShows) {
  using progression::SkillEffectsManager;
  SkillEffectsManager::SetDictionary(progression::SkillEffectType::MoreThings, 2);  // some boxes hold more
  const auto shown = [] {
    const auto& prizes = Get<UILotteryBoxWindow>().Owner().At("Main/Panel/Content/Prizes")->Children();
    return std::ranges::count_if(prizes, [](const engine::Object* prize) { return prize->IsActive(); });
  };
  for (int box = 0; box < 6; ++box) {
    OpenLuckyBox();
    EXPECT_EQ(shown(), 5);
    Press<UILotteryBoxWindow>("Open");
    Press<UIMainBoxPrizeOpen>("Again");
    EXPECT_EQ(shown(), 4) << "the prize was one of those";
    Get<core::OnBackFull>().Fire();
    Later(4 * 60 * 60);
  }
}

}  // namespace prizes_test
