/*
 * Works out from the grid alone which places a section holds up, and which places can hold it up.
 * `Places` collects offsets from one section through chained calls, and the two switches choose
 * the offsets by type. The results are only places; whether anything stands there has to be looked
 * up in a `Building`. `GetChilds` and `GetSupportChilds` look at the same relation from opposite
 * ends, so a change to one usually calls for a look at the other.
 */
#include "game/construction/BuilderJson.hpp"

namespace game::construction {
namespace {

constexpr Location kUp(0, 0, 2), kDown(0, 0, -2);  // one storey up and down

/// Collects places around a section.
struct Places {
  // Only a reference, so the section must outlive this collector.
  const Section& From;
  std::vector<SectionChild> All;

  Places& At(const Location& way, Air air) {
    All.push_back({From.Place().Place + way, air});
    return *this;
  }
  /// The middles of all cells that lie up to `reach` cells away.
  Places& Cells(int reach, const Location& storey, Air air) {
    // A cell is two half cells wide, hence the doubling. The section's own cell is included: reach
    // 1 gives 9 places, reach 2 gives 25.
    for (int x = -reach; x <= reach; ++x)
      for (int y = -reach; y <= reach; ++y) At(storey + Location(x * 2, y * 2, 0), air);
    return *this;
  }
  /// The four sides of the section's cell.
  Places& Sides(const Location& storey, Air air) { return AcrossX(storey, air).AcrossY(storey, air); }
  /// The two floors between which a wall stands.
  Places& BothSides(const Location& storey) {
    // Compares exact numbers, so 360 or -180 would not count as straight. A wall at (3, 2) with
    // angle 0 stands between the floors at (2, 2) and (4, 2); with angle 90, between (3, 1) and
    // (3, 3).
    const bool isStraight = From.Angle == 0 || From.Angle == 180;
    return isStraight ? AcrossX(storey, Air::Ground) : AcrossY(storey, Air::Ground);
  }

 private:
  Places& AcrossX(const Location& storey, Air air) {
    return At(storey + Location(1, 0, 0), air).At(storey - Location(1, 0, 0), air);
  }
  Places& AcrossY(const Location& storey, Air air) {
    return At(storey + Location(0, 1, 0), air).At(storey - Location(0, 1, 0), air);
  }
};

/// The places below a floor where something can hold it up: those around the floor's own cell, and the
/// middles of cells up to `reach` cells away.
std::vector<SectionChild> BelowFloor(const Section& section, int reach) {
  return Places{section, {}}
      .Cells(reach, kDown, Air::Center)
      .Sides(kDown, Air::Pillar)
      .Sides(kDown, Air::Wall)
      .All;
}

}  // namespace

Air PlacementOf(SectionType type) {
  switch (type) {
    case SectionType::Wall:
    // What hangs on a wall shares the wall's place and orientation. `Building` relies on this when
    // it counts the sections there.
    case SectionType::OnWall:
      return Air::Wall;
    case SectionType::Pillar:
      return Air::Pillar;
    case SectionType::Center:
      return Air::Center;
    default:
      return Air::Ground;
  }
}

int Section::CompareTo(const Section& other) const {
  // The height plays no part, and 0 doesn't mean the same place: x 1, z 3 and x 3, z 1 both add up
  // to 4.
  const float own = Position.x + Position.z, its = other.Position.x + other.Position.z;
  return own < its ? -1 : own > its ? 1 : 0;
}

std::vector<SectionChild> Section::GetChilds(SectionType type) const {
  Places places{*this, {}};
  switch (type) {
    case SectionType::Ground:
      return places.At({0, 0, 0}, Air::Center).Sides({0, 0, 0}, Air::Wall).Sides({0, 0, 0}, Air::Pillar).All;
    case SectionType::Wall:
    case SectionType::OnWall:
      return places.BothSides(kUp).All;
    case SectionType::Pillar:
      return places.Sides(kUp, Air::Ground).All;
    case SectionType::Center:
      return places.Cells(1, kUp, Air::Ground).All;
    case SectionType::InWater:
    case SectionType::InWaterConnected:
      return BelowFloor(*this, 2);
    case SectionType::None:
    case SectionType::AirGround:
      return {};
  }
  return {};
}

std::vector<SectionChild> Section::GetSupportChilds(SectionType type) const {
  Places places{*this, {}};
  switch (type) {
    case SectionType::Ground:
    case SectionType::InWater:
    case SectionType::InWaterConnected:
      return BelowFloor(*this, 2);
    case SectionType::AirGround:
      return BelowFloor(*this, 1);
    case SectionType::Wall:
    case SectionType::OnWall:
      return places.BothSides({0, 0, 0}).All;
    case SectionType::Pillar:
      return places.Sides({0, 0, 0}, Air::Ground).All;
    case SectionType::Center:
      return places.At({0, 0, 0}, Air::Ground).All;
    case SectionType::None:
      return {};
  }
  return {};
}

std::string NewName(const std::string& element) {
  // Only whole names match, so a present name such as "WoodenWall" passes unchanged and a second
  // call does no harm.
  return element == "Wall" || element == "Fence" || element == "Foundation" ? "Wooden" + element : element;
}

}  // namespace game::construction
