// Makes the tree below it a small world apart from the game's, such as a film or what covers the screen
// meanwhile: time goes on there while the game stands still, and it has an air and a light of its own.
#pragma once

#include "engine/scene/Component.hpp"

namespace engine {

/// Belongs on an object at the top of the scene.
class Apart : public Component {
 public:
  /// The world that an object belongs to: the object at its top, or none for the game's.
  static Object* WorldOf(const Object& object);
  /// The one that is being moved or drawn right now.
  static Object* Here() { return _here; }

  /// While it lives, the clock and the air are those of this world.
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
  FIELDS(Apart)
};

}  // namespace engine
