#include "game/enemies/Brood.hpp"

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/enemies/Voice.hpp"

namespace game::enemies {

COMPONENT(Brood)

void Brood::Inject(EnemySpawingManagerForIsland& island, EnemyFabric& enemies) {
  _island = &island;
  _enemies = &enemies;
}

void Brood::OnFrame() {
  const auto* const mortal = Owner().Find<IMortal>();
  const auto* const animator = Owner().Find<engine::Animator>();
  if (!mortal || _calls >= _eggs.size()) return;
  if (animator && animator->State().Name == "Pounce") return;  // no eggs hatch while she leaps
  const float limit = 100 * (1 - (_calls + 1.f) / (_eggs.size() + 1.f));
  const float health = mortal->GetHealthInPercentFromMax();
  if (health > 0 && health <= limit) Run(Hatch(_eggs[_calls++]));
}

engine::Routine Brood::Hatch(engine::Ref<engine::Object> eggs) {
  constexpr float kAway = 2.5f;
  if (auto* const animator = Owner().Find<engine::Animator>()) animator->SetTrigger("Call");
  if (auto* const voice = Owner().Find<Voice>()) voice->Cry("notice");
  co_await engine::Seconds{1};
  const IEnemyManager* const mother = _enemies->GetManager(Owner());
  if (!mother || !mother->IsAlive()) co_return;
  if (eggs) eggs->SetActive(false);
  const EnemyIndex young{_young, mother->GetModel().Index.Level};
  for (int each = 0; each < _count; ++each) {
    const glm::quat turn = engine::FromAngles({0, Owner().Angles().y + 360.f * (each + 0.5f) / _count, 0});
    _island->Spawn(young, Owner().Position() + turn * glm::vec3(0, 0.2f, kAway), Owner().Angles());
  }
}

}  // namespace game::enemies
