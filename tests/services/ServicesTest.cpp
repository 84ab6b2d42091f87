#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/container/Container.hpp"
#include "engine/scene/World.hpp"
#include "engine/services/Ads.hpp"
#include "engine/services/Analytics.hpp"
#include "engine/services/Dialog.hpp"
#include "engine/services/Logins.hpp"
#include "engine/services/Native.hpp"
#include "engine/services/Notifications.hpp"
#include "engine/services/Review.hpp"
#include "engine/services/Services.hpp"
#include "engine/services/Store.hpp"
#include "tests/scene/Authoring.hpp"

namespace services_test {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

struct Asker : Alive {
  std::vector<std::string> heard;
};

class Services : public Authoring {
 protected:
  Services() {
    // These replace the game's own dialogs, whose texts need a language that isn't loaded here.
    Write("resources/Services/Purchase.json", R"({"use": "Services/Question", "children": [
        {"name": "Popup/Panel/Buttons/Postpone", "active": true}]})");
    for (const std::string film : {"VideoIsland", "VideoMotor", "VideoStorm"})
      Write("resources/Services/" + film + ".json", R"({"use": "Services/Film"})");
    files::SetSaved(_folder.Get());
    clock::Reset();
    clock::Detach(clock::kUnixEpoch);
    Restart();
  }
  ~Services() override {
    World::Clear(true);
    container.reset();
    clock::Reset();
    files::SetSaved({});
  }

  /// As if the game had been closed and started again.
  void Restart() {
    container = std::make_unique<Container>();
    BindServices(*container);
    container->Start();
  }
  template <class T>
  T& Get() {
    return container->Get<T>();
  }
  void Wait(double seconds = 0) {
    clock::Advance(seconds);
    container->Tick();
  }
  static void Press(const char* button) {
    Object* const object = World::FindByName(button);
    ASSERT_TRUE(object) << button;
    object->Find<Button>()->Press();
    World::EndFrame();
  }
  void Set(Service service, Conduct conduct, double delay = 0) {
    Get<ServiceStubs>().Set(service, conduct, delay);
  }

  TempFolder _folder;
  std::unique_ptr<Container> container;
};

TEST_F(Services, AnswerLateOrNeverAndOnlyTheLiving) {
  std::vector<std::string> heard;
  auto asker = std::make_unique<Asker>(), gone = std::make_unique<Asker>();
  const auto ask = [&](Asker& who, const char* what) {
    Get<Review>().Prepare(who, [&, what](const std::string& error) { heard.push_back(what + error); });
  };
  Set(Service::Review, Conduct::Agree, 2);
  ask(*asker, "late");
  ask(*gone, "gone");
  Set(Service::Review, Conduct::Silent);
  ask(*asker, "silent");
  Set(Service::Review, Conduct::Fail);
  Get<ServiceStubs>().Later(*asker, 0, [] { throw std::runtime_error("in one answer"); });
  ask(*asker, "failed: ");
  gone.reset();
  EXPECT_THAT(heard, IsEmpty());
  Wait(1);
  EXPECT_THAT(heard, ElementsAre("failed: the test prompt doesn't work"));
  Wait(1);
  Wait(100);
  EXPECT_THAT(heard, ElementsAre(testing::_, "late"));
}

struct Shopper : Alive, StoreListener {
  void OnStoreReady() override { heard.push_back("ready"); }
  void OnStoreFailed(const std::string&) override { heard.push_back("closed"); }
  void OnBought(const Product& product) override {
    heard.push_back("bought " + product.Id);
    if (confirms) store->Confirm(product.Id);
  }
  void OnBuyFailed(const Product& product, const std::string&) override {
    heard.push_back("failed " + product.Id);
  }
  void OnDeferred(const Product& product) override { heard.push_back("deferred " + product.Id); }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  std::vector<std::string> heard;
  bool confirms = true;
  Store* store;
};

class StoreTest : public Services {
 protected:
  void Open() {
    shopper.store = &Get<Store>();
    shopper.store->Start(
        {{.Id = "coins", .Price = 3.5}, {.Id = "belt", .Price = 9.99, .IsConsumable = false}}, shopper);
    Wait();
  }
  std::vector<std::string> Buy(const std::string& id, Conduct conduct = Conduct::Agree) {
    Set(Service::Store, conduct);
    Get<Store>().Buy(id, "");
    Wait();
    return shopper.Heard();
  }

  Shopper shopper;
};

