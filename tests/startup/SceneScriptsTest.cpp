// Small parts of the game scene that act by themselves, such as clouds, palms and marks.
#include <gmock/gmock.h>

#include "engine/app/Device.hpp"
#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Tween.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/core/Lessons.hpp"
#include "game/player/Fx.hpp"
#include "game/progression/LevelUp.hpp"
#include "game/startup/ChristmasLights.hpp"
#include "game/startup/ColliderBarrier.hpp"
#include "game/startup/InfoText.hpp"
#include "game/startup/MarkerInstaller.hpp"
#include "game/stations/Grow.hpp"
#include "game/windows/BoxSettings.hpp"
#include "game/world/Clouds.hpp"
#include "game/world/ForMaterial.hpp"
#include "game/world/ResOnIsland.hpp"
#include "game/world/Showers.hpp"
#include "game/world/WorldTimeManager.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/scene/Authoring.hpp"
#include "tests/startup/PlayedGame.hpp"
#include "tests/ui/BindWindows.hpp"

namespace {

using namespace engine;
using namespace game;
using namespace game::startup;

struct SceneScripts : Authoring {
  /// A copy of a template in the scene.
  static Object& Place(const std::string& json) { return Copy(TemplateFromText(json)); }
  static void Play(double seconds, double frame = 0.02) {
    for (double time = 0; time < seconds; time += frame) {
      clock::Advance(frame);
      World::FrameCallbacks();
      AdvanceTweens();
      World::Routines().ResumeAfterTicks();
      World::LateFrameCallbacks();
      World::EndFrame();
    }
  }
};

struct Ear {
  void Hear(const std::string& text) { heard += text + " "; }
  std::string heard;
};

TEST_F(SceneScripts, RainDarkensTheSkyAndClearsIt) {
  Write("resources/Materials/TestCloud.json", R"({"_Color": "#ffffff", "_Ambient": "#ffffff"})");
  Write("resources/Materials/TestRainCloud.json", R"({"Look": "Transparent"})");
  Object& sky = Place(R"({
    "Clouds": {"_clouds": ["Fair"], "_rainClouds": ["Dark"], "_rain": "Rain", "_darkColors": [60, 120]},
    "children": [
      {"name": "Fair", "Model": {"Materials": ["TestCloud"]}},
      {"name": "Dark", "active": false, "Model": {"Materials": ["TestRainCloud"]}},
      {"name": "Rain", "active": false, "Rain": {"_inner": "Inner", "_outer": "Inner"},
       "children": [{"name": "Inner", "Particles": {"PlayAtOnce": false}}]}]})");
  auto& clouds = *sky.Find<world::Clouds>();
  game::core::CharacteristicChanged changed;
  Ear ear;
  changed.Listen(&ear, &Ear::Hear);
  clouds.Inject(changed);

  clouds.ShowRainClouds(true, 0.5f);
  Play(23);  // the clouds go from white to 60 / 255
  EXPECT_EQ(ear.heard, "");
  EXPECT_TRUE(clouds.IsRain() && sky.Child("Fair")->IsActive() && sky.Child("Dark")->IsActive());
  Play(0.5);
  EXPECT_EQ(ear.heard, "Rain.on ");
  EXPECT_FALSE(sky.Child("Fair")->IsActive());
  const MaterialRef dark = FindMaterial("TestRainCloud");
  EXPECT_NEAR(dark->GetColor().r, 60 / 255.f, 0.01f);
  EXPECT_NEAR(dark->GetColor("_Ambient").r, 120 / 255.f, 0.01f);
  EXPECT_NEAR(dark->GetColor("_Ambient").a, 55 / 255.f, 0.01f);

  clouds.ShowRainClouds(false, 0);
  clouds.ShowRainClouds(true, 1);  // ignored while the rain ends
  Play(15.8);
  EXPECT_TRUE(clouds.IsEndRain());
  Play(0.3);
  EXPECT_EQ(ear.heard, "Rain.on Rain.off ");
  EXPECT_FALSE(clouds.IsRain() || sky.Child("Dark")->IsActive());
  AnySignal::Forget(&ear, sizeof ear);
}

TEST_F(SceneScripts, PalmsGrowWithTheRecipe) {
  Object& model = Place(R"({
    "Grow": {"_growObject": ["Palm"]},
    "children": [{"name": "Palm", "active": false, "ResOnIslandComponentMarker": {},
      "GrowPalm": {"_leaves1": "L1", "_leaves2": "L2", "_trunk": "Trunk", "_stump": "Stump", "_coconuts": "Nuts",
                   "_startScaleTrunk": [2, 2, 2]},
      "children": [{"name": "L1"}, {"name": "L2"}, {"name": "Trunk"}, {"name": "Stump"}, {"name": "Nuts"}]}]})");
  const Object& palm = *model.Child("Palm");
  auto& grow = *model.Find<stations::Grow>();
  const auto& marker = *palm.Find<game::world::ResOnIslandComponentMarker>();
  const auto scale = [&](const char* part) { return palm.Child(part)->LocalScale().x; };
  struct Case {
    float percent, stump, leaves1, leaves2, nuts;
  };
  for (const auto& [percent, stump, leaves1, leaves2, nuts] :
       std::initializer_list<Case>{{10, 0.05f, 0.12f, 0, 0},
                                   {60, 0.4f, 0.5f, 0.2f, 0},
                                   {85, 0.775f, 0.807f, 0.71f, 0},
                                   {100, 1, 1, 1, 1}}) {
    grow.Change(percent);
    EXPECT_TRUE(palm.IsActive());
    EXPECT_NEAR(scale("Stump"), stump, 0.001f) << percent;
    EXPECT_NEAR(scale("Trunk"), stump * 2, 0.001f);
    EXPECT_NEAR(scale("L1"), leaves1, 0.001f) << percent;
    EXPECT_NEAR(scale("L2"), leaves2, 0.001f) << percent;
    EXPECT_EQ(scale("Nuts"), nuts);
    EXPECT_NEAR(palm.Child("L1")->LocalPosition().y, stump * 10, 0.01f);
    EXPECT_EQ(marker.Disabled, percent < 100);
  }
  grow.Change(0);
  EXPECT_FALSE(palm.IsActive());
}

