#include "game/shop/RedMarkerShop.hpp"

#include "engine/scene/Describe.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/shop/MarketProxy.hpp"

namespace game::shop {
namespace {

std::string KeyOf(const ModernShopRubric& rubric) { return "RedMarkEveryDay." + rubric.Uid; }

}  // namespace

COMPONENT(RedMarkerShop)

void RedMarkerShop::Show(int mark) {
  _mark->SetActive(mark >= 0);
  _text->SetText(mark == 0 ? "!" : std::to_string(mark));
}

int RedMarkerForModernShopManager::ScoreMarked() const {
  const auto waiting = static_cast<int>(_mail.GetMessages().size());
  if (waiting > 0) return waiting;
  return IsChestWanted() ? 0 : -1;
}

bool RedMarkerForModernShopManager::IsChestWanted() {
  // The chest is among the free things, which players who have paid no longer see.
  return *quests::QuestManager::IsNowSuperboxQuestActive && !FreeRubricClicked && !MarketProxy::IS_ONE_BUY;
}

bool RedMarkEveryDayManager::GetRedMark(const ModernShopRubric& rubric) const {
  using engine::clock::kTicksPerDay;
  const core::Ticks today = _timeProvider.GetTicks() / kTicksPerDay;
  return rubric.RedMarkEveryDay && _dataService.GetLong(KeyOf(rubric)) / kTicksPerDay != today;
}

void RedMarkEveryDayManager::RubricClick(const ModernShopRubric& rubric) {
  if (GetRedMark(rubric)) _dataService.SetLong(KeyOf(rubric), _timeProvider.GetTicks());
}

}  // namespace game::shop
