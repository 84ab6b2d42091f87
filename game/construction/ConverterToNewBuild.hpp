#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/BuilderJson.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"

namespace game::construction {

/// Builds the dove of an older save anew on the present grid. The older cells were a metre wide.
class ConverterToNewBuild {
 public:
  void Convert(const BuilderJson& data);

 private:
  glm::vec3 GetNewPosition(const Section& section) const;
  void ConvertOrdinary(const Section& section);
  /// Builds four pillars in place of an older one, on the corners of its floor.
  void ConvertPillar(const Section& section);
  void AddLeadersBoard();
  std::optional<glm::vec3> GetFreePositionForFoundation() const;
  bool IsFreeBesideDove(const glm::vec3& cell) const;
  void Build(const std::string& uid, const glm::vec3& position) {
    _newBuild.Build({.Uid = uid, .Position = position});
  }

  const NewBuildData& _data = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  INewBuild& _newBuild = engine::Bound();
  const NewBuildProxyHelper& _helper = engine::Bound();
};

}  // namespace game::construction
