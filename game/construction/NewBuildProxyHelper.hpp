// What the rest of the game uses to ask about the player's dove, and to break pieces of the dove.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/WoodChop.hpp"

namespace game::construction {

enum class BuildingHitResult { Hit, Destroy, Forbidden, NotAllowed };

class NewBuildProxyHelper {
 public:
  NewBuildProxyHelper();

  NewBuildings GetAll() const { return _newBuild.GetAllBuildings(); }
  std::optional<NewBuildFullValue> Get(int instanceId) const;
  bool IsItemAlreadyBuild(const std::string& uid) const { return IsBuild(uid); }
  /// Whether `uid` is built on the dove of the ordinary game, also while the sandbox is played.
  bool IsItemInNormalModeBuilded(const std::string& uid) const;
  int Count(const std::string& uid) const;
  bool IsBuild(const std::string& uid, int quantity = 1) const { return Count(uid) >= quantity; }
  std::vector<NewBuildFullValue> GetOrdinary() const;
  std::vector<NewBuildFullValue> GetWater() const;  // every kind of floor
  /// The floors on which nothing stands.
  std::vector<NewBuildFullValue> GetFreeWaterConstructions() const;

  // How far the dove reaches from the origin, at least 6 metres.
  float GetDoveLengthByCoordX() const { return GetLength(0); }
  float GetDoveLengthByCoordZ() const { return GetLength(2); }
  float GetDoveRadius() const { return std::max(GetLength(0), GetLength(2)); }
  /// How far from the dove's origin sharks circle, whatever `center` is.
  float GetRadiusForShark(const glm::vec3& center) const;

  bool IsDataCollide(const glm::vec3& size, const glm::vec3& position, const Types& types) const {
    return _data.IsDataCollide(size, position, types);
  }

  bool IsCanDestroy(int instanceId) const { return _newBuild.IsCanDestroy(instanceId); }
  // A raider's blow. The last of several blows destroys the construction.
  BuildingHitResult Hit(int instanceId) { return Hit(instanceId, &INewBuild::Hit); }
  /// Like `Hit`, for a blow with the player's own axe.
  BuildingHitResult Chop(int instanceId) { return Hit(instanceId, &INewBuild::Chop); }
  int GetHits(int instanceId) const { return _newBuild.GetHits(instanceId); }
  /// Destroys a construction, unless it holds others up.
  void Destroy(int instanceId);
  void Destroy(const engine::Object* building);

 private:
  float GetLength(int axis) const;
  BuildingHitResult Hit(int instanceId, bool (INewBuild::*hit)(int));

  INewBuild& _newBuild = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  engine::Ref<WoodChop> _woodChop = engine::Bound();
  NewBuildData& _data = engine::Bound();
  const NewBuildSaver& _saver = engine::Bound();
};

}  // namespace game::construction
