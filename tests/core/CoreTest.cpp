#include <gmock/gmock.h>

#include "game/core/Observable.hpp"
#include "game/core/Stepable.hpp"
#include "tests/container/MadeOf.hpp"

namespace core_test {

using namespace game::core;

std::string story;

template <char Name>
struct Manager : IStepable, ILateStepable {
  bool IsPaused() const override { return paused; }
  void Step() override {
    story += Name;
    if (pauses) pauses->paused = true;
    if (fails) throw std::runtime_error("step");
  }
  void LateStep() override { story += static_cast<char>(Name + 32); }
  bool paused = false, fails = false;
  Manager<'C'>* pauses = nullptr;
};

TEST(StepableManager, StepsInBindingOrderAndSkipsThePaused) {
  story.clear();
  engine::Container container;
  container.Bind<Manager<'A'>, IStepable>();
  container.Bind<Manager<'B'>, IStepable, ILateStepable>();
  container.Bind<Manager<'C'>, IStepable>();
  container.Bind<Manager<'D'>>();
  container.Bind<StepableManager>();
  container.Start();
  auto& second = container.Get<Manager<'B'>>();
  container.Tick();
  container.LateTick();
  EXPECT_EQ(story, "ABCb");
  second.pauses = &container.Get<Manager<'C'>>();
  container.Tick();
  EXPECT_EQ(story, "ABCbAB");
  container.Get<Manager<'C'>>().paused = false;
  second.pauses = nullptr;
  second.fails = true;
  container.Tick();
  EXPECT_EQ(story, "ABCbABAB");
}

struct Reader {
  void OnUpdate(int value) { heard.push_back(value); }
  std::vector<int> heard;
};
struct Faulty {
  void OnUpdate(int) { *engine::Ref<engine::Alive>(); }
};

TEST(ObserverManager, JoinsOwnersAndReadersUntilTheSceneEnds) {
  UnloadLevel unloadLevel;
  const auto observers = MadeOf<ObserverManager>(unloadLevel);
  Reader reader;
  const auto read = observers->GetObserver<int>("Hour");
  read->Update.Listen(&reader, &Reader::OnUpdate);
  auto owned = std::make_shared<Observable<int>>("Hour", true);
  observers->RegisterObservable(owned);
  owned->SetValue(5);
  owned->SetValue(5);
  EXPECT_EQ(read->Value(), 5);
  EXPECT_THAT(reader.heard, testing::ElementsAre(5, 5));
  EXPECT_EQ(observers->GetObserver<std::string>("Hour")->Value(), "");

  Faulty faulty;
  read->Update.Listen(&faulty, &Faulty::OnUpdate);
  owned->SetValue(6);

  unloadLevel.Fire();
  owned->SetValue(7);
  EXPECT_THAT(reader.heard, testing::ElementsAre(5, 5, 6));
  EXPECT_EQ(observers->GetObserver<int>("Hour")->Value(), 0);
}

}  // namespace core_test
