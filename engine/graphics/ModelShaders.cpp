#include "engine/graphics/ModelShaders.hpp"

#include "engine/graphics/SkyOcclusion.hpp"
#include "engine/graphics/ViewUniforms.hpp"

namespace engine {
namespace {

const char* const kShades = R"(
uniform sampler2DShadow Shadows;
uniform sampler2D Roofs;

float Roof(vec2 at) {
  vec2 pixel = floor(at), part = at - pixel;
  vec4 high = texture(Roofs, (pixel + 0.5) / ROOFS);  // of four neighbours
  vec2 mixed = mix(high.xz, high.yw, part.x);
  return mix(mixed.x, mixed.y, part.y);
}

// A shade under the roofs over a place: in pixels of their map, and its height over the ground; w is how much of
// the light comes from the sky.
vec3 Occluded(vec3 shade, vec4 at) {
  float under = clamp((Roof(at.xy) * 6.0 - at.z) * 1.2 - 0.12, 0.0, 1.0);
  return shade * (1.0 - 0.5 * at.w * under * (2.0 - under));
}
)";

const char* const kPlaced = R"(
layout(location = 0) in vec3 corner;
layout(location = 1) in vec4 cornerNormal;
layout(location = 2) in vec4 cornerColor;
layout(location = 3) in vec2 cornerTexture;

#ifdef JOINED
vec3 Place() { return corner; }
vec3 Normal() { return normalize(cornerNormal.xyz * 2.0 - 1.0); }
const vec4 tint = vec4(1.0);
#else
layout(location = 4) in vec4 row0;
layout(location = 5) in vec4 row1;
layout(location = 6) in vec4 row2;
layout(location = 7) in vec4 tint;

vec3 Place() {
  vec4 point = vec4(corner, 1.0);
  return vec3(dot(row0, point), dot(row1, point), dot(row2, point));
}

vec3 Normal() {
  vec3 lengths = row0.xyz * row0.xyz + row1.xyz * row1.xyz + row2.xyz * row2.xyz;
  vec3 normal = (cornerNormal.xyz * 2.0 - 1.0) / lengths;
  return normalize(vec3(dot(row0.xyz, normal), dot(row1.xyz, normal), dot(row2.xyz, normal)));
}
#endif
)";

// Places a vertex by its offset from the eye, which is exact. Far from the world's origin positions are
// rounded, and a hand would show through what it holds.
const char* const kSeen = R"(
vec4 Clip() {
#ifdef JOINED
  vec3 way = corner - Eye.xyz;
#else
  vec3 way = vec3(dot(row0.xyz, corner), dot(row1.xyz, corner), dot(row2.xyz, corner));
  way += vec3(row0.w, row1.w, row2.w) - Eye.xyz;
#endif
  return FromEye * vec4(way, 1.0);
}
)";

const char* const kLitVertex = R"(
#ifdef SMALL  // the corners of its faces look up all of the light
#define TO_PIXELS
out vec4 tone;
#else
#define TO_PIXELS out
flat out vec3 closer;
#endif
TO_PIXELS vec3 shade, sunny, haze, shadowAt;
TO_PIXELS vec4 roofAt;
TO_PIXELS float alpha;
TO_PIXELS vec2 texturePlace;

void main() {
  vec3 place = Place(), normal = Normal();
  vec4 color = min(cornerColor * tint, 1.0);  // no paint gives back more light than falls on it
  color.rgb *= color.rgb;

  vec3 light = mix(SideLight.rgb, normal.y > 0.0 ? SkyLight.rgb : GroundLight.rgb, abs(normal.y));
  light += FillLight.rgb * max(dot(normal, FillWay.xyz), 0.0);
  vec2 above = (place.xz + normal.xz * 0.3 - Above.xy) * Above.z + 0.5;
  roofAt = vec4(above * ROOFS - 0.5, max(place.y - Above.w, 0.0), light.g);
  vec3 lamps = vec3(0.0);
  for (int i = 0; i < Lamps.x; ++i) {
    vec3 way = LampPlaces[i].xyz - place;
    float far = length(way), near = max(1.0 - far / LampPlaces[i].w, 0.0) * step(LampLights[i].w, place.y);
    lamps += LampLights[i].rgb * near * near * (0.25 + 0.75 * max(dot(normal, way) / far, 0.0));
  }
  float glare = max(max(lamps.r, lamps.g), lamps.b);  // many lamps make a room warm, not white-hot
  light += mix(lamps, vec3(glare), 0.12) * 1.2 / (1.0 + 0.6 * glare);
  roofAt.w /= light.g;
  float fog = Fog(place), sunk = 1.0 - exp2(min(place.y - Sea.w, 0.0) * 1.1);
  float clear = (1.0 - fog) * (1.0 - sunk);
  shade = color.rgb * light * clear;
  float facing = dot(normal, KeyWay.xyz);
  sunny = color.rgb * KeyLight.rgb * max(facing * 1.06 - 0.06, 0.0) * clear;  // none where shadows are ragged
  haze = mix(Sea.rgb * sunk, Air(normalize(place - Eye.xyz)), fog);
  alpha = color.a;
  shadowAt = (ToShadow * vec4(place + normal * 0.045 * (1.0 - facing), 1.0)).xyz * 0.5;
#ifdef FINER
  shadowAt = OnFinerMap(shadowAt);
#endif
#ifdef TEXTURED
  texturePlace = cornerTexture;
#else
  shade += haze;
#endif
#ifdef SMALL
  tone = vec4(Finish(Occluded(shade, roofAt) + sunny * Sunlit(Shadows, shadowAt, Closer.xyz)), alpha);
#else
  closer = Closer.xyz;
#endif
  gl_Position = Clip();
}
)";

