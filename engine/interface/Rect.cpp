#include "engine/interface/Rect.hpp"

#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Rect)

const Rect* Rect::Above() const {
  const Object* const parent = Owner().Parent();
  return parent ? parent->Find<Rect>() : nullptr;
}

glm::vec2 Rect::FullSize() const {
  if (AnchorMin == AnchorMax) return Size;
  const Rect* const above = Above();
  return above ? Size + above->FullSize() * (AnchorMax - AnchorMin) : Size;
}

glm::vec2 Rect::Foot() const {
  const Rect* const above = Above();
  if (!above) return glm::vec2(0);
  return above->FullSize() * (glm::mix(AnchorMin, AnchorMax, Pivot) - above->Pivot);
}

void Rect::Place() {
  _placed = Foot() + Position;
  Owner().SetLocalPosition({_placed, Owner().LocalPosition().z});
}

void Rect::OnCreated() {
  // A rectangle that is made before its canvas has none above it yet, but knows its position.
  if (Above() || Position != glm::vec2(0)) return Place();
  _placed = Position = Owner().LocalPosition();
}

glm::vec2 Rect::GetPosition() const {
  const glm::vec2 now = Owner().LocalPosition();
  return now == _placed ? Position : now - Foot();
}

void Rect::SetPosition(const glm::vec2& position) {
  Position = position;
  Place();
}

void Rect::SetAnchors(const glm::vec2& min, const glm::vec2& max) {
  Position = GetPosition();
  AnchorMin = min;
  AnchorMax = max;
  Place();
}

void Rect::SetPivot(const glm::vec2& pivot) {
  Position = GetPosition();
  Pivot = pivot;
  Place();
}

void Rect::SetSize(const glm::vec2& size) {
  Size = size;
  _own = glm::vec2(-1);
}

void Rect::SetWidth(float width) {
  Size.x += width - FullSize().x;
  _own.x = -1;
}

void Rect::SetHeight(float height) {
  Size.y += height - FullSize().y;
  _own.y = -1;
}

void Rect::SetOffsets(const glm::vec2& lowerLeft, const glm::vec2& upperRight) {
  SetSize(upperRight - lowerLeft);
  SetPosition(lowerLeft + Pivot * Size);
}

glm::vec2 Rect::LowerLeftOffset() const { return GetPosition() - Pivot * Size; }

void Rect::Cover() {
  SetAnchors({0, 0}, {1, 1});
  SetOffsets({0, 0}, {0, 0});
}

float Rect::Width() const { return FullSize().x; }
float Rect::Height() const { return FullSize().y; }
glm::vec2 Rect::From() const { return -Pivot * FullSize(); }
glm::vec2 Rect::To() const { return (1.f - Pivot) * FullSize(); }
glm::vec3 Rect::Middle() const { return Owner().ToWorld({(0.5f - Pivot) * FullSize(), 0}); }

}  // namespace engine
