/*
 * Checks how a container finds what an asker should get, how it runs the lives of its services,
 * and how signals treat listeners that leave or end. A request is matched by contract, id and
 * asker, and goes on to the parent container where the scene has no answer. Start makes the
 * services, Initialize and Tick then call them, and the end of the container disposes of them. The
 * services write to shared logs, so a test that reads one clears it first.
 */
#include <gmock/gmock.h>

#include "engine/container/Container.hpp"
#include "engine/container/Inject.hpp"

namespace {

using namespace engine;

struct Pause : Signal<bool> {};
struct IStorage {
  virtual ~IStorage() = default;
  int size = 0;
};
struct Belt : IStorage {
  Belt() { size = 5; }
};
struct Backpack : IStorage {
  Backpack() { size = 15; }
};
struct Panel {
  // The value is asked for while the object is being made, so it depends on who is made and in
  // which container.
  int size = Bound<IStorage>().size;
};
// It inherits the request but counts as an asker of its own, which lets a binding For<WidePanel>
// reach it alone.
struct WidePanel : Panel {};

std::vector<std::string>& Story() {
  static std::vector<std::string> story;
  return story;
}
struct First : IInitializable, ITickable {
  First() { Story().push_back("make First"); }
  void Initialize() override { Story().push_back("start First"); }
  void Tick() override {
    Story().push_back("tick First");
    // The entry is written before the throw, so the log shows both that the tick ran and that
    // others went on after it.
    throw std::runtime_error("one service's fault");
  }
};
struct Starter : IInitializable, IDisposable {
  Starter() {
    // This request makes First before Starter is finished, even where Starter is bound to be
    // initialized first.
    Bound<First>();
    Story().push_back("make Starter");
  }
  void Initialize() override { Story().push_back("start Starter"); }
  void Dispose() override { Story().push_back("end Starter"); }
};
struct Second : ITickable {
  void Tick() override { Story().push_back("tick Second"); }
};

TEST(Container, GivesWhatTheAskerShouldHave) {
  Container run, scene(&run);
  run.Bind<Backpack, IStorage>();
  scene.BindOnly<Belt, IStorage>().For<WidePanel>();
  scene.BindValue<std::string>("start").Id("quest");
  scene.Bind<Panel>();
  scene.Bind<WidePanel>();

  // The scene's Belt is meant for WidePanel alone, so Panel gets the Backpack of the parent, 15.
  EXPECT_EQ(scene.Get<Panel>().size, 15);
  EXPECT_EQ(scene.Get<WidePanel>().size, 5);
  EXPECT_EQ(scene.Get<std::string>("quest"), "start");
  // A value bound with an id is not found without it, and Try answers with null.
  EXPECT_EQ(scene.Try<std::string>(), nullptr);
  EXPECT_EQ(scene.GetAll<IStorage>().size(), 1u);
}

TEST(Container, SharesOneInstanceOfAClassUnderAllItsContracts) {
  Container container;
  container.Bind<Belt>();
  container.BindOnly<Belt, IStorage>();
  EXPECT_EQ(&container.Get<IStorage>(), &container.Get<Belt>());

  int made = 0;
  container
      .BindMethod<Panel>([&](Container&, const Asker&) {
        ++made;
        return std::make_unique<Panel>();
      })
      .Transient();
  // A transient binding calls its method for each request, so two requests make two panels.
  EXPECT_NE(&container.Get<Panel>(), &container.Get<Panel>());
  EXPECT_EQ(made, 2);
}

struct Drawer {
  std::vector<int> Sizes() const { return {belt.size, other.size, static_cast<int>(all.size())}; }

