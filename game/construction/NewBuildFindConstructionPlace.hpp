// Finds a good place for what is to be built, and turns the player's view there.
#pragma once

#include "game/construction/ILookAt.hpp"
#include "game/construction/PlaceFinders.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/DataService.hpp"

namespace game::construction {

/// Somebody is about to build this construction.
struct FindConstructionPlace : engine::Signal<std::string> {};

/// The player can switch off that the game looks for places.
class ChangeModeBuilder {
 public:
  explicit ChangeModeBuilder(core::IDataService& dataService) : _dataService(dataService) {}
  bool IsAutoModeEnable() const { return _dataService.GetBool("auto.building.mode", true); }
  void SetAutoModeEnable(bool enable);

 private:
  core::IDataService& _dataService;
};

class LookAtInDove : public ILookAt {
 public:
  LookAtInDove(core::PlayerLookAt& playerLookAt, core::LockInput& lockInput, ChangeModeBuilder& mode)
      : _playerLookAt(playerLookAt), _lockInput(lockInput), _changeModeBuilder(mode) {}
  void Look(const glm::vec3& look, float time) override;
  bool IsLookNow() override;

 private:
  core::PlayerLookAt& _playerLookAt;
  core::LockInput& _lockInput;
  ChangeModeBuilder& _changeModeBuilder;
  double _end = 0;  // of the turn, in real time
};

class NewBuildFindConstructionPlace {
 public:
  NewBuildFindConstructionPlace(const NewConstructions& constructions, PreviewRayCaster& caster,
                                NewBuildPreviewHelper& helper, FindConstructionPlace& findConstructionPlace,
                                ILookAt& lookAt, const NewBuildSettings& settings, const NewBuildData& data);

  std::optional<glm::vec3> GetOptimalPosition(const std::string& uid);

 private:
  void TryFindBuildPlace(const std::string& uid);

  const NewConstructions& _constructions;
  ILookAt& _lookAt;
  std::map<NewConstructionTypes, std::unique_ptr<INewBuildFinderPlace>> _finders;
};

}  // namespace game::construction