TEST_F(SceneScripts, TheLevelBannerWaitsForItsTurn) {
  Container container;
  BindWindows(container);
  container.Bind<game::core::SharkAttacked>();
  Write(
      "resources/Animators/TestSplash.json",
      R"({"Layers": [{"States": [{"Name": "A", "Clip": "SplashReward"}]}], "Clips": [{"Name": "SplashReward", "Length": 1}]})");
  Object& splash = Place(R"({"SplashView": {}, "Animator": {"Controller": "TestSplash"}})");
  Object& banner = Place(R"({"use": "Windows/LevelUp", "active": false})");
  auto& levelUp = *banner.Find<game::progression::LevelUp>();
  levelUp.Inject(container.Get<game::ui::WindowsController>());
  Play(0.02);
  levelUp.Show(5);
  Play(0.1);
  EXPECT_TRUE(banner.IsActive());
  EXPECT_FALSE(levelUp.IsAnimate());
  splash.SetActive(false);
  Play(0.1);
  EXPECT_TRUE(levelUp.IsAnimate());
  EXPECT_EQ(banner.At("Star/Level")->Find<Label>()->GetText(), "5");
  Play(3.2);
  EXPECT_FALSE(levelUp.IsAnimate());
}

TEST_F(SceneScripts, BracketsMakeLinks) {
  Object& canvas = Place(R"({"Canvas": {}, "children": [{"name": "Text", "Rect": {"Size": [600, 30]},
    "Label": {"Text": "<b>Our</b> [terms] and [privacy", "Wrap": false}, "InfoText": {"_links": ["https://a", "https://b"]}}]})");
  auto& text = *canvas.Child("Text")->Find<InfoText>();
  auto& label = *canvas.Child("Text")->Find<Label>();
  EXPECT_EQ(text.Bounds().size(), 1u);
  EXPECT_EQ(label.GetText(), "<b>Our</b> terms and privacy");
  const auto bounds = text.Bounds()[0];
  const auto& cursors = label.GetLayout().cursors;
  EXPECT_NEAR(bounds.max.x - bounds.min.x, cursors[9].x - cursors[4].x, 0.01f);
  EXPECT_TRUE(bounds.Inside((bounds.min + bounds.max) * 0.5f));
  label.SetText("[a] [b]");
  EXPECT_EQ(text.Bounds().size(), 2u);
  label.SetText("c");
  EXPECT_TRUE(text.Bounds().empty());
}

