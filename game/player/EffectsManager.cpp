#include "game/player/EffectsManager.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::player {
namespace {

using progression::SkillEffectsManager;
using enum progression::SkillEffectType;

/// Whether the action is the one that slowly makes a sated player hungry or thirsty.
bool IsUsualNeed(const EffectData& effect, const EffectActionData& action) {
  return (effect.Uid == "Hunger.norm" || effect.Uid == "Thirst.norm") &&
         action.Characteristic == effect.GetHead();
}

bool IsEndedBy(const EffectData& effect, const std::string& text) {
  if (effect.Endings.empty()) return text == effect.Uid + ".off";
  return std::find(effect.Endings.begin(), effect.Endings.end(), text) != effect.Endings.end();
}

}  // namespace

EffectsManager::EffectsManager() {
  engine::Bound<core::CharacteristicChanged>().Listen(this, &EffectsManager::OnSignal);
  engine::Bound<core::PauseSettings>().Listen(this, &EffectsManager::OnPause);
  engine::Bound<core::ScreenStateChange>().Listen(this, &EffectsManager::OnScreenState);
  engine::Bound<progression::SkillEffectChange>().Listen(this, &EffectsManager::OnSkillEffectChange);
  engine::Bound<core::StoodStill>().Listen(this, &EffectsManager::CatchUp);
}

void EffectsManager::OnSignal(std::string text) {
  if (core::SaveSwitches::SandboxEnabled) return;
  if (const EffectData* const effect = _data.GetOnStart(text)) Begin(*effect);
  End(text);
}

void EffectsManager::Begin(const EffectData& effect) {
  for (const EffectActionData& action : effect.Actions) {
    const auto running = std::make_shared<Running>(
        Running{effect, action, action.Change(effect.GetHead()), static_cast<float>(action.RepeatTime)});
    if (IsUsualNeed(effect, action)) running->period = engine::Round(action.RepeatTime * 1.3);
    _running.push_back(running);  // before `Act`, which may end the action
    const bool isLimit = action.Type == EffectType::maxLimit || action.Type == EffectType::minLimit;
    if (running->period > 0 && !(isLimit && action.IsInvertOnEnd))
      Wait(running);
    else
      Act(running);
    SlowDown(*running);
  }
  const bool isSeen = std::any_of(_running.begin(), _running.end(),
                                  [&](const RunningRef& each) { return &each->effect == &effect; });
  if (_views && isSeen && !effect.View.IsNull()) _views->Create(effect);
}

void EffectsManager::Wait(const RunningRef& running) {
  running->timer = engine::Later(running->period * running->coef, [this, running] {
    if (running->isOver) return;
    Wait(running);
    Change(running->action.Characteristic, running->change);
  });
}

/// Changes the characteristic once. The action is over then, unless the effect's end takes the change back.
void EffectsManager::Act(RunningRef running) {
  Change(running->action.Characteristic, running->change, running->action.IsInvertOnEnd);
  if (!running->action.IsInvertOnEnd && !running->isOver) Remove(running);
}

void EffectsManager::End(const std::string& text) {
  const auto running = _running;
  for (const RunningRef& each : running)
    if (!each->isOver && IsEndedBy(each->effect, text)) Remove(each);
}

void EffectsManager::Remove(RunningRef running) {
  running->isOver = true;
  running->timer.Stop();
  std::erase(_running, running);
  if (_views && std::none_of(_running.begin(), _running.end(),
                             [&](const RunningRef& each) { return &each->effect == &running->effect; }))
    _views->Remove(running->effect);
  if (!running->action.IsInvertOnEnd) return;
  ChangesData back = running->change;
  back.Value = -back.Value;
  if (back.Goal) back.Goal = -*back.Goal;
  Change(running->action.Characteristic, back, true);
}

void EffectsManager::ClearAll() {
  while (!_running.empty()) Remove(_running.back());
}

/// Changes a characteristic. On the map and during a pause only energy and clothes (`isWorn`) count. Clothes
/// must, because taking them off takes back what putting them on gave.
void EffectsManager::Change(const std::string& characteristic, const ChangesData& data, bool isWorn) {
  const bool goesOn = isWorn || characteristic == "Energy" || characteristic == "EnergyTimer";
  if ((_isPauseSettings || _isOnMap) && !goesOn) return;
  if (characteristic == "Health" && data.Type == EffectType::down) _damage.Fire(false, data.Source, 0);
  _characteristics.Change(characteristic, data);
}

/// Skills make hunger and thirst slower.
void EffectsManager::SlowDown(Running& running) const {
  if (running.effect.Uid == "Hunger.norm")
    running.coef = SkillEffectsManager::GetSkillEffectCoef({SurSlow, Stomach}) + 0.2f;
  if (running.effect.Uid == "Thirst.norm")
    running.coef = SkillEffectsManager::GetSkillEffectCoef({SurSlow, Throat}) + 0.2f;
}

/// Lets clothes that are worn protect as well as their cards say now.
void EffectsManager::RenewClothes() {
  for (const RunningRef& running : std::vector(_running)) {
    if (!running->action.IsInvertOnEnd) continue;
    ChangesData more = running->action.Change(running->effect.GetHead());
    const ChangesData before = std::exchange(running->change, more);
    more.Value -= before.Value;
    if (more.Goal) *more.Goal -= *before.Goal;
    Change(running->action.Characteristic, more, true);
  }
}

void EffectsManager::OnSkillEffectChange(progression::SkillEffectType type) {
  if (type == IncArmor) return RenewClothes();
  if (type != SurSlow && type != Stomach && type != Throat) return;
  for (const RunningRef& running : _running) SlowDown(*running);
}

void EffectsManager::Load() { CatchUp(static_cast<double>(_timeExit.GetSecondAfterExit())); }

/// Runs the real-time effects for `absence`, the seconds in which the game stood still.
void EffectsManager::CatchUp(double absence) {
  if (core::SaveSwitches::SandboxEnabled) return;
  struct Going {
    const EffectData* effect;
    ICharacteristic* characteristic;
    std::string interval;
  };
  std::vector<Going> effects;
  for (const EffectData* const effect : _data.GetRealTimeEffects())
    if (ICharacteristic* const characteristic = _characteristics.GetCharacteristic(effect->GetHead()))
      effects.push_back({effect, characteristic, effect->GetSecond()});

  for (std::int64_t second = 0; second < absence; ++second) {
    bool isAnyOn = false;
    for (const Going& going : effects) {
      const Interval* const state = going.characteristic->CurrentState();
      if (!state || state->Name != going.interval) continue;
      isAnyOn = true;
      for (const EffectActionData& action : going.effect->Actions)
        if (action.RepeatTime == 0 || second % action.RepeatTime == 0)
          Change(action.Characteristic, action.Change(going.effect->GetHead()));
    }
    if (!isAnyOn) return;
  }
}

}  // namespace game::player
