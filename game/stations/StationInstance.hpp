// One station on the dove. Its storages and entries are in the player's save. All else is made anew when the
// dove is loaded.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/stations/Manufacture.hpp"

namespace game::stations {

class ProcessesWindowsStarter;

enum class StoragesState { None, Empty, FilledOut };

/// What a place of a station does. Most stations save it as this number.
enum class CellState { Disabled = -1, Locked, Empty, Producing, Ready, Queued };
NAMES(CellState, Disabled, Locked, Empty, Producing, Ready, Queued)

/// Made by `container.New<StationInstance>()`. Its owner sets the type, the storages and the entries, and
/// then calls `Begin`.
class StationInstance : public engine::Alive {
 public:
  using Entry = std::shared_ptr<save::LongEntry>;
  using TextEntry = std::shared_ptr<save::StringEntry>;

  std::string Uid;  // no other station has this uid
  const Station* Type = nullptr;
  std::vector<std::shared_ptr<items::IStorage>> Storages;        // in the order of its table row
  std::shared_ptr<items::IStorage> StorageInput, StorageOutput;  // two of `Storages`, or null
  std::vector<Entry> Data;                                       // saved; other classes change them, too
  std::vector<TextEntry> StringData;
  std::unique_ptr<IManufacture> Manufacture;  // null for chests, nets and the like
  engine::Signal<StoragesState> OnStoragesState;

  const std::string& Name() const { return Type->Uid; }
  StationKind Kind() const { return Type->Kind; }

  /// Assigns the input and the output, and makes the machine.
  void Begin();

  /// The entry of exactly this key, or none.
  Entry Find(const std::string& key) const;
  /// All entries whose keys contain `part`, in their order: "Timestamp" finds "Timestamp0" and so on.
  std::vector<Entry> FindAll(const std::string& part) const;

  /// How much shorter the station's level makes a recipe, in percent.
  int GetBonus(const StationRecipe& recipe) const { return GetBonus(recipe, GetLevel()); }
  int GetBonus(const StationRecipe& recipe, int level) const;
  float GetDuration(const StationRecipe& recipe) const;  // seconds of a run at the station's level
  int GetLevel() const;                                  // from 0; players see one more

  /// Seconds left of the production in this place, 0 or less when it is over. -1 when the station has no
  /// times.
  std::int64_t GetRemainingTimeInSeconds(int place) const;
  /// The item in this cell of the output, or "".
  std::string GetItemInOutput(int cell) const;
  int GetAmountCells() const { return static_cast<int>(FindAll("Duration").size()); }
  /// Delays the end of all productions that are under way.
  void AddTime(core::Ticks span);
  /// The recipe whose first result is this item, or null.
  const StationRecipe* GetRecipeOf(const core::ThingType& product) const;

  /// Whether its places make things side by side, as those of a campfire do.
  bool HasCells() const;
  /// What the player gets back when the station is removed: all that the player put in or earned, and the
  /// ingredients of what isn't done yet. Only products count as newly gathered.
  items::ItemsForAdd GetContents();

  StoragesState State() const { return _state; }
  void CheckFill();
  /// Chooses what the machine makes. For an index without a recipe, it keeps the old one.
  void SetRecipe(int index);
  /// Lets the machine work until `now`, in seconds since 1601.
  void Refresh(std::int64_t now);
  void Execute(int seconds);
  void OnCraft(const std::string& item, int amount);
  void ReturnItemsToBackPack();

 private:
  bool IsEarned(int place) const;
  /// Whether the film for a gift of the festive palm was watched.
  bool IsFilmSeen(int film) const { return Find("Cell" + std::to_string(film))->Value != 0; }
  void OnPutItem();
  void PutBack(const std::vector<core::Ingredient>& things);
  void RestoreRecipe();

  core::AddItemGroup* _addItem = engine::Bound();
  core::RemoveItem* _removeItem = engine::Bound();
  items::TryRemoveItems* _tryRemoveItems = engine::Bound();
  core::StatisticsAdd* _statisticsAdd = engine::Bound();
  ProcessesWindowsStarter* _processes = engine::Bound();
  analytics::AnalyticsManager* _analytics = engine::Bound();
  StoragesState _state = StoragesState::None;
  bool _hasStarted = false;  // the machine's recipe could run at the last refresh
};

}  // namespace game::stations