  // The member's own type tells Bound what to look for. The first asks by id, the second without
  // one.
  IStorage &belt = Bound("belt"), &other = Bound();
  All<IStorage> all = Bound();
};
struct WideDrawer : Drawer {};

TEST(Container, OneClassMayBeBoundForSeveralAskers) {
  Container run, scene(&run);
  run.Bind<Belt, IStorage>().Id("belt");
  run.BindOnly<Belt, IStorage>().For<WideDrawer>();
  run.Bind<Backpack, IStorage>();
  scene.Bind<Drawer>();
  scene.Bind<WideDrawer>();
  EXPECT_EQ(scene.Get<Drawer>().Sizes(), (std::vector{5, 15, 2}));
  // The binding for WideDrawer changes only the plain request, from 15 to 5. The list still holds
  // two, without the binding made for one asker.
  EXPECT_EQ(scene.Get<WideDrawer>().Sizes(), (std::vector{5, 5, 2}));
  EXPECT_EQ(&run.Get<IStorage>("belt"), &run.Get<Belt>("belt"));
}

TEST(Container, WhatIsMadeForOneAskerEndsWithTheAskersContainer) {
  struct Note {
    explicit Note(int& living) : living(living) { ++living; }
    ~Note() { --living; }
    int& living;
  };
  int living = 0;
  Container run;
  run.BindMethod<Note>([&](Container&, const Asker&) { return std::make_unique<Note>(living); }).Transient();
  {
    Container scene(&run);
    // The scene is named as the asker's container, so this note ends with the scene although run
    // holds the binding. The next one belongs to run and is the one left.
    scene.Get<Note>("", {nullptr, &scene});
    run.Get<Note>();
    EXPECT_EQ(living, 2);
  }
  EXPECT_EQ(living, 1);
}

TEST(Container, StartsNobodyOnceTheSceneIsLeft) {
  struct Leaver : IInitializable {
    void Initialize() override { container.EndTicks(); }
    Container& container = Bound();
  };
  Story().clear();
  Container container;
  container.Bind<First>();
  // Leaver is bound second but initialized first, so it ends the ticks before First could start.
  container.Bind<Leaver>().InitializeFirst();
  container.Start();
  container.Initialize();
  EXPECT_EQ(Story(), (std::vector<std::string>{"make First"}));
}

TEST(Container, TicksNobodyOnceTheSceneIsLeft) {
  struct Leaver : ITickable {
    void Tick() override { container.EndTicks(); }
    Container& container = Bound();
  };
  Story().clear();
  Container container;
  container.Bind<Second>();
  // Bound between the other two, it lets Second tick once and stops First. The second Tick reaches
  // nobody.
  container.Bind<Leaver>();
  container.Bind<First>();
  container.Start();
  container.Tick();
  container.Tick();
  EXPECT_EQ(Story(), (std::vector<std::string>{"make First", "tick Second"}));
}

TEST(Container, RunsLivesInBindingOrderAndSurvivesOneFault) {
  Story().clear();
  {
    // The inner scope ends the container before the log is read, so that the disposal is in it.
    Container container;
    container.Bind<Second>();
    container.Bind<First>();
    container.Bind<Starter>().InitializeFirst();
    container.Start();
    container.Initialize();
    container.Tick();
  }
  EXPECT_EQ(Story(), (std::vector<std::string>{"make First", "make Starter", "start Starter", "start First",
                                               "tick Second", "tick First", "end Starter"}));
}

struct Egg;
struct Hen {
  Egg& egg = Bound();
};
struct Egg {
  Hen& hen = Bound();
};
struct Farm {
  Hen& hen = Bound();
};

TEST(Container, NamesTheWholeChainOfAMissingOrCircularBinding) {
  Container container;
  container.Bind<Farm>();
  container.Bind<Hen>();
  container.Bind<Egg>();
  try {
    container.Get<Farm>();
    FAIL();
  } catch (const BindingError& error) {
    const std::string text = error.what();
    // The error names the service that closes the circle, Hen, and also those on the way to it.
    EXPECT_NE(text.find("Hen needs itself"), std::string::npos) << text;
    EXPECT_NE(text.find("Egg"), std::string::npos) << text;
    EXPECT_NE(text.find("Farm"), std::string::npos) << text;
  }
  EXPECT_THROW(container.Get<Panel>(), BindingError);
  EXPECT_THROW(Panel(), BindingError) << "outside of any container";
}

struct Label {
  void Inject(Pause& pause, Belt* belt, All<IStorage> all) {
    // Leave comes before Listen so that a second injection does not listen twice. Leave only
    // answers false when nobody was listening, whereas Unlisten throws.
    pause.Leave(this, &Label::OnPause);
    pause.Listen(this, &Label::OnPause);
    hasBelt = belt;
    sizes = {Bound<IStorage>("backpack").size, static_cast<int>(all.size())};
  }
  void OnPause(bool) { ++heard; }

