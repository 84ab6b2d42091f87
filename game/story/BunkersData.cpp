#include "game/story/BunkersData.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"

namespace game::story {

const BunkerValue& BunkersData::Get(const std::string& uid) const {
  const auto found = std::ranges::find(_values, uid, &BunkerValue::Uid);
  if (found != _values.end()) return *found;
  engine::LogError("Не найдена инфа на бункер с id " + uid);
  return _values.at(0);
}

}  // namespace game::story
