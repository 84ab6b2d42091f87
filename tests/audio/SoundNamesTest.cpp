// Sounds are asked for by name, from data and from code: none may be missing, and none lie there unheard.
#include <gmock/gmock.h>

#include <regex>
#include <set>

#include "engine/audio/Audio.hpp"
#include "engine/storage/Files.hpp"
#include "game/startup/MusicPlayer.hpp"

namespace {

using namespace engine;
using Names = std::set<std::string>;

/// Whatever could name a sound: authored files that aren't sounds themselves, and the game's code.
std::string AllTexts() {
  const Path data = files::Authored("scenes").parent_path();
  std::string all;
  for (const Path& folder :
       {data / "resources", data / "scenes", data / "settings", data / "tables", data / "../game"})
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
      if (file.is_regular_file()) all += files::Read(file.path()).value_or("") + "\n";
  return all;
}

Names Found(const std::string& text, const char* pattern) {
  const std::regex form(pattern);
  Names names;
  for (std::sregex_iterator found(text.begin(), text.end(), form), end; found != end; ++found)
    names.insert((*found)[1]);
  return names;
}

Names AllSounds() {
  const Path folder = files::Made("sounds");
  Names names;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
    if (file.path().extension() == ".wav")
      names.insert(
          std::regex_replace(std::filesystem::relative(file.path(), folder).replace_extension().string(),
                             std::regex("-\\d+$"), ""));
  return names;
}

struct SoundNames : testing::Test {
  const int quiet = setenv("SDL_AUDIODRIVER", "dummy", 1);
  const std::string texts = AllTexts();
  const Names voices = Found(texts, R"x("Voice": \{"_name": "([^"]+)")x");
};

TEST_F(SoundNames, AllHaveTheirSound) {
  Names named = Found(texts, R"x((?:FindClip|PlaySound)\("([^"]+)"\))x");
  named.merge(Found(texts, R"x("PlaySound", "Text": "([^"]+)")x"));
  for (const std::string& voice : voices)
    for (const char* cry : {"-idle", "-notice", "-attack", "-hurt", "-death"}) named.insert(voice + cry);
  for (const auto& [type, name] : EnumeratorsOf(game::startup::MusicType()))
    if (type != game::startup::MusicType::None) named.insert("Music/" + std::string(name));
  for (const std::string& name : named) EXPECT_TRUE(FindClip(name)) << name;
}

TEST_F(SoundNames, AllSoundsAreNamed) {
  // The story and the films to come will play these.
  const Names waiting{"radar", "radio-static", "bunker-knock", "film-engine", "film-storm", "ghost"};
  Names unheard;
  for (const std::string& name : AllSounds()) {
    const std::string family = name.substr(0, name.rfind('-'));
    const bool isMusic = FromName<game::startup::MusicType>(name.substr(name.find('/') + 1)).has_value();
    const bool isNamed = texts.find('"' + name + '"') != std::string::npos ||
                         texts.find('\t' + name + '\n') != std::string::npos;
    if (!isNamed && !isMusic && !voices.contains(family) && !waiting.contains(name) &&
        !waiting.contains(family))
      unheard.insert(name);
  }
  EXPECT_THAT(unheard, testing::IsEmpty());
}

}  // namespace
