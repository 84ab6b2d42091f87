// How the rest of the game has the dove built and asks about it.
#pragma once

#include "engine/base/Log.hpp"
#include "game/construction/BuilderJson.hpp"
#include "game/construction/NewBuildData.hpp"

namespace game::construction {

class NewBuildProxyBuilder {
 public:
  explicit NewBuildProxyBuilder(NewBuildData& data) : _data(data) {}

  /// Builds the stored dove of the ordinary game or of the sandbox, or the one that everybody begins with.
  void Load(bool isOrdinary) {
    _data.Init(isOrdinary ? "ordinary_build" : "sandbox_build");
    engine::NotBuilt("the dove in the scene");
  }
  /// Takes over a dove of an older save.
  void Convert(const BuilderJson&, bool isOrdinary) {
    Load(isOrdinary);
    engine::NotBuilt("doves of older saves");
  }

 private:
  NewBuildData& _data;
};

class NewBuildProxyHelper {
 public:
  explicit NewBuildProxyHelper(NewBuildData& data) : _data(data) {}

  bool IsDataCollide(const glm::vec3& size, const glm::vec3& position, const Types& types) const {
    return _data.IsDataCollide(size, position, types);
  }
  /// Every kind of floor on which nothing stands.
  std::vector<NewBuildFullValue> GetFreeWaterConstructions() const;
  // How far its floor reaches from the middle, 6 at least.
  float GetDoveLengthByCoordX() const { return Reach(); }
  float GetDoveLengthByCoordZ() const { return Reach(); }

 private:
  static float Reach() {
    engine::NotBuilt("the reach of the dove");
    return 6;
  }

  NewBuildData& _data;
};

}  // namespace game::construction
