// Small things in the scene that are no models: particles, lines, sprites and texts.
#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/graphics/TextLayout.hpp"
#include "engine/scene/Component.hpp"

namespace engine {

class Particles : public Component {
 public:
  /// Starts over, with the particle systems below this one.
  void Play();
  void PlayAt(const glm::vec3& point);
  void Stop();  // those in the air finish their flight
  double Duration() const { return Time; }

  struct Grain {
    glm::vec3 place, speed;  // in the world: what flies doesn't follow the object
    float age, life, size;
  };
  const std::vector<Grain>& Grains() const { return _grains; }

  float Rate = 10;  // a second
  int Burst = 0;    // all at once at the start
  float Time = 1;   // seconds of one round
  bool Loop = false, PlayAtOnce = true;
  float Life = 1, Speed = 1, Gravity = 0, Radius = 0;  // they start within Radius, along the object's up
  float Spread = 30;                                   // degrees from that direction; 180 is to all sides
  float Size = 0.1f, SizeVariation = 0.3f;
  float Stretch = 0;  // each is as long as it flies in so many seconds: rain, sparks
  Curve SizeOverLife;
  Gradient Colors;
  SpriteRef Sprite;
  bool Soft = false;  // smoke and steam have no edges
  bool Glow = false, Lit = true;
  bool IsRain = false;  // ends on roofs

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateFrame() override;

  void Begin();
  void Emit();

  std::vector<Grain> _grains;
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
  MaterialRef Material;  // its own copy: the offset of one line moves no other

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
  float Height = 1;    // in metres; the width follows the picture
  int Order = 0;       // later ones cover earlier ones
  float FullFrom = 0;  // metres from the camera; nearer than that it looks no larger
  bool FacesCamera = true, SeenThrough = false;

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  FIELDS(WorldSprite, Sprite, Color, Height, Order, FullFrom, FacesCamera, SeenThrough)
};

class WorldText : public Component {
 public:
  std::string Text;  // with the tags of interface texts
  engine::Color Color;
  float Height = 0.3f;  // of one line, in metres
  int Order = 0;
  bool FacesCamera = true;

  /// The letters in lines 1 high.
  const TextLayout& Layout() const;

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  mutable TextLayout _layout;
  mutable std::string _laidOut;  // the text that it shows

  FIELDS(WorldText, Text, Color, Height, Order, FacesCamera)
};

}  // namespace engine
