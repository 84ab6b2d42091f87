#include "game/progression/SkillsWindow.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::progression {

COMPONENT(SkillOfferView)
COMPONENT(SkillsWindowView)

using ui::SceneObjectHelpers;

SkillOffer OfferOf(const SkillValue& skill, const SkillPurchase& purchase, const SkillsUpSaver& learned,
                   ui::LocalizationManager& localization) {
  using enum SkillPurchase::Obstacle;
  const SkillLevelValue* const next = learned.Next(skill);
  if (!next) return {.IsHighest = true};
  switch (purchase.GetObstacle(skill)) {
    case Skill: {
      std::string need;
      for (const PreviousSkill& missing : learned.GetPreviousSkills(skill))
        need += (need.empty() ? "" : "\n") +
                localization.GetText("Skill.Required", localization.Get(missing.Skill, "SkillName"),
                                     std::max(missing.Level, 1));
      return {.Need = need};
    }
    case Level:
      return {.Need = localization.GetText("NeedLevel.ForSkill", next->PlayerLevel)};
    default:
      break;
  }
  SkillOffer offer{.Cost = next->Cost, .IsFree = purchase.IsBuyFree(skill)};
  if (const int films = purchase.GetFilms(skill))
    offer.Films = localization.GetText("WatchVideo.Count", purchase.GetWatched(skill), films);
  return offer;
}

void SkillOfferView::Set(const SkillOffer& offer) {
  SceneObjectHelpers::SetActive(_buyButton, offer.IsOpen());
  SceneObjectHelpers::SetActive(_price, offer.Cost > 0 && !offer.IsFree);
  SceneObjectHelpers::SetActive(_free, offer.IsFree);
  if (_pointer) _pointer->SetComponentUid(offer.IsFree ? "Skill.Free" : "");
  _cost->SetText(std::to_string(offer.Cost));
  SceneObjectHelpers::SetActive(_videoButton, !offer.Films.empty());
  _films->SetText(offer.Films);
  SceneObjectHelpers::SetActive(_needButton, !offer.Need.empty());
  _need->SetText(offer.Need);
  SceneObjectHelpers::SetActive(_maxLevel, offer.IsHighest);
  SceneObjectHelpers::SetActive(_bank, offer.IsOpen() && !offer.IsFree);
}

std::vector<SkillCell*> SkillsWindowView::Cells(size_t branch) const {
  return branch < _branches.size() ? _branches[branch]->Owner().Parent()->FindAllBelow<SkillCell>()
                                   : std::vector<SkillCell*>();
}

void SkillsWindowView::SetBranchName(size_t branch, const std::string& name) {
  if (branch < _branches.size()) _branches[branch]->SetText(name);
}

void SkillsWindowView::ShowSkill(const Skill& skill) {
  _cell->Set(skill.Look);
  _header->SetText(engine::Upper(skill.Look.Name));
  _step->SetText(skill.Step);
  _description->SetText(skill.Description);
  _effects->Show(skill.Lines);
  _offer->Set(skill.Offer);
}

void SkillsWindowView::Listen(const ui::Action& onClose, const ui::Action& onBuy, const ui::Action& onVideo,
                              const ui::Action& onNeed) {
  ListenToClose(onClose);
  ListenTo(_offer->_buyButton, onBuy);
  ListenTo(_offer->_videoButton, onVideo);
  ListenTo(_offer->_needButton, onNeed);
}

void SkillsWindowManager::Show() {
  _openWindow.Fire("Shop", true);  // the bar shows the player's dublons
  _view->AttachTop(_healthManager);
  const bool isFirst = !_selected;
  if (isFirst) _selected = &_skills.Get().at(1);
  AbstractWindowManager::Show();
  _statisticsHappened.Fire("skills.open", 1);
  if (std::exchange(_isOpenFromInventory, !isFirst))
    _analytics.Event("game.skill", std::string("screen.display"));
}

