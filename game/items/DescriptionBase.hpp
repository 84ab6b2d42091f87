// Titles and texts that explain the icons on the screen, for their hints.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::items {

struct Description {
  std::string ID, TitleKey, TextKey, Icon;
  FIELDS(Description, ID, TitleKey, TextKey, Icon)
};

class DescriptionBase {
 public:
  /// An empty description for an unknown id.
  const Description& GetDescription(const std::string& id) const;
  const Description& GetByIcon(const std::string& icon) const;

 private:
  std::vector<Description> _descriptions;
  FIELDS(DescriptionBase, _descriptions)
};

}  // namespace game::items
