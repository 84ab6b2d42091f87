#include "game/player/Build.hpp"

#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace game::player {
namespace {

constexpr char kHammer[] = "Hammer";

const engine::script::Command kPlace("place UID [NUMBER]", [](std::string uid, std::optional<int> number) {
  engine::Container& scene = engine::Scenes::Services();
  items::Cell cell;
  cell.Set(&scene.Get<items::Items>().Get(uid), number.value_or(1));
  scene.Get<construction::CraftBuilding>().Fire();
  construction::ReplaceSignals::IsEnoughResForBuild = true;
  construction::ReplaceSignals::IsConditionsMet = true;
  scene.Get<core::CraftBuilding>().Fire(&cell, {}, {}, true);
});

bool CanBuild() {
  using construction::ReplaceSignals;
  return ReplaceSignals::IsEnoughResForBuild && ReplaceSignals::IsConditionsMet;
}

}  // namespace

AbstractBuild::AbstractBuild() {
  engine::Bound<core::CraftBuilding>().Listen(this, &AbstractBuild::OnCraftBuilding);
  _replaceSignals.Reset.Listen(this, &AbstractBuild::OnReset);
}

bool AbstractBuild::BuildFromPreview() {
  const bool isRight = _newBuild.IsPreviewRight();
  if (isRight)
    _newBuild.BuildFromPreview([this] { ReleaseEnd(); });
  else
    _alertsShow.Fire("CantBuildHere");
  return isRight;
}

void AbstractBuild::TellBuilt() {
  ui::Do(_onBuild);
  if (!_selected) return;
  _analytics.BuildConstruction(_selected->GetUid());
  _playerManager.Save();
  _statisticsAdd.Fire("achi.build." + _selected->GetUid(), 1);
}

Build::Build() {
  _replaceSignals.Init.Listen(this, &Build::ShowHummer);
  _replaceSignals.Replace.Listen(this, &Build::HitHummer);
  _replaceSignals.Upgrade.Listen(this, &Build::Renew);
}

void Build::OnCraftBuilding(items::Cell* cell, Action onBuild, Action onCancel, bool isStandardBuild) {
  if (!isStandardBuild) return;
  _onBuild = std::move(onBuild);
  _onCancel = std::move(onCancel);
  _isUse = cell && cell->Thing() && cell->Quantity() > 0;
  _selected = _isUse ? cell->Thing() : nullptr;
  _buildCount = _isUse ? cell->Quantity() : 0;
  if (!_isUse) return _newBuild.PreviewHide();
  ShowHummer();
  _newBuild.PreviewShow(_selected->GetUid(), !CanBuild());
}

void Build::ShowHummer() {
  _arms.Disable();
  _arms.Draw(kHammer);
}

void Build::HitHummer() {
  // The blow lands even if the hands take up the belt's item meanwhile.
  _arms.UseWithAlwaysAction(kHammer, [this] {
    UpdateAudioData(kHammer);
    PlayRandomActionAudio();
    _replaceSignals.Reset.Fire();
  });
}

void Build::Step() {
  const int opened = _windows.OpenWindows();
  if (opened < std::exchange(_lastOpenedWindows, opened)) _replaceSignals.Craft.Fire();
}

void Build::Act(const items::Item*) {
  Strike([this] { Release(); });
}

/// Strikes with the hammer. Presses during the blow do nothing.
void Build::Strike(Action end) {
  if (!ArmsDrawer::IsAnimate) _arms.Use(kHammer, std::move(end));
}

void Build::Release() {
  if (!_isUse) return;
  if (_buildCount <= 0 || !CanBuild()) return NotResources();
  if (!BuildFromPreview()) ui::Do(_onCancel);
}

/// Ends building. After the tutorial the player is told what is missing for another piece.
void Build::NotResources() {
  if (core::Lessons::TutorialDone) TellWhyNot();
  _replaceSignals.Reset.Fire();
}

void Build::TellWhyNot() {
  using construction::ReplaceSignals;
  const items::Recipe* const recipe = _items.GetRecipeWithResultItem(_selected->GetUid());
  if (recipe && !ReplaceSignals::IsConditionsMet) return _noticeShow.Fire(_rules.WhyNot(*recipe));
  _alertsShow.Fire(ReplaceSignals::IsSkinOwned ? "NotEnoughLogForBuild" : "SkinNotBought");
}

/// Whether the player has the ingredients for another piece.
bool Build::IsAnotherPossible() const {
  const items::Recipe* const recipe = _items.GetRecipeWithResultItem(_selected->GetUid());
  return recipe && _rules.HasIngredients(*recipe);
}

void Build::ReleaseEnd() {
  TellBuilt();
  if (!_selected) return;
  engine::Object& built = *_newBuildView->BuildView->Owner().Children().back();
  construction::Settle(built);
  const bool isStation = built.Find<stations::UIStationComponent>();
  if (isStation) _statisticsAdd.Fire("build.station", 1);
  if (isStation && _buildCount == 1) {
    LookAt(built);
    _replaceSignals.Reset.Fire();
  } else if (!CountOff()) {
    _findConstructionPlace.Fire(_selected->GetUid());
  }
}

/// If the ingredients for another piece are missing, the player is told, except after things that are built
/// one at a time.
bool Build::CountOff() {
  if (--_buildCount > 0) return false;
  _selected->Single || IsAnotherPossible() ? _replaceSignals.Reset.Fire() : NotResources();
  return true;
}

void Build::Renew() {
  Strike([this] {
    const construction::NewBuildRecord older = _isUse ? _renewal.Older() : nullptr;
    if (!older) return;
    _woodChop->Show(older->Position);
    _renewal.Renew(*older);
    TellBuilt();
    _salvage.ReturnPartsOf(older->Uid);
    CountOff();
  });
}

void Build::LookAt(const engine::Object& station) {
  constexpr float kSeconds = 0.8f;
  const glm::vec3 point = station.Position() + glm::vec3(0, 0.8f, 0);  // keeps low stations in view
  _lockInput.Fire(kSeconds);
  _lookAt.Fire(point, kSeconds);
}

void BuildSpecial::OnCraftBuilding(items::Cell* cell, Action onBuild, Action onCancel, bool isStandardBuild) {
  if (isStandardBuild) return;
  _onBuild = std::move(onBuild);
  _onCancel = std::move(onCancel);
  if (!cell || !cell->Thing()) return;
  _isUse = true;
  _selected = cell->Thing();
  _newBuild.PreviewShow(_selected->GetUid(), false);
  _findConstructionPlace.Fire(_selected->GetUid());
}

void BuildSpecial::Release() {
  if (_isUse) BuildFromPreview();
}

void BuildSpecial::ReleaseEnd() {
  TellBuilt();
  if (_selected) _replaceSignals.Reset.Fire();
}

/// Runs after building as well as after giving up. The hook lets go on the same signal: if a sea chest hangs
/// on it, building begins amid the signal, and ends for all others only by another one.
void BuildSpecial::OnReset() {
  const bool hasJustBegun = std::exchange(_isUse, false) && construction::ReplaceSignals::IsReplace;
  ui::Do(_onCancel);
  if (hasJustBegun) _replaceSignals.Reset.Fire();
}

}  // namespace game::player
