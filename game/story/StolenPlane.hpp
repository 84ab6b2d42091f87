#pragma once

#include "engine/scene/Object.hpp"
#include "game/core/PlayerSignals.hpp"

namespace game::story {

/// Takes off along its nose as soon as it is there, with somebody else in it, and blows up over the sea.
class StolenPlane : public engine::Component {
 public:
  void Inject(core::PlayerLookAt* lookAt) { _lookAt = lookAt; }

 private:
  void OnStarted() override;
  void BlowUp();

  engine::Ref<engine::Object> _look, _blast;
  core::PlayerLookAt* _lookAt = nullptr;
  FIELDS(StolenPlane, _look, _blast)
};

}  // namespace game::story