TEST_F(SceneScripts, EffectsStandBesideEachOtherForFiveSeconds) {
  Container container;
  container.BindInstance(Asset<player::FxDatabase>("FxDatabase"));
  container.Bind<player::FxSpawner>();
  container.Start();
  container.Initialize();
  auto& spawner = container.Get<player::FxSpawner>();
  for (const char* uid : {"Shot", "Water"}) spawner.Spawn(uid, {1, 2, 3}, {1, 0, 0, 0});
  const Object& effects = *World::FindByName("FX");
  ASSERT_EQ(effects.Children().size(), 2u);
  EXPECT_EQ(effects.Children()[0]->Position(), glm::vec3(1, 2, 3));
  Play(4.9, 0.1);
  EXPECT_EQ(effects.Children().size(), 2u);
  Play(0.3, 0.1);
  EXPECT_TRUE(effects.Children().empty());
}

TEST_F(SceneScripts, MaterialsFollowTheDay) {
  world::CurveForMaterial glow;
  glow.ColorUid = "_Glow";
  glow.Set(0.5f);
  EXPECT_THAT(log,
              testing::ElementsAre("[game::world::CurveForMaterial] can't find Material in _Glow Curves!"));
  glow.Material = std::make_shared<Material>();
  glow.Curve = {{{0, 0}, {1, 4}}};
  glow.Set(0.5f);
  EXPECT_EQ(glow.Material->GetNumber("_Glow"), 2);
}

TEST_F(SceneScripts, BoxesAreMarkedUntilTheyAreGone) {
  struct Screen {
    void Show(const std::shared_ptr<game::hud::Marker>& marker) { marks.push_back(marker); }
    void Hide(const std::shared_ptr<game::hud::Marker>& marker) { std::erase(marks, marker); }
    void Open(game::world::DropContainerComponent& drop) { opened = drop.Uid; }
    std::vector<std::shared_ptr<game::hud::Marker>> marks;
    std::string opened;
  } screen;
  game::hud::ListenMarker listenMarker;
  game::hud::UnlistenMarker unlistenMarker;
  game::core::OnPickupDropContainer onPickup;
  listenMarker.Listen(&screen, &Screen::Show);
  unlistenMarker.Listen(&screen, &Screen::Hide);
  onPickup.Listen(&screen, &Screen::Open);
  const auto box = [](const std::string& uid) {
    return Place(R"({"position": [1, 2, 3], "DropContainerComponent": {"Uid": ")" + uid + "\"}}")
        .Find<game::world::DropContainerComponent>();
  };
  auto *const crate = box("Crate"), *const taught = box("TutorialCrate");

  const auto markers = MadeOf<MarkerInstaller>(listenMarker, unlistenMarker, onPickup);
  markers->CreateMarkers({crate, taught}, false);
  ASSERT_EQ(screen.marks.size(), 2u);
  EXPECT_EQ(screen.marks[0]->Position, glm::vec3(1, 2.5f, 3));
  EXPECT_EQ(screen.marks[0]->SupportUid + screen.marks[1]->SupportUid, "TutorialDrop2");
  screen.marks[1]->OnClick();
  EXPECT_EQ(screen.opened, "TutorialCrate");

  crate->Owner().DestroyNow();
  EXPECT_EQ(screen.marks.size(), 1u);
  EXPECT_EQ(markers->GetMarkerIndex(*taught), 0);
  markers->Dispose();
  EXPECT_TRUE(screen.marks.empty());
  EXPECT_EQ(markers->GetMarkerIndex(*taught), -1);
  AnySignal::Forget(&screen, sizeof screen);
}

