#include "game/construction/Building.hpp"

#include <algorithm>

namespace game::construction {

void Building::Add(const SectionRef& section) {
  auto storey = std::find_if(_sections.begin(), _sections.end(),
                             [&](const Storey& each) { return each.Z == section->Z; });
  if (storey == _sections.end()) storey = _sections.insert(storey, {section->Z, {}});
  storey->Sections.push_back(section);
}

void Building::Remove(const SectionRef& section) {
  for (Storey& storey : _sections) std::erase(storey.Sections, section);
}

auto Building::Find(const SectionChild& place) const -> SectionRef {
  for (const Storey& storey : _sections)
    if (storey.Z == place.Place.z)
      for (const SectionRef& section : storey.Sections)
        if (section->Place() == place) return section;
  return nullptr;
}

auto Building::GetSections() const -> std::vector<SectionRef> {
  std::vector<SectionRef> all;
  for (const Storey& storey : _sections)
    all.insert(all.end(), storey.Sections.begin(), storey.Sections.end());
  return all;
}

auto Building::GetSectionsByAir(Air placement) const -> std::vector<SectionRef> {
  std::vector<SectionRef> all = GetSections();
  std::erase_if(all, [=](const SectionRef& section) { return section->Orientation != placement; });
  return all;
}

}  // namespace game::construction
