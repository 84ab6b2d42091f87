// An Animator plays clips on its object and those below. It follows a controller: states, parameters and
// transitions, authored with their clips in `data/resources/Animators/<name>.json`.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.hpp"

namespace engine {

struct AnimatorController;  // described in Animator.cpp, with the form of its file

/// A clip as code sees it.
struct ClipInfo {
  std::string Name;
  double Length = 0;
};

class Animator : public Component {
 public:
  Animator();
  ~Animator() override;

  /// Parameters by name. Setting one on an inactive animator, or an unknown one, does nothing.
  void SetBool(const std::string& name, bool value);
  void SetInt(const std::string& name, int value);
  void SetFloat(const std::string& name, float value);
  void SetTrigger(const std::string& name);  // stays set until a transition uses it
  void ResetTrigger(const std::string& name);
  bool GetBool(const std::string& name) const;
  int GetInt(const std::string& name) const;
  float GetFloat(const std::string& name) const;

  float Speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }  // 0 freezes clips, transitions and events

  /// Enters a state at once. Its clip begins at `part`, of which 1 is the whole clip.
  void Play(const std::string& state, float part = 0, int layer = 0);
  struct StateInfo {
    std::string Name, Tag;
    float Part = 0;     // of the clip that has played: 1 after the first round, 2 after the second
    double Length = 0;  // in seconds at speed 1
  };
  StateInfo State(int layer = 0) const;
  std::string ClipName(int layer = 0) const;  // "" when none plays
  std::vector<ClipInfo> Clips() const;

  void SetController(const std::string& name);

 private:
  void OnCreated() override;
  void OnEnabled() override;  // begins at the entry state again
  void OnFrame() override;
  void OnDisabled() override;

  struct Playing;
  std::shared_ptr<Playing> _playing;
  std::string Controller;
  float _speed = 1;

  FIELDS(Animator, Controller)
};

}  // namespace engine