TEST_F(SceneScripts, BoxesKnowTheirPrices) {
  auto& boxes = Asset<windows::BoxSettings>("BoxSettings");
  for (const char* uid : {"MainBox", "ArmyBox", "LotteryBox", "PaidLotteryBox"})
    EXPECT_GT(boxes.Get(uid).Length(), 0) << uid;
  EXPECT_EQ(boxes.Get("MainBox").Get(0), -1);
}

struct Weather : testing::Test, PlayedGame {};

TEST_F(Weather, ItRainsOnTheThirdDay) {
  Enter("Game");
  const auto& clouds = *World::Find<world::Clouds>();
  auto& time = Get<game::world::WorldTimeManager>();
  const auto rains = [&](int days) {
    bool rained = false;
    for (int part = 0; part < days * 40; ++part) {
      time.AddDay(1 / 40.f);
      Play(0.12);
      rained |= clouds.IsRain();
    }
    return rained;
  };
  EXPECT_FALSE(rains(1));
  EXPECT_TRUE(rains(2));
}

TEST_F(Weather, IsHardlyHeardUnderground) {
  Enter("Game");
  auto& clouds = *World::Find<world::Clouds>();
  clouds.SetIsRain(true);
  const auto& shower = *World::Find<world::Rain>()->Owner().Find<AudioSource>();
  const float outside = shower.GetVolume();
  for (int step = 0; step < 2; ++step) clouds.SetSheltered(true);
  EXPECT_LT(shower.GetVolume(), 0.2f * outside);
  clouds.SetSheltered(false);
  EXPECT_FLOAT_EQ(shower.GetVolume(), outside);
}

TEST_F(Weather, WhiteCloudsWaitUntilTheSkyIsClear) {
  Enter("Game");
  Play(0.1);
  const auto& clouds = *World::Find<world::Clouds>();
  const auto pass = [&](bool isUntilRain) {
    for (int frame = 0; frame < 500 && clouds.IsRain() != isUntilRain; ++frame) {
      RunFrame(0.2);
      const engine::Object& white = *clouds.Owner().Child("Fair");
      if (white.IsActive() && white.LocalScale().x > 0) EXPECT_GT(TheEnvironment().Glint, 0.7f);
    }
    EXPECT_EQ(clouds.IsRain(), isUntilRain);
  };
  World::Find<world::Showers>()->RainNow();
  pass(true);
  Get<game::world::WorldTimeManager>().AddDay(0.5f);
  pass(false);
}

TEST_F(Weather, IsFairAgainInANewLife) {
  Enter("Game");
  Play(0.1);
  const float clouds = TheEnvironment().Clouds;
  World::Find<world::Showers>()->RainNow();
  for (int frame = 0; frame < 500 && TheEnvironment().Clouds > 0; ++frame) RunFrame(0.2);
  EXPECT_EQ(TheEnvironment().Clouds, 0);
  Enter("Game");
  EXPECT_FLOAT_EQ(TheEnvironment().Clouds, clouds);
}

struct DoveEdge : testing::Test, PlayedGame {
  static size_t CountBarriers() { return World::FindAll<ColliderBarrier>().size(); }
};

TEST_F(DoveEdge, KeepsANewcomerAboardWhereNoFloorIs) {
  Enter("Game");
  Play(0.1);
  EXPECT_EQ(CountBarriers(), 0u);  // the tutorial is over
  game::core::Lessons::TutorialDone = false;
  Enter("Game");
  Play(0.5);
  EXPECT_EQ(CountBarriers(), 12u);
  Get<game::construction::INewBuild>().Build({.Uid = "WoodenFoundation", .Position = {4.5f, 0, 1.5f}});
  Play(0.5);
  EXPECT_EQ(CountBarriers(), 11u);
  Get<game::core::TutorialDone>().Fire();
  Play(0.1);
  EXPECT_EQ(CountBarriers(), 0u);
  game::core::Lessons::TutorialDone = false;
  Get<game::core::StatisticsManager>().ClearAll();  // barriers are there at the first two starts only
  Enter("Game");
  Play(0.5);
  EXPECT_GT(CountBarriers(), 0u);
  Get<game::core::StatisticsAdd>().Fire("craft.item.Radar", 1);
  Play(0.5);
  EXPECT_EQ(CountBarriers(), 0u);
}

}  // namespace
