// Puts what the player builds in the place of an older piece: a wooden floor for one of thatch, a doorway for
// a wall. What rests on the piece stays.
#pragma once

#include "game/construction/NewBuildPreview.hpp"

namespace game::construction {

class Renewal {
 public:
  Renewal();

  void Tick();
  /// The piece in the middle of the screen, when what is being built can take its place; else null.
  NewBuildRecord Older() const { return _older; }
  void Renew(const NewBuildValue& older);
  /// Whether the player still looks at the piece that has just taken an older one's place.
  bool IsDone() const { return _newest != nullptr; }

 private:
  NewBuildRecord Aimed() const;
  bool IsAtNewest(const NewBuildRecord& aimed) const;
  bool CanRenew(const NewBuildValue& older) const;
  void Begin() { _isBuilding = true; }
  void End() {
    _isBuilding = false;
    _newest = nullptr;
  }

  const NewBuildData& _data = engine::Bound();
  const NewConstructions& _constructions = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  const PreviewRayCaster& _caster = engine::Bound();
  INewBuild& _build = engine::Bound();
  INewBuildPreview& _preview = engine::Bound();
  NewBuildRecord _older, _newest;
  bool _isBuilding = false;
};

}  // namespace game::construction