TEST_F(StoreTest, SellsWhatIsNotOwnedYet) {
  Set(Service::Store, Conduct::Fail);
  Open();
  EXPECT_EQ(Get<Store>().Find("coins"), nullptr);
  Set(Service::Store, Conduct::Agree);
  Open();
  EXPECT_THAT(shopper.Heard(), ElementsAre("closed", "ready"));
  EXPECT_EQ(Get<Store>().Find("coins")->PriceText, "$3.50");

  EXPECT_THAT(Buy("coins"), ElementsAre("bought coins"));
  EXPECT_THAT(Buy("coins"), ElementsAre("bought coins"));
  EXPECT_THAT(Buy("belt"), ElementsAre("bought belt"));
  EXPECT_THAT(Buy("belt"), ElementsAre("failed belt"));
  EXPECT_TRUE(Get<Store>().Find("belt")->HasReceipt);
  EXPECT_THAT(Buy("coins", Conduct::Refuse), ElementsAre("failed coins"));
  EXPECT_THAT(Buy("pearls"), ElementsAre("failed pearls"));

  Get<Store>().Restore(shopper, [&](bool worked) { shopper.heard.push_back(worked ? "restored" : "not"); });
  Wait();
  EXPECT_THAT(shopper.Heard(), ElementsAre("bought belt", "restored"));
}

TEST_F(StoreTest, ReportsAPurchaseUntilItIsConfirmed) {
  Open();
  shopper.confirms = false;
  Buy("coins");
  Restart();
  Get<Store>().Start({}, shopper);  // the coins are no longer for sale
  Wait();
  EXPECT_THAT(shopper.Heard(), ElementsAre("ready", "bought coins"));
  for (const bool confirms : {false, true}) {
    Restart();
    shopper.confirms = confirms;
    Open();
    EXPECT_THAT(shopper.Heard(), ElementsAre("ready", "bought coins"));
  }
  Restart();
  Open();
  EXPECT_THAT(shopper.Heard(), ElementsAre("ready"));
}

TEST_F(StoreTest, DecidesOnADeferredPurchaseLater) {
  Open();
  shopper.Heard();
  EXPECT_THAT(Buy("coins", Conduct::Postpone), ElementsAre("deferred coins"));
  EXPECT_THAT(Buy("belt", Conduct::Postpone), ElementsAre("deferred belt"));
  Get<Store>().Confirm("coins");  // nothing is bought yet
  Restart();
  Open();
  EXPECT_THAT(shopper.Heard(), ElementsAre("ready"));
  Set(Service::Store, Conduct::Refuse);
  Wait(60);
  Wait();
  EXPECT_THAT(shopper.Heard(), ElementsAre("failed coins", "failed belt"));

  EXPECT_THAT(Buy("coins", Conduct::Postpone), ElementsAre("deferred coins"));
  Set(Service::Store, Conduct::Agree);
  Wait(60);
  Wait();
  EXPECT_THAT(shopper.Heard(), ElementsAre("bought coins"));
}

TEST_F(StoreTest, LeavesTheChoiceToThePlayer) {
  Open();
  shopper.Heard();
  const std::pair<const char*, const char*> choices[] = {
      {"Refuse", "failed coins"}, {"Agree", "bought coins"}, {"Postpone", "deferred coins"}};
  for (const auto& [button, answer] : choices) {
    EXPECT_THAT(Buy("coins", Conduct::Ask), IsEmpty());
    World::Clear();  // the question outlives the scene
    Press(button);
    EXPECT_THAT(shopper.Heard(), ElementsAre(answer));
    EXPECT_EQ(World::Find<Dialog>(), nullptr);
  }
}

struct Viewer : Alive, AdListener {
  void OnAdsReady() override { heard.push_back("Ready"); }
  void OnAd(Ad, AdEvent event) override { heard.emplace_back(NameOf(event)); }

  std::vector<std::string> heard;
};

TEST_F(Services, PlayAFilmOnceItIsLoaded) {
  struct Case {
    Ad ad;
    Conduct load, show;
    std::vector<std::string> events;
  };
  const Case cases[] = {
      {Ad::Video, Conduct::Agree, Conduct::Agree, {"Loaded", "Rewarded", "Closed"}},
      {Ad::Video, Conduct::Agree, Conduct::Refuse, {"Loaded", "Closed"}},
      {Ad::Video, Conduct::Agree, Conduct::Fail, {"Loaded", "PlayFailed"}},
      {Ad::Video, Conduct::Agree, Conduct::Silent, {"Loaded"}},
      {Ad::Video, Conduct::Fail, Conduct::Agree, {"LoadFailed", "PlayFailed"}},
      {Ad::Interstitial, Conduct::Agree, Conduct::Agree, {"Loaded", "Closed"}},
  };
  for (const Case& now : cases) {
    Viewer viewer;
    Get<Ads>().Start(viewer);
    Wait();
    EXPECT_THAT(std::exchange(viewer.heard, {}), ElementsAre("Ready"));
    const Service service = now.ad == Ad::Video ? Service::Video : Service::Interstitial;
    Set(service, now.load);
    Get<Ads>().Load(now.ad, "unit");
    Wait();
    Set(service, now.show);
    Get<Ads>().Show(now.ad, "unit");
    Wait();
    EXPECT_EQ(viewer.heard, now.events);
  }

  Viewer viewer;
  Get<Ads>().Start(viewer);
  Get<Ads>().Load(Ad::Video, "unit");
  Wait();
  Wait(3600);
  EXPECT_THAT(viewer.heard, ElementsAre("Ready", "Loaded", "Expired"));
}

