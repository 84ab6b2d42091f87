#include "engine/graphics/Hidden.hpp"

#include <epoxy/gl.h>

#include <algorithm>
#include <glm/gtc/constants.hpp>

#include "engine/graphics/Blocks.hpp"
#include "engine/graphics/MeshBuffer.hpp"
#include "engine/graphics/ModelPrograms.hpp"

namespace engine {
namespace {

constexpr float kJump = 0.5f;  // metres, after which another place is seen
constexpr int kRounds = 8;     // pictures in which everything is asked about once

/// Whether one box may stand before another.
bool Covers(const Box& near, const Box& far, const glm::vec3& eye) {
  const glm::vec3 toNear = near.center - eye, toFar = far.center - eye;
  const auto width = [](const Box& box, const glm::vec3& way) {
    const float part = glm::length(box.half) / glm::length(way);
    return part < 1 ? std::asin(part) : glm::pi<float>();
  };
  const float turn = std::acos(std::min(1.f, glm::dot(glm::normalize(toNear), glm::normalize(toFar))));
  return turn < width(near, toNear) + width(far, toFar);
}

/// From -1 to 1.
MeshRef Cube() {
  ModelPart box;
  box.Size = glm::vec3(2);
  return Mesh::Make({box});
}

}  // namespace

Hidden::Hidden() : _cube(Cube()) {}

void Hidden::Mark(const glm::vec3& eye) {
  _moved = glm::distance(eye, std::exchange(_eye, eye));
  const std::vector<Box>& changed = TheBlocks().Changed();
  for (const auto& block : TheBlocks().All()) {
    auto& [isHidden, glimpse] = block->sight;
    if (const auto answer = glimpse ? glimpse->Answer() : std::nullopt) {
      isHidden = !*answer;
      glimpse = nullptr;
    }
    if (_moved > kJump ||
        std::ranges::any_of(changed, [&](const Box& box) { return Covers(box, block->Bounds(), eye); }))
      isHidden = false;
  }
}

void Hidden::Forget() {
  for (const auto& block : TheBlocks().All()) block->sight = {};
}

void Hidden::Ask(const Surroundings& seen) {
  const Frustum frustum(seen.toClip);
  std::vector<glm::vec4> places;  // four each, as the shader takes copies
  std::vector<const Glimpse*> glimpses;
  int number = ++_picture;  // they take turns
  for (const auto& block : TheBlocks().All()) {
    auto& [isHidden, glimpse] = block->sight;
    Box room = block->Bounds();
    room.half += 0.05f + _moved * DistanceTo(room, _eye);  // may show by then, beside something 1 m away
    const bool isWhole = frustum.Holds(room), isUrgent = isHidden && _moved > 0.01f;
    isHidden = isHidden && isWhole;
    if (glimpse || !isWhole || (!isUrgent && ++number % kRounds)) continue;
    glimpse = std::make_unique<Glimpse>();
    glimpses.push_back(glimpse.get());
    const glm::vec3 &half = room.half, &at = room.center;
    places.insert(places.end(),
                  {{half.x, 0, 0, at.x}, {0, half.y, 0, at.y}, {0, 0, half.z, at.z}, glm::vec4(1)});
  }
  if (glimpses.empty()) return;

  _places.Fill(places.data(), places.size() * sizeof places[0]);
  TheModelPrograms().depth.Use();
  TheModelPrograms().depth.Set("View", seen.toClip);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  glDepthMask(GL_FALSE);
  for (size_t i = 0; i < glimpses.size(); ++i) {
    glimpses[i]->Begin();
    _cube->Buffer().groups[0]->DrawCopies(_places, static_cast<int>(i), 1);
    glimpses[i]->End();
  }
  glDepthMask(GL_TRUE);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

}  // namespace engine
