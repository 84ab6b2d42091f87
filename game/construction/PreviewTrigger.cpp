#include "game/construction/PreviewTrigger.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"

namespace game::construction {

void PreviewTrigger::AddExpectLayers(const Names& layers) {
  for (const std::string& layer : layers) _expectLayers.bits |= engine::LayerMask{layer}.bits;
}

void PreviewTrigger::AddExpectTags(const Names& tags) {
  _expectTags.insert(_expectTags.end(), tags.begin(), tags.end());
}

bool PreviewTrigger::IsCollide(const engine::Box& room, const engine::LayerMask& layers) const {
  const engine::LayerMask counted(layers.bits & ~_expectLayers.bits);
  return std::ranges::any_of(engine::physics::OverlapBox(room, counted), [this](const auto* collider) {
    const engine::Object& object = collider->Owner();
    return &object != &Owner() && !IsMissingTag(object);
  });
}

bool PreviewTrigger::IsMissingTag(const engine::Object& other) const {
  return std::ranges::any_of(_expectTags, [&](const std::string& word) {
    return engine::Contains(other.Name(), word) || engine::Contains(other.Tag(), word);
  });
}

COMPONENT(PreviewTrigger)

}  // namespace game::construction
