#pragma once

#include "engine/physics/Collider.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Object.hpp"

namespace game::construction {

/// Tells whether something would be in the way of the previewed construction, at any place.
class PreviewTrigger : public engine::Component {
 public:
  using Names = std::vector<std::string>;

  /// Whether something on these layers is in this room.
  bool IsCollide(const engine::Box& room, const engine::LayerMask& layers = engine::LayerMask::All()) const;

  // Adds what is never in the way: whole layers, and objects with such a word in their name or tag.
  void AddExpectLayers(const Names& layers);
  void AddExpectTags(const Names& tags);
  void AddExpectLayer(const std::string& layer) { AddExpectLayers({layer}); }
  void AddExpectTag(const std::string& tag) { AddExpectTags({tag}); }
  bool IsMissingTag(const engine::Object& other) const;

 private:
  engine::LayerMask _expectLayers;
  Names _expectTags;
  FIELDS(PreviewTrigger)
};

}  // namespace game::construction
