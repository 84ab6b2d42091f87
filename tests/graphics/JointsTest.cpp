// Takes models apart: whether something holds each piece, and where two colours flicker in one plane.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>
#include <map>
#include <numeric>

#include "engine/base/Text.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Template.hpp"

namespace engine {
namespace {

struct Face {
  std::array<glm::vec3, 3> corners;
  glm::vec3 normal;
  Color color;

  glm::vec3 Nearest(const glm::vec3& point) const {
    const glm::vec3 flat = point - normal * glm::dot(normal, point - corners[0]);
    glm::vec3 nearest = flat;
    float least = INFINITY;
    for (int i = 0; i < 3; ++i) {
      const glm::vec3 way = corners[(i + 1) % 3] - corners[i], there = flat - corners[i];
      if (glm::dot(glm::cross(way, there), normal) >= 0) continue;  // on this edge's inner side
      const glm::vec3 edge =
          corners[i] + way * glm::clamp(glm::dot(there, way) / glm::dot(way, way), 0.f, 1.f);
      if (const float gap = glm::distance(edge, flat); gap < least) nearest = edge, least = gap;
    }
    return nearest;
  }
  bool IsMet(const glm::vec3& from, const glm::vec3& way) const {
    const float part = glm::dot(normal, corners[0] - from) / glm::dot(normal, way);
    const glm::vec3 at = from + way * part;
    return part > 0 && part < 1 && glm::distance(Nearest(at), at) < 1e-4f;
  }
};

/// Metres between two faces. Steps from one face to the other until the steps get no shorter.
float Gap(const Face& one, const Face& other) {
  glm::vec3 here = one.corners[0];
  float gap = INFINITY;
  for (int i = 0; i < 50; ++i) {
    const glm::vec3 there = other.Nearest(here);
    here = one.Nearest(there);
    const float now = glm::distance(here, there);
    if (now > gap - 1e-5f) return now;
    gap = now;
  }
  return gap;
}

using Outline = std::vector<glm::vec3>;

/// What both faces cover, if they lie in one plane and face the same direction.
Outline Common(const Face& one, const Face& other) {
  const auto isOff = [&](const glm::vec3& corner) {
    return std::abs(glm::dot(one.normal, corner - one.corners[0])) > 0.001f;
  };
  if (glm::dot(one.normal, other.normal) < 0.9995f || std::ranges::any_of(other.corners, isOff)) return {};
  Outline both(one.corners.begin(), one.corners.end());
  for (int i = 0; i < 3; ++i) {
    const glm::vec3 edge = other.corners[i];
    const glm::vec3 inward = glm::cross(other.normal, other.corners[(i + 1) % 3] - edge);
    Outline rest;
    for (size_t at = 0; at < both.size(); ++at) {
      const glm::vec3 from = both[at], to = both[(at + 1) % both.size()];
      const float here = glm::dot(inward, from - edge), there = glm::dot(inward, to - edge);
      if (here >= 0) rest.push_back(from);
      if ((here >= 0) != (there >= 0)) rest.push_back(glm::mix(from, to, here / (here - there)));
    }
    both = std::move(rest);
  }
  return both;
}

float Area(const Outline& outline) {
  glm::vec3 twice(0);
  for (size_t at = 2; at < outline.size(); ++at)
    twice += glm::cross(outline[at - 1] - outline[0], outline[at] - outline[0]);
  return glm::length(twice) / 2;
}

/// One plank, leaf or nail, at its place in the whole model.
struct Piece {
  std::string name;
  std::vector<Face> faces;
  glm::vec3 low{INFINITY}, high{-INFINITY};

