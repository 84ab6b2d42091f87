#include "game/progression/SkillAnimation.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/windows/BankManager.hpp"

namespace game::progression {

COMPONENT(SkillAnimationWindowView)

void SkillAnimationWindowView::Celebrate() const {
  _feast->SetActive(false);
  _feast->SetActive(true);
  LightUpLines();
}

/// Fades the lines in one after the other, and lets them grow in that order right before their numbers
/// change.
void SkillAnimationWindowView::LightUpLines() const {
  constexpr double kComes = 0.03, kSwells = 1.33, kBetween = 0.03;  // seconds
  double later = 0;
  for (engine::Object* const line : _effects->Owner().Children()) {
    if (!line->IsActiveItself()) continue;
    engine::StopTweens(*line);
    line->SetLocalScale(glm::vec3(1));
    auto& group = line->FindOrAdd<engine::Group>();
    group.Alpha = 0;
    engine::Tween(*line)
        .Value(0, 1, 0.3, [&group](float alpha) { group.Alpha = alpha; })
        .After(kComes + later)
        .RealTime();
    engine::Tween(*line).Scale(glm::vec3(1.07f), 0.25).After(kSwells + later).BackAndForth(2).RealTime();
    later += kBetween;
  }
}

void SkillAnimationWindowView::ShowSkill(const SkillCell::Look& look, const std::string& step,
                                         const std::vector<SkillLine>& lines) {
  _cell->Set(look);
  _skillNameTxt->SetText(engine::Upper(look.Name));
  _step->SetText(step);
  _effects->Show(lines);
}

void SkillAnimationWindowView::SetOffer(const SkillOffer& offer, bool isAwake) {
  _offer->Set(offer);
  _offered->Alpha = isAwake ? 1 : 0.4f;
  _offered->TakesPointer = isAwake;
}

void SkillAnimationWindowView::Listen(const ui::Action& onClose, const ui::Action& onBuy,
                                      const ui::Action& onBank, const ui::Action& onVideo) {
  ListenToClose(onClose);
  ListenTo(_offer->_buyButton, onBuy);
  ListenTo(_offer->_videoButton, onVideo);
  ListenTo(_offer->_bank, onBank);
  ListenTo(_offer->_needButton, onBuy);
}

void SkillAnimationWindowManager::Open(const SkillValue* skill) {
  constexpr double kFeast = 2.1;  // seconds
  _skill = skill;
  const int learned = _learned.GetLevelUp(skill->Uid);
  ShowLines(learned - 1, false);
  _view->Celebrate();
  _next.Stop();
  _next = engine::Later(*_view, kFeast, [=, this] { ShowLines(learned, true); }).RealTime();
}

void SkillAnimationWindowManager::Listen() {
  _view->Listen(
      OnBack(),
      [this] {
        Close();  // before another window opens
        _purchase.Buy(*_skill);
      },
      [this] {
        Close();
        _windows.Window<windows::BankManager, std::string>().Fire("Money");
      },
      [this] { _purchase.Watch(*_skill, [this] { ShowLines(_learned.GetLevelUp(_skill->Uid), true); }); });
}

/// Each line shows what `level` steps give, and what one step more gives.
void SkillAnimationWindowManager::ShowLines(int level, bool isAwake) {
  const int learned = _learned.GetLevelUp(_skill->Uid), steps = static_cast<int>(_skill->Levels.size());
  _view->ShowSkill({.Icon = _skill->Icon,
                    .Name = _localization.Get(_skill->Uid, "SkillName"),
                    .Level = learned,
                    .Steps = steps},
                   _localization.GetText("Skill.Step", learned, steps),
                   LinesOf(*_skill, level, "", _skills, _localization));
  _view->SetOffer(OfferOf(*_skill, _purchase, _learned, _localization), isAwake);
}

}  // namespace game::progression
