// A finger that flies from one element of the interface to the next, to show how something is dragged.
#pragma once

#include <vector>

#include "engine/container/Signal.hpp"
#include "engine/scene/Tween.hpp"
#include "game/quests/Interactable.hpp"

namespace game::quests {

/// The name of a hint, and whether to show or hide it.
struct FlyingFingerSignal : engine::Signal<std::string, bool> {};

class FlyingFingerView : public engine::Component {
 public:
  void Inject(FlyingFingerSignal& signal);
  void Show(const std::string& uid) { OnSignal(uid, true); }
  void Hide() { OnSignal("", false); }

 private:
  void OnSignal(const std::string& uid, bool on);
  void OnFrame() override;
  void Fly();

  engine::Ref<engine::Object> _finger;
  FIELDS(FlyingFingerView, _finger)

  std::string _uid;  // the hint; "" is none
  std::vector<engine::Ref<FlyingFingerComponent>> _stops;
  size_t _step = 0;
  engine::RunningTween _flight;
};

}  // namespace game::quests
