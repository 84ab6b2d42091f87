#include "engine/graphics/ModelRenderer.hpp"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/graphics/MeshBuffer.hpp"
#include "engine/graphics/ModelShaders.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/graphics/StaticBatches.hpp"
#include "engine/scene/Object.hpp"

namespace engine {
namespace {

using Fields = VertexBuffer::Field;

constexpr float kNear = 6;      // metres, within which bevels and nails can be made out
constexpr float kShadow = 6;    // metres; the mesh for this distance casts the shadows
constexpr float kSmall = 0.2f;  // part of the distance; smaller models may be lit only at their vertices

ModelRenderer::Pass PassOf(Look look) {
  switch (look) {
    case Look::Transparent:
    case Look::Glow:
    case Look::Water:
      return ModelRenderer::Pass::Transparent;
    case Look::SeenThrough:
      return ModelRenderer::Pass::Over;
    default:
      return ModelRenderer::Pass::Solid;
  }
}

/// Whether the model is drawn with fewer triangles: it moves often and there is no graphics card. Then each
/// triangle and pixel takes time, and nobody misses a few in something that moves.
bool IsSpared(const Model& model) { return model.IsLively() && !HasGraphicsCard(); }

/// The mesh of `model` with the details that can be made out from so many metres.
const Mesh& MeshFrom(const Model& model, float metres, bool isSpared) {
  const Mesh& mesh = *model.GetMesh();
  return isSpared ? mesh.LodFrom(metres) : mesh.AtLod(metres < kNear ? Lod::Fine : Lod::Coarse);
}

bool HasRim(Look look) { return look == Look::Outline || look == Look::Rim; }

void Begin(const ShaderProgram& program) {
  program.Use();
  program.Set("Shadows", 1);
  program.Set("Roofs", 2);
  program.Set("Texture", 0);
}

/// Sets up blending and depth for a look. `Restore` puts them back.
void Prepare(ModelRenderer::Pass pass, Look look) {
  if (pass == ModelRenderer::Pass::Solid) return;
  glEnable(GL_BLEND);
  glBlendFuncSeparate(GL_SRC_ALPHA, look == Look::Glow ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                      GL_ONE_MINUS_SRC_ALPHA);
  if (look == Look::Glow) glDepthMask(GL_FALSE);
  // In front of everything else, but not of each other.
  if (pass == ModelRenderer::Pass::Over) glDepthRange(0, 0.01);
}

void Restore() {
  glDisable(GL_BLEND);
  glDepthMask(GL_TRUE);
  glDepthRange(0, 1);
}

/// Flushes whenever some thousand vertices have been sent, so that the driver draws them while the next are
/// prepared.
void FlushAfter(int count) {
  constexpr int kAtOnce = 12000;
  static int told = 0;
  told += count;
  if (told < kAtOnce) return;
  told = 0;
  Flush();
}

}  // namespace

bool ModelRenderer::Item::operator<(const Item& other) const {
  return std::tie(pass, behind, layer, look, isSmall, vertices, material, copy) <
         std::tie(other.pass, other.behind, other.layer, other.look, other.isSmall, other.vertices,
                  other.material, other.copy);
}

bool ModelRenderer::Item::LooksLike(const Item& other) const {
  return std::tie(pass, behind, layer, look, isSmall, vertices, material) ==
         std::tie(other.pass, other.behind, other.layer, other.look, other.isSmall, other.vertices,
                  other.material);
}

void ModelRenderer::Clear() {
  _items.clear();
  _batches.clear();
  _lit.clear();
  _dark.clear();
  _copies.clear();
  _panes.clear();
  _triangles = 0;
}

void ModelRenderer::Gather(const ViewUniforms& seen, LayerMask layers, BatchCulling culling) {
  Clear();
  const Frustum frustum(seen.toClip);
  AddStaticBatches(frustum, layers, [&](const StaticBatch& batch) {
    if (batch.sight.isHidden && culling != BatchCulling::None) return;
    const bool isNear = DistanceTo(batch.Bounds(), seen.eye) < kNear;
    const glm::vec3 light = seen.hasShadows ? glm::vec3(seen.keyWay) : glm::vec3(0);
    batch.AddSeen(frustum.eye, isNear ? Lod::Fine : Lod::Coarse, &frustum, culling, light, _lit, _dark);
  });
  for (VisibleBatch& visible : _batches) visible.isOnFinerMap = seen.IsOnFinerMap(visible.batch->Bounds());
  const bool isPortrait =
      culling == BatchCulling::None;  // gets the usual triangles, as it may enlarge small things
  for (const Model* model : TheRenderScene().models) {
    if (!IsUnbatched(*model, layers)) continue;
    const Box bounds = model->Bounds();
    const float distance = glm::distance(bounds.center, glm::vec3(seen.eye)), size = glm::length(bounds.half);
    const bool isTiny = size < distance * 0.0012f;
    if (isTiny || !model->Reaches(distance - size) || !frustum.Sees(bounds)) continue;
    const bool isSpared = !isPortrait && IsSpared(*model);
    Add(*model, layers, MeshFrom(*model, distance - size, isSpared), distance,
        isSpared && size < distance * kSmall);
  }
  Send();
}

void ModelRenderer::GatherDepth(const glm::mat4& toClip, LayerMask layers, Casters casters,
                                const Frustum* except) {
  Clear();
  const Frustum frustum(toClip);
  const auto isLeftOut = [&](const Box& box) { return except && except->Holds(box); };
  if (casters != Casters::Dynamic)
    AddStaticBatches(frustum, layers, [&](const StaticBatch& batch) {
      if (!isLeftOut(batch.Bounds())) batch.AddSeen(frustum.eye, Lod::Coarse, _lit);
    });
  if (casters != Casters::Static)
    for (const Model* model : TheRenderScene().models)
      if (model->CastsShadow() && IsUnbatched(*model, layers) && frustum.Sees(model->Bounds()) &&
          !isLeftOut(model->Bounds()))
        Add(*model, layers, MeshFrom(*model, kShadow, IsSpared(*model)), 0);
  std::erase_if(_items, [](const Item& item) {
    return item.pass != Pass::Solid || item.layer || item.look == Look::Rim;
  });
  Send();
}

/// Whether a batch draws those groups of the model whose material is plain.
bool ModelRenderer::IsJoined(const Model& model, LayerMask layers) {
  const StaticBatch* const batch = model.Batch();
  return batch && batch->IsWithin(layers);
}

bool ModelRenderer::IsUnbatched(const Model& model, LayerMask layers) {
  return layers.Has(model.Owner().Layer()) && model.GetMesh() &&
         !(IsJoined(model, layers) && model.Batch()->HasWhole(model));
}

template <class Seen>
void ModelRenderer::AddStaticBatches(const Frustum& frustum, LayerMask layers, Seen addSeen) {
  for (const auto& batch : TheStaticBatches().All()) {
    if (batch->Models().empty() || !batch->IsWithin(layers) || !frustum.Sees(batch->Bounds())) continue;
    const size_t lit = _lit.size(), dark = _dark.size();
    addSeen(*batch);
    if (_lit.size() > lit || _dark.size() > dark)
      _batches.push_back(
          {DistanceTo(batch->Bounds(), frustum.eye), batch.get(), lit, _lit.size(), dark, _dark.size()});
  }
  for (const auto* ranges : {&_lit, &_dark})
    for (const VertexBuffer::Range& range : *ranges) _triangles += range.count / 3;
  std::ranges::sort(_batches, {}, &VisibleBatch::distance);  // nearest first: what they hide needn't be lit
}

void ModelRenderer::Add(const Model& model, LayerMask layers, const Mesh& mesh, float distance,
                        bool isSmall) {
  const std::optional<Color>& override = model.Override();
  if (override && override->a <= 0) return;
  const glm::mat4& place = model.Owner().Matrix();
  const std::vector<MaterialRef>& materials = model.GetMaterials();
  MeshBuffer& buffer = mesh.Buffer();
  const int groups = static_cast<int>(buffer.groups.size());
  for (int i = 0; i < static_cast<int>(materials.size()); ++i) {
    if (!materials[i] || (IsJoined(model, layers) && materials[i]->IsPlain())) continue;
    const Material& material = *materials[i];
    const Color color = override.value_or(material.GetColor());
    if (color.a <= 0) continue;
    if (HasRim(material.Look) && buffer.hulls.empty()) buffer.AddHulls(mesh);

    const Pass pass = PassOf(material.Look);
    if (material.Look == Look::Transparent) _panes.push_back({model.Bounds(), distance});
    const bool isSpecial = HasRim(material.Look) || material.Picture();
    const bool isOver = i >= groups;  // an extra material lies over the whole model
    for (int group = isOver ? 0 : i; group < (isOver ? groups : i + 1); ++group)
      _items.push_back({pass, pass == Pass::Solid ? 0 : -distance, isOver, material.Look,
                        buffer.groups[group].get(), buffer.shapes[group].get(),
                        buffer.hulls.empty() ? nullptr : buffer.hulls[group].get(),
                        isSpecial ? &material : nullptr, isSmall, static_cast<int>(_copies.size())});
    _copies.push_back({{glm::row(place, 0), glm::row(place, 1), glm::row(place, 2)}, color.Vector()});
  }
}

/// Puts the copies in the order in which they are drawn, and sends them to the card.
void ModelRenderer::Send() {
  std::sort(_items.begin(), _items.end());
  std::vector<Copy> sorted;
  sorted.reserve(_items.size());
  for (const Item& item : _items) {
    sorted.push_back(_copies[item.copy]);
    _triangles += item.vertices->Count() / 3;
  }
  if (!_sent)
    _sent = std::make_unique<VertexBuffer>(
        std::initializer_list<Fields>{Fields::Vec4, Fields::Vec4, Fields::Vec4, Fields::Vec4});
  _sent->Fill(sorted);
}

template <class Draw>
void ModelRenderer::EachRun(Pass pass, Draw draw) const {
  for (size_t first = 0, end; first < _items.size(); first = end) {
    for (end = first + 1; end < _items.size() && _items[end].LooksLike(_items[first]);) ++end;
    if (_items[first].pass == pass)
      draw(_items[first], static_cast<int>(first), static_cast<int>(end - first));
  }
}

void ModelRenderer::DrawStaticBatches() const {
  if (_batches.empty()) return;
  const ModelShaders& shaders = TheModelShaders();
  Begin(shaders.joined);
  Begin(shaders.dark);
  Begin(shaders.finer);
  EachBatch([&](const VisibleBatch& visible, const auto& draw, auto lit, auto dark) {
    if (!lit.empty()) (visible.isOnFinerMap ? shaders.finer : shaders.joined).Use();
    draw(lit);
    if (!dark.empty()) shaders.dark.Use();
    draw(dark);
  });
}

void ModelRenderer::FindShown(const FrameBuffer& picture) const {
  const ShaderProgram& program = TheModelShaders().numbers;
  program.Use();
  std::vector<int> firsts{1};  // index 0 means that no batch is there
  EachBatch([&](const VisibleBatch& visible, const auto& draw, auto lit, auto dark) {
    program.Set("First", firsts.back());
    draw(lit);
    draw(dark);
    firsts.push_back(firsts.back() + visible.batch->VertexCount());
  });
  std::vector<std::uint8_t> shown(firsts.back());
  const std::vector<std::uint8_t> bytes = picture.Read().pixels;
  for (size_t at = 0; at < bytes.size(); at += 4)
    shown[bytes[at] | bytes[at + 1] << 8 | bytes[at + 2] << 16] = 1;
  for (size_t i = 0; i < _batches.size(); ++i)
    _batches[i].batch->SetShown(std::span(shown).subspan(firsts[i], firsts[i + 1] - firsts[i]));
}

void ModelRenderer::Draw(Pass pass, const std::function<void(float distance)>& drawBehind) const {
  const ShaderProgram* used = nullptr;
  float last = 0;
  const auto use = [&](const ShaderProgram& program) {
    if (std::exchange(used, &program) != &program) Begin(program);
  };
  EachRun(pass, [&](const Item& item, int first, int count) {
    if (drawBehind && std::exchange(last, -item.behind) != -item.behind) {
      drawBehind(last);
      used = nullptr;
    }
    const Sprite* const picture = item.material ? item.material->Picture() : nullptr;
    const bool isPlain =
        item.look == Look::Unlit || item.look == Look::Glow || item.look == Look::SeenThrough;
    const ModelShaders& shaders = TheModelShaders();
    const ShaderProgram& program = isPlain                    ? shaders.plain[picture != nullptr]
                                   : item.isSmall && !picture ? shaders.small
                                                              : shaders.lit[picture != nullptr];
    use(program);
    if (picture) {
      picture->texture->Use();
      const auto offset = item.material->Offsets.find("_MainTex");
      program.Set("Part", glm::vec4(picture->from, picture->to - picture->from));
      program.Set("Shift", offset == item.material->Offsets.end() ? glm::vec2(0) : offset->second);
    }
    Prepare(pass, item.look);
    if (item.look == Look::Transparent) {  // depth first, so that only the model's nearest faces are seen
      glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
      item.vertices->DrawInstanced(*_sent, first, count);
      glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    }
    if (item.look != Look::Rim) item.vertices->DrawInstanced(*_sent, first, count);
    if (HasRim(item.look)) {
      const ShaderProgram& rim = TheModelShaders().rim;
      use(rim);
      rim.Set("Grown", item.material->GetNumber("_Outline", 0.03f));
      rim.Set("Rim", item.material->GetColor("_OutlineColor").Vector());
      glCullFace(GL_FRONT);
      item.hull->DrawInstanced(*_sent, first, count);
      glCullFace(GL_BACK);
    }
    Restore();
    FlushAfter(count * item.vertices->Count());
  });
}

template <class Draw>
void ModelRenderer::EachBatch(Draw draw) const {
  for (const VisibleBatch& visible : _batches) {
    const auto drawRanges = [&](std::span<const VertexBuffer::Range> ranges) {
      if (ranges.empty()) return;
      visible.batch->Corners().DrawRanges(ranges);
      for (const VertexBuffer::Range& range : ranges) FlushAfter(range.count);
    };
    draw(visible, drawRanges, std::span(_lit).subspan(visible.lit, visible.litEnd - visible.lit),
         std::span(_dark).subspan(visible.dark, visible.darkEnd - visible.dark));
  }
}

void ModelRenderer::DrawDepth(const glm::mat4& toClip) const {
  const auto use = [&](const ShaderProgram& program) {
    program.Use();
    program.Set("View", toClip);
  };
  use(TheModelShaders().joinedDepth);
  EachBatch([](const VisibleBatch&, const auto& draw, auto all, auto) { draw(all); });
  use(TheModelShaders().depth);
  EachRun(Pass::Solid, [&](const Item& item, int first, int count) {
    item.shape->DrawInstanced(*_sent, first, count);
    FlushAfter(count * item.shape->Count());
  });
}

}  // namespace engine
