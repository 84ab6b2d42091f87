#include "game/items/DescriptionBase.hpp"

#include <algorithm>

namespace game::items {

namespace {

const Description& Find(const std::vector<Description>& rows, std::string Description::*column,
                        const std::string& text) {
  static const Description kNone;
  const auto row = std::ranges::find(rows, text, column);
  return row == rows.end() ? kNone : *row;
}

}  // namespace

const Description& DescriptionBase::GetDescription(const std::string& id) const {
  return Find(_descriptions, &Description::ID, id);
}

const Description& DescriptionBase::GetByIcon(const std::string& icon) const {
  return Find(_descriptions, &Description::Icon, icon);
}

}  // namespace game::items