/// Runs also when a window above has closed, which may have changed anything.
void SkillsWindowManager::Listen() {
  _view->Listen(
      OnBack(), [this] { _purchase.Buy(*_selected); },
      [this] { _purchase.Watch(*_selected, [this] { Refresh(); }); }, [this] { OnNeed(); });
  EachCell([this](const SkillValue& skill, SkillCell& cell) {
    cell.Owner().FindOrAdd<quests::InteractableComponent>().SetComponentUid("Skill." + skill.Uid);
    _view->ListenToCell(
        cell, [this](std::string uid) { Select(uid); }, skill.Uid);
  });
  Refresh();
}

void SkillsWindowManager::Hide(ui::Action onComplete) {
  _openWindow.Fire("Shop", false);
  _statisticsHappened.Fire("skill.buy.close", 1);
  AbstractWindowManager::Hide(std::move(onComplete));
}

void SkillsWindowManager::Select(const std::string& uid) {
  const SkillValue* const skill = _skills.Get(uid);
  if (!skill) return;
  _selected = skill;
  _isOpenFromInventory = false;
  Refresh();
}

void SkillsWindowManager::Refresh() {
  ShowTree();
  ShowSelected();
  if (_purchase.IsBuyFree(*_selected)) _statisticsHappened.Fire("skill.prebuy." + _selected->Uid, 1);
}

/// Calls `show` with each skill and its cell. Leaves out branches whose cells and skills differ in number.
void SkillsWindowManager::EachCell(const std::function<void(const SkillValue&, SkillCell&)>& show) const {
  const auto branches = _skills.GetBranches();
  for (size_t index = 0; index < branches.size(); ++index) {
    const auto skills = _skills.GetSkillsForBranch(branches[index]);
    const auto cells = _view->Cells(index);
    if (cells.size() != skills.size()) {
      engine::LogError("Расхождение skills view и data. Это очень плохо. Работать не буду");
      continue;
    }
    for (size_t place = 0; place < skills.size(); ++place) show(*skills[place], *cells[place]);
  }
}

SkillCell::Look SkillsWindowManager::LookOf(const SkillValue& skill) const {
  return {.Icon = skill.Icon,
          .Name = _localization.Get(skill.Uid, "SkillName"),
          .Level = _learned.GetLevelUp(skill.Uid),
          .Steps = static_cast<int>(skill.Levels.size()),
          .IsActive = _learned.IsPreviousSkillsDone(skill),
          .IsMoneyEnough = _purchase.IsMoneyEnough(skill),
          .IsReady = _purchase.IsReady(skill)};
}

void SkillsWindowManager::ShowTree() {
  const auto branches = _skills.GetBranches();
  for (size_t index = 0; index < branches.size(); ++index)
    _view->SetBranchName(index, _localization.Get(std::string(engine::NameOf(branches[index])), "Branch"));
  const auto missing = _learned.GetPreviousSkills(*_selected);
  EachCell([&](const SkillValue& skill, SkillCell& cell) {
    cell.Set(LookOf(skill));
    cell.Select(&skill == _selected);
    cell.SetYellowLight(std::ranges::find(missing, skill.Uid, &PreviousSkill::Skill) != missing.end());
  });
}

void SkillsWindowManager::ShowSelected() {
  const SkillValue& skill = *_selected;
  const int level = _learned.GetLevelUp(skill.Uid);
  SkillCell::Look look = LookOf(skill);
  look.IsActive = true;
  look.IsMoneyEnough = look.IsReady = false;
  _view->ShowSkill({.Look = look,
                    .Step = _localization.GetText("Skill.Step", level, look.Steps),
                    .Description = _localization.Get(skill.Uid, "SkillDescr"),
                    .Lines = LinesOf(skill, level, "+", _skills, _localization),
                    .Offer = OfferOf(skill, _purchase, _learned, _localization)});
}

/// Selects the skill that is missing, or offers the missing level.
void SkillsWindowManager::OnNeed() {
  const auto missing = _learned.GetPreviousSkills(*_selected);
  if (missing.empty()) return _purchase.Buy(*_selected);
  Select(missing.front().Skill);
  engine::Pointer::Renew();  // the button under the finger has changed
}

}  // namespace game::progression
