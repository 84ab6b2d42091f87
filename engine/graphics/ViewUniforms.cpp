#include "engine/graphics/ViewUniforms.hpp"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>
#include <numbers>

#include "engine/base/Clock.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/scene/Object.hpp"
#include "engine/scene/SeparateWorld.hpp"

namespace engine {

const char* const kViewUniforms = R"(
layout(std140) uniform ViewUniforms {
  mat4 ToClip, FromEye, ToShadow;
  vec4 Eye, Right, Up, Ahead;
  vec4 KeyWay, KeyLight, FillWay, FillLight;
  vec4 SunWay, SunGlow, MoonWay, MoonGlow;
  vec4 SkyLight, SideLight, GroundLight;
  vec4 FogColor, FogRange, SkyTop, SkyHorizon, Sea, Above, Closer;
  vec4 LampPlaces[8], LampLights[8];
  ivec4 Lamps;
};

vec3 Air(vec3 way) {
  float height = max(way.y, 0.0);
  vec3 color = mix(FogColor.rgb, SkyHorizon.rgb, smoothstep(0.0, 0.16, height));
  color = mix(color, SkyTop.rgb, 1.0 - exp2(-3.2 * max(height - 0.03, 0.0)));
  float sun = max(dot(way, SunWay.xyz), 0.0);
  float sun8 = sun * sun * sun * sun * sun * sun * sun * sun;
  float sun64 = sun8 * sun8 * sun8 * sun8 * sun8 * sun8 * sun8 * sun8;
  float moon = max(dot(way, MoonWay.xyz), 0.0);
  float moon8 = moon * moon * moon * moon * moon * moon * moon * moon;
  return color + SunGlow.rgb * (0.22 * sun8 + 0.35 * sun64) + MoonGlow.rgb * (0.05 * moon8 + 0.1 * moon8 * moon8 * moon8 * moon8);
}

float Fog(vec3 place) {
  float part = clamp((distance(place.xz, Eye.xz) - FogRange.x) * FogRange.y, 0.0, 1.0);
  return part * part * (3.0 - 2.0 * part) * FogRange.z;
}

// How much of the key light arrives at a place on the map, whose middle is 0. On its right lies a finer one; its
// place comes along, as looking that up for each pixel takes long without a graphics card.
float Sunlit(sampler2DShadow shadows, vec3 at, vec3 closer) {
  vec2 near = (at.xy - closer.xy) * closer.z;
  bool isNear = all(lessThan(abs(near), vec2(0.49))), isOff = any(greaterThan(abs(at.xy), vec2(0.499)));
  vec2 place = isNear ? near + vec2(0.5, 0.0) : at.xy - vec2(0.5, 0.0);
  return texture(shadows, vec3(place.x * 0.5 + 0.5, place.y + 0.5, isOff ? 0.0 : at.z + 0.5));
}

// What lies wholly on the finer map needn't choose for each pixel: its corners know where to look that up.
vec3 OnFinerMap(vec3 at) {
  vec2 near = (at.xy - Closer.xy) * Closer.z;
  return vec3(near.x * 0.5 + 0.75, near.y + 0.5, at.z + 0.5);
}

vec3 Finish(vec3 light) {
  vec3 color = sqrt(light);
  vec3 rich = color * color * (3.0 - 2.0 * color);
  return mix(color, rich, 0.18);
}
)";

