#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/core/GameTimer.hpp"
#include "game/enemies/BaseDamageableView.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/EnemyBrain.hpp"

namespace enemy_brain_test {

using namespace game::enemies;
using testing::ElementsAre;

std::vector<std::string> told;

class Nose : public AbstractEnemyBrainTrigger {
 public:
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::ObjectsNear; }

 private:
  float PauseUpdateSeconds() const override { return 0.5f; }
  void OnFrame() override {
    if (IsDoUpdate()) Tell(Type());
  }
};
COMPONENT(Nose)

class Fin : public AbstractMonoEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::Acceleration; }
  void Execute(IEnemyManager&, bool isEnable) override { told.push_back(isEnable ? "fast" : "slow"); }

 private:
  void AfterPauseAddTime(double seconds) override { told.push_back(std::to_string(std::lround(seconds))); }
};
COMPONENT(Fin)

struct Roar : AbstractEnemyBrainExecutor {
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::AttackMusic; }
  void Execute(IEnemyManager&, bool) override { told.push_back("roars"); }
};

struct Whale : IEnemyManager {
  std::string GetUid() const override { return "Whale.1" + std::to_string(Body.Id()); }
  std::string GetTruncateUid() const override { return "Whale.1"; }
  const EnemyModel& GetModel() const override { return Model; }
  engine::Object* GetObject() const override { return &Body; }
  void Pause() override {}
  void Resume() override {}
  void Initialiaze(engine::Object&, const EnemyModel&) override {}
  void StartEnemy() override {}
  void DoDamage(float) override {}
  bool IsAlive() const override { return true; }
  bool IsAggressiveNow() const override { return false; }
  void Destroy() override {}

  EnemyModel Model;
  engine::Object& Body = engine::Object::Make("Whale");
};

struct EnemyBrain : testing::Test {
  EnemyBrain() {
    told.clear();
    engine::clock::Detach(engine::clock::kUnixEpoch);
    scene.Bind<Roar, IEnemyBrainExecutor>();
    scene.Bind<EnemyBrainExecutorManager>();
    scene.Bind<EnemyBrainTriggerListener>();
  }
  ~EnemyBrain() override {
    engine::World::Clear(true);
    engine::clock::Reset();
  }
  static void Play(double seconds) {
    for (int frame = 0; frame < seconds * 10; ++frame) {
      engine::clock::Advance(0.1);
      engine::World::FrameCallbacks();
      engine::World::LateFrameCallbacks();
    }
  }

  engine::Container scene;
};

TEST_F(EnemyBrain, SwitchesWhatLiesOnTheBodyAndWhatAllShare) {
  auto& executors = scene.Get<EnemyBrainExecutorManager>();
  Whale whale, other;
  whale.Body.Add<Fin>();
  executors.Init(whale);
  executors.Execute(whale, TypeEnemyBrainExecutors::Acceleration, true);
  executors.Execute(whale, TypeEnemyBrainExecutors::AttackMusic, true);
  executors.Execute(whale, TypeEnemyBrainExecutors::Die, true);           // no executor does that
  executors.Execute(other, TypeEnemyBrainExecutors::Acceleration, true);  // `Init` wasn't called for `other`
  EXPECT_THAT(told, ElementsAre("fast", "roars"));

  told.clear();
  executors.Pause(false);  // without a pause before
  executors.Pause(true);
  for (int frame = 0; frame < 12; ++frame) engine::clock::Advance(0.25);
  executors.Pause(false);
  EXPECT_THAT(told, ElementsAre("3"));
}

TEST_F(EnemyBrain, HearsItsOwnTriggersNowAndThen) {
  auto& triggers = scene.Get<EnemyBrainTriggerListener>();
  Whale one, other;
  for (Whale* whale : {&one, &other}) {
    whale->Body.Add<Nose>();
    triggers.Listen(*whale, [=, &one](TypeEnemyBrainTrigger type) {
      told.push_back((whale == &one ? "one " : "other ") + std::string(engine::NameOf(type)));
    });
  }
  Play(0.4);
  EXPECT_THAT(told, ElementsAre("one ObjectsNear", "other ObjectsNear"));
  triggers.Pause(true);
  Play(2);
  EXPECT_EQ(told.size(), 2);
  triggers.Pause(false);
  Play(0.1);
  EXPECT_EQ(told.size(), 4);
}

TEST_F(EnemyBrain, TheMostImportantLivingTargetIsTheFirst) {
  scene.Bind<DamageRecipientsWasBorn>();
  scene.Bind<DamageRecipientsLocatorManager>();
  auto& locator = scene.Get<DamageRecipientsLocatorManager>();
  const Whale whale;
  const auto first = [&] { return locator.GetMorePriority(whale.Body); };
  EXPECT_FALSE(first());
  engine::Ref<NoDamageRecipient> targets[3];
  for (int each = 0; each < 3; ++each) {
    targets[each] = engine::Object::Make("Target").Add<NoDamageRecipient>();
    targets[each]->Priority = each * 10;
    engine::Inject(scene, targets[each]->Owner());
  }
  Play(0.1);
  EXPECT_EQ(first(), targets[2].Get());
  targets[2]->Owner().DestroyNow();
  EXPECT_EQ(first(), targets[1].Get());
  targets[0]->Priority = 50;
  EXPECT_EQ(first(), targets[0].Get());
  EXPECT_FALSE(locator.GetPlayer());
}

class Wound : public BaseDamageableView {};
COMPONENT(Wound)

TEST_F(EnemyBrain, WoundsCloseStepByStep) {
  scene.Bind<game::core::EndGameTimer>();
  auto& wound = engine::Object::Make("Dead man").Add<Wound>();
  engine::Inject(scene, wound.Owner());
  wound.RestoreHP(3.5f, [](bool isWhole) { told.push_back(isWhole ? "whole" : "better"); });
  Play(6);
  EXPECT_THAT(told, ElementsAre("better", "better", "better", "whole"));
}

}  // namespace enemy_brain_test
