#include "game/construction/Renewal.hpp"

#include "game/construction/BeautifulBuildManager.hpp"
#include "game/quests/EventQuestStarter.hpp"

namespace game::construction {

Renewal::Renewal() {
  auto& signals = engine::Bound<ReplaceSignals>();
  signals.Craft.Listen(this, &Renewal::Begin);
  signals.Init.Listen(this, &Renewal::End);
  signals.Reset.Listen(this, &Renewal::End);
}

void Renewal::Tick() {
  _older = Find();
  _preview.SetVisible(!_older || _preview.IsPreviewRight());
}

NewBuildRecord Renewal::Find() const {
  using enum NewConstructionTypes;
  const bool isPossible = _isBuilding && quests::EventQuestStarter::TutorialDone &&
                          BeautifulBuildManager::IsEnoughResForBuild &&
                          BeautifulBuildManager::IsConditionsMet;
  const Types parts{Floor, FloorHalf, Wall, Pillar, BigLadder};  // also below a workshop
  const engine::Object* const piece =
      isPossible ? _caster.CastAtPiece(static_cast<float>(_settings.MaxDistanceForBuild), parts) : nullptr;
  const NewBuildRecord older = piece ? _data.Get(piece->Id()) : nullptr;
  if (!older) return nullptr;

  const NewBuildValue newer = _preview.GetPreview();
  const NewConstructionsValue* const from = _constructions.Get(older->Uid);
  const NewConstructionsValue* const to = _constructions.Get(newer.Uid);
  const bool isSame = older->Uid == newer.Uid && older->Skin == newer.Skin;
  if (!from || !to || isSame || from->Type != to->Type) return nullptr;
  return _build.IsCanGiveWay(older->InstanceId, newer.Uid) ? older : nullptr;
}

void Renewal::Renew(const NewBuildValue& older) {
  NewBuildValue newer = _preview.GetPreview();
  newer.Position = older.Position;
  newer.Angle = older.Angle;
  const int gone = older.InstanceId;
  _build.Build(newer);
  _build.Destroy(gone);
  _older = nullptr;
}

}  // namespace game::construction
