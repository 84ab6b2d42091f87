#include "game/construction/NewBuildReplacer.hpp"

#include <algorithm>
#include <utility>

#include "game/construction/ConstructionParts.hpp"
#include "game/core/AudioPlayer.hpp"

namespace game::construction {

void NewBuildReplacer::Start() {
  Stop();
  _isShow = true;
}

void NewBuildReplacer::Stop() {
  _isShow = false;
  if (_isMove) {
    _data.PutDown();
    HideMove();
    if (IsAroundPlayer()) _player->SetPosition(_stoodAt);
  }
  Select(nullptr);
}

void NewBuildReplacer::Tick() {
  if (_isMove && _selected) _whyNot = WhyNot(*_selected);  // raiders may have broken the other supports
  if (!_isShow || _isMove) return;
  constexpr float kFarthest = 15;
  engine::Object* const building = _caster.CastAtPiece(kFarthest);
  const bool hasChanged = building && building == _selected && WhyNot(*building) != _whyNot;
  Select(hasChanged ? nullptr : building);
}

std::string NewBuildReplacer::WhyNot(const engine::Object& building) const {
  if (!_newBuild.IsCanReplace(building.Id())) return "Carries";
  return _caster.IsStoodOn(building) ? "CarriesYou" : "";
}

void NewBuildReplacer::Select(engine::Object* building) {
  if (building == _selected) return;
  if (auto* const highlight = _selected ? _selected->Find<ui::UIBuildingHighlight>() : nullptr) {
    highlight->ReturnMaterials();
    highlight->Destroy();
  }
  _selected = building;
  if (!building) return;
  _whyNot = WhyNot(*building);
  building->FindOrAdd<ui::UIBuildingHighlight>().SetMaterial(_whyNot.empty() ? _settings.RightMaterial
                                                                             : _settings.WrongMaterial);
}

void NewBuildReplacer::StartMove() {
  const NewBuildRecord value = _selected ? _data.Get(_selected->Id()) : nullptr;
  if (!value) return;
  _isMove = true;
  _selected->SetActive(false);
  _buildPreview.Show(value->Uid, false);
  _buildPreview.SetSkin(value->Skin);
  _buildPreview.TurnTo(value->Angle.y);
  _saveBuilding = value;
  _data.Lift(value);
  if (_player) _stoodAt = _player->Position();
}

void NewBuildReplacer::StopMove() {
  if (!_isMove) return;
  if (IsSelected() && _buildPreview.IsPreviewRight()) ReplaceIt();
  _data.PutDown();
  HideMove();
  _isShow = false;
}

void NewBuildReplacer::ReplaceIt() {
  const NewBuildValue place = _buildPreview.GetPreview();
  _saveBuilding->Position = place.Position;
  _saveBuilding->Angle = place.Angle;
  _selected->SetPosition(place.Position);
  _selected->SetAngles(place.Angle);
  if (auto* const changer = _selected->Find<IConstructionChangerAfterBuild>()) changer->Apply();
  Settle(*_selected);
}

/// Whether the player's body is inside the selected construction. One that only touches him pushes him aside.
bool NewBuildReplacer::IsAroundPlayer() const {
  if (!_player || !_selected) return false;
  engine::Box body{_player->Position(), {0.2f, 0.6f, 0.2f}};
  body.center.y = std::max(body.center.y, _player->WaterLevel());  // who fell into the sea comes up again
  const auto there =
      engine::physics::OverlapBox(body, engine::LayerMask::All(), engine::physics::Triggers::Ignore);
  return std::ranges::any_of(there, [this](const auto* each) { return each->Owner().IsBelow(*_selected); });
}

void NewBuildReplacer::HideMove() {
  _buildPreview.Hide();
  _isMove = false;
  _saveBuilding = nullptr;
  if (!_selected) return;
  _selected->SetActive(true);
  if (auto* const highlight = _selected->Find<ui::UIBuildingHighlight>()) highlight->ReturnMaterials();
}

NewBuildProxyReplacer::NewBuildProxyReplacer() {
  _replaceSignals.Init.Listen(this, &NewBuildProxyReplacer::InitReplacer);
  _replaceSignals.Reset.Listen(this, &NewBuildProxyReplacer::ResetReplacer);
  _replaceSignals.Craft.Listen(this, &NewBuildProxyReplacer::ResetReplacer);
  _replaceSignals.Choose.Listen(this, &NewBuildProxyReplacer::ChooseForReplaceBuilding);
  _replaceSignals.Replace.Listen(this, &NewBuildProxyReplacer::ReplaceNow);
  _replaceSignals.Remove.Listen(this, &NewBuildProxyReplacer::RemoveBuilding);
}

void NewBuildProxyReplacer::Tick() {
  if (_isReplacerActive && !_isMoverActivate)
    _replaceSignals.Highlight.Fire(_buildReplacer.IsSelected(), _buildReplacer.Selected());
}

void NewBuildProxyReplacer::InitReplacer() {
  _buildReplacer.Start();
  _isReplacerActive = true;
  _isMoverActivate = false;
  _alertsShow.Fire("ReplaceBuilding.Init");
}

void NewBuildProxyReplacer::ResetReplacer() {
  _buildReplacer.Stop();
  if (std::exchange(_isReplacerActive, false)) _alertsHide.Fire(core::AlertTypes::First);
}

void NewBuildProxyReplacer::ChooseForReplaceBuilding() {
  if (!IsGoodSignal()) return;
  _isMoverActivate = true;
  _alertsShow.Fire("ReplaceBuilding.Choose");
  _buildReplacer.StartMove();
}

void NewBuildProxyReplacer::ReplaceNow() {
  _buildReplacer.StopMove();
  _isMoverActivate = false;
}

void NewBuildProxyReplacer::RemoveBuilding() {
  if (!IsGoodSignal()) return;
  if (_isMoverActivate) ReplaceNow();
  engine::Object& building = *_buildReplacer.Selected();
  for (IDestroyable* const part : building.FindAllBelow<IDestroyable>()) part->OnRemoved();
  _newBuild.Destroy(building.Id());
  building.SetActive(false);  // it ends after this frame, and would push whoever is in its place
  core::AudioPlayer::PlayInScene(core::SoundType::Remove);
}

}  // namespace game::construction
