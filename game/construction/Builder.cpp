#include "game/construction/Builder.hpp"

#include <algorithm>
#include <glm/geometric.hpp>
#include <set>

#include "engine/app/Script.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/construction/ConstructionParts.hpp"
#include "game/items/Items.hpp"

namespace game::construction {

COMPONENT(ConstructionInstance)

namespace {

/// A line for each piece of the stranger's dove.
const engine::script::Report kStrangers("strangers", [] {
  return engine::Scenes::Services().Get<Builder>().Sections().DebugConstructions();
});

}  // namespace

void Constructions::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  for (Construction& construction : List)
    for (Construction::Upgrade& upgrade : construction.Upgrades)
      for (core::Ingredient& part : upgrade.Ingredients) part.Item = &items.Get(part.Thing.Uid, false);
}

void Constructions::Sort() { std::ranges::sort(List, {}, &Construction::Uid); }

const Construction* Constructions::Find(const std::string& uid) const {
  const auto row =
      std::find_if(List.begin(), List.end(), [&](const Construction& each) { return each.Uid == uid; });
  return row == List.end() ? nullptr : &*row;
}

Section Construction::GetSection(const Location& place, float angle) const {
  return {.Element = Uid,
          .X = place.x,
          .Y = place.y,
          .Z = place.z,
          .Angle = static_cast<int>(engine::WrapAngle(angle)),
          .Orientation = PlacementOf(SectionType)};
}

bool Builder::Create(const BuilderJson& layout, engine::Object& parent) {
  _dove = parent;
  parent.SetTag("BuildFoundation");
  for (Section section : layout.Sections) {
    section.Element = NewName(section.Element);
    if (_constructions.Find(section.Element)) Add(section);
  }
  return !layout.Sections.empty();
}

ConstructionInstance* Builder::Create(const Construction& construction, const glm::vec3& position,
                                      float angle) {
  Section section = construction.GetSection(_coordinates.ToGrid(position), angle);
  const SectionChild place = section.Place();
  const bool isFree = construction.SectionType == SectionType::OnWall
                          ? _building.IsWall(place)
                          : _building.IsEmpty(place.Place, place.Orientation);
  if (!isFree) return nullptr;
  section.Position = position;
  ConstructionInstance* const instance = Add(section);
  if (!instance) return nullptr;
  const engine::Object& object = instance->Owner();
  _buildNow.Fire(instance->Owner(), {.InstanceId = object.Id(),
                                     .Uid = construction.Uid,
                                     .Position = object.Position(),
                                     .Angle = object.Angles(),
                                     .Unique = instance->Uid()});
  _statisticsAdd.Fire("build.item." + construction.Uid, 1);
  return instance;
}

ConstructionInstance* Builder::Add(const Section& section) {
  const auto own = std::make_shared<Section>(section);
  while (own->Uid.empty() || Find(own->Uid)) own->Uid = engine::Chance().Guid();
  own->Position += GetOrigin();
  ConstructionInstance* const instance = CreateView(own);
  if (!instance) return nullptr;
  _building.Add(own);
  _instances.emplace_back(instance);
  return instance;
}

ConstructionInstance* Builder::CreateView(const Building::SectionRef& section) {
  engine::Object* const original = _source.GetConstructionPrefab(section->Element, section->Level);
  if (!original) return nullptr;
  const Construction& construction = RowOf(*section);
  engine::Object& object = engine::Copy(*original, _dove);
  object.SetPosition(section->Position);
  object.SetLocalAngles({0, static_cast<float>(section->Angle), 0});
  object.SetLocalScale(object.LocalScale() * construction.Scale);
  object.SetTag("Build");
  if (construction.Kind == Construction::ConstructionKind::HighStructure)
    object.SetLayer(engine::LayerNumber(_settings.LayerForHigh));
  auto& instance = object.Add<ConstructionInstance>();
  instance.Section = section;
  engine::Inject(_container, object);
  return &instance;
}

