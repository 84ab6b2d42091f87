#include "game/construction/WoodChop.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::construction {

void WoodChop::Show(const glm::vec3& position) {
  Owner().SetPosition(position);
  Chops->Owner().SetActive(true);
  Chops2->Owner().SetActive(true);
  Chops->Play();
}

void WoodChop::ShowConstructions(bool show) {
  if (engine::Object* const constructions = engine::World::FindByTag("BuildFoundation"))
    constructions->SetActive(show);
}

COMPONENT(WoodChop)

}  // namespace game::construction
