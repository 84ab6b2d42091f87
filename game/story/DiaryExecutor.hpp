// The switchboard of the story. The table "story-switches" tells which executors each statistic switches on
// and off. Those that are on are stored, and switched on again when the game is loaded.
//   repair.AirplaneBroken  -SelectPlane|-MarkerRadar2
#pragma once

#include "game/core/Statistics.hpp"
#include "game/story/IDiaryExecutor.hpp"

namespace game::items {
class PlayerBackpacksManager;
}
namespace game::quests {
class QuestManager;
class QuestsDatabase;
}  // namespace game::quests
namespace game::save {
class GameDataSaver;
}

namespace game::story {

struct StorySwitch {
  TypeDiaryExecutors Type{};
  bool IsEnable = false;
};
void ReadValue(engine::JsonReader& reader, StorySwitch& step);

/// The rows of the table "story-switches", in the order of the story.
struct StorySwitches {
  struct Row {
    std::string When;
    std::vector<StorySwitch> Switch;
    FIELDS(Row, When, Switch)
  };
  std::vector<Row> List;
  FIELDS(StorySwitches, List)
};

class DiaryExecutor : public engine::ITickable {
 public:
  static constexpr const char* SAVE_KEY = "diary.executors";
  // Keys under which chapters store how the plane and the container look. `GuessLooks` works them out for a
  // save without a readable list of executors.
  static constexpr const char* kPlane = "plane.modificator.state";  // 1: turned to take off, 2: stolen
  static constexpr const char* kIsBlown = "already.explosion.on.container";

  DiaryExecutor();

  void Tick() override;
  void Enable(TypeDiaryExecutors type, bool isEnable);
  /// Switches the executors that the table names for this statistic.
  void StartBunkerExecutors(const std::string& key);
  void AfterAddKeyCard() { StartBunkerExecutors("item.collect.KeyCard"); }
  void Clear() { _dataService.Delete(SAVE_KEY); }
  std::vector<TypeDiaryExecutors> Enabled() const {
    return _saved ? _saved->Types : std::vector<TypeDiaryExecutors>();
  }

 private:
  struct SaveValue {
    std::vector<TypeDiaryExecutors> Types;  // executors that are on
    std::vector<std::string> Begun;         // starts of quests that have had their effect
    FIELDS(SaveValue, Types, Begun)
  };

  void OnStatistics(const std::string& key, int) { StartBunkerExecutors(key); }
  /// True once the quests are loaded, which never happens in the sandbox. The first time it also loads the
  /// stored list.
  bool IsReady();
  void Load();
  void Save();
  /// Works out from the quests which executors are on, for a save without a list or with a damaged one.
  SaveValue Guess() const;
  /// Switches off the executors that an ended quest has switched off for good. Older saves may still have
  /// them on.
  void PutOut();
  void GuessLooks();
  bool HasHappened(const std::string& key) const;
  void Run(const std::string& key);
  void Switch(const StorySwitch& step);

  const StorySwitches& _switches = engine::Bound();
  const engine::All<IDiaryExecutor> _executors = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  quests::QuestManager& _quests = engine::Bound();
  const quests::QuestsDatabase& _questsDatabase = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  std::optional<SaveValue> _saved;
};

}  // namespace game::story
