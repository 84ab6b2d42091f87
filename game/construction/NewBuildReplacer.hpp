// Moves constructions that stand: finds the one at which the player aims, carries its preview, and puts it
// down.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildPreview.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/ui/SkinColor.hpp"

namespace game::construction {

class INewBuildReplacer {
 public:
  virtual ~INewBuildReplacer() = default;
  virtual bool IsSelected() = 0;           // one that may be moved
  virtual engine::Object* Selected() = 0;  // also one that may not
  virtual void Start() = 0;                // selecting
  virtual void Stop() = 0;                 // what is carried returns to its place
  virtual void StartMove() = 0;
  virtual void StopMove() = 0;
  virtual void Tick() = 0;
};

class NewBuildReplacer : public INewBuildReplacer {
 public:
  bool IsSelected() override { return _selected && _isRightSelect; }
  engine::Object* Selected() override { return _selected; }
  void Start() override;
  void Stop() override;
  void StartMove() override;
  void StopMove() override;
  void Tick() override;

 private:
  /// The construction in the middle of the screen: first those that are hit elsewhere than on their head.
  engine::Object* Cast() const;
  void Select(engine::Object* building);
  void ReplaceIt();
  void HideMove();

  NewBuildData& _data = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  INewBuild& _newBuild = engine::Bound();
  INewBuildPreview& _buildPreview = engine::Bound();
  engine::Ref<engine::Object> _selected;
  NewBuildRecord _saveBuilding;  // of the carried one; it is out of the list, but stored
  bool _isShow = false, _isMove = false, _isRightSelect = false;
};

/// Moves preview and mover on each frame.
class PreviewTicks : public engine::ITickable {
 public:
  void Tick() override {
    _preview.Tick();
    _replacer.Tick();
  }

 private:
  INewBuildPreview& _preview = engine::Bound();
  INewBuildReplacer& _replacer = engine::Bound();
};

/// Connects the mover with the signals of move mode.
class NewBuildProxyReplacer : public engine::ITickable {
 public:
  NewBuildProxyReplacer();
  void Tick() override;

 private:
  void InitReplacer();
  void ResetReplacer();
  void ChooseForReplaceBuilding();
  void ReplaceNow();
  void RemoveBuilding();
  bool IsGoodSignal() { return _isReplacerActive && _buildReplacer.IsSelected(); }

  ReplaceSignals& _replaceSignals = engine::Bound();
  INewBuildReplacer& _buildReplacer = engine::Bound();
  INewBuild& _newBuild = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::AlertsHide& _alertsHide = engine::Bound();
  bool _isReplacerActive = false, _isMoverActivate = false;
};

}  // namespace game::construction
