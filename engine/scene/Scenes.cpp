#include "engine/scene/Scenes.hpp"

#include <utility>

#include "engine/base/Lasting.hpp"
#include "engine/base/StartupError.hpp"
#include "engine/scene/Authored.hpp"
#include "engine/scene/SceneLoading.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/TemplateLoader.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

struct State {
  std::unique_ptr<Container> run, scene;
  bool runStarted = false;
  std::string active;
  std::string asked;  // the scene to come, "" for none
  bool leaving = false;
  int framesToWait = 0;
  int age = 0;  // of the scene, in frames
  std::shared_ptr<SceneChange> change;
};

State& Now() {
  static auto& state = *new State;
  return state;
}

std::string SceneFile(const std::string& name) { return "scenes/" + name + ".json"; }

std::vector<Ref<Object>> ObjectsOf(const std::string& name) {
  const auto json = ReadAuthored(SceneFile(name), RaiseMistake);
  if (!json) RaiseMistake("there is no scene " + SceneFile(name));
  std::vector<Ref<Object>> objects;
  for (Object* object : TemplateLoader::Scene(*json, SceneFile(name), RaiseMistake))
    objects.emplace_back(object);
  return objects;
}

void Start(const std::string& name, Container& services, bool keep) {
  const std::vector<Ref<Object>> objects = ObjectsOf(name);
  try {
    for (Object* object : objects) {
      if (keep) object->KeepBetweenScenes();
      for (Installer* installer : object->FindAllBelow<Installer>(Search::InactiveToo))
        installer->Install(services);
    }
    services.Start();
    for (Object* object : objects)
      if (object) Inject(services, *object);
  } catch (const StartupError&) {
    throw;  // not a mistake in the scene's file
  } catch (const std::exception& error) {
    RaiseMistake(SceneFile(name) + ": " + error.what());
  }
  World::Wake(objects);
  services.Initialize();
}

void EndScene() {
  State& now = Now();
  if (!now.scene) return;
  now.scene->Dispose();
  World::Clear();
  World::Routines().StopAll(nullptr);
  now.scene.reset();
  LastingValue::ResetThoseOfScene();
  DropTweens();
  ReleaseTemplates();
}

}  // namespace

void Scenes::Load(const std::string& name) {
  Now().asked = name;
  Now().leaving = true;
  if (Now().scene) Now().scene->EndTicks();
  Now().framesToWait = 0;
}

std::shared_ptr<const SceneChange> Scenes::LoadLater(const std::string& name) {
  State& now = Now();
  now.asked = name;
  now.leaving = false;
  now.framesToWait = 1;  // in which the game can show a loading screen
  if (!now.change) now.change = std::make_shared<SceneChange>();
  return now.change;
}

const std::string& Scenes::ActiveName() { return Now().active; }
Container& Scenes::Services() { return Now().scene ? *Now().scene : RunServices(); }
Container& Scenes::RunServices() {
  if (!Now().run) Now().run = std::make_unique<Container>();
  return *Now().run;
}
bool Scenes::IsLeaving() { return Now().leaving; }
bool IsSceneLoading() {
  constexpr int kFirst = 10;  // frames that a new scene needs to settle
  return !Now().asked.empty() || Now().age < kFirst || Scenes::Services().Try<Restless>();
}

void ShowBriefly(const std::string& name, void (*draw)()) {
  World::Wake(ObjectsOf(name));
  World::LateFrameCallbacks();
  draw();
  World::Clear();
}

void Scenes::ChangeIfAsked() {
  State& now = Now();
  ++now.age;
  while (!now.asked.empty()) {
    if (now.framesToWait > 0) {
      --now.framesToWait;
      return;
    }
    EndScene();
    now.active = std::exchange(now.asked, "");
    if (!std::exchange(now.runStarted, true) && files::Exists(files::Authored(SceneFile("Run"))))
      Start("Run", RunServices(), true);
    now.scene = std::make_unique<Container>(&RunServices());
    now.leaving = false;
    now.age = 0;
    Start(now.active, *now.scene, false);
  }
  if (const auto change = std::exchange(now.change, nullptr)) change->_progress = 1;
}

void Scenes::Close() {
  EndScene();
  if (Now().run) Now().run->Dispose();
  World::Clear(true);
  Now() = State();
}

}  // namespace engine
