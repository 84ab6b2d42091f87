// Builds doves that are laid out on the older grid, and takes them apart again.
#pragma once

#include "engine/container/Container.hpp"
#include "game/construction/Building.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/WoodChop.hpp"

namespace game::construction {

struct Construction {
  enum class ConstructionKind { Structure, HighStructure, ForOnWall };

  std::string Uid;
  construction::SectionType SectionType = construction::SectionType::None;
  construction::SectionType SupprotType = construction::SectionType::None;  // what it needs
  ConstructionKind Kind = ConstructionKind::Structure;
  float Scale = 1;
  FIELDS(Construction, Uid, SectionType, SupprotType, Kind, Scale)
};
NAMES(Construction::ConstructionKind, Structure, HighStructure, ForOnWall)

struct Constructions {
  std::vector<Construction> List;
  FIELDS(Constructions, List)

  const Construction* Find(const std::string& uid) const;
};

/// On each object that was built.
class ConstructionInstance : public engine::Component {
 public:
  const std::string& Uid() const { return Section->Uid; }
  const std::string& Element() const { return Section->Element; }

  Building::SectionRef Section;

 private:
  FIELDS(ConstructionInstance)
};

/// It has lost its last hit point.
struct ConstructionDestroy : engine::Signal<ConstructionInstance&> {};

class Builder {
 public:
  Builder() { engine::Bound<ConstructionDestroy>().Listen(this, &Builder::RemoveInstance); }

  /// Builds a layout below `parent`, beside what stands there already. Elements that nobody knows are left
  /// out. False for a layout without sections.
  bool Create(const BuilderJson& layout, engine::Object& parent);
  /// Takes along what it alone has held up. False for what isn't there, and for the last floor.
  bool RemoveObject(const std::string& uid);
  void Clear();

  bool HasSupport(const Section& section) const;
  ConstructionInstance* Find(const std::string& uid) const;
  /// In the order in which they were built.
  std::vector<ConstructionInstance*> GetConstructions() const;
  const Building& Sections() const { return _building; }
  /// Where sharks circle around it.
  float GetRecommenedDistance(const glm::vec3& center) const;

 private:
  void Create(const Section& section, const Construction& construction, engine::Object& parent);
  void RemoveInstance(ConstructionInstance& instance) { RemoveObject(instance.Uid()); }
  void RemoveChilds(const Section& section, const Construction& construction);
  int CountGround() const;

  const Constructions& _constructions = engine::Bound();
  IConstructionSource& _source = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  engine::Container& _container = engine::Bound();
  engine::Ref<WoodChop> _woodChop = engine::Bound();
  Building _building;
  std::vector<engine::Ref<ConstructionInstance>> _instances;
};

}  // namespace game::construction