void Builder::ChangeView(const std::string& uid) {
  const auto instance = std::ranges::find(_instances, Find(uid), &engine::Ref<ConstructionInstance>::Get);
  if (instance == _instances.end() || !*instance) return;
  const Building::SectionRef section = (*instance)->Section;
  ++section->Level;
  if (ConstructionInstance* const next = CreateView(section)) {
    (*instance)->Owner().Destroy();
    *instance = next;
  } else {
    --section->Level;
  }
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

std::vector<std::string> Builder::GetBuildedItems() const {
  std::vector<std::string> uids;
  for (const ConstructionInstance* const each : GetConstructions()) uids.push_back(each->Element());
  return uids;
}

ConstructionInstance* Builder::GetFirst(const std::string& name) const {
  const auto all = GetConstructions();
  const auto first = std::ranges::find_if(
      all, [&](const ConstructionInstance* each) { return engine::Contains(each->Element(), name); });
  return first == all.end() ? nullptr : *first;
}

bool Builder::IsBuild(const std::string& uid, int amount) const {
  return std::ranges::count(GetBuildedItems(), uid) >= amount;
}

int Builder::CountBuildByFilter(const std::string& filter) const {
  return static_cast<int>(std::ranges::count_if(GetBuildedItems(), [&](const std::string& uid) {
    return engine::Contains(engine::Lower(uid), engine::Lower(filter));
  }));
}

int Builder::CountGround() const {
  return static_cast<int>(std::ranges::count_if(
      GetConstructions(), [this](const ConstructionInstance* each) { return IsAfloat(*each->Section); }));
}

bool Builder::HasSupport(const Section& section, SectionType needed,
                         const std::vector<ConstructionInstance*>& falling) const {
  return std::ranges::any_of(section.GetSupportChilds(needed), [&](const SectionChild& place) {
    const auto below = _building.Find(place);
    return below && !std::ranges::count(falling, below, &ConstructionInstance::Section) &&
           std::ranges::count(below->GetChilds(RowOf(*below).SupprotType), section.Place()) > 0;
  });
}

bool Builder::HasChilds(const ConstructionInstance& instance) const {
  const Construction& construction = RowOf(*instance.Section);
  const SectionType support = construction.SupprotType;
  if (support == SectionType::InWaterConnected || support == SectionType::None) return false;
  return std::ranges::any_of(instance.Section->GetChilds(construction.SectionType),
                             [this](const SectionChild& place) { return _building.Find(place) != nullptr; });
}

bool Builder::HasOnWall(const ConstructionInstance& instance) const {
  return RowOf(*instance.Section).SectionType == SectionType::Wall &&
         _building.IsWallWithOnWall(*instance.Section);
}

bool Builder::RemoveObject(const std::string& uid) {
  ConstructionInstance* const first = Find(uid);
  return first && std::ranges::all_of(FallingWith(*first), [this](auto* each) { return Remove(*each); });
}

bool Builder::Remove(ConstructionInstance& instance) {
  engine::Object& object = instance.Owner();
  const Building::SectionRef section = instance.Section;
  const auto* const box = object.Find<engine::BoxCollider>();
  if (section->Element != "ColliderBarrier")  // no chips fly from invisible barriers
    _woodChop->Show(object.Position() + (box ? box->GetCenter() : glm::vec3(0)));
  if (IsAfloat(*section) && CountGround() <= 1) return false;

  for (IDestroyable* const part : object.FindAllBelow<IDestroyable>()) part->OnRemoved();
  _building.Remove(section);
  std::erase_if(_instances, [&](const auto& each) { return !each || each.Get() == &instance; });
  object.Destroy();
  return true;
}

std::vector<ConstructionInstance*> Builder::FallingWith(ConstructionInstance& instance) const {
  std::vector<ConstructionInstance*> falling{&instance};
  for (size_t next = 0; next < falling.size(); ++next) {
    const Section& section = *falling[next]->Section;
    for (const SectionChild& place : section.GetChilds(RowOf(section).SectionType)) {
      const auto held = _building.Find(place);
      ConstructionInstance* const piece = held ? Find(held->Uid) : nullptr;
      if (piece && !std::ranges::count(falling, piece) &&
          !HasSupport(*held, RowOf(*held).SupprotType, falling))
        falling.push_back(piece);
    }
  }
  return falling;
}

void Builder::RemoveUnnecessaryBuilding() {
  static const std::set<std::string> kUnnecessary = {"HalloweenPumpkin", "HalloweenStation",
                                                     "ChristmasTreeStation", "LobsterTrap", "NetForCatching"};
  for (const ConstructionInstance* const each : GetConstructions())
    if (kUnnecessary.contains(each->Element())) RemoveObject(each->Uid());
}

void Builder::Clear() {
  for (ConstructionInstance* const instance : GetConstructions()) instance->Owner().Destroy();
  _instances.clear();
  _building.RemoveAll();
}

void Builder::Show(bool isShown) {
  for (ConstructionInstance* const each : GetConstructions()) each->Owner().SetActive(isShown);
}

float Builder::MostDistantConstruction(const glm::vec3& center) const {
  float farthest = 0;
  for (const ConstructionInstance* const each : GetConstructions())
    farthest = std::max(farthest, glm::distance(each->Owner().Position(), center));
  return farthest;
}

float Builder::MostDistantCoord(int axis) const {
  float farthest = 0;
  for (const ConstructionInstance* const each : GetConstructions())
    if (RowOf(*each->Section).SectionType == SectionType::Ground)
      farthest = std::max(farthest, std::abs((each->Owner().Position() - GetOrigin())[axis]));
  return farthest + 0.5f;
}

glm::vec3 Builder::GetFreeSectionAir(Air place, Air freePlace) const {
  for (const Building::SectionRef& section : _building.GetSectionsByAir(place))
    for (const SectionChild& on : section->GetChilds(RowOf(*section).SectionType))
      if (on.Orientation == freePlace && !_building.Find(on)) return section->Position;
  return GetOrigin() + glm::vec3(0, 3, 0);
}

}  // namespace game::construction