  void Add(const Face& face) {
    faces.push_back(face);
    for (const glm::vec3& corner : face.corners) low = glm::min(low, corner), high = glm::max(high, corner);
  }
  bool IsNear(const Piece& other, float gap) const {
    return glm::all(glm::lessThan(low - gap, other.high)) && glm::all(glm::lessThan(other.low, high + gap));
  }
  bool IsClear() const { return faces[0].color.a < 1; }
  bool Holds(const glm::vec3& point) const {
    const auto isAbove = [&](const Face& face) { return face.IsMet(point, {0.11f, 9, 0.23f}); };
    return std::ranges::count_if(faces, isAbove) % 2 == 1;
  }
};

/// Metres between two pieces; infinite when that is more than `most`.
float Gap(const Piece& one, const Piece& other, float most) {
  if (!one.IsNear(other, most)) return INFINITY;
  if (one.Holds(other.faces[0].corners[0]) || other.Holds(one.faces[0].corners[0])) return 0;
  float gap = INFINITY;
  for (const Face& face : one.faces) {
    Piece alone;
    alone.Add(face);
    if (!alone.IsNear(other, most)) continue;
    for (const Face& near : other.faces) gap = std::min(gap, Gap(face, near));
  }
  return gap > most ? INFINITY : gap;
}

/// Describes a part as its author finds it in the file.
std::string Tell(const ModelPart& part) {
  const auto round = [](float metres) { return std::round(metres * 1000.0) / 1000; };
  const glm::vec3 at = part.Path.empty() ? part.At : part.Path[0];
  return Format("{0} {1} at {2} {3} {4}", std::string(NameOf(part.Kind)), part.Color.Text().substr(0, 7),
                round(at.x), round(at.y), round(at.z));
}

Piece MakePiece(const ModelPart& part, const Object& owner) {
  Piece piece;
  const MeshRef mesh = Mesh::Make({part});
  for (const Mesh::Group& group : mesh->Groups())
    for (size_t at = 0; at + 2 < group.vertices.size(); at += 3) {
      Face face{.color = group.vertices[at].color};
      for (int i = 0; i < 3; ++i)
        face.corners[i] = owner.Matrix() * glm::vec4(group.vertices[at + i].position, 1);
      const auto& [first, second, third] = face.corners;
      const glm::vec3 across = glm::cross(second - first, third - first);
      if (glm::length(across) < 1e-9f) continue;
      face.normal = glm::normalize(across);
      piece.Add(face);
    }
  return piece;
}

enum class Of { All, WhatIsShownAtFirst };

void AddPieces(const Object& object, const std::string& path, Of which, std::vector<Piece>& pieces) {
  if (const Model* const model = object.Find<Model>(); model && model->GetMesh())
    for (const ModelPart& part : model->GetMesh()->Pieces()) {
      pieces.push_back(MakePiece(part, object));
      pieces.back().name = path + Tell(part);
      if (pieces.back().faces.empty()) pieces.pop_back();
    }
  for (const Object* const child : object.Children())
    if (which == Of::All || child->IsActiveItself())
      AddPieces(*child, path + child->Name() + "/", which, pieces);
}

/// Moves all pieces from `rest` to `held` that touch a held piece, directly or through others.
void TakeHeld(std::vector<Piece>& held, std::vector<Piece>& rest, float gap) {
  for (size_t at = 0; at < held.size(); ++at) {
    const auto isFree = [&](const Piece& piece) { return Gap(held[at], piece, gap) > gap; };
    const auto first = std::partition(rest.begin(), rest.end(), isFree);
    held.insert(held.end(), std::move_iterator(first), std::move_iterator(rest.end()));
    rest.erase(first, rest.end());
  }
}

float Height(const Piece& piece) { return piece.low.y; }

/// Describes each group of pieces that neither the ground nor anything on it holds.
std::vector<std::string> Loose(std::vector<Piece> rest, float gap) {
  if (rest.empty()) return {};
  const float ground = std::max(0.f, std::ranges::min(rest, {}, Height).low.y) + gap;
  const auto standing =
      std::ranges::partition(rest, [&](const Piece& piece) { return piece.low.y > ground; });
  std::vector<Piece> held(standing.begin(), standing.end());
  rest.erase(standing.begin(), standing.end());
  TakeHeld(held, rest, gap);

  std::vector<std::string> loose;
  while (!rest.empty()) {
    std::vector<Piece> parts{rest.back()};
    rest.pop_back();
    TakeHeld(parts, rest, gap);
    float least = INFINITY;
    std::string place = parts[0].name + " is far from everything";
    for (const Piece& part : parts)
      for (const Piece& other : held)
        if (const float way = Gap(part, other, std::min(least, 1.f)); way < least) {
          least = way;
          place = Format("{0} hangs {1} mm beside {2}", part.name, std::round(way * 1000), other.name);
        }
    loose.push_back(place);
  }
  return loose;
}

bool IsSeen(const glm::vec3& at, const glm::vec3& normal, const std::vector<Piece>& pieces) {
  if (normal.y < -0.5f && at.y < 1.6f) return false;  // nobody looks at low things from below
  const glm::vec3 aside = glm::normalize(glm::cross(normal, {0.1f, 1, 0.2f}));
  return std::ranges::any_of(std::array{glm::vec3(0), aside, -aside}, [&](const glm::vec3& lean) {
    const auto hides = [&](const Face& face) {
      return face.IsMet(at + normal * 0.003f, (normal + lean) * 0.4f);
    };
    return std::ranges::none_of(pieces, [&](const Piece& piece) {
      return !piece.IsClear() && std::ranges::any_of(piece.faces, hides);
    });
  });
}

bool AreUnlike(const Color& one, const Color& other) {
  return glm::distance(glm::vec3(one.Vector()), glm::vec3(other.Vector())) > 0.1f;
}

/// Describes each pair of pieces that flickers, because faces of different colours lie in one plane.
std::vector<std::string> Flickering(const std::vector<Piece>& pieces) {
  std::vector<std::string> pairs;
  for (size_t i = 0; i < pieces.size(); ++i)
    for (size_t j = 0; j < i; ++j) {
      if (!pieces[i].IsNear(pieces[j], 0.001f)) continue;
      float area = 0;
      for (const Face& one : pieces[i].faces)
        for (const Face& other : pieces[j].faces) {
          if (!AreUnlike(one.color, other.color)) continue;
          const Outline both = Common(one, other);
          if (both.empty()) continue;
          const glm::vec3 middle =
              std::accumulate(both.begin(), both.end(), glm::vec3(0)) / float(both.size());
          if (IsSeen(middle, one.normal, pieces)) area += Area(both);
        }
      if (area > 0.02f)
        pairs.push_back(
            Format("{0} and {1} share {2} cm2", pieces[i].name, pieces[j].name, std::round(area * 1e4f)));
    }
  return pairs;
}

struct Joints : testing::TestWithParam<std::string> {
  ~Joints() override { ReleaseTemplates(); }

