#pragma once

#include "engine/physics/Collider.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Object.hpp"

namespace game::construction {

/// Notices what stands inside the preview.
class PreviewTrigger : public engine::Component {
 public:
  using Names = std::vector<std::string>;

  bool IsCollide = false;
  std::string CollideLayer;  // of what was found last

  // What never counts: whole layers, and objects with such a word in their name or tag.
  void AddExpectLayers(const Names& layers);
  void AddExpectTags(const Names& tags);
  void AddExpectLayer(const std::string& layer) { AddExpectLayers({layer}); }
  void AddExpectTag(const std::string& tag) { AddExpectTags({tag}); }
  bool IsMissingTag(const engine::Object& other) const;

 private:
  void OnTriggerStay(engine::Collider& other) override;
  void OnTriggerLeave(engine::Collider&) override { IsCollide = false; }

  engine::LayerMask _expectLayers;
  Names _expectTags;
  FIELDS(PreviewTrigger)
};

}  // namespace game::construction
