#include "game/story/MovingCamera.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::story {

COMPONENT(MovingCameraPoint)

void MovingCameraManager::Show(engine::Camera& camera, const Points& points, ui::Action onEnd) {
  engine::Sequence way(camera);
  for (const auto& point : points) {
    const engine::Object& place = point->Owner();
    const double seconds = point->DestinationTime;
    way.Add(engine::Tween(camera).Move(place.Position(), seconds).Ease(engine::Easing::Linear))
        .With(engine::Tween(camera).Turn(place.Angles(), seconds).Ease(engine::Easing::Linear));
  }
  way.Call([onEnd = std::move(onEnd)] { ui::Do(onEnd); }).Run();
}

}  // namespace game::story
