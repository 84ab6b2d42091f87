#include "game/windows/LinkDescription.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/windows/CraftingWindows.hpp"

namespace game::windows {

COMPONENT(LinkDescription)
COMPONENT(LinkObjectDescription)

void LinkDescription::Init(const std::string& title, const std::string& text, const engine::Rect& source,
                           ui::Action onHide) {
  _title->SetText(title);
  _text->SetText(text);
  ShowAt(source, std::move(onHide));
}

LinkDescriptionManager::LinkDescriptionManager() {
  engine::Bound<core::Pause>().Listen(this, &LinkDescriptionManager::OnPause);
}

void LinkDescriptionManager::Show(const LinkObjectDescription& source) {
  if (_isPause) return;
  const std::string link = source.Name();
  const size_t point = link.find('.');
  const std::string way = link.substr(0, point), goal = point == link.npos ? "" : link.substr(point + 1);
  if (way == "Station") return ShowStationReciept(goal);
  if (way == "Craft") return ShowItemInCraft(goal);
  ShowItemDescription(link, source);
}

void LinkDescriptionManager::ShowStationReciept(const std::string& station) const {
  if (auto* const built = stations::UIStationComponent::OfType(station)) _openStation.Fire(*built);
}

void LinkDescriptionManager::ShowItemInCraft(const std::string& item) const {
  _windows.Window<CraftingStudiedManager, CraftOpenValue>().Fire(
      {.Recipe = core::Lessons::TutorialDone ? item : ""});
}

void LinkDescriptionManager::ShowItemDescription(const std::string& key,
                                                 const LinkObjectDescription& source) {
  _view->Init(_localization.Get(key, "Name"), _localization.Get(key, "Description"),
              *source.Owner().Find<engine::Rect>());
}

}  // namespace game::windows