  /// The pieces of all things in the tested folder, by their names.
  static std::map<std::string, std::vector<Piece>> Things(Of which) {
    std::map<std::string, std::vector<Piece>> things;
    for (const std::string& name : TemplatesIn(GetParam())) {
      const std::string path = GetParam() + "/" + name;
      if (const Object* const look = FindLook(path)) AddPieces(*look, "", which, things[path]);
    }
    return things;
  }
};

TEST_P(Joints, HoldEveryPiece) {
  const bool isOnDove = GetParam() == "Construction" || GetParam() == "Items";
  for (const auto& [thing, pieces] : Things(Of::All))
    for (const std::string& fault : Loose(pieces, isOnDove ? 0.02f : 0.05f))
      ADD_FAILURE() << thing << ": " << fault;
}

TEST_P(Joints, ShowOneColourInEachPlane) {
  for (const auto& [thing, pieces] : Things(Of::WhatIsShownAtFirst))
    for (const std::string& fault : Flickering(pieces)) ADD_FAILURE() << thing << ": " << fault;
}

INSTANTIATE_TEST_SUITE_P(Things, Joints,
                         testing::Values("Construction", "Items", "Player", "Pickables", "Drop", "Tools",
                                         "Trash", "Buildings", "Bunkers", "Land", "ResOnIsland", "Wrecks",
                                         "Nature", "Vehicles", "Enemy", "Drowned", "People"),
                         [](const auto& info) { return info.param; });

}  // namespace
}  // namespace engine
