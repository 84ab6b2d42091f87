#include "engine/graphics/OcclusionCulling.hpp"

#include <epoxy/gl.h>

#include <algorithm>
#include <glm/gtc/constants.hpp>

#include "engine/graphics/MeshBuffer.hpp"
#include "engine/graphics/ModelShaders.hpp"
#include "engine/graphics/StaticBatches.hpp"

namespace engine {
namespace {

constexpr float kJump = 0.5f;    // metres in one frame; after a longer step all answers are dropped
constexpr float kStill = 0.01f;  // metres in one frame; a shorter step doesn't count as moving
constexpr int kRounds = 8;       // frames that it takes at least to ask about everything
constexpr size_t kAtOnce = 40;   // questions in one frame, unless they are urgent

/// Whether `near` may hide a part of `far`, seen from `eye`. Doesn't compare their distances.
bool MayOverlap(const Box& near, const Box& far, const glm::vec3& eye) {
  const glm::vec3 toNear = near.center - eye, toFar = far.center - eye;
  const auto width = [](const Box& box, const glm::vec3& way) {
    const float part = glm::length(box.half) / glm::length(way);
    return part < 1 ? std::asin(part) : glm::pi<float>();
  };
  const float turn = std::acos(std::min(1.f, glm::dot(glm::normalize(toNear), glm::normalize(toFar))));
  return turn < width(near, toNear) + width(far, toFar);
}

void Reset(Visibility& sight) { sight = {sight.room}; }

/// A cube from -1 to 1.
MeshRef Cube() {
  ModelPart box;
  box.Size = glm::vec3(2);
  return Mesh::Make({box});
}

}  // namespace

OcclusionCulling::OcclusionCulling() : _cube(Cube()) {}

void OcclusionCulling::Mark(const glm::vec3& eye) {
  _moved = glm::distance(eye, std::exchange(_eye, eye));
  if (glm::distance(eye, _place) > kStill || _version != TheStaticBatches().Version()) {
    _place = eye;
    _version = TheStaticBatches().Version();
    ++_view;
  }
  const auto hasChanged = [&](const StaticBatch& batch) {
    return _moved > kJump || std::ranges::any_of(TheStaticBatches().Changed(), [&](const Box& box) {
             return MayOverlap(box, batch.Bounds(), eye);
           });
  };
  const auto mark = [](Visibility& sight) {
    if (const auto answer = sight.query ? sight.query->Answer() : std::nullopt) {
      sight.isHidden = !*answer;
      sight.query = nullptr;
    }
  };
  for (const auto& batch : TheStaticBatches().All()) {
    const bool isNew = hasChanged(*batch);
    if (isNew)
      Reset(batch->sight);
    else
      mark(batch->sight);
    for (Visibility& sight : batch->larger) {
      const bool isOld = _view > sight.view + 1;  // answers hold for a centimetre or two of movement
      if (isNew || isOld || _moved > kStill)      // at each step, drawing is quicker than asking again
        Reset(sight);
      else
        mark(sight);
    }
  }
}

void OcclusionCulling::Forget() {
  for (const auto& batch : TheStaticBatches().All()) {
    Reset(batch->sight);
    std::ranges::for_each(batch->larger, Reset);
  }
}

void OcclusionCulling::Ask(const ViewUniforms& seen) {
  const Frustum frustum(seen.toClip);
  std::vector<glm::vec4> places;  // for each box three rows of a matrix and a colour
  std::vector<const OcclusionQuery*> queries;
  int number = ++_picture;  // boxes take turns
  const auto ask = [&](Visibility& sight) {
    Box room = sight.room;
    room.half += 0.05f + _moved * DistanceTo(room, _eye);  // what a step uncovers behind something 1 m away
    if (!frustum.Holds(room)) return Reset(sight);
    const bool isUrgent = sight.isHidden && _moved > kStill;
    if (sight.query || sight.view == _view) return;
    if (!isUrgent && (++number % kRounds || queries.size() >= kAtOnce)) return;
    sight.view = _view;
    sight.query = std::make_unique<OcclusionQuery>();
    queries.push_back(sight.query.get());
    const glm::vec3 &half = room.half, &at = room.center;
    places.insert(places.end(),
                  {{half.x, 0, 0, at.x}, {0, half.y, 0, at.y}, {0, 0, half.z, at.z}, glm::vec4(1)});
  };
  for (const auto& batch : TheStaticBatches().All()) {
    ask(batch->sight);
    for (Visibility& sight : batch->larger) {
      if (batch->sight.isHidden)
        Reset(sight);
      else if (_moved <= kStill)
        ask(sight);
    }
  }
  if (queries.empty()) return;

  _places.Fill(places.data(), places.size() * sizeof places[0]);
  TheModelShaders().depth.Use();
  TheModelShaders().depth.Set("View", seen.toClip);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  glDepthMask(GL_FALSE);
  for (size_t i = 0; i < queries.size(); ++i) {
    queries[i]->Begin();
    _cube->Buffer().groups[0]->DrawInstanced(_places, static_cast<int>(i), 1);
    queries[i]->End();
  }
  glDepthMask(GL_TRUE);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

}  // namespace engine
