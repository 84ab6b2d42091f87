// The window of the skills: all skills in their branches, and what the selected one does and costs.
#pragma once

#include "game/core/ScreenSignals.hpp"
#include "game/progression/SkillCell.hpp"
#include "game/progression/SkillPurchase.hpp"
#include "game/quests/Interactable.hpp"
#include "game/ui/List.hpp"
#include "game/windows/RootViews.hpp"

namespace game::progression {

/// How the player can get the next step. Empty texts aren't shown.
struct SkillOffer {
  std::string Need;   // the missing skill or level; a press leads to it
  std::string Films;  // how many have been watched
  int Cost = 0;
  bool IsFree = false, IsHighest = false;

  bool IsOpen() const { return Need.empty() && !IsHighest; }
};

/// The buttons of an offer.
class SkillOfferView : public engine::Component {
 public:
  void Set(const SkillOffer& offer);

  engine::Ref<ui::UISimpleButton> _buyButton, _videoButton, _needButton, _bank;

 private:
  engine::Ref<engine::Object> _price, _free, _maxLevel;
  engine::Ref<engine::Label> _cost, _films, _need;
  engine::Ref<quests::InteractableComponent> _pointer;
  FIELDS(SkillOfferView, _buyButton, _videoButton, _needButton, _bank, _price, _free, _maxLevel, _cost,
         _films, _need, _pointer)
};

class SkillsWindowView : public windows::RootView {
 public:
  struct Skill {
    SkillCell::Look Look;
    std::string Step, Description;
    std::vector<SkillLine> Lines;
    SkillOffer Offer;
  };

  /// The cells of a branch, in the order of the table.
  std::vector<SkillCell*> Cells(size_t branch) const;
  void SetBranchName(size_t branch, const std::string& name);
  void ShowSkill(const Skill& skill);
  void Listen(const ui::Action& onClose, const ui::Action& onBuy, const ui::Action& onVideo,
              const ui::Action& onNeed);
  /// A press on the cell calls `onCell` with the uid of its skill.
  void ListenToCell(SkillCell& cell, const std::function<void(std::string)>& onCell, const std::string& uid) {
    ListenTo(engine::Ref(cell), onCell, uid);
  }

 private:
  std::vector<engine::Ref<engine::Label>> _branches;  // the branches' names, beside their cells
  engine::Ref<SkillCell> _cell;
  engine::Ref<engine::Label> _header, _step, _description;
  engine::Ref<ui::List> _effects;
  engine::Ref<SkillOfferView> _offer;
  FIELDS_AFTER(RootView, SkillsWindowView, _branches, _cell, _header, _step, _description, _effects, _offer)
};

class SkillsWindowManager : public ui::AbstractWindowManager<SkillsWindowView>, public ui::IRootWindow {
 public:
  void Show() override;
  void Listen() override;
  void Hide(ui::Action onComplete) override;

 private:
  void Select(const std::string& uid);
  void Refresh();
  void EachCell(const std::function<void(const SkillValue&, SkillCell&)>& show) const;
  SkillCell::Look LookOf(const SkillValue& skill) const;
  void ShowTree();
  void ShowSelected();
  void OnNeed();

  const SkillsData& _skills = engine::Bound();
  const SkillsUpSaver& _learned = engine::Bound();
  SkillPurchase& _purchase = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  hud::IStatusBar& _healthManager = engine::Bound();
  core::OpenWindow& _openWindow = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  const SkillValue* _selected = nullptr;
  bool _isOpenFromInventory = true;  // whether the analytics hear of the next opening
};

/// What `SkillsWindowManager` and `SkillAnimationWindowManager` tell of the next step.
SkillOffer OfferOf(const SkillValue& skill, const SkillPurchase& purchase, const SkillsUpSaver& learned,
                   ui::LocalizationManager& localization);

}  // namespace game::progression
