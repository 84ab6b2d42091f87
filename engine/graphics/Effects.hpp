// Things in the scene that aren't models: particles, lines, sprites and texts.
#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/graphics/TextLayout.hpp"
#include "engine/scene/Component.hpp"

namespace engine {

class Particles : public Component {
 public:
  /// Starts this system and those below it from the beginning.
  void Play();
  void PlayAt(const glm::vec3& point);
  void Stop();  // particles in the air finish their flight
  double Duration() const { return Time; }

  struct Particle {
    glm::vec3 place, speed;  // in the world: particles don't follow the object
    float age, life, size;
  };
  const std::vector<Particle>& GetParticles() const { return _particles; }

  float Rate = 10;  // particles a second
  int Burst = 0;    // more particles, all at once at the start of each round
  float Time = 1;   // seconds of one round
  bool Loop = false, PlayAtOnce = true;
  float Life = 1, Speed = 1, Gravity = 0, Radius = 0;  // particles start within Radius and fly up
  float Spread = 30;                                   // degrees from the object's up; 180 is to all sides
  float Size = 0.1f, SizeVariation = 0.3f;
  float Stretch = 0;  // seconds; a particle is drawn as long as its path in that time: rain, sparks
  Curve SizeOverLife;
  Gradient Colors;
  SpriteRef Sprite;
  bool Soft = false;  // fades towards the edges, for smoke and steam
  bool Glow = false, Lit = true;
  bool IsRain = false;  // roofs keep the particles off

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateFrame() override;

  void Begin();
  void Emit();

  std::vector<Particle> _particles;
  float _time = 0, _due = 0;  // seconds since the round began; particles that are still to start
  bool _emits = false;

  FIELDS(Particles, Rate, Burst, Time, Loop, PlayAtOnce, Life, Speed, Spread, Gravity, Radius, Size,
         SizeVariation, Stretch, SizeOverLife, Colors, Sprite, Soft, Glow, Lit, IsRain)
};

/// A ribbon through points of the world, always turned to the camera.
class Line : public Component {
 public:
  std::vector<glm::vec3> Points;
  float Width = 0.05f;
  Gradient Colors;
  MaterialRef Material;  // a copy for this line, so that its offset moves no other line

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  FIELDS(Line, Points, Width, Colors, Material)
};

class WorldSprite : public Component {
 public:
  SpriteRef Sprite;
  engine::Color Color;
  float Height = 1;    // in metres; the width follows from the sprite's proportions
  int Order = 0;       // sprites with a higher Order cover others
  float FullFrom = 0;  // metres from the camera; the sprite looks no larger from nearer by
  bool FacesCamera = true, SeenThrough = false;

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  FIELDS(WorldSprite, Sprite, Color, Height, Order, FullFrom, FacesCamera, SeenThrough)
};

class WorldText : public Component {
 public:
  std::string Text;  // may have the tags of interface texts
  engine::Color Color;
  float Height = 0.3f;  // of one line, in metres
  int Order = 0;
  bool FacesCamera = true;

  /// The text's glyphs, in lines of height 1.
  const TextLayout& Layout() const;

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  mutable TextLayout _layout;
  mutable std::string _laidOut;  // the text that `_layout` was made for

  FIELDS(WorldText, Text, Color, Height, Order, FacesCamera)
};

}  // namespace engine
