// Which constructions carry others and may not go before them. Types without a check may always go.
#pragma once

#include "game/construction/NewBuildSettings.hpp"

namespace game::construction {

struct ICheckForDestroy {
  virtual ~ICheckForDestroy() = default;
  virtual bool IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
                     const engine::Object* building) const = 0;
};

/// A floor stays under what stands on it, and under a wall that has no other floor.
class CheckFloorForDestroy : public ICheckForDestroy {
 public:
  CheckFloorForDestroy(const NewBuildData& data, const NewBuildSettings& settings)
      : _data(data), _settings(settings) {}
  bool IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
             const engine::Object* building) const override;

 private:
  const NewBuildData& _data;
  const NewBuildSettings& _settings;
};

/// A wall stays behind its decoration and under a floor, a pillar under a floor that has no other support.
class CheckWallForDestroy : public ICheckForDestroy {
 public:
  CheckWallForDestroy(const NewBuildData& data, const NewBuildSettings& settings)
      : _data(data), _settings(settings) {}
  bool IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
             const engine::Object* building) const override;

  bool CheckDecor(const engine::Object* building) const;

 private:
  bool CheckHead(const NewBuildValue& value, const engine::Object* building,
                 const NewConstructionsValue& construction) const;
  bool IsOnlySupport(const engine::Object& floor) const;

  const NewBuildData& _data;
  const NewBuildSettings& _settings;
};

}  // namespace game::construction
