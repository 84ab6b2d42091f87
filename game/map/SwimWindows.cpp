#include "game/map/SwimWindows.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::map {
namespace {

/// The sprite with the name of the island's type, or a general one without such a sprite.
std::string PictureOf(world::IslandTypes kind) {
  const std::string name(engine::NameOf(kind));
  return ui::UIAtlases::FindSprite(name) ? name : "brisal";
}

}  // namespace

COMPONENT(MapWindowBaseView)
COMPONENT(SwimIslandView)

void MapWindowBaseView::Listen(const ui::Action& onClose, const ui::Action& onGo,
                               const ui::Action& onAcceleration) {
  ListenToClose(onClose);
  ListenTo(_goButton, onGo);
  ListenTo(_accelerationButton, onAcceleration);
}

/// During the lessons the player can only hurry, so that the next lesson comes soon.
void MapWindowBaseView::SetJourney(const MapWindowValue& journey) {
  _energyText->SetText(std::to_string(journey.Energy));
  _timeToGo->SetText(core::TimeUtil::GetHMS(journey.GoTime));
  _timeToAcc->SetText(core::TimeUtil::GetHMS(journey.AccelerationTime));
  _goButton->Owner().SetActive(core::Lessons::TutorialDone);
  ui::SceneObjectHelpers::SetActive(_goTimer, core::Lessons::TutorialDone);
}

void SwimIslandView::SetIsland(const std::string& name, const std::string& picture) {
  _islandName->SetText(name);
  ui::UISupport::SetSprite(_islandImage, picture);
}

void SwimIslandView::SetTrophies(const std::vector<const items::Item*>& trophies) {
  for (size_t i = 0; i < _trophies.size(); ++i) {
    _trophies[i]->Owner().SetActive(i < trophies.size());
    if (i < trophies.size()) _trophies[i]->Set(*trophies[i], 0, true, -1);
  }
}

void SwimIslandView::SetEnemies(const std::vector<std::string>& icons) {
  for (size_t i = 0; i < _enemies.size(); ++i) {
    _enemies[i]->Owner().SetActive(i < icons.size());
    if (i < icons.size()) ui::UISupport::SetSprite(_enemies[i], icons[i]);
  }
}

void SwimIslandView::SetBlocked(const std::string& reason) {
  _openBottom->SetActive(reason.empty());
  _reason->Owner().SetActive(!reason.empty());
  _reason->SetText(reason);
}

void SwimIslandManager::Open(SwimIslandValue value) {
  MapWindowBaseManager::Open(value);
  _island = value.Island;
  const core::MapPoint point{core::MapPointType::Island, _island.Island};
  _view->SetIsland(_pointToString.ToString(point), PictureOf(_islandsSystem.GetModelIsland(_island).Type));
  std::vector<const items::Item*> trophies;
  for (const std::string& uid : _resources.GetShowInWindowResForIsland(_island))
    trophies.push_back(&_items.Get(uid));
  _view->SetTrophies(trophies);
  _view->SetEnemies(GetEnemyIcons());
  _view->SetBlocked(WhyBlocked());
}

/// A crab for every island, a man for all but that of the tutorial, and the island's own kinds of enemies.
std::vector<std::string> SwimIslandManager::GetEnemyIcons() const {
  std::vector<std::string> icons{"crab_color"};
  if (_island != core::Index::GetTutorial()) icons.emplace_back("man_color");
  for (const enemies::EnemyIndex& enemy : _enemiesOnIslands.GetKinds(_island)) {
    const enemies::EnemyModel* const model = _enemyModels.Get(enemy);
    const bool isNew = model && !model->WindowIcon.empty() && !std::ranges::count(icons, model->WindowIcon);
    if (isNew) icons.push_back(model->WindowIcon);
  }
  return icons;
}

std::string SwimIslandManager::WhyBlocked() const {
  const world::IslandRow& row = _islands.Get(_island);
  if (!core::Lessons::TutorialDone && _island.Island != core::Index::GetTutorial().Island)
    return _localization.Get("SoonPanel.Description2");
  if (row.IsSoon) return _localization.Get("SoonPanel.Description");
  if (!row.NeedQuest.empty() && !_quests.IsAlreadyStart(row.NeedQuest))
    return _localization.Get("Quest.Blocked");
  if (_experience.PlayerLevel() < row.NeedPlayerLevel)
    return _localization.Get("Need.Level") + " " + std::to_string(row.NeedPlayerLevel);
  return "";
}

void SwimIslandManager::OnSailPressed() {
  constexpr int kBunker = 3;
  if (_island.Island == kBunker) _statisticsAdd.Fire("travel.bunker.island", 1);
  if (!_enemiesOnIslands.GetKinds(_island).empty()) _statisticsAdd.Fire("travel.animal.island", 1);
}

}  // namespace game::map
