// A SeparateWorld makes its object's tree a small world beside the game's, such as a film or the loading
// screen. Time goes on there while the game stands still, and it has sky, fog and lights of its own.
#pragma once

#include "engine/scene/Component.hpp"

namespace engine {

/// Belongs on an object at the top of the scene.
class SeparateWorld : public Component {
 public:
  /// The world that an object belongs to, as the object at its top. None for the game's world.
  static Object* WorldOf(const Object& object);
  /// The world whose objects are being updated or drawn right now. None for the game's world.
  static Object* Here() { return _here; }

  /// While a Visit lives, the clock and the environment are those of `world`.
  class Visit {
   public:
    explicit Visit(Object* world);
    ~Visit();
    Visit(const Visit&) = delete;

   private:
    Object* const _before;
  };

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  static inline Object* _here = nullptr;
  FIELDS(SeparateWorld)
};

}  // namespace engine