TEST_F(Services, RewardOnlyWhoStaysForTheWholeFilm) {
  Viewer viewer;
  Get<Ads>().Start(viewer);
  const auto watch = [&](int seconds) {
    Get<Ads>().Load(Ad::Video, "unit");
    Wait();
    Get<Ads>().Show(Ad::Video, "unit");
    Wait();
    viewer.heard.clear();
    for (int second = 0; second < seconds; ++second) {
      clock::Advance(1);
      World::FrameCallbacks();
    }
  };
  watch(4);
  EXPECT_THAT(viewer.heard, IsEmpty());
  Press("Close");
  EXPECT_THAT(viewer.heard, ElementsAre("Closed"));
  watch(12);
  EXPECT_THAT(viewer.heard, ElementsAre("Rewarded", "Closed"));
}

TEST_F(Services, KeepTheIdsOfADevice) {
  Asker asker;
  const auto login = [&](Conduct conduct) {
    Set(Service::Social, conduct);
    LoginAnswer answer;
    Get<Logins>().Login(Account::Social, asker, [&](const LoginAnswer& given) { answer = given; });
    Wait();
    return answer;
  };
  std::string device, again;
  Get<Logins>().RequestDeviceId(asker, [&](const std::string& id, const std::string&) { device = id; });
  const std::string user = login(Conduct::Agree).UserId;
  EXPECT_EQ(device.size(), 36u);
  EXPECT_NE(user, device);
  EXPECT_TRUE(Get<Logins>().IsLoggedIn(Account::Social));
  EXPECT_FALSE(Get<Logins>().IsLoggedIn(Account::Games));

  Restart();
  EXPECT_TRUE(login(Conduct::Refuse).Cancelled);
  EXPECT_NE(login(Conduct::Fail).Error, "");
  EXPECT_FALSE(Get<Logins>().IsLoggedIn(Account::Social));
  Get<Logins>().RequestDeviceId(asker, [&](const std::string& id, const std::string&) { again = id; });
  EXPECT_EQ(login(Conduct::Agree).UserId, user);
  EXPECT_EQ(again, device);
}

TEST_F(Services, WriteEventsDownAsTheyAre) {
  Get<Analytics>().Send(
      Channel::Metrics, "game.shop",
      {{"place", "bank"}, {"level", 5}, {"code", "5"}, {"cost", 0.99}, {"items", EventValues{{"Log", 2}}}});
  Get<Analytics>().Send(Channel::Mobile, "tracking_start");
  const std::string shop = R"(game.shop {"place":"bank","level":5,"code":"5","cost":0.99,"items":{"Log":2}})";
  EXPECT_THAT(Get<ServiceStubs>().Notes(), ElementsAre("Metrics: " + shop, "Mobile: tracking_start"));
  Wait();
  EXPECT_EQ(files::Read(files::Saved() / "services.log"),
            "1970-01-01_00-00-00 Metrics: " + shop + "\n1970-01-01_00-00-00 Mobile: tracking_start\n");
}

TEST_F(Services, NotifyInTimeAlsoAfterARestart) {
  const auto shown = [&] { return Get<ServiceStubs>().Notes(); };
  Get<Notifications>().Start({.Id = 1, .Title = "Furnace", .Message = "never", .Delay = 10});
  Get<Notifications>().Start({.Id = 1, .Title = "Furnace", .Message = "done", .Delay = 20});
  Get<Notifications>().Start(
      {.Id = 2, .Title = "Sea", .Message = "calls", .Delay = 10, .Every = 30, .Times = 3});
  Get<Notifications>().Start({.Id = 3, .Title = "Net", .Message = "full", .Delay = 15});
  Get<Notifications>().Stop(3);
  Wait(10);
  Wait(10);
  EXPECT_THAT(shown(), ElementsAre("Phone: notify Sea: calls", "Phone: notify Furnace: done"));

  Restart();
  clock::Advance(25);  // the second call of the sea goes by while the game is closed
  Restart();
  Get<Notifications>();
  Wait(20);
  EXPECT_THAT(shown(), IsEmpty());
  Wait(5);
  EXPECT_THAT(shown(), ElementsAre("Phone: notify Sea: calls"));
  Wait(1000);
  EXPECT_EQ(shown().size(), 1u);
}

TEST_F(Services, CallNativePartsByName) {
  Native& native = Get<Native>();
  native.Provide("sdk.Ads", [](std::string_view method, const NativeValues& arguments) -> NativeValue {
    if (method == "count") return std::int64_t(arguments.size());
    return "banner";
  });
  EXPECT_EQ(native.Call<int>("sdk.Ads", "count", {true, "x"}), 2);
  EXPECT_EQ(native.Call<std::string>("sdk.Ads", "name"), "banner");
  EXPECT_EQ(native.Call<int>("sdk.Ads", "name"), 0);
  EXPECT_FALSE(native.Call<bool>("sdk.Nobody", "isReady"));
}

}  // namespace services_test
