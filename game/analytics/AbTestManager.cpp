#include "game/analytics/AbTestManager.hpp"

#include <algorithm>

#include "engine/app/Device.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "game/analytics/AnalyticsManager.hpp"

namespace game::analytics {
namespace {

std::string Key() { return "AbTest.Key" + engine::device::Version(); }

}  // namespace

const AbTestValue* AbTestSetting::GetTest(const std::string& name) const {
  const auto found = std::ranges::find(tests, name, &AbTestValue::Name);
  return found == tests.end() ? nullptr : &*found;
}

std::vector<AbTestValue> AbTestSetting::GetActiveTests() const {
  std::vector<AbTestValue> active;
  std::ranges::copy_if(tests, std::back_inserter(active), &AbTestValue::IsActive);
  return active;
}

AbTestManager::AbTestManager() {
  engine::Bound<core::UnloadLevel>().Listen(this, &AbTestManager::Report);
  _startedTests = _dataService.GetList<AbTestSaveValue>(Key()).value_or(std::vector<AbTestSaveValue>());
  Init();
}

void AbTestManager::Init() {
  RemoveInactive();
  DefineGroupForNew();
  Save();
}

void AbTestManager::Save() {
  _dataService.SetList(Key(), _startedTests);
  _dataService.Save(false);
}

void AbTestManager::RemoveInactive() {
  std::erase_if(_startedTests, [this](const AbTestSaveValue& started) {
    const AbTestValue* const test = _settings.GetTest(started.Name);
    return !test || !test->IsActive;
  });
}

void AbTestManager::DefineGroupForNew() {
  for (const AbTestValue& test : _settings.GetActiveTests()) {
    if (std::ranges::count(_startedTests, test.Name, &AbTestSaveValue::Name)) continue;
    _startedTests.push_back({test.Name, GetRandomGroup(test)});
    _newTest = test.Name;
    engine::LogInfo("[ABTEST] [Poldra] for test " + test.Name + " определена группа " +
                    std::string(engine::NameOf(_startedTests.back().MyGroup)));
  }
}

core::AbTestGroupName AbTestManager::GetRandomGroup(const AbTestValue& test) {
  int all = 0, sum = 0;
  for (const auto& group : test.Groups) all += group.Percent;
  const int drawn = engine::Chance().Int(1, all + 1);
  for (const auto& group : test.Groups)
    if ((sum += group.Percent) >= drawn) return group.Name;
  return test.DefaultGroup;
}

core::AbTestGroupName AbTestManager::GetGroupForTest(const std::string& test) const {
  const auto started = std::ranges::find(_startedTests, test, &AbTestSaveValue::Name);
  if (started != _startedTests.end()) return started->MyGroup;
  if (const AbTestValue* const known = _settings.GetTest(test)) return known->DefaultGroup;
  engine::LogError("И теста нет в настройках! " + test + " Это вообще плохо");
  return core::AbTestGroupName::NotRecognized;
}

void AbTestManager::NextTest(const std::string& testName) {
  const auto started = std::ranges::find(_startedTests, testName, &AbTestSaveValue::Name);
  const AbTestValue* const test = _settings.GetTest(testName);
  if (started == _startedTests.end() || !test || test->Groups.empty()) return;
  const auto now = std::ranges::find(test->Groups, started->MyGroup, &AbTestValue::AbTestGroupValue::Name);
  const bool isLast = now == test->Groups.end() || now + 1 == test->Groups.end();
  started->MyGroup = isLast ? test->Groups.front().Name : (now + 1)->Name;
  engine::LogInfo(engine::Format("[Poldra] test with name {0} now has group {1}", testName,
                                 std::string(engine::NameOf(started->MyGroup))));
  Save();
}

std::map<core::AbTestGroupName, int> AbTestManager::RandomTest() const {
  constexpr int kPlayers = 100'000;
  std::map<core::AbTestGroupName, int> counts;
  const AbTestValue* const test = _settings.GetTest("gacha_chest_coins");
  for (int player = 0; test && player < kPlayers; ++player) ++counts[GetRandomGroup(*test)];
  return counts;
}

/// Reports the player's group in one new trial: the last for which a group was chosen at this start.
void AbTestManager::Report() {
  const std::string test = std::exchange(_newTest, "");
  if (!test.empty())
    _analytics.Event("ab.test", {{test, std::string(engine::NameOf(GetGroupForTest(test)))}});
}

}  // namespace game::analytics
