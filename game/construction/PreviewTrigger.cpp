#include "game/construction/PreviewTrigger.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"

namespace game::construction {

void PreviewTrigger::AddExpectLayers(const Names& layers) {
  for (const std::string& layer : layers) _expectLayers.bits |= engine::LayerMask{layer}.bits;
}

void PreviewTrigger::AddExpectTags(const Names& tags) {
  _expectTags.insert(_expectTags.end(), tags.begin(), tags.end());
}

void PreviewTrigger::OnTriggerStay(engine::Collider& other) {
  const engine::Object& object = other.Owner();
  if (_expectLayers.Has(object.Layer()) || IsMissingTag(object)) return;
  CollideLayer = engine::LayerName(object.Layer());
  IsCollide = true;
}

bool PreviewTrigger::IsMissingTag(const engine::Object& other) const {
  const std::string name = engine::Lower(other.Name());
  return std::any_of(_expectTags.begin(), _expectTags.end(), [&](const std::string& word) {
    return engine::Contains(name, engine::Lower(word)) || engine::Contains(other.Tag(), word);
  });
}

COMPONENT(PreviewTrigger)

}  // namespace game::construction
