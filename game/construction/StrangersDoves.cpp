#include "game/construction/StrangersDoves.hpp"

#include "engine/storage/Files.hpp"
#include "game/bundles/BundlesManager.hpp"
#include "game/core/Lessons.hpp"

namespace game::construction {
namespace {

constexpr const char* kFirst = "0.1";

std::string NameOf(int level, int index) {
  if (level <= 0 || !core::Lessons::TutorialDone) return kFirst;
  return std::to_string(level) + "." + std::to_string(index);
}

std::optional<std::string> FindOwn(const std::string& name) {
  return engine::files::Read(engine::files::Authored("doves/" + name + ".json"));
}

std::optional<std::string> Find(const std::string& name) {
  auto layout = FindOwn(name);
  return layout ? layout : bundles::BundlesManager::Get(&engine::Bundle::FindText, "rafts", name + ".json");
}

}  // namespace

BuilderJson GetStrangersDove(int level, int index) {
  const auto read = [](const std::optional<std::string>& layout) {
    return engine::FromText<BuilderJson>(layout.value_or(""));
  };
  const auto dove = read(Find(NameOf(level, index)));
  return dove ? *dove : read(FindOwn("dummy")).value();
}

bool IsBotAlwaysActive(int level, int index) {
  const std::string name = NameOf(level, index);
  return Find(name == kFirst ? name : name + "a").has_value();
}

}  // namespace game::construction
