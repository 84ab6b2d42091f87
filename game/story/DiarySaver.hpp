// The pages of the diary, a row each in the table "diary-records", and what has become of each of them.
#pragma once

#include "engine/base/EnumNames.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/container/Signal.hpp"
#include "game/core/DataService.hpp"

namespace game::story {

struct DiaryValue {
  std::string Uid;
  std::string StartKey;  // the statistic after which the page waits to be found
  std::string IslandId;  // such as "1.7": the only island whose boxes give the page, or ""
  std::string LocalizationName, LocalizationDescr;
  std::vector<std::string> DropContainers;  // boxes that give the page; if empty, the page comes by itself
  std::string Theme;                        // the page's chapter
  std::string Item;                         // the page's item in a box; "" is the usual one
  bool IsOpenOnTake = false;                // the journal opens at the page once it is taken
  FIELDS(DiaryValue, Uid, StartKey, IslandId, LocalizationName, LocalizationDescr, DropContainers, Theme,
         Item, IsOpenOnTake)
};

class DiaryData {
 public:
  const std::vector<DiaryValue>& GetAll() const { return _res; }
  const DiaryValue* Get(const std::string& uid) const;
  std::string GetTheme(const std::string& uid) const;
  const DiaryValue* GetWithDropContainer(const std::string& box) const;  // the first page for this box

  using Records = std::vector<const DiaryValue*>;
  Records GetAllWithDropContainer(const std::string& box) const;
  Records GetWithTheme(const std::string& theme) const;
  Records GetWithStartKey(const std::string& statistic) const;

 private:
  std::vector<DiaryValue> _res;
  FIELDS(DiaryData, _res)
};

enum class DiaryValueState { Awaiting, Active, Taken };
NAMES(DiaryValueState, Awaiting, Active, Taken)

struct DiarySaveValue {
  std::string Uid;
  DiaryValueState State = DiaryValueState::Awaiting;
  bool IsRead = false;
  FIELDS(DiarySaveValue, Uid, State, IsRead)
};

struct DiaryChange : engine::Signal<const std::vector<DiarySaveValue>&> {};

/// An unread page, if possible the one that was taken last. Null if there is none.
struct DiaryLastTaken : engine::Signal<const DiaryValue*> {};

class DiarySaver : public engine::IInitializable {
 public:
  static constexpr const char *SAVE_KEY = "diary.records.state", *SAVE_KEY2 = "diary.theme.state";

  DiarySaver() { Load(); }

  void Initialize() override { Tell(); }

  const std::vector<DiarySaveValue>& List() const { return _list; }
  DiaryValueState StateOf(const std::string& uid) const;
  /// Whether the page was found, but not read yet.
  bool IsNew(const std::string& uid) const;
  bool HasNewRecordInAnyTheme() const { return LastTaken() != nullptr; }
  bool IsRecordTaken(const std::string& uid) const { return StateOf(uid) == DiaryValueState::Taken; }
  void Activate(const std::string& uid) { Set(uid, DiaryValueState::Active); }
  void Use(const std::string& uid);
  void SetRead(const std::string& uid);
  void Load();
  void Save();       // also fires `DiaryChange` and `DiaryLastTaken`
  void AddIfNeed();  // adds the pages that the diary has got since the save
  /// Sets all pages back to `Awaiting`, as in a new life.
  void Init();
  void Clear();  // deletes what is stored

  /// Whether all pages of the chapter were found and read once, even if the diary has got more since.
  bool IsThemeFinished(const std::string& theme) const;
  void SetFinishedTheme(const std::string& theme);

 private:
  struct SaveValueForFinished {
    std::vector<std::string> List;
    FIELDS(SaveValueForFinished, List)
  };

  void Set(const std::string& uid, DiaryValueState state);
  const DiaryValue* LastTaken() const;
  void Tell();

  core::IDataService& _dataService = engine::Bound();
  const DiaryData& _diary = engine::Bound();
  DiaryChange& _change = engine::Bound();
  DiaryLastTaken& _lastTaken = engine::Bound();
  std::vector<DiarySaveValue> _list;
  std::vector<std::string> _finishedThemes;
  std::string _last;  // the page that was taken last since the scene began
};

}  // namespace game::story
