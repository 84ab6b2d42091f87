#include "game/ui/SceneObjects.hpp"

#include <algorithm>

#include "engine/base/Lasting.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {
namespace {

engine::Lasting<bool> block{false};
engine::Lasting<engine::Ref<Persistent>> instance{};

}  // namespace

COMPONENT(SceneObjectActivator)
COMPONENT(Persistent)
COMPONENT(Restartable)

void SceneObjectActivator::OnCreated() {
  const bool isListed = std::find(enabledIn.begin(), enabledIn.end(), current) != enabledIn.end();
  if (current == Platform::Any || isListed) return;
  destroy ? Owner().DestroyNow() : Owner().SetActive(false);
}

void Persistent::OnCreated() {
  if (*instance) return Owner().DestroyNow();
  Owner().KeepBetweenScenes();
  instance = engine::Ref<Persistent>(this);
}

void Restartable::Invoke() {
  if (auto* restartable = engine::World::Find<Restartable>()) restartable->TryToRestart();
}
void Restartable::Block() { block = true; }
void Restartable::Unblock() { block = false; }

engine::Routine Restartable::DelayedRestart() {
  do {
    co_await engine::EndOfFrame();
  } while (block);
  for (Restartable* restartable : engine::World::FindAll<Restartable>()) restartable->Owner().Call(METHOD);
}

void SceneObjectHelper::Add(engine::Object& parent, engine::Object& children) {
  children.SetParent(&parent);
  children.SetLocalPosition(glm::vec3(0));
  children.SetLocalRotation({1, 0, 0, 0});
  children.SetLocalScale(glm::vec3(1));
  children.SetLayer(parent.Layer());
}

}  // namespace game::ui
