// The sections of a stranger's dove, storey by storey.
#pragma once

#include <memory>

#include "engine/container/Signal.hpp"
#include "game/construction/BuilderJson.hpp"

namespace game::construction {

class Building {
 public:
  using SectionRef = std::shared_ptr<Section>;

  engine::Signal<Section&> Added;

  void Add(const SectionRef& section);  // does nothing for a section that is there already
  void Remove(const SectionRef& section);
  void RemoveAll() { _sections.clear(); }

  /// The first section at exactly this place; null when the place is free.
  SectionRef Find(const SectionChild& place) const;
  /// Whether nothing stands at this point or, with a `placement`, nothing in that part of its cell. Always
  /// false below the water.
  bool IsEmpty(const Location& place, Air placement = Air::None) const;
  /// Whether a wall stands at `place` on which nothing is mounted yet.
  bool IsWall(const SectionChild& place) const { return Count(place) == 1; }
  /// Whether something is mounted on this wall.
  bool IsWallWithOnWall(const Section& wall) const { return Count(wall.Place()) > 1; }
  /// Whether one of the four cells around has a floor.
  bool IsGroundConnected(const Location& cell) const;
  /// The sections that stand at `placement` in their cells.
  std::vector<SectionRef> GetSectionsByAir(Air placement) const;
  /// All sections, storey by storey, in the order in which the storeys were begun.
  std::vector<SectionRef> GetSections() const;
  /// A line for each section.
  std::string DebugConstructions() const;

 private:
  std::ptrdiff_t Count(const SectionChild& place) const;

  struct Storey {
    int Z = 0;
    std::vector<SectionRef> Sections;
  };

  std::vector<Storey> _sections;
};

}  // namespace game::construction
