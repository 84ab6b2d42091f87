// Celebrates a new step of a skill: first shows what that step has changed, then what the next step would.
#pragma once

#include "engine/scene/Tween.hpp"
#include "game/progression/SkillsWindow.hpp"

namespace game::progression {

class SkillAnimationWindowView : public ui::SlidingWindowPrefab {
 public:
  /// Starts the celebration anew.
  void Celebrate() const;
  void ShowSkill(const SkillCell::Look& look, const std::string& step, const std::vector<SkillLine>& lines);
  /// Shows how to get the next step. The buttons take presses only when `isAwake`, so that nobody buys a step
  /// by mistake during the celebration.
  void SetOffer(const SkillOffer& offer, bool isAwake);
  void Listen(const ui::Action& onClose, const ui::Action& onBuy, const ui::Action& onBank,
              const ui::Action& onVideo);

 private:
  void LightUpLines() const;

  engine::Ref<engine::Object> _feast;
  engine::Ref<SkillCell> _cell;
  engine::Ref<engine::Label> _skillNameTxt, _step;
  engine::Ref<ui::List> _effects;
  engine::Ref<SkillOfferView> _offer;
  engine::Ref<engine::Group> _offered;
  FIELDS(SkillAnimationWindowView, _feast, _cell, _skillNameTxt, _step, _effects, _offer, _offered)
};

class SkillAnimationWindowManager : public ui::AbstractWindowManager<SkillAnimationWindowView>,
                                    public ui::IPopUp,
                                    public ui::IOpen<const SkillValue*> {
 public:
  void Open(const SkillValue* skill) override;
  void Listen() override;

 private:
  void ShowLines(int level, bool isAwake);

  const SkillsData& _skills = engine::Bound();
  const SkillsUpSaver& _learned = engine::Bound();
  SkillPurchase& _purchase = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const SkillValue* _skill = nullptr;
  engine::RunningTween _next;  // the delayed switch to what the next step would change
};

}  // namespace game::progression
