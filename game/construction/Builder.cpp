#include "game/construction/Builder.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Random.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Layers.hpp"
#include "game/construction/ConstructionParts.hpp"

namespace game::construction {

COMPONENT(ConstructionInstance)

const Construction* Constructions::Find(const std::string& uid) const {
  const auto row =
      std::find_if(List.begin(), List.end(), [&](const Construction& each) { return each.Uid == uid; });
  return row == List.end() ? nullptr : &*row;
}

bool Builder::Create(const BuilderJson& layout, engine::Object& parent) {
  for (Section section : layout.Sections) {
    section.Element = NewName(section.Element);
    if (const Construction* const construction = _constructions.Find(section.Element))
      Create(section, *construction, parent);
  }
  return !layout.Sections.empty();
}

void Builder::Create(const Section& section, const Construction& construction, engine::Object& parent) {
  engine::Object* const original = _source.GetConstructionPrefab(section.Element);
  if (!original) return;
  const auto own = std::make_shared<Section>(section);
  while (own->Uid.empty() || Find(own->Uid)) own->Uid = engine::Chance().Guid();
  _building.Add(own);

  engine::Object& object = engine::Copy(*original, &parent);
  object.SetLocalPosition(section.Position);
  object.SetLocalAngles({0, static_cast<float>(section.Angle), 0});
  object.SetLocalScale(object.LocalScale() * construction.Scale);
  object.SetTag("Build");
  if (construction.Kind == Construction::ConstructionKind::HighStructure)
    object.SetLayer(engine::LayerNumber(_settings.LayerForHigh));
  own->Position = object.Position();
  auto& instance = object.Add<ConstructionInstance>();
  instance.Section = own;
  _instances.emplace_back(instance);
  engine::Inject(_container, object);
}

ConstructionInstance* Builder::Find(const std::string& uid) const {
  for (ConstructionInstance* const instance : _instances)
    if (instance && instance->Uid() == uid) return instance;
  return nullptr;
}

std::vector<ConstructionInstance*> Builder::GetConstructions() const {
  std::vector<ConstructionInstance*> all(_instances.begin(), _instances.end());
  std::erase(all, nullptr);
  return all;
}

int Builder::CountGround() const {
  const auto all = GetConstructions();
  return static_cast<int>(std::count_if(all.begin(), all.end(), [this](const ConstructionInstance* each) {
    return _constructions.Find(each->Element())->SectionType == SectionType::Ground;
  }));
}

bool Builder::HasSupport(const Section& section) const {
  for (const SectionChild& place :
       section.GetSupportChilds(_constructions.Find(section.Element)->SupprotType)) {
    const auto below = _building.Find(place);
    if (!below) continue;
    const auto held = below->GetChilds(_constructions.Find(below->Element)->SupprotType);
    if (std::find(held.begin(), held.end(), section.Place()) != held.end()) return true;
  }
  return false;
}

bool Builder::RemoveObject(const std::string& uid) {
  ConstructionInstance* const instance = Find(uid);
  if (!instance) return false;
  engine::Object& object = instance->Owner();
  const Building::SectionRef section = instance->Section;
  const Construction& construction = *_constructions.Find(section->Element);
  const auto* const box = object.Find<engine::BoxCollider>();
  _woodChop->Show(object.Position() + (box ? box->GetCenter() : glm::vec3(0)));
  if (construction.SectionType == SectionType::Ground && CountGround() <= 1) return false;

  for (IDestroyable* const part : object.FindAllBelow<IDestroyable>()) part->OnRemoved();
  _building.Remove(section);
  std::erase_if(_instances, [=](const auto& each) { return !each || each.Get() == instance; });
  object.Destroy();
  RemoveChilds(*section, construction);
  return true;
}

void Builder::RemoveChilds(const Section& section, const Construction& construction) {
  for (const SectionChild& place : section.GetChilds(construction.SectionType)) {
    const auto held = _building.Find(place);
    if (held && !HasSupport(*held)) RemoveObject(held->Uid);
  }
}

void Builder::Clear() {
  for (ConstructionInstance* const instance : GetConstructions()) instance->Owner().Destroy();
  _instances.clear();
  _building.RemoveAll();
}

float Builder::GetRecommenedDistance(const glm::vec3& center) const {
  float farthest = 0;
  for (const ConstructionInstance* const each : GetConstructions())
    farthest = std::max(farthest, glm::distance(each->Owner().Position(), center));
  return farthest + 6;
}

}  // namespace game::construction
