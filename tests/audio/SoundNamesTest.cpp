// Sounds are asked for by name, from data and from code: none may be missing, and none lie there unheard.
#include <gmock/gmock.h>

#include <regex>
#include <set>
#include <unordered_set>

#include "engine/audio/Audio.hpp"
#include "engine/base/Text.hpp"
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

/// What stands between this beginning and the next quotation mark.
Names Found(const std::string& text, const std::string& beginning) {
  Names names;
  for (size_t at = text.find(beginning); at != std::string::npos; at = text.find(beginning, at)) {
    at += beginning.size();
    names.insert(text.substr(at, text.find('"', at) - at));
  }
  return names;
}

std::string WithoutSpaces(std::string text) {
  std::erase_if(text, IsSpace);
  return text;
}

/// Whatever stands in quotation marks or in a column of a table.
std::unordered_set<std::string_view> Words(std::string_view text) {
  std::unordered_set<std::string_view> words;
  for (size_t from = 0, to = 0; to < text.size(); from = to + 1) {
    to = std::min(text.find_first_of("\"\t\n", from), text.size());
    words.insert(text.substr(from, to - from));
  }
  return words;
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
  const Names voices = Found(WithoutSpaces(texts), R"("Voice":{"_name":")");
};

TEST_F(SoundNames, AllHaveTheirSound) {
  Names named;
  for (const char* beginning : {"FindClip(\"", "PlaySound(\"", R"("PlaySound", "Text": ")"})
    named.merge(Found(texts, beginning));
  for (const std::string& voice : voices)
    for (const char* cry : {"-idle", "-notice", "-attack", "-hurt", "-death"}) named.insert(voice + cry);
  for (const auto& [type, name] : EnumeratorsOf(game::startup::MusicType()))
    if (type != game::startup::MusicType::None) named.insert("Music/" + std::string(name));
  for (const std::string& name : named) EXPECT_TRUE(FindClip(name)) << name;
}

TEST_F(SoundNames, AllSoundsAreNamed) {
  // Nothing plays these at present.
  const Names waiting{"radio-static", "ghost"};
  const auto named = Words(texts);
  Names unheard;
  for (const std::string& name : AllSounds()) {
    const std::string family = name.substr(0, name.rfind('-'));
    const bool isMusic = FromName<game::startup::MusicType>(name.substr(name.find('/') + 1)).has_value();
    if (!named.contains(name) && !isMusic && !voices.contains(family) && !waiting.contains(name) &&
        !waiting.contains(family))
      unheard.insert(name);
  }
  EXPECT_THAT(unheard, testing::IsEmpty());
}

}  // namespace
