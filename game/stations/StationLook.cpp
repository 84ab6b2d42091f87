#include "game/stations/StationLook.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/graphics/Model.hpp"
#include "engine/graphics/Portrait.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Template.hpp"
#include "game/stations/StationLookManager.hpp"

namespace game::stations {
namespace {

void SetActive(const std::vector<engine::Ref<engine::Object>>& objects, bool active) {
  for (const auto& object : objects)
    if (object->IsActiveItself() != active) object->SetActive(active);
}

/// Rounds to steps, because a model that changes in every frame is slower to draw.
float InSteps(float part) { return std::round(part * 25) / 25; }

}  // namespace

void StationLook::OnStarted() {
  Show({});
  if (_looks) _looks->Add(*this);
}

void StationLook::Show(const std::vector<Made>& made) {
  _isWorking = false;
  float most = 0;
  for (const Made& each : made) {
    if (each.Item.empty()) continue;
    _isWorking |= each.Part < 1;
    most = std::max(most, each.Part);
  }
  if (auto* const animator = Owner().Find<engine::Animator>()) animator->SetBool("Working", _isWorking);
  SetActive(_working, _isWorking);
  SetActive(_ready, most >= 1);
  const float height = std::max(InSteps(most), 0.02f);
  if (_rising && _rising->LocalScale().y != height) _rising->SetLocalScale({1, height, 1});
  const auto at = [&](size_t place) { return place < made.size() ? made[place] : Made(); };
  for (size_t place = 0; place < _growing.size(); ++place)
    Grow(place, at(place).Item.empty() ? 0 : at(place).Part);
  for (size_t place = 0; place < _places.size(); ++place)
    Lay(place, at(place).Part >= 1 ? at(place).Item : "");
}

/// The leaves grow in turn. Each begins when the one before is half-grown.
void StationLook::Grow(size_t place, float part) {
  const std::vector<engine::Object*>& leaves = _growing[place]->Children();
  for (size_t leaf = 0; leaf < leaves.size(); ++leaf) {
    const float grown = (part * static_cast<float>(leaves.size() + 1) - static_cast<float>(leaf)) / 2;
    const float size = InSteps(std::clamp(grown, 0.f, 1.f));
    if (size > 0 && leaves[leaf]->LocalScale().x != size) leaves[leaf]->SetLocalScale(glm::vec3(size));
    if (leaves[leaf]->IsActiveItself() != size > 0) leaves[leaf]->SetActive(size > 0);
  }
}

void StationLook::Lay(size_t place, const std::string& item) {
  _lying.resize(_places.size());
  if (_lying[place] == item) return;
  _lying[place] = item;
  engine::Object& spot = *_places[place];
  while (!spot.Children().empty()) spot.Children().back()->DestroyNow();
  engine::Object* const look = item.empty() ? nullptr : engine::FindLook("Items/" + item);
  if (!look || !look->FindBelow<engine::Model>()) return;
  const engine::Box size = engine::BoundsOf(*look);
  std::array sides = {2 * size.half.x, 2 * size.half.y, 2 * size.half.z};
  std::ranges::sort(sides);
  const auto* const portrait = look->Find<engine::Portrait>();
  engine::Object& thing = engine::Copy(*look, &spot);
  // Bulky things are made a little shorter, or they would look larger than long ones.
  thing.SetLocalScale(glm::vec3(std::min(1 / sides[2], 0.6f / sides[1])));
  thing.SetLocalRotation(engine::FromAngles(portrait ? portrait->Turn : glm::vec3(0)));
  const engine::Box bounds = engine::BoundsOf(thing);
  thing.SetPosition(2.f * spot.Position() - glm::vec3(bounds.center.x, bounds.Min().y, bounds.center.z));
}

COMPONENT(StationLook)

}  // namespace game::stations
