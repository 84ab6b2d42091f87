#include "game/map/MultiBots.hpp"

#include <algorithm>

#include "game/core/Lessons.hpp"

namespace game::map {

const MultiBotGenerationValue* MultiBotGenerationData::GetWave(int uid) const {
  const auto row = std::ranges::find(_res, uid, &MultiBotGenerationValue::Uid);
  return row == _res.end() ? nullptr : &*row;
}

MultiBot MultiBotsManager::GetBot(int botLevel) const {
  const auto bot = std::ranges::find(Bots(), botLevel, &MultiBot::Level);
  return core::Lessons::TutorialDone && bot != Bots().end() ? *bot : GetGoneBot();
}

MultiBot MultiBotsManager::GetGoneBot() const {
  return {.Level = 0,
          .Name = "Tutorial",
          .DoveLevel = -1,
          .DoveOnMap = 1,
          .Cloth = _remoteRaftsData.GetCloth(1),
          .Weapon = _remoteRaftsData.GetWeapon(1),
          .IsAlive = false};
}

MultiBot MultiBotsManager::CreateBot(int botLevel, int point) {
  const auto isTaken = [=](const MultiBot& bot) { return bot.Level == botLevel || bot.DoveOnMap == point; };
  if (std::ranges::any_of(Bots(), isTaken)) return GetBot(botLevel);
  const RemoteRaftsValue& row = _remoteRaftsData.OfBot(botLevel);
  const enemies::EnemyActionType type = _remoteRaftsData.GetRandomType(botLevel);
  _bots.Bots.push_back({.Level = botLevel,
                        .Name = _nickGenerator.GetRandomName(),
                        .TimeToBorn = row.BotDeferredTime,
                        .DoveLevel = row.DoveLevel,
                        .DoveIndex = _remoteRaftsData.CreateRandomDoveIndex(botLevel),
                        .DoveOnMap = point,
                        .Cloth = _remoteRaftsData.GetCloth(botLevel),
                        .Weapon = _remoteRaftsData.GetWeapon(botLevel),
                        .IsAlive = type != enemies::EnemyActionType::None,
                        .Type = type});
  Save();
  return _bots.Bots.back();
}

template <class Work>
void MultiBotsManager::Change(int botLevel, Work change) {
  const auto bot = std::ranges::find(_bots.Bots, botLevel, &MultiBot::Level);
  if (bot == _bots.Bots.end()) return;
  change(*bot);
  Save();
}

void MultiBotsManager::SetBotDead(int botLevel) {
  Change(botLevel, [](MultiBot& bot) { bot.IsAlive = false; });
}
void MultiBotsManager::SetDoveLooted(int botLevel) {
  Change(botLevel, [](MultiBot& bot) { bot.IsDoveLooted = true; });
}
void MultiBotsManager::SetBotActive(int botLevel) {
  Change(botLevel, [](MultiBot& bot) { bot.Type = enemies::EnemyActionType::Active; });
}

void MultiBotsManager::Save() {
  _dataService.SetObject("multi.save.data", _bots);
  _dataService.Save(false);
}

MultiBotGenerator::MultiBotGenerator() {
  engine::Bound<core::EndGameTimer>().Listen(this, &MultiBotGenerator::OnEndGameTimer);
  if (!core::Lessons::TutorialDone) return;
  for (const char* const box : {"RainCatcher", "Furnace", "Chest"})
    _statisticsAdd.Fire(std::string("player.open.Tutor") + box, 1);
}

void MultiBotGenerator::Generate() {
  const int next = _wave.Index < _generationData.MaxValues() ? _wave.Index + 1 : 1;
  const MultiBotGenerationValue* const row = _generationData.GetWave(next);
  if (!row) return engine::LogError("there is no wave " + std::to_string(next) + " of strangers");
  constexpr float kMinute = 60;
  _wave = {next, _gameTimer.Start(static_cast<float>(row->TimeEnd) * kMinute, false, false)};
  _bots.RemoveAllBut([this](const MultiBot& bot) {
    return _leftThings && _leftThings->HasPlayerDropAt({core::MapPointType::EnemyAnchor, bot.DoveOnMap});
  });
  if (_leftThings) _leftThings->OnNewStrangers();
  const int level = _experience.PlayerLevel();
  for (size_t i = 0; i < std::min(row->Levels.size(), row->Points.size()); ++i)
    _bots.CreateBot(std::clamp(level + row->Levels[i], 1, MultiBotsManager::kMaxLevel), row->Points[i]);
  NewWave.Fire();
  Save();
}

/// Whether the player is with one of the strangers, or on the way to one.
bool MultiBotGenerator::HasVisitor() {
  const core::MapPoint& place = _position.PlayerPosition().Kelvar.Point;
  return place.Type == core::MapPointType::EnemyAnchor &&
         std::ranges::count(_bots.Bots(), place.Id, &MultiBot::DoveOnMap) > 0;
}

/// Also brings the first wave, and a new wave when the game was closed just as the timer ended, or when the
/// save has lost the strangers.
void MultiBotGenerator::CheckRegeneration() {
  if (HasVisitor()) return;
  const bool isOver = _wave.NeedRegeneration || _gameTimer.GetRemainingTime(_wave.EndTimeId) <= 0;
  if (isOver || _bots.Bots().empty()) Generate();
}

const std::vector<MultiBot>& MultiBotGenerator::GetInfo() {
  CheckRegeneration();
  return _bots.Bots();
}

const MultiBot* MultiBotGenerator::Find(int point) {
  const auto& bots = GetInfo();
  const auto bot = std::ranges::find(bots, point, &MultiBot::DoveOnMap);
  return bot == bots.end() ? nullptr : &*bot;
}

int MultiBotGenerator::GetPlayerLevelForVisitRafts() const {
  const MultiBotGenerationValue* const row = _generationData.GetWave(_wave.Index);
  return row ? row->NeedPlayerLevel : 0;
}

void MultiBotGenerator::OnEndGameTimer(int id) {
  if (id != _wave.EndTimeId || _wave.NeedRegeneration) return;
  _wave.NeedRegeneration = true;
  Save();
}

void MultiBotGenerator::Save() {
  _dataService.SetObject(kWaveKey, _wave);
  _dataService.Save(false);
}

}  // namespace game::map
