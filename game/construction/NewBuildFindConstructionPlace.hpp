// Finds a good place for what is to be built, and turns the player's view there.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/input/Input.hpp"
#include "game/construction/ILookAt.hpp"
#include "game/construction/PlaceFinders.hpp"
#include "game/core/DataService.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"

namespace game::construction {

/// Fires with the uid of the construction that the player has chosen to build.
struct FindConstructionPlace : engine::Signal<std::string> {};

/// Whether the view turns to a place that the game has found. At first it does so only for players who use
/// fingers. The player can change that.
class ChangeModeBuilder {
 public:
  bool IsAutoModeEnable() const {
    return _dataService.GetBool("auto.building.mode", engine::Input::IsByTouch());
  }
  void SetAutoModeEnable(bool enable);

 private:
  core::IDataService& _dataService = engine::Bound();
};

class LookAtInDove : public ILookAt {
 public:
  void Look(const glm::vec3& look, float time) override;
  bool IsLookNow() override;

 private:
  core::PlayerLookAt& _playerLookAt = engine::Bound();
  core::LockInput& _lockInput = engine::Bound();
  ChangeModeBuilder& _changeModeBuilder = engine::Bound();
  double _end = 0;  // end of the turn, in real time
};

class NewBuildFindConstructionPlace {
 public:
  NewBuildFindConstructionPlace();

  std::optional<glm::vec3> GetOptimalPosition(const std::string& uid);

 private:
  void TryFindBuildPlace(const std::string& uid);

  const NewConstructions& _constructions = engine::Bound();
  ILookAt& _lookAt = engine::Bound();
  std::map<NewConstructionTypes, std::unique_ptr<INewBuildFinderPlace>> _finders;
};

}  // namespace game::construction
