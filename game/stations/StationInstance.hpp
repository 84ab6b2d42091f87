// One station on the dove. All that lasts lies in its storages and entries, which the player's save keeps; so
// it can be taken apart and made again at any time.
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

/// What a place of a station does; most stations store it as this number.
enum class CellState { Disabled = -1, Locked, Empty, Producing, Ready, Queued };
NAMES(CellState, Disabled, Locked, Empty, Producing, Ready, Queued)

/// Made by `container.New<StationInstance>()`, filled, and then told to begin.
class StationInstance : public engine::Alive {
 public:
  using Entry = std::shared_ptr<save::LongEntry>;
  using TextEntry = std::shared_ptr<save::StringEntry>;

  std::string Uid;  // there is one of it on the dove
  const Station* Type = nullptr;
  std::vector<std::shared_ptr<items::IStorage>> Storages;        // as its row lists them
  std::shared_ptr<items::IStorage> StorageInput, StorageOutput;  // of those; either may be none
  std::vector<Entry> Data;                                       // shared with whoever reads or changes them
  std::vector<TextEntry> StringData;
  std::unique_ptr<IManufacture> Manufacture;  // none in what makes nothing
  engine::Signal<StoragesState> OnStoragesState;

  const std::string& Name() const { return Type->Uid; }
  const std::string& Kind() const { return Type->Kind; }

  /// Finds its storages and its machine.
  void Begin();

  /// The entry of exactly this key, or none.
  Entry Find(const std::string& key) const;
  /// All whose keys have this in them, in their order: "Timestamp" finds "Timestamp0" and so on.
  std::vector<Entry> FindAll(const std::string& part) const;

  /// How much shorter its level makes a recipe, in percent.
  int GetBonus(const StationRecipe& recipe) const { return GetBonus(recipe, GetLevel()); }
  int GetBonus(const StationRecipe& recipe, int level) const;
  float GetDuration(const StationRecipe& recipe) const;  // seconds of a run at its level
  int GetLevel() const;                                  // from 0; players see one more

  /// Seconds left of the production in this place, 0 or less when it is over; -1 in what has no times.
  std::int64_t GetRemainingTimeInSeconds(int place) const;
  /// The item in this cell of the output, or "".
  std::string GetItemInOutput(int cell) const;
  int GetAmountCells() const { return static_cast<int>(FindAll("Duration").size()); }
  /// Everything that is under way ends that much later.
  void AddTime(core::Ticks span);
  /// The recipe that is known for this item, or none.
  const StationRecipe* GetRecipeOf(const core::ThingType& product) const;

  /// It has places that make things side by side, such as a campfire.
  bool HasCells() const;
  /// What its owner gets back when it goes: all things in it, and for what isn't done yet its ingredients.
  /// Only what was made there is new to him.
  items::ItemsForAdd GetContents();

  StoragesState State() const { return _state; }
  void CheckFill();
  /// Chooses what the machine makes; it keeps its recipe when there is none of that number.
  void SetRecipe(int index);
  /// Lets the machine work up to now, which is told in seconds.
  void Refresh(std::int64_t now);
  void Execute(int seconds);
  void OnCraft(const std::string& item, int amount);
  void ReturnItemsToBackPack();

 private:
  bool IsEarned(int place) const;
  /// Of the films before the festive palm's gifts.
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
