#include "game/shop/ModernShopPanel.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::shop {
namespace {

using RubricKind = TypeModernShopRubric;

}  // namespace

void ModernShopPanel::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  _statisticsAdd.Fire("Shop.Enter", 1);
  const std::string asked = std::exchange(*NeedOpenRubric, "");
  OpenRubric(asked.empty() ? _rubric->Uid : asked);
}

void ModernShopPanel::Detach() {
  AbstractPanelManager::Detach();
  _statisticsAdd.Fire("Shop.Exit", 1);
}

/// Also called when a popup over the shop has closed.
void ModernShopPanel::Listen() {
  _isOnTop = true;
  _view->Listen([this](int place) { OnRubricClick(*_rubrics[place]); },
                [this](int message) {
                  _mail.Take(message);
                  Refresh();
                },
                [this](int place) { _cards.Press(ModernShopCell(_goods[place])); });
  IsShown(*_rubric) ? Refresh() : OpenRubric(_rubric->Uid);  // the rubric's last offer may have been bought
}

void ModernShopPanel::Unlisten() {
  _isOnTop = false;
  AbstractPanelManager::Unlisten();
}

void ModernShopPanel::Step() {
  if (_rubric->Type == RubricKind::Mail && _messages.GetMessages() != _shownMail) Refresh();
  const auto second = static_cast<std::int64_t>(engine::clock::Real());
  if (std::exchange(_shownSecond, second) == second) return;
  _marks.RubricClick(*_rubric);  // an open rubric gets no new mark at midnight
  const bool isOver =
      _rubric->Type == RubricKind::Offers && _cards.GetCells(*_rubric).size() != _goods.size();
  if (isOver) return OpenRubric(_rubric->Uid);
  const auto shown = [this](const ModernShopRubric& rubric) { return IsShown(rubric); };
  if (std::ranges::count_if(_data.GetRubrics(), shown) != std::ssize(_rubrics)) ShowRubrics();
}

void ModernShopPanel::OnRubricClick(const ModernShopRubric& rubric) {
  if (rubric.Type == RubricKind::Soon) return;
  OpenRubric(rubric.Uid);
}

/// Opens the first rubric if the one asked for isn't shown.
void ModernShopPanel::OpenRubric(const std::string& uid) {
  const auto& all = _data.GetRubrics();
  const auto asked = std::ranges::find(all, uid, &ModernShopRubric::Uid);
  const auto shown = [this](const ModernShopRubric& rubric) { return IsShown(rubric); };
  _rubric = asked != all.end() && IsShown(*asked) ? &*asked : &*std::ranges::find_if(all, shown);
  if (_rubric->Type == RubricKind::Free) RedMarkerForModernShopManager::FreeRubricClicked = true;
  _mail.Begin();  // the pockets may have room by now
  _view->ScrollToTop();
  Refresh();
}

void ModernShopPanel::Refresh() {
  _shownMail = _messages.GetMessages();
  ShowRubrics();
  if (_rubric->Type == RubricKind::Mail)
    _view->SetMail(_mail.Cards(), _mail.Note());
  else
    ShowGoods();
}

void ModernShopPanel::ShowGoods() {
  _goods = _cards.GetCells(*_rubric);
  std::vector<ShopCard> cards;
  for (const ModernShopCell& cell : _goods) cards.push_back(_cards.GetCard(cell));
  _view->SetGoods(std::move(cards));
}

void ModernShopPanel::SetRubricRibbon(const std::string& rubric, TypeRibbon ribbon) {
  _ribbons[rubric] = ribbon;
  if (ribbon == TypeRibbon::None) _ribbons.erase(rubric);
  ShowRubrics();
}

bool ModernShopPanel::IsShown(const ModernShopRubric& rubric) const {
  if (rubric.Type == RubricKind::Mail || rubric.Type == RubricKind::Soon)
    return !core::SaveSwitches::SandboxEnabled;
  return rubric.Type != RubricKind::ShopInCraft && !_cards.GetCells(rubric).empty();
}

void ModernShopPanel::ShowRubrics() {
  _marks.RubricClick(*_rubric);
  _rubrics.clear();
  std::vector<ModernShopView::Rubric> shown;
  for (const ModernShopRubric& rubric : _data.GetRubrics()) {
    if (!IsShown(rubric)) continue;
    _rubrics.push_back(&rubric);
    shown.push_back(Describe(rubric));
  }
  _view->SetRubrics(shown);
}

ModernShopView::Rubric ModernShopPanel::Describe(const ModernShopRubric& rubric) const {
  const size_t count = rubric.Type == RubricKind::Mail     ? _messages.GetMessages().size()
                       : rubric.Type == RubricKind::Offers ? _cards.GetCells(rubric).size()
                                                           : 0;
  const bool isMarked = _marks.GetRedMark(rubric) ||
                        (rubric.Type == RubricKind::Free && RedMarkerForModernShopManager::IsChestWanted());
  const bool isSoon = rubric.Type == RubricKind::Soon;
  const auto ribbon = _ribbons.find(rubric.Uid);
  return {.Uid = rubric.Uid,
          .Name = _localization.Get("Rubric", rubric.Uid),
          .Icon = rubric.Icon,
          .Count = count > 0  ? std::to_string(count)
                   : isMarked ? "!"
                              : "",
          .Soon = isSoon ? engine::Lower(_localization.Get("Rubric", "Soon")) : "",
          .Ribbon = ribbon == _ribbons.end()
                        ? ""
                        : _localization.Get("Ribbon", std::string(engine::NameOf(ribbon->second))),
          .New = count > 0 || isMarked,
          .Chosen = &rubric == _rubric,
          .LineAbove = rubric.Type == RubricKind::Mail,
          .LineBelow = rubric.Uid == "Best"};
}

}  // namespace game::shop
