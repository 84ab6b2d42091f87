/*
 * Runs the window of a sea chest, from the offer to build it until it can be opened. The starter
 * finds the chest's record and either hands a finished chest straight on or opens the window with
 * a value. The manager keeps that value and derives the state from it: an empty `Unique` means
 * that no chest is built, otherwise the timer decides between filling and full. Payments and films
 * only shorten the timer, and the next tick shows the result.
 */
#include "game/world/DublonChest.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::world {
namespace {

constexpr const char* kPlacement = "dublon_chest";

}  // namespace

COMPONENT(DublonChestWindowView)

void DublonChestWindowView::Listen(const ui::Action& onSpeedUp, const ui::Action& onFilm,
                                   const ui::Action& onOpen, const ui::Action& onClose) {
  ListenTo(_speedUp, onSpeedUp);
  ListenTo(_film, onFilm);
  ListenTo(_open, onOpen);
  ListenTo(_build, onOpen);
  ListenToClose(onClose);
}

void DublonChestWindowView::SetContent(const Content& content) {
  _header->SetText(content.Header);
  ui::UISupport::SetSprite(_icon, content.Icon);
  _filmText->SetText(content.FilmText);
  // Labels without a text are hidden, so groups the chest can't give leave no empty line. Texts
  // beyond the number of labels are dropped.
  for (size_t line = 0; line < _groups.size(); ++line) {
    const std::string text = line < content.Groups.size() ? content.Groups[line] : "";
    _groups[line]->SetText(text);
    ui::SceneObjectHelpers::SetActive(_groups[line], !text.empty());
  }
}

void DublonChestWindowView::SetState(DublonChestState state, bool withFilm) {
  ui::SceneObjectHelpers::SetActive(_speedUp, state == DublonChestState::Filling);
  ui::SceneObjectHelpers::SetActive(_film, state == DublonChestState::Filling && withFilm);
  ui::SceneObjectHelpers::SetActive(_open, state == DublonChestState::Full);
  ui::SceneObjectHelpers::SetActive(_build, state == DublonChestState::Offered);
}

// `Drop` must not be null. The value is kept because the ticks and the buttons read it later.
void DublonChestWindowManager::Open(DublonChestWindowValue value) {
  _value = std::move(value);
  const DropContainerModel& row = *_value.Drop;
  // A `Max` of 0 means that the row has nothing of the group, and the empty text hides the line. A
  // span of 2 to 5 ends in "2-5", one of 3 to 3 just in "3".
  const auto line = [&](const char* key, const DropGroupManager::MinMax& span) {
    if (span.Max == 0) return std::string();
    const std::string text = engine::Format("{0}: {1}", _localization.Get(key), span.Min);
    return span.Max == span.Min ? text : text + "-" + std::to_string(span.Max);
  };
  _view->SetContent({.Header = _localization.Get(row.Uid, "Name"),
                     .Icon = _items.Get(row.Uid).Icon,
                     .FilmText = engine::Format("-{0} {1}", FilmMinutes(), _localization.Get("Time.M")),
                     .Groups = {line("ResType.Ordinary", DropGroupManager::ScoreOrdinary(row)),
                                line("ResType.Rare", DropGroupManager::ScoreRare(row)),
                                line("ResType.Consumable", DropGroupManager::ScoreConsumable(row)),
                                line("Dublon.Name", DropGroupManager::ScoreDublon(row))}});
  Refresh();
}

void DublonChestWindowManager::Listen() {
  _view->Listen([this] { OnSpeedUp(); }, [this] { OnFilm(); }, [this] { OnOpen(); }, [this] { OnClose(); });
}

void DublonChestWindowManager::Tick() {
  // An offered chest has a fixed time, so the one refresh in `Open` is enough. The buttons that
  // close the window clear `Unique`, which ends the refreshing too.
  if (!_value.Unique.empty()) Refresh();
}

void DublonChestWindowManager::Refresh() {
  using enum DublonChestState;
  const bool isBuilt = !_value.Unique.empty();
  // Before building, the full wait from the table is shown and priced, afterwards what is left of
  // it.
  const int seconds = isBuilt ? _timeDrops.GetRemainingTime(_value.Unique) : _value.Drop->ReadyTime;
  const DublonChestState state = !isBuilt ? Offered : _timeDrops.IsEndTime(_value.Unique) ? Full : Filling;
  _view->SetState(state, !shop::PlayersAsBuyers::IsBuyer);
  _view->SetTime(TextOf(state, seconds));
  _view->SetCost(Cost(seconds));
}

