// What stands where on a dove of the older grid, storey by storey.
#pragma once

#include <memory>

#include "game/construction/BuilderJson.hpp"

namespace game::construction {

class Building {
 public:
  using SectionRef = std::shared_ptr<Section>;

  void Add(const SectionRef& section);
  void Remove(const SectionRef& section);
  void RemoveAll() { _sections.clear(); }

  /// The first one exactly there, in the same place of its cell; none when that is free.
  SectionRef Find(const SectionChild& place) const;
  /// Those in this place of their cells.
  std::vector<SectionRef> GetSectionsByAir(Air placement) const;
  /// In the order in which the storeys were begun.
  std::vector<SectionRef> GetSections() const;

 private:
  struct Storey {
    int Z = 0;
    std::vector<SectionRef> Sections;
  };

  std::vector<Storey> _sections;
};

}  // namespace game::construction
