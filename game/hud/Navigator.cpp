#include "game/hud/Navigator.hpp"

#include <cmath>

#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(Navigator)

void Navigator::Inject(player::Movement& player, const UiPointer& uiPointer,
                       world::InteractionManager& interaction, const ui::WindowsController& windows,
                       ui::LocalizationManager& localization) {
  _player = player;
  _uiPointer = &uiPointer;
  _interaction = &interaction;
  _windows = &windows;
  _localization = &localization;
}

const world::InteractionObjectComponent* Navigator::GetNearest() const {
  const world::InteractionObjectComponent* nearest = nullptr;
  float least = 150;
  for (const auto& object : _interaction->Objects()) {
    if (!object || !object->Owner().IsActive()) continue;  // switched off, as by the story
    const float distance = glm::distance(object->Owner().Position(), _player->Position());
    if (distance >= least) continue;
    least = distance;
    nearest = object.Get();
  }
  return nearest;
}

/// Turns the arrow to where the thing is seen on the screen, or to the side on which it lies behind the
/// player.
void Navigator::OnFrame() {
  const world::InteractionObjectComponent* const thing = GetNearest();
  if (!thing) return Hide();
  const engine::Object* const nearest = &thing->Owner();
  const std::string name = _localization->Get(thing->Uid + ".Name");
  if (_name->GetText() != name) _name->SetText(name);
  const bool isInPlay = _windows->OpenWindows() < 2;  // the play screen counts as a window
  Owner().FindOrAdd<engine::Group>().Alpha = isInPlay ? 1 : 0;
  const glm::vec3 onScreen = _uiPointer->WorldToScreenPoint(nearest->Position());
  const glm::vec3 fromPlayer = _player->Owner().ToLocal(nearest->Position());
  const glm::vec2 seen = glm::vec2(onScreen) - glm::vec2(_arrow->Position());
  const glm::vec2 way =
      onScreen.z < 0 ? glm::vec2(fromPlayer.x, fromPlayer.z) : glm::vec2(seen.x, std::abs(seen.y));
  _arrow->SetLocalAngles({0, 0, -glm::degrees(std::atan2(way.x, way.y))});
}

void CompassButton::Refresh() {
  _view->Owner().SetActive(_situation.IsAshore() && _navigator->GetNearest());
  if (!_situation.IsAshore()) _navigator->Hide();
}

void CompassButton::Press() {
  if (_navigator->Owner().IsActiveItself())
    _navigator->Hide();
  else
    _navigator->ShowNearInteractionObject();
}

}  // namespace game::hud
