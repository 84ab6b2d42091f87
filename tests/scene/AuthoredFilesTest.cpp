// Reads all authored files of the game, so that a slip of the pen shows here and not in play.
#include <gmock/gmock.h>

#include "engine/graphics/Material.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Authored.hpp"
#include "engine/scene/TemplateLoader.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace engine;

std::vector<std::string> FilesBelow(const std::string& folder) {
  std::vector<std::string> names;
  const Path root = files::Authored(folder);
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(root, none))
    if (entry.path().extension() == ".json")
      names.push_back(std::filesystem::relative(entry.path(), root).replace_extension());
  return names;
}

struct AuthoredFiles : GameFixture {
  const int quiet = setenv("SDL_AUDIODRIVER", "dummy", 1);
  std::vector<std::string> mistakes;
  int hearing = ListenToLog([this](const std::string& message, const std::string&, LogLevel level) {
    if (level != LogLevel::Info) mistakes.push_back(message);
  });
  ~AuthoredFiles() override { StopListeningToLog(hearing); }
};

TEST_F(AuthoredFiles, HoldNoMistake) {
  Object& object = Object::Make("Animated");
  object.SetActive(false);
  Animator& animator = object.Add<Animator>();
  for (const std::string& name : FilesBelow("resources")) {
    if (name.starts_with("Animators/"))
      animator.SetController(name.substr(name.find('/') + 1));
    else if (name.starts_with("Materials/"))
      FindMaterial(name.substr(name.find('/') + 1));
    else
      EXPECT_TRUE(FindTemplate(name)) << name;
  }
  for (const std::string& name : FilesBelow("scenes")) {
    const std::string file = "scenes/" + name + ".json";
    if (const auto scene = ReadAuthored(file)) TemplateLoader::Scene(*scene, file, LogWarning);
  }
  EXPECT_THAT(mistakes, testing::ElementsAre());
}

TEST_F(AuthoredFiles, HoldNoMistakeThatTheGameFindsAsItStarts) {
  for (const char* scene : {"Map", "Game"}) Enter(scene);  // these read all settings and tables
  EXPECT_THAT(mistakes, testing::ElementsAre());
}

}  // namespace