const char* const kLitFragment = R"(
in vec3 shade, sunny, haze, shadowAt;
flat in vec3 closer;
in vec4 roofAt;
in float alpha;
in vec2 texturePlace;
uniform sampler2D Texture;
uniform vec4 Part;
uniform vec2 Shift;
out vec4 color;

void main() {
  vec3 light = Occluded(shade, roofAt);
#ifdef DARK
  light += sunny;
#elif defined(FINER)
  light += sunny * texture(Shadows, shadowAt);
#else
  light += sunny * Sunlit(Shadows, shadowAt, closer);
#endif
#ifdef TEXTURED
  vec4 texel = texture(Texture, Part.xy + Part.zw * fract(texturePlace + Shift));
  color = vec4(Finish(light * texel.rgb * texel.rgb + haze), alpha * texel.a);
#elif defined(JOINED)
  color = vec4(Finish(light), 1.0);
#else
  color = vec4(Finish(light), alpha);
#endif
}
)";

const char* const kPlainVertex = R"(
out vec4 tone;
out vec2 texturePlace;

void main() {
  tone = cornerColor * tint;
  texturePlace = cornerTexture;
  gl_Position = Clip();
}
)";

const char* const kPlainFragment = R"(
in vec4 tone;
in vec2 texturePlace;
uniform sampler2D Texture;
uniform vec4 Part;
uniform vec2 Shift;
out vec4 color;

void main() {
#ifdef TEXTURED
  color = tone * texture(Texture, Part.xy + Part.zw * fract(texturePlace + Shift));
#else
  color = tone;
#endif
}
)";

const char* const kRimVertex = R"(
uniform float Grown;

// Moved back a little, it shows around the whole thing and not around each of its parts. From afar it is
// wider, so that one still sees it; right before the eyes there is none.
void main() {
  vec3 place = Place(), way = place - Eye.xyz;
  float far = length(way);
  place += Grown * max(far / 4.0, 1.0) * smoothstep(0.4, 1.2, far) * Normal();
  gl_Position = ToClip * vec4(place + normalize(way) * 0.25, 1.0);
}
)";

const char* const kRimFragment = R"(
uniform vec4 Rim;
out vec4 color;

void main() { color = Rim; }
)";

const char* const kDepthVertex = R"(
uniform mat4 View;

void main() { gl_Position = View * vec4(Place(), 1.0); }
)";

const char* const kNumberVertex = R"(
uniform int First;
flat out vec4 number;

void main() {
  number = vec4(ivec4(gl_VertexID + First) >> ivec4(0, 8, 16, 24) & 255) / 255.0;
  gl_Position = Clip();
}
)";

const char* const kNumberFragment = R"(
flat in vec4 number;
out vec4 color;

void main() { color = number; }
)";

const char* const kNothing = "void main() {}";
const char* const kJoined = "#define JOINED\n";

ShaderProgram Make(const char* vertex, const char* fragment, const char* kind = "") {
  const std::string roofs = "#define ROOFS " + std::to_string(SkyOcclusion::kSide) + ".0\n";
  const std::string first = kind + roofs + kViewUniforms + kShades;
  return {first + kPlaced + kSeen + vertex, first + fragment};
}

}  // namespace

ModelShaders::ModelShaders()
    : lit{Make(kLitVertex, kLitFragment), Make(kLitVertex, kLitFragment, "#define TEXTURED\n")},
      plain{Make(kPlainVertex, kPlainFragment), Make(kPlainVertex, kPlainFragment, "#define TEXTURED\n")},
      small(Make(kLitVertex, kPlainFragment, "#define SMALL\n")),
      joined(Make(kLitVertex, kLitFragment, kJoined)),
      dark(Make(kLitVertex, kLitFragment, "#define JOINED\n#define DARK\n")),
      finer(Make(kLitVertex, kLitFragment, "#define JOINED\n#define FINER\n")),
      rim(Make(kRimVertex, kRimFragment)),
      depth(std::string(kPlaced) + kDepthVertex, kNothing),
      joinedDepth(std::string(kJoined) + kPlaced + kDepthVertex, kNothing),
      numbers(Make(kNumberVertex, kNumberFragment, kJoined)) {}

const ModelShaders& TheModelShaders() {
  static const ModelShaders& shaders = *new ModelShaders;
  return shaders;
}

}  // namespace engine
