#include "engine/graphics/Effects.hpp"

#include <glm/gtc/constants.hpp>

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Particles)
COMPONENT(Line)
COMPONENT(WorldSprite)
COMPONENT(WorldText)

namespace {

constexpr size_t kMostParticles = 20000;

/// Random numbers for looks alone, so that effects don't change those that the game gets.
Random& Whim() {
  static Random random;
  return random;
}

}  // namespace

void Particles::Begin() {
  _particles.clear();
  _time = 0;
  _due = static_cast<float>(Burst);
  _emits = true;
}

void Particles::Play() {
  for (Particles* system : Owner().FindAllBelow<Particles>()) system->Begin();
}

void Particles::PlayAt(const glm::vec3& point) {
  Owner().SetPosition(point);
  Play();
}

void Particles::Stop() {
  for (Particles* system : Owner().FindAllBelow<Particles>()) system->_emits = false;
}

void Particles::OnEnabled() {
  TheRenderScene().particles.push_back(this);
  if (PlayAtOnce) Begin();
}

void Particles::OnDisabled() {
  std::erase(TheRenderScene().particles, this);
  _particles.clear();
  _emits = false;
}

void Particles::Emit() {
  Random& random = Whim();
  const float angle = random.Float(0, glm::two_pi<float>());
  const float up = 1 - random.Float(0, 1) * (1 - std::cos(glm::radians(Spread)));
  const float lean = std::sqrt(1 - up * up);
  const glm::vec2 from = random.PointInCircle() * Radius;
  Particle particle;
  particle.place = Owner().ToWorld({from.x, 0, from.y});
  const glm::vec3 way(std::sin(angle) * lean, up, std::cos(angle) * lean);
  particle.speed = Owner().Rotation() * (way * Speed * random.Float(0.8f, 1.2f));
  particle.age = 0;
  particle.life = std::max(0.01f, Life * random.Float(0.8f, 1.2f));
  particle.size = Size * (1 + random.Float(-SizeVariation, SizeVariation));
  _particles.push_back(particle);
}

void Particles::OnLateFrame() {
  const float seconds = clock::Delta();
  for (Particle& particle : _particles) {
    particle.age += seconds;
    particle.speed.y -= Gravity * seconds;
    particle.place += particle.speed * seconds;
  }
  std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });
  if (!_emits) return;

  _due += Rate * seconds;
  for (; _due >= 1; --_due)
    if (_particles.size() < kMostParticles) Emit();
  _time += seconds;
  if (_time < Time) return;
  _emits = Loop;
  _time = 0;
  _due += static_cast<float>(Loop ? Burst : 0);
}

void Line::OnCreated() {
  Material = Material ? std::make_shared<engine::Material>(*Material) : std::make_shared<engine::Material>();
}
void Line::OnEnabled() { TheRenderScene().lines.push_back(this); }
void Line::OnDisabled() { std::erase(TheRenderScene().lines, this); }

void WorldSprite::OnEnabled() { TheRenderScene().sprites.push_back(this); }
void WorldSprite::OnDisabled() { std::erase(TheRenderScene().sprites, this); }

const TextLayout& WorldText::Layout() const {
  if (_laidOut == Text) return _layout;
  _laidOut = Text;
  TextStyle style;
  style.LineHeight = 1.25f;
  style.Size = 1 / style.LineHeight;
  style.Align = TextStyle::Side::Center;
  _layout = TextLayout::Make(Text, style, 48);
  return _layout;
}

void WorldText::OnEnabled() { TheRenderScene().texts.push_back(this); }
void WorldText::OnDisabled() { std::erase(TheRenderScene().texts, this); }

}  // namespace engine