namespace {

/// An authored colour as linear light.
glm::vec4 Shine(const Color& color, float strength = 1) {
  return glm::vec4(color.r * color.r, color.g * color.g, color.b * color.b, 0) * strength;
}

/// The colour of water as light. Under a cloudy sky it is greyer.
glm::vec4 WaterColor(const Color& color) {
  const glm::vec4 light = Shine(color);
  const float grey = 0.3f * light.r + 0.5f * light.g + 0.2f * light.b;
  return glm::mix(light, grey * glm::vec4(0.8f, 1, 1.25f, 0), 0.65f * (1 - TheEnvironment().Glint));
}

/// How strongly sun or moon shines: less while it rises and sets, and not at all below the horizon.
float Strength(const Light& light) {
  const float height = -light.Owner().Forward().y;
  return light.Intensity * glm::smoothstep(-0.06f, 0.12f, height);
}

/// The area of the map of roofs, for `above`: a square, mostly ahead of the camera. The higher the camera,
/// the higher the roofs that the map covers.
glm::vec4 MapAbove(const glm::vec3& eye, const glm::vec3& ahead, float ground) {
  constexpr float kRadius = 20, kPixel = 2 * kRadius / 256, kBelow = 3.5f, kStep = 1;
  const glm::vec3 middle = glm::floor((eye + ahead * kRadius * 0.7f) / kPixel) * kPixel;
  const float higher = std::max(0.f, std::floor((eye.y - kBelow - ground) / kStep) * kStep);
  return {middle.x, middle.z, 1 / (2 * kRadius), ground + higher};
}

/// The view of the shadow map: a square, mostly ahead of the camera, seen from the light in the direction
/// `way`.
glm::mat4 ShadowView(const glm::vec3& eye, const glm::vec3& ahead, const glm::vec3& way) {
  constexpr float kRadius = 24, kDepth = 80;
  constexpr float kPixel = 2 * kRadius / 1024;
  const glm::vec3 up = std::abs(way.y) > 0.99f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
  const glm::mat4 turn = glm::lookAtLH(way, glm::vec3(0), up);
  glm::vec3 middle = turn * glm::vec4(eye + ahead * kRadius * 0.7f, 1);
  middle = glm::floor(middle / kPixel) * kPixel;  // whole pixels, or the edges of shadows would crawl
  const glm::mat4 box = glm::orthoLH_NO(middle.x - kRadius, middle.x + kRadius, middle.y - kRadius,
                                        middle.y + kRadius, middle.z - kDepth, middle.z + kDepth);
  return box * turn;
}

/// The part of the shadow map around `place` that has a finer map, as edges are seen from near by there.
glm::vec4 Closer(const glm::mat4& toShadow, const glm::vec3& place) {
  constexpr float kFiner = 3.4f, kPixel = 1 / (1024 * kFiner);
  const glm::vec2 middle = glm::vec2(toShadow * glm::vec4(place, 1)) * 0.5f;
  return {glm::floor(middle / kPixel) * kPixel, kFiner, 0};
}

/// Game time for shaders, which starts again at 0 before it gets too long to be exact. Waves that turn by
/// tenths of a radian a second don't jump then.
float Moment() { return static_cast<float>(std::fmod(clock::Game(), 20 * std::numbers::pi * 50)); }

}  // namespace

bool ViewUniforms::IsOnFinerMap(const Box& box) const {
  constexpr float kEdge = 0.48f;  // a little before shaders take the larger map
  const glm::mat3 turn(toShadow);
  const glm::vec3 middle = toShadow * glm::vec4(box.center, 1);
  const glm::vec3 half =
      glm::abs(turn[0]) * box.half.x + glm::abs(turn[1]) * box.half.y + glm::abs(turn[2]) * box.half.z;
  const glm::vec2 away = glm::abs(glm::vec2(middle) * 0.5f - glm::vec2(closer)) + glm::vec2(half) * 0.5f;
  return hasShadows && std::max(away.x, away.y) * closer.z < kEdge;
}

ViewUniforms ViewUniforms::Of(const Camera& camera, const glm::mat4& projection) {
  const glm::quat facing = camera.Facing();
  ViewUniforms all{};
  all.toClip = projection * camera.View();
  all.fromEye = projection * glm::mat4(glm::mat3(camera.View()));
  all.eye = {camera.Owner().Position(), Moment()};
  all.right = glm::vec4(facing * glm::vec3(1, 0, 0) / projection[0][0], 0);
  all.up = glm::vec4(facing * glm::vec3(0, 1, 0) / projection[1][1], 0);
  all.ahead = glm::vec4(facing * glm::vec3(0, 0, 1), 0);
  all.FindSunAndMoon();
  all.FindLamps();
  all.FillAir(TheEnvironment());
  all.FindWater();
  if (all.water) all.FillWater();
  all.above = MapAbove(all.eye, all.ahead, all.water ? all.sea.w : all.eye.y - 2);
  return all;
}