  // It starts as true, so the test can see that a missing Belt really arrived as null.
  bool hasBelt = true;
  std::vector<int> sizes;
  int heard = 0;
};

TEST(Container, InjectsAgainWithoutHearingTwice) {
  Container container;
  container.Bind<Pause>();
  container.Bind<Backpack, IStorage>().Id("backpack");
  Label label;
  InjectInto(container, label);
  InjectInto(container, label);
  container.Get<Pause>().Fire(true);
  EXPECT_FALSE(label.hasBelt);
  EXPECT_EQ(label.sizes, (std::vector{15, 1}));
  EXPECT_EQ(label.heard, 1);
}

std::string told;
template <char Name>
struct Told : IInitializable {
  Told() { told += Name; }
  void Initialize() override { told += Name; }
};
namespace deck {
struct Captain : Told<'1'> {};
struct Cook : Told<'2'> {};
}  // namespace deck
namespace shore {
struct Captain : Told<'3'> {};
}  // namespace shore

TEST(Container, OrdersServicesWhoeverBindsThem) {
  told.clear();
  Container container;
  container.Bind<shore::Captain>();
  container.Bind<deck::Cook>();
  container.Bind<deck::Captain>();
  // The two named services come first in this order, and the unbound name is passed over. The
  // Captain of the other namespace was bound first but comes last, since names are compared with
  // their namespace.
  container.SetExecutionOrder({"deck::Captain", "deck::Diver", "deck::Cook"});
  container.Start();
  container.Initialize();
  // Each digit is added once when made and once when started: all three are made before the first
  // one starts.
  EXPECT_EQ(told, "123123");
  EXPECT_TRUE(container.HasOrder("deck::Captain"));
  EXPECT_FALSE(container.HasOrder("deck::Diver"));
}

struct Swimming : Signal<int> {};
struct Counter {
  explicit Counter(Swimming& swimming) { swimming.Listen(this, &Counter::OnSwim); }
  virtual ~Counter() = default;
  void OnSwim(const int& strokes) { sum += strokes; }
  int sum = 0;
};
struct Whale {
  virtual ~Whale() = default;
  int size = 9;
};
// Counter is the second base, so the listener lies inside the Diver at another address than the
// Diver itself.
struct Diver : Whale, Counter {
  using Counter::Counter;
};

TEST(Signal, CallsThoseWhoLeftMeanwhileButNeverTheDead) {
  struct Killer {
    Swimming& swimming;
    Diver* victim = nullptr;
    Counter* leaver = nullptr;
    void OnSwim(int) {
      // The exchange leaves null behind, so a later Fire does not delete the same victim again.
      Discard()(std::exchange(victim, nullptr));
      if (leaver) swimming.Unlisten(std::exchange(leaver, nullptr), &Counter::OnSwim);
    }
  };
  Swimming swimming;
  Killer killer{swimming};
  swimming.Listen(&killer, &Killer::OnSwim);
  // The victim listens after the killer, so it ends in the middle of a Fire, before its own turn.
  killer.victim = new Diver(swimming);
  Counter counter(swimming);
  killer.leaver = &counter;
  swimming.Fire(1);
  // The counter left during this Fire and was still called, and the next Fire passes it by.
  EXPECT_EQ(counter.sum, 1);
  swimming.Fire(1);
  EXPECT_EQ(counter.sum, 1);

  EXPECT_THAT(
      [&] { swimming.Unlisten(&counter, &Counter::OnSwim); },
      testing::ThrowsMessage<SignalError>(testing::ContainsRegex("Counter does not listen to .*Swim")));
  EXPECT_FALSE(swimming.Leave(&counter, &Counter::OnSwim));

  struct Hunter {
    Swimming& swimming;
    Counter& prey;
    void OnSwim(int) {
      swimming.Unlisten(&prey, &Counter::OnSwim);
      // Forget covers the whole memory of the prey, as its end would. It has to stop even the call
      // still due in the current Fire.
      AnySignal::Forget(&prey, sizeof prey);
    }
  } hunter{swimming, counter};
  swimming.Listen(&hunter, &Hunter::OnSwim);
  swimming.Listen(&counter, &Counter::OnSwim);
  swimming.Fire(1);
  EXPECT_EQ(counter.sum, 1) << "it had left and then ended";
  // The hunter leaves before the next Fire, where its Unlisten would throw for a prey that no
  // longer listens.
  swimming.Unlisten(&hunter, &Hunter::OnSwim);
  EXPECT_THROW(swimming.Listen(&killer, &Killer::OnSwim), SignalError);

  // Deleted through its first base, the Diver also takes its Counter part along, so this Fire may
  // not call it.
  Whale* const whale = new Diver(swimming);
  Discard()(whale);
  swimming.Fire(1);
}

}  // namespace
