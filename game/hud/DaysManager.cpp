#include "game/hud/DaysManager.hpp"

#include "engine/app/Script.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/SettingsPrefs.hpp"

namespace game::hud {
namespace {

/// Sets how many days the player has lived through.
const engine::script::Command kDay("day NUMBER",
                                   [](int day) { engine::Scenes::Services().Get<DaysManager>().Begin(day); });

}  // namespace

COMPONENT(DaysView)

void DaysView::RotateSun(float state) {
  for (size_t image = 0; image < _states.size(); ++image) {
    engine::Object& owner = _states[image]->Owner();
    const float height = 96 * (state + 1.25f) - 48 * image;
    owner.SetLocalPosition({owner.LocalPosition().x, height, 0});
    _states[image]->Color = height > 72 ? engine::Color{0.5f, 0.5f, 0.5f} : engine::Color{};
  }
}

const std::string& DaysManager::SaveSandbox() {
  static const std::string key = core::SettingsPrefs::GetKey("DaysManager");
  return key;
}

std::string DaysManager::SaveKey() { return core::SaveSwitches::SandboxEnabled ? SaveSandbox() : SAVE_KEY; }

void DaysManager::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _view->Owner().MoveToLast();
  _day = _dataService.GetInt(SaveKey());
  _view->SetDays(_day);
}

void DaysManager::Step() {
  const float state = _sun->State();
  _view->RotateSun(state);
  if (state < std::exchange(_lastState, state)) Begin(_day + 1);
}

void DaysManager::Begin(int day) {
  _day = day;
  _dataService.SetInt(SaveKey(), _day);
  _dataService.Save(false);
  _view->SetDays(_day);
}

}  // namespace game::hud
