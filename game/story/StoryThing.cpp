#include "game/story/StoryThing.hpp"
#include "game/quests/QuestManager.hpp"

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "game/world/InteractionObjectComponent.hpp"

namespace game::story {

COMPONENT(StoryThing)

void StoryThing::Inject(quests::QuestManager* quests, quests::QuestChange* change, core::PlayerLookAt* lookAt,
                        hud::ListenMarker* listen, hud::UnlistenMarker* unlisten) {
  if (_change) _change->Leave(this, &StoryThing::OnQuest);
  _quests = quests;
  _change = change;
  _lookAt = lookAt;
  _listen = listen;
  _unlisten = unlisten;
  if (change) change->Listen(this, &StoryThing::OnQuest);
}

const quests::QuestEntry* StoryThing::Running() const {
  if (!_quests) return nullptr;
  const auto& started = _quests->Started();
  const auto found = std::ranges::find_if(started, [&](const quests::QuestEntry& quest) {
    return quest.State == quests::QuestState::Awake && std::ranges::find(Quests, quest.Uid) != Quests.end();
  });
  return found == started.end() ? nullptr : &*found;
}

void StoryThing::OnCreated() {
  _isUsed = Owner().Find<world::InteractionObjectComponent>();
  Refresh();
}

bool StoryThing::IsDone() const { return _isUsed && !Owner().Find<world::InteractionObjectComponent>(); }

void StoryThing::Refresh() {
  if (!Stays && !IsDone()) Owner().SetActive(Running());
  Running() && !IsDone() && IsRunning() ? Mark() : Unmark();
}

void StoryThing::Mark() {
  constexpr float kAbove = 1.8f, kNear = 7;  // metres: over it, and from where one sees it oneself
  const quests::QuestEntry* const quest = Running();
  if (_marker || !quest || !_listen) return;
  const glm::vec3 place = Owner().Position() + glm::vec3(0, kAbove, 0);
  _marker = std::make_shared<hud::Marker>(
      hud::Marker{.Uid = "Story" + std::to_string(Owner().Id()),
                  .Icon = quest->Icon,
                  .Position = place,
                  .DrawDistance = kNear,
                  .Scale = 0.75f,
                  .OnClick =
                      [lookAt = _lookAt, place] {
                        if (lookAt) lookAt->Fire(place, 1);
                      },
                  .Beckons =
                      [place] {
                        const engine::Camera* const eyes = engine::Camera::Main();
                        return eyes && glm::distance(eyes->Owner().Position(), place) > kNear;
                      }});
  _listen->Fire(_marker);
}

void StoryThing::Unmark() {
  if (_marker && _unlisten) _unlisten->Fire(std::exchange(_marker, nullptr));
}

}  // namespace game::story
