/*
 * Keeps sections grouped by storey and answers what stands where. Sections are shared pointers, so
 * a change made through one of them is seen here at once. `Add` doesn't ask whether a place is
 * free, because a wall and what hangs on it share one; callers test that first with `IsEmpty` or
 * `IsWall`.
 */
#include "game/construction/Building.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"

namespace game::construction {

void Building::Add(const SectionRef& section) {
  auto storey = std::find_if(_sections.begin(), _sections.end(),
                             [&](const Storey& each) { return each.Z == section->Z; });
  // A new storey goes to the end, whatever its height: heights 0, 4, 2 stay in that order.
  if (storey == _sections.end()) storey = _sections.insert(storey, {section->Z, {}});
  // Compares pointers, not contents. A known section leaves before `Added` fires.
  if (std::ranges::count(storey->Sections, section) > 0) return;
  storey->Sections.push_back(section);
  Added.Fire(*section);
}

void Building::Remove(const SectionRef& section) {
  // Looks through all storeys, and keeps an emptied one in its place in the order.
  for (Storey& storey : _sections) std::erase(storey.Sections, section);
}

auto Building::Find(const SectionChild& place) const -> SectionRef {
  for (const Storey& storey : _sections)
    if (storey.Z == place.Place.z)
      for (const SectionRef& section : storey.Sections)
        if (section->Place() == place) return section;
  return nullptr;
}

std::ptrdiff_t Building::Count(const SectionChild& place) const {
  return std::ranges::count(GetSections(), place, [](const SectionRef& each) { return each->Place(); });
}

bool Building::IsEmpty(const Location& place, Air placement) const {
  return place.z >= 0 && std::ranges::none_of(GetSections(), [&](const SectionRef& each) {
           // With a placement, parts of a cell are independent: a floor doesn't block `Center`
           // above it.
           const SectionChild taken = each->Place();
           return taken.Place == place && (placement == Air::None || placement == taken.Orientation);
         });
}

bool Building::IsGroundConnected(const Location& cell) const {
  const Location ways[] = {{2, 0, 0}, {-2, 0, 0}, {0, 2, 0}, {0, -2, 0}};
  return std::ranges::any_of(ways, [&](const Location& way) {
    return Find({cell + way, Air::Ground}) != nullptr;
  });
}

auto Building::GetSections() const -> std::vector<SectionRef> {
  std::vector<SectionRef> all;
  for (const Storey& storey : _sections)
    all.insert(all.end(), storey.Sections.begin(), storey.Sections.end());
  // A list of its own, so the building may change while a caller walks through it.
  return all;
}

auto Building::GetSectionsByAir(Air placement) const -> std::vector<SectionRef> {
  std::vector<SectionRef> all = GetSections();
  std::erase_if(all, [=](const SectionRef& section) { return section->Orientation != placement; });
  return all;
}

std::string Building::DebugConstructions() const {
  std::string all;
  for (const SectionRef& each : GetSections())
    all += engine::Format("x: {0} y: {1} z: {2} element: {3}\n", each->X, each->Y, each->Z, each->Element);
  return all;
}

}  // namespace game::construction
