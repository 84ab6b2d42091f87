// A repair that takes many parts: a bunker's door, a wrecked plane, a machine. The player brings them,
// perhaps over several visits, and what was put in stays there.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/Panels.hpp"
#include "game/world/WantedPanel.hpp"

namespace game::world {

enum class LongUnlockType { SixItems, Fuel, BunkerKeyCard, LeadersBoard, Modern };
NAMES(LongUnlockType, SixItems, Fuel, BunkerKeyCard, LeadersBoard, Modern)

/// A row of the table "unlocks". Its texts are "Unlock.Bunker1" and "Unlock.Bunker1Text".
struct LongUnlock {
  std::string Uid, Picture;
  LongUnlockType Type = LongUnlockType::SixItems;
  std::vector<core::Ingredient> Items;
  std::string Button;  // the key of its text
  int Dublons = 0;     // that are found inside
  FIELDS(LongUnlock, Uid, Picture, Type, Items, Button, Dublons)
};

class LongUnlockData {
 public:
  void AfterLoad();
  /// None, and a line in the log, for an unknown one.
  const LongUnlock* Get(const std::string& uid) const;

 private:
  std::vector<LongUnlock> _elements;
  FIELDS(LongUnlockData, _elements)
};

class LongUnlockManager : public ui::AbstractPanelManager<UIWantedPanel, windows::IBackpack> {
 public:
  static inline engine::Lasting<std::string> LockUid{};  // the one that the panel shows next

  std::string Uid() const override { return "LongUnlock"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;
  void Unlisten() override;

 private:
  void Refresh();
  bool IsDone() const;
  /// From one cell of the player's.
  void Deliver(items::Cell& from, int slot);
  void OnTap(int slot);
  void OnDrop(int slot);
  void OnClick();

  const LongUnlockData& _dataBase = engine::Bound();
  items::ContainersFactory& _containersFactory = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::SelectionManager& _selection = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::OnBack& _back = engine::Bound();
  save::GameDataSaver& _gameDataSaver = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();

  const LongUnlock* _data = nullptr;
  std::shared_ptr<items::IStorage> _storage;  // what was put in, a cell for each wanted item
  bool _isDone = false;                       // told once in a scene
};

}  // namespace game::world
