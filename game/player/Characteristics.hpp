// The player's numbers, from health to the temperature. Whoever changes one says how and why.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/base/Log.hpp"
#include "engine/base/Names.hpp"

namespace game::player {

enum class EffectType { to, up, down, maxLimit, minLimit, increment };
NAMES(EffectType, to, up, down, maxLimit, minLimit, increment)

struct ChangesData {
  EffectType Type = EffectType::increment;
  int Value = 0;
  std::optional<int> Goal;
  std::string Source;
};

struct ICharacteristicManager {
  virtual ~ICharacteristicManager() = default;
  virtual void Change(const std::string& uid, const ChangesData& data) = 0;
  virtual void Save() = 0;
  virtual void Load() = 0;
  virtual void New() = 0;  // as at the start of a game
};

class CharacteristicsManager : public ICharacteristicManager {
 public:
  void Change(const std::string&, const ChangesData&) override { Missing(); }
  void Save() override { Missing(); }
  void Load() override { Missing(); }
  void New() override { Missing(); }

 private:
  static void Missing() { engine::NotBuilt("characteristics"); }
};

}  // namespace game::player