std::string DublonChestWindowManager::TextOf(DublonChestState state, int seconds) {
  if (state == DublonChestState::Full) return _localization.Get("SeaChest.Full");
  const char* const key = state == DublonChestState::Offered ? "SeaChest.Offered" : "SeaChest.Filling";
  return _localization.GetText(key, core::TimeUtil::GetHMS(seconds));
}

int DublonChestWindowManager::Cost(int seconds) const {
  constexpr int kStep = 600;
  // Adding 599 before the division rounds up: 600 seconds make one step, 601 make two, and 0 cost
  // nothing.
  return _extraSettings.Cost10MinutesForDublonChest * ((seconds + kStep - 1) / kStep);
}

int DublonChestWindowManager::FilmMinutes() const {
  const auto& small = _extraSettings.DublonChestUidSmallSpeedUp;
  const bool isSmall = std::ranges::find(small, _value.Drop->Uid) != small.end();
  return isSmall ? _extraSettings.DublonChestVideoSmallSpeedUpTime
                 : _extraSettings.DublonChestVideoSpeedUpTime;
}

void DublonChestWindowManager::OnSpeedUp() {
  // The chest is captured by its `Unique`, since the window may show another one, or none, when
  // the payment is done.
  const auto finish = [this, unique = _value.Unique] {
    // The remaining time is read anew after the payment, and the 10 seconds on top carry the timer
    // past its end.
    _timeDrops.ReduceTime(unique, _timeDrops.GetRemainingTime(unique) + 10);
  };
  _dublonSignals.DublonSubtract.Fire({.Value = Cost(_timeDrops.GetRemainingTime(_value.Unique)),
                                      .OnEnough = finish,
                                      .Placement = kPlacement});
}

void DublonChestWindowManager::OnFilm() {
  // Chest and seconds are fixed at the click, because `_value` may change during the film. A film
  // that doesn't end in success leaves the wait as it is.
  const auto speedUp = [this, unique = _value.Unique, seconds = FilmMinutes() * 60](auto result) {
    if (result == store::AdvertiseShow::Result::Success) _timeDrops.ReduceTime(unique, seconds);
  };
  _films.ShowVideo(kPlacement, speedUp);
}

void DublonChestWindowManager::OnOpen() {
  const ui::Action open = _value.OnOpen;  // may open this window again, for another chest
  // Clearing and closing must come before the action, or they would wipe and shut the window that
  // the action may have opened.
  _value.Unique.clear();
  Close();
  ui::Do(open);
}

void DublonChestWindowManager::OnClose() {
  _value.Unique.clear();
  Close();
}

void DublonChestWindowStarter::Open(engine::Object& chest, const std::string& uid,
                                    std::function<void(engine::Object&)> onOpenDrop) {
  const DropOnDoveValue* const drop = _saver.Get(chest.Id());
  if (!drop) return engine::LogError("[DublonChestWindowStarter] " + chest.Name() + " is not on the dove");
  // A finished chest needs no window, so the caller's function runs at once.
  if (_timeDrops.IsEndTime(drop->Unique)) return onOpenDrop(chest);
  // The chest may vanish while its window is open, so the reference is checked at the click.
  const auto open = [onOpenDrop, chest = engine::Ref(chest)] {
    if (chest) onOpenDrop(*chest);
  };
  _windows.Window<DublonChestWindowManager, DublonChestWindowValue>().Fire(
      {.Unique = drop->Unique, .OnOpen = open, .Drop = &_dropContainers.Get(uid)});
}

void DublonChestWindowStarter::OpenFake(const std::string& uid, ui::Action onStartButton) {
  // `Unique` stays empty, which puts the window into the offered state and keeps `Tick` idle.
  _windows.Window<DublonChestWindowManager, DublonChestWindowValue>().Fire(
      {.OnOpen = std::move(onStartButton), .Drop = &_dropContainers.Get(uid)});
}

std::vector<DublonChestValueForPush> DublonChestWindowStarter::GetDataForPushes() const {
  std::vector<DublonChestValueForPush> data;
  // `Time` is what remains at the moment of the call, not a point in time, so the data has to be
  // fetched again for later use.
  for (const DropOnDoveValue& drop : _saver.Drops())
    data.push_back({drop.Uid, _timeDrops.GetRemainingTime(drop.Unique)});
  return data;
}

}  // namespace game::world