void ViewUniforms::FindSunAndMoon() {
  const Light *sun = nullptr, *moon = nullptr;
  for (const Light* light : TheRenderScene().lights) {
    if (light->Kind == Light::Form::Lamp || SeparateWorld::WorldOf(light->Owner()) != SeparateWorld::Here())
      continue;
    const Light*& place = light->Kind == Light::Form::Moon ? moon : sun;
    if (!place || light->Intensity > place->Intensity) place = light;
  }
  if (sun) {
    sunWay = glm::vec4(-sun->Owner().Forward(), sun->Intensity > 0);
    const float height = -sun->Owner().Forward().y;  // the air glows until long after sunset
    sunGlow = Shine(sun->Color, 0.7f * glm::smoothstep(-0.3f, 0.02f, height));
  }
  if (moon) {
    moonWay = glm::vec4(-moon->Owner().Forward(), std::min(1.f, moon->Intensity * 4));
    moonGlow = Shine(moon->Color, std::min(1.f, Strength(*moon) * 2));
  }

  const Light *key = sun, *fill = moon;
  if (!sun || (moon && Strength(*moon) > Strength(*sun))) std::swap(key, fill);
  if (key) {
    keyWay = glm::vec4(-key->Owner().Forward(), 0);
    keyLight = Shine(key->Color, Strength(*key));
  }
  if (fill) {
    fillWay = glm::vec4(-fill->Owner().Forward(), 0);
    fillLight = Shine(fill->Color, Strength(*fill));
  }
  hasShadows = key && key->Shadows && Strength(*key) > 0.01f;
  toShadow = hasShadows ? ShadowView(eye, ahead, keyWay) : glm::mat4(0);
  if (!hasShadows) toShadow[3] = glm::vec4(9);  // outside of the shadow map, where everything is lit
  closer = hasShadows ? Closer(toShadow, eye + ahead * 4.5f) : glm::vec4(0);
}

void ViewUniforms::FindLamps() {
  std::vector<const Light*> near;
  for (const Light* light : TheRenderScene().lights)
    if (light->Kind == Light::Form::Lamp) near.push_back(light);
  const auto away = [&](const Light* lamp) {
    return glm::distance(lamp->Owner().Position(), glm::vec3(eye)) - lamp->Range;
  };
  std::sort(near.begin(), near.end(), [&](auto* a, auto* b) { return away(a) < away(b); });
  lamps.x = std::min<int>(kLamps, static_cast<int>(near.size()));
  for (int i = 0; i < lamps.x; ++i) {
    lampPlaces[i] = {near[i]->Owner().Position(), std::max(0.01f, near[i]->Range)};
    lampLights[i] = Shine(near[i]->Color, near[i]->Intensity);
    lampLights[i].w = lampPlaces[i].y - near[i]->Floor;
  }
}

void ViewUniforms::FillAir(const Environment& air) {
  const glm::vec4 starlight(0.016f, 0.024f, 0.05f, 0);  // eyes get used to the dark
  skyLight = Shine(air.AmbientSky, 0.62f) + starlight;
  sideLight = Shine(air.AmbientSide, 0.55f) + starlight;
  groundLight = Shine(air.AmbientGround, 0.55f) + starlight * 0.5f;
  fogColor = Shine(air.FogColor);
  fog = {air.FogStart, 1 / std::max(1.f, air.FogEnd - air.FogStart), air.Fog, 0};
  skyTop = Shine(air.SkyTop);
  skyTop.w = air.Stars;
  skyHorizon = Shine(air.SkyHorizon);
  skyHorizon.w = air.Clouds;
  sea.w = -1e6f;
}

void ViewUniforms::FindWater() {
  const auto& waters = TheRenderScene().waters;
  const auto away = [&](const Water* one) { return std::abs(one->Owner().Position().y - eye.y); };
  const auto nearest = std::ranges::min_element(waters, {}, away);
  water = nearest == waters.end() ? nullptr : *nearest;
}

void ViewUniforms::FillWater() {
  const glm::vec4 daylight = skyLight + keyLight * 0.6f;
  shallow = WaterColor(water->Shallow);
  deep = WaterColor(water->Deep);
  sea = deep * daylight;
  sea.w = water->Owner().Position().y;
  if (eye.y > water->HeightAt(eye)) return;
  // Under water the view is short, and it is lighter above.
  fogColor = WaterColor(Mix(water->Deep, water->Shallow, 0.25f)) * daylight;
  skyHorizon = fogColor;
  skyTop = WaterColor(Mix(water->Deep, water->Shallow, 0.7f)) * daylight;
  sunGlow = sunGlow * 0.3f;
  sunWay.w = moonWay.w = skyTop.w = skyHorizon.w = 0;
  fog = {0, 1 / 22.f, 1, 0};
  isUnderWater = true;
}

}  // namespace engine
