// A film is a small scene that plays by itself: a template with things, their animators and a camera, such as
// `data/resources/Films/Intro.json`. It is set up far from the world, and an image shows what its camera
// sees. It goes on while the game stands still.
#pragma once

#include "engine/interface/Controls.hpp"
#include "engine/scene/Template.hpp"

namespace engine {

/// Shows a film in the Image on the same object.
class Film : public Component {
 public:
  Callbacks<> Ready;  // the first frame can be seen

  void Play();  // from the start
  void Stop();
  bool IsPlaying() const { return _ready; }  // from the first frame to the end

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;
  void Begin();

  TemplateRef Scene;
  double Length = 10;  // seconds
  bool Loop = false, PlayAtOnce = false;
  Ref<Object> _stage;
  double _end = 0;
  bool _wanted = false, _ready = false;

  FIELDS(Film, Scene, Length, Loop, PlayAtOnce)
};

}  // namespace engine
