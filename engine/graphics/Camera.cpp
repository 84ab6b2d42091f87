#include "engine/graphics/Camera.hpp"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/app/Window.hpp"
#include "engine/graphics/Gl.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Camera)

std::vector<Camera*> Camera::Running() {
  std::vector<Camera*> cameras = TheRenderScene().cameras;
  std::stable_sort(cameras.begin(), cameras.end(),
                   [](const Camera* a, const Camera* b) { return a->Order < b->Order; });
  return cameras;
}

Camera* Camera::Main() {
  for (Camera* camera : Running())
    if (camera->Owner().Tag() == "MainCamera") return camera;
  return nullptr;
}

glm::vec2 Camera::Pixels() const {
  if (_target) return _target->Size();
  return Window::IsOpen() ? Window::Size() : glm::ivec2(1080, 720);
}

glm::quat Camera::Facing() const { return Owner().Rotation() * FromAngles(Shake); }

glm::mat4 Camera::View() const {
  const glm::vec3& place = Owner().Position();
  const glm::quat facing = Facing();
  return glm::lookAtLH(place, place + facing * glm::vec3(0, 0, 1), facing * glm::vec3(0, 1, 0));
}

glm::mat4 Camera::Projection(const glm::vec2& pixels) const {
  const float aspect = pixels.x / std::max(1.f, pixels.y);
  if (Height > 0)
    return glm::orthoLH_NO(-Height / 2 * aspect, Height / 2 * aspect, -Height / 2, Height / 2, Near, Far);
  return glm::perspectiveLH_NO(glm::radians(FieldOfView), aspect, Near, Far);
}

glm::vec3 Camera::ToScreen(const glm::vec3& worldPoint) const {
  const glm::vec4 seen = View() * glm::vec4(worldPoint, 1);
  const glm::vec4 clip = Projection() * seen;
  const float scale = std::abs(clip.w) < 1e-6f ? 1e-6f : clip.w;
  return {(glm::vec2(clip) / scale * 0.5f + 0.5f) * Pixels(), seen.z};
}

glm::vec3 Camera::ToWorld(const glm::vec3& screenPoint) const {
  const glm::vec2 part = glm::vec2(screenPoint) / Pixels() * 2.f - 1.f;
  const glm::mat4 projection = Projection();
  const float reach = Height > 0 ? 1 : screenPoint.z;
  return Owner().Position() + Owner().Right() * (part.x / projection[0][0] * reach) +
         Owner().Up() * (part.y / projection[1][1] * reach) + Owner().Forward() * screenPoint.z;
}

physics::Ray Camera::ToRay(const glm::vec2& screenPoint) const {
  if (Height > 0) return {ToWorld({screenPoint, Near}), Owner().Forward()};
  return {Owner().Position(), glm::normalize(ToWorld({screenPoint, 1}) - Owner().Position())};
}

physics::Ray Camera::CenterRay() const { return ToRay(Pixels() / 2.f); }

Bitmap Camera::Take(int width, int height) {
  const FrameBuffer frame({width, height}, FrameBuffer::Kind::Multisampled);
  Renderer::Draw(*this, frame);
  frame.Resolve();
  return frame.Read();
}

SpriteRef Camera::DrawInto(int width, int height) {
  _target = nullptr;
  if (width <= 0 || height <= 0) return nullptr;
  // Without a graphics card multisampling takes long. A sprite that is shown at half its size looks smooth
  // anyway.
  const auto kind = HasGraphicsCard() ? FrameBuffer::Kind::Multisampled : FrameBuffer::Kind::Picture;
  _target = std::make_shared<FrameBuffer>(glm::ivec2(width, height), kind);
  _target->FreeMultisampling();
  Sprite sprite{Owner().Name(), _target->Color()};
  sprite.size = {width, height};
  return std::make_shared<Sprite>(std::move(sprite));
}

void Camera::OnEnabled() { TheRenderScene().cameras.push_back(this); }
void Camera::OnDisabled() {
  std::erase(TheRenderScene().cameras, this);
  if (_target) _target->FreeMultisampling();
}

}  // namespace engine
