#include "game/items/DescriptionBase.hpp"

#include <algorithm>

namespace game::items {

const Description& DescriptionBase::GetDescription(const std::string& id) const {
  static const Description kNone;
  const auto row = std::find_if(_descriptions.begin(), _descriptions.end(),
                                [&](const Description& each) { return each.ID == id; });
  return row == _descriptions.end() ? kNone : *row;
}

}  // namespace game::items
