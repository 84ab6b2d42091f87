#include "engine/graphics/Surroundings.hpp"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/base/Clock.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/Stage.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

const char* const kSurroundings = R"(
layout(std140) uniform Surroundings {
  mat4 ToClip, ToShadow;
  vec4 Eye, Right, Up, Ahead;
  vec4 KeyWay, KeyLight, FillWay, FillLight;
  vec4 SunWay, SunGlow, MoonWay, MoonGlow;
  vec4 SkyLight, SideLight, GroundLight;
  vec4 FogColor, FogRange, SkyTop, SkyHorizon, Sea;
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

vec3 Finish(vec3 light) {
  vec3 color = sqrt(light);
  vec3 rich = color * color * (3.0 - 2.0 * color);
  return mix(color, rich, 0.18);
}
)";

namespace {

/// A colour as light.
glm::vec4 Shine(const Color& color, float strength = 1) {
  return glm::vec4(color.r * color.r, color.g * color.g, color.b * color.b, 0) * strength;
}

/// Sun and moon shine less while they rise and set, and not from below the horizon.
float Strength(const Light& light) {
  const float height = -light.Owner().Forward().y;
  return light.Intensity * glm::smoothstep(-0.06f, 0.12f, height);
}

/// The square piece of the world around what the camera sees best, seen from the light.
glm::mat4 ShadowView(const glm::vec3& eye, const glm::vec3& ahead, const glm::vec3& way) {
  constexpr float kRadius = 24, kDepth = 80;
  constexpr float kPixel = 2 * kRadius / 1024;
  const glm::vec3 up = std::abs(way.y) > 0.99f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
  const glm::mat4 turn = glm::lookAtLH(way, glm::vec3(0), up);
  glm::vec3 middle = turn * glm::vec4(eye + ahead * kRadius * 0.7f, 1);
  middle = glm::floor(middle / kPixel) * kPixel;  // whole steps, or the edges would crawl
  const glm::mat4 box = glm::orthoLH_NO(middle.x - kRadius, middle.x + kRadius, middle.y - kRadius,
                                        middle.y + kRadius, middle.z - kDepth, middle.z + kDepth);
  return box * turn;
}

}  // namespace

float Surroundings::Seconds() { return static_cast<float>(std::fmod(clock::Game(), 3600.)); }

Surroundings Surroundings::Of(const Camera& camera, const glm::mat4& projection) {
  const Environment& air = TheEnvironment();
  const Object& owner = camera.Owner();
  Surroundings all{};
  all.toClip = projection * camera.View();
  all.eye = {owner.Position(), Seconds()};
  all.right = glm::vec4(owner.Right() / projection[0][0], 0);
  all.up = glm::vec4(owner.Up() / projection[1][1], 0);
  all.ahead = glm::vec4(owner.Forward(), 0);

  const Light *sun = nullptr, *moon = nullptr;
  std::vector<const Light*> lamps;
  for (const Light* light : TheStage().lights) {
    if (light->Kind == Light::Form::Lamp) {
      lamps.push_back(light);
      continue;
    }
    const Light*& place = light->Kind == Light::Form::Moon ? moon : sun;
    if (!place || light->Intensity > place->Intensity) place = light;
  }
  const Light *key = sun, *fill = moon;
  if (!sun || (moon && Strength(*moon) > Strength(*sun))) std::swap(key, fill);
  if (key) {
    all.keyWay = glm::vec4(-key->Owner().Forward(), 0);
    all.keyLight = Shine(key->Color, Strength(*key));
    if (key->Shadows && Strength(*key) > 0.01f)
      all.toShadow = ShadowView(all.eye, owner.Forward(), all.keyWay);
  }
  if (fill) {
    all.fillWay = glm::vec4(-fill->Owner().Forward(), 0);
    all.fillLight = Shine(fill->Color, Strength(*fill));
  }
  if (sun) {
    all.sunWay = glm::vec4(-sun->Owner().Forward(), sun->Intensity > 0);
    all.sunGlow = Shine(sun->Color, std::min(1.f, Strength(*sun) * 1.2f));
  }
  if (moon) {
    all.moonWay = glm::vec4(-moon->Owner().Forward(), std::min(1.f, moon->Intensity * 4));
    all.moonGlow = Shine(moon->Color, std::min(1.f, Strength(*moon) * 2));
  }

  const glm::vec4 starlight(0.016f, 0.024f, 0.05f, 0);  // eyes get used to the dark
  all.skyLight = Shine(air.AmbientSky, 0.62f) + starlight;
  all.sideLight = Shine(air.AmbientSide, 0.55f) + starlight;
  all.groundLight = Shine(air.AmbientGround, 0.55f) + starlight * 0.5f;
  all.fogColor = Shine(air.FogColor);
  all.fog = {air.FogStart, 1 / std::max(1.f, air.FogEnd - air.FogStart), air.Fog, 0};
  all.skyTop = Shine(air.SkyTop);
  all.skyTop.w = air.Stars;
  all.skyHorizon = Shine(air.SkyHorizon);
  all.skyHorizon.w = air.Clouds;
  all.sea.w = -1e6f;
  if (!TheStage().waters.empty()) {
    const Water& water = *TheStage().waters.front();
    all.sea = Shine(water.Deep) * (all.skyLight + all.keyLight * 0.6f);
    all.sea.w = water.Owner().Position().y;
  }

  const auto away = [&](const Light* lamp) {
    return glm::distance(lamp->Owner().Position(), glm::vec3(all.eye)) - lamp->Range;
  };
  std::sort(lamps.begin(), lamps.end(), [&](auto* a, auto* b) { return away(a) < away(b); });
  all.lamps.x = std::min<int>(kLamps, static_cast<int>(lamps.size()));
  for (int i = 0; i < all.lamps.x; ++i) {
    all.lampPlaces[i] = {lamps[i]->Owner().Position(), std::max(0.01f, lamps[i]->Range)};
    all.lampLights[i] = Shine(lamps[i]->Color, lamps[i]->Intensity);
  }
  return all;
}

}  // namespace engine
