#include "game/map/MapSigns.hpp"

#include "engine/scene/Describe.hpp"

namespace game::map {

COMPONENT(NoIslandText)
COMPONENT(MigAnimator)

void NoIslandText::Show(const glm::vec3& position) {
  constexpr int kOverEverything = 10;
  Owner().SetPosition(position);
  Owner().SetActive(true);
  _text->Order = kOverEverything;
  _animator->SetTrigger("Show");
}

void MigAnimator::Mig(int) {
  if (_animator) _animator->SetTrigger("Mig");
}

}  // namespace game::map
