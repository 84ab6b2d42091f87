#include "game/construction/Renewal.hpp"

#include "game/core/Lessons.hpp"

namespace game::construction {

Renewal::Renewal() {
  auto& signals = engine::Bound<ReplaceSignals>();
  signals.Craft.Listen(this, &Renewal::Begin);
  signals.Init.Listen(this, &Renewal::End);
  signals.Reset.Listen(this, &Renewal::End);
}

void Renewal::Tick() {
  const NewBuildRecord aimed = Aimed();
  if (!IsAtNewest(aimed)) _newest = nullptr;
  _older = aimed && CanRenew(*aimed) ? aimed : nullptr;
  _preview.SetVisible((!_older && !_newest) || _preview.IsPreviewRight());
}

/// Whether the player looks at the newest piece, or through it, as through a doorway.
bool Renewal::IsAtNewest(const NewBuildRecord& aimed) const {
  constexpr float kSame = 0.1f;  // metres
  if (aimed || !_newest) return aimed == _newest;
  return glm::distance(_preview.GetPreview().Position, _newest->Position) < kSame;
}

NewBuildRecord Renewal::Aimed() const {
  using enum NewConstructionTypes;
  const bool isPossible = _isBuilding && core::Lessons::TutorialDone && ReplaceSignals::IsEnoughResForBuild &&
                          ReplaceSignals::IsConditionsMet;
  const Types parts{Floor, FloorHalf, Wall, Pillar, BigLadder};  // workshops are looked through
  const engine::Object* const piece =
      isPossible ? _caster.CastAtPiece(static_cast<float>(_settings.MaxDistanceForBuild), parts) : nullptr;
  return piece ? _data.Get(piece->Id()) : nullptr;
}

bool Renewal::CanRenew(const NewBuildValue& older) const {
  const NewBuildValue newer = _preview.GetPreview();
  const NewConstructionsValue* const from = _constructions.Get(older.Uid);
  const NewConstructionsValue* const to = _constructions.Get(newer.Uid);
  const bool isSame = older.Uid == newer.Uid && older.Skin == newer.Skin;
  return from && to && !isSame && from->Type == to->Type && _build.IsCanRenew(older.InstanceId, newer.Uid);
}

void Renewal::Renew(const NewBuildValue& older) {
  NewBuildValue newer = _preview.GetPreview();
  newer.Position = older.Position;
  newer.Angle = older.Angle;
  const int gone = older.InstanceId;
  _build.Build(newer);
  _build.Destroy(gone);
  _older = nullptr;
  _newest = _data.GetAll().back();
}

}  // namespace game::construction
