// Builds the doves of strangers from their layouts, and takes them apart again.
#pragma once

#include "engine/container/Container.hpp"
#include "game/construction/Building.hpp"
#include "game/construction/Coordinates.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/WoodChop.hpp"
#include "game/core/Ingredient.hpp"

namespace game::construction {

struct Construction {
  enum class ConstructionKind { Structure, HighStructure, ForOnWall };
  /// What it takes to reach a level, and the icon of that level.
  struct Upgrade {
    int Level = 0;
    std::vector<core::Ingredient> Ingredients;
    std::string Icon;
    FIELDS(Upgrade, Level, Ingredients, Icon)
  };

  std::string Uid;
  construction::SectionType SectionType = construction::SectionType::None;
  construction::SectionType SupprotType = construction::SectionType::None;  // what a piece must stand on
  ConstructionKind Kind = ConstructionKind::Structure;
  std::vector<Upgrade> Upgrades;
  float Scale = 1;
  FIELDS(Construction, Uid, SectionType, SupprotType, Kind, Upgrades, Scale)

  int MaxLevel() const { return static_cast<int>(Upgrades.size()); }
  /// The section that a layout stores for this construction. `angle` is in degrees.
  Section GetSection(const Location& place, float angle) const;
};
NAMES(Construction::ConstructionKind, Structure, HighStructure, ForOnWall)

struct Constructions {
  std::vector<Construction> List;
  FIELDS(Constructions, List)

  void AfterLoad();
  void Sort();  // by their uids
  const Construction* Find(const std::string& uid) const;
};

/// A component of each object that `Builder` has built.
class ConstructionInstance : public engine::Component {
 public:
  const std::string& Uid() const { return Section->Uid; }
  const std::string& Element() const { return Section->Element; }
  int Level() const { return Section->Level + 1; }
  void LevelUp() { ++Section->Level; }
  void Destory() { Owner().Destroy(); }

  Building::SectionRef Section;

 private:
  FIELDS(ConstructionInstance)
};

/// Fires when a construction has lost its last hit point.
struct ConstructionDestroy : engine::Signal<ConstructionInstance&> {};

class Builder {
 public:
  Builder() { engine::Bound<ConstructionDestroy>().Listen(this, &Builder::RemoveInstance); }

  /// Builds a layout below `parent` and keeps what stands there already. Unknown elements are left out. False
  /// for a layout without sections.
  bool Create(const BuilderJson& layout, engine::Object& parent);
  /// Builds one more piece, at this place on the dove, and fires `BuildNow`, so that workshops are set up.
  /// Null where another piece is in the way. What hangs on walls needs a wall.
  ConstructionInstance* Create(const Construction& construction, const glm::vec3& position, float angle);
  /// Gives the piece the look of its next level, if there is one.
  void ChangeView(const std::string& uid);
  /// Removes a piece, and all that it alone has held up. False when it isn't there, and for the last floor on
  /// the water.
  bool RemoveObject(const std::string& uid);
  /// The piece itself, and all that would fall without it.
  std::vector<ConstructionInstance*> FallingWith(ConstructionInstance& instance) const;
  /// Removes nets for catching, lobster traps, and what is only built at Halloween or Christmas.
  void RemoveUnnecessaryBuilding();
  void Clear();
  void Show(bool isShown);

  /// Whether the section, which has to stand on the type `needed`, stands on a piece that isn't `falling`
  /// itself.
  bool HasSupport(const Section& section, SectionType needed,
                  const std::vector<ConstructionInstance*>& falling = {}) const;
  /// Whether something stands in a place that this piece holds up.
  bool HasChilds(const ConstructionInstance& instance) const;
  bool HasOnWall(const ConstructionInstance& instance) const;

  ConstructionInstance* Find(const std::string& uid) const;
  /// The first piece whose construction's uid contains `name`.
  ConstructionInstance* GetFirst(const std::string& name) const;
  /// All pieces in the order in which they were built.
  std::vector<ConstructionInstance*> GetConstructions() const;
  std::vector<std::string> GetBuildedItems() const;
  bool IsBuild(const std::string& uid, int amount = 1) const;
  /// How many pieces have a construction whose uid contains `filter`, in upper or lower case.
  int CountBuildByFilter(const std::string& filter) const;
  int CountGround() const;  // floors on the water
  const Building& Sections() const { return _building; }

  /// Where the dove lies in the world.
  glm::vec3 GetOrigin() const { return _dove ? _dove->Position() : glm::vec3(0); }
  // How far the dove's floors reach from its origin.
  float GetDoveLengthByCoordX() const { return MostDistantCoord(0); }
  float GetDoveLengthByCoordZ() const { return MostDistantCoord(2); }
  float MostDistantConstruction(const glm::vec3& center) const;
  /// How far from `center` sharks circle around the dove.
  float GetRecommenedDistance(const glm::vec3& center) const { return MostDistantConstruction(center) + 6; }
  /// The position of a piece that stands at `place` in its cell and can still carry something at `freePlace`.
  /// Without such a piece, a point above the dove.
  glm::vec3 GetFreeSectionAir(Air place, Air freePlace) const;

 private:
  ConstructionInstance* Add(const Section& section);
  ConstructionInstance* CreateView(const Building::SectionRef& section);
  void RemoveInstance(ConstructionInstance& instance) { RemoveObject(instance.Uid()); }
  bool Remove(ConstructionInstance& instance);  // only this piece
  const Construction& RowOf(const Section& section) const { return *_constructions.Find(section.Element); }
  bool IsAfloat(const Section& floor) const {
    return floor.Z == 0 && RowOf(floor).SectionType == SectionType::Ground;
  }
  float MostDistantCoord(int axis) const;

  const Constructions& _constructions = engine::Bound();
  const Coordinates& _coordinates = engine::Bound();
  IConstructionSource& _source = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  engine::Container& _container = engine::Bound();
  engine::Ref<WoodChop> _woodChop = engine::Bound();
  BuildNow& _buildNow = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  engine::Ref<engine::Object> _dove;  // the parent of all pieces
  Building _building;
  std::vector<engine::Ref<ConstructionInstance>> _instances;
};

}  // namespace game::construction
