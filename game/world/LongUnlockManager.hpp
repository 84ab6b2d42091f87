// Repairs and locks that take items: a wrecked plane, a machine, a bunker's door.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"
#include "game/world/DeliveryPanel.hpp"

namespace game::world {

enum class LongUnlockType { SixItems, Fuel, BunkerKeyCard, LeadersBoard, Modern };
NAMES(LongUnlockType, SixItems, Fuel, BunkerKeyCard, LeadersBoard, Modern)

/// A row of the table "unlocks". The texts of "Bunker1" are "Unlock.Bunker1" and "Unlock.Bunker1Text".
struct LongUnlock {
  std::string Uid, Picture;
  LongUnlockType Type = LongUnlockType::SixItems;
  std::vector<core::Ingredient> Items;
  std::string Button;  // the key of its text
  int Dublons = 0;     // found after the repair
  FIELDS(LongUnlock, Uid, Picture, Type, Items, Button, Dublons)
};

class LongUnlockData {
 public:
  void AfterLoad();
  /// Null, and a line in the log, for an unknown uid.
  const LongUnlock* Get(const std::string& uid) const;

 private:
  std::vector<LongUnlock> _elements;
  FIELDS(LongUnlockData, _elements)
};

class LongUnlockManager : public DeliveryPanel {
 public:
  static inline engine::Lasting<std::string> LockUid{};  // the repair that the panel shows next

  std::string Uid() const override { return "LongUnlock"; }
  void Attach(engine::Object* parent) override;
  void OnClosed() override;

 private:
  void Refresh() override;
  UIWantedPanel::Content Describe() const override;
  void OnDone() override;

  const LongUnlockData& _dataBase = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  save::GameDataSaver& _gameDataSaver = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();

  const LongUnlock* _data = nullptr;
  std::string _done;  // the repair whose parts were last reported complete
};

}  // namespace game::world
