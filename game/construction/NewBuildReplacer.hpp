// Moves constructions of the dove: finds the construction at which the player aims, carries its preview, and
// puts it down.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/Renewal.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/ui/SkinColor.hpp"

namespace game::construction {

class INewBuildReplacer {
 public:
  virtual ~INewBuildReplacer() = default;
  virtual bool IsSelected() = 0;           // whether a construction is selected and may be moved
  virtual engine::Object* Selected() = 0;  // the selected construction, movable or not
  virtual std::string WhyNot() = 0;        // a key of the texts "Build.WhyNot"; "" when it may move
  virtual void Start() = 0;                // begins to select
  virtual void Stop() = 0;                 // what is carried returns to its place
  virtual void StartMove() = 0;
  virtual void StopMove() = 0;
  virtual void Tick() = 0;
};

class NewBuildReplacer : public INewBuildReplacer {
 public:
  bool IsSelected() override { return _selected && _whyNot.empty(); }
  engine::Object* Selected() override { return _selected; }
  std::string WhyNot() override { return _selected ? _whyNot : ""; }
  void Start() override;
  void Stop() override;
  void StartMove() override;
  void StopMove() override;
  void Tick() override;

 private:
  void Select(engine::Object* building);
  std::string WhyNot(const engine::Object& building) const;
  void ReplaceIt();
  void HideMove();
  bool IsAroundPlayer() const;

  NewBuildData& _data = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  INewBuild& _newBuild = engine::Bound();
  INewBuildPreview& _buildPreview = engine::Bound();
  const PreviewRayCaster& _caster = engine::Bound();
  engine::Ref<engine::Object> _selected;
  NewBuildRecord _saveBuilding;  // record of the carried construction
  engine::Ref<player::Movement> _player = engine::Bound<player::Movement*>();
  glm::vec3 _stoodAt{0};  // where the player was when he lifted the construction
  std::string _whyNot;
  bool _isShow = false, _isMove = false;
};

/// Ticks the preview, the renewal and the replacer, in this order.
class PreviewTicks : public engine::ITickable {
 public:
  void Tick() override {
    _preview.Tick();
    _renewal.Tick();
    _replacer.Tick();
  }

 private:
  INewBuildPreview& _preview = engine::Bound();
  Renewal& _renewal = engine::Bound();
  INewBuildReplacer& _replacer = engine::Bound();
};

/// Connects the replacer with the signals of move mode.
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
