#include "game/stations/ProcessesExtendedWindow.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/stations/BuyMoreWindow.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {
namespace {

constexpr const char* kPlace = "extended_processes";

}  // namespace

COMPONENT(ProcessesExtendedWindowView)

void ProcessesExtendedWindowView::Set(const ProcessesExtendedWindowValue& value, int cost) {
  ui::SceneObjectHelpers::SetActive(_recipe, value.Item);
  if (value.Item) {
    _recipe->Set(*value.Item, 1, false, -1);
    _recipe->Set("");  // without a number
  }
  _cost->SetText(std::to_string(cost));
}

void ProcessesExtendedWindowView::ShowPlaces(const std::string& text, const std::string& counts) {
  _noProcesses->SetText(text);
  _counts->SetText(counts);
}

void ProcessesExtendedWindowView::ShowButtons(bool isFree, bool isForDublons, bool isMore) {
  ui::SceneObjectHelpers::SetActive(_make, isFree);
  ui::SceneObjectHelpers::SetActive(_dublons, !isFree && isForDublons);
  ui::SceneObjectHelpers::SetActive(_video, !isFree && !isForDublons);
  ui::SceneObjectHelpers::ShowEither(&_more->Owner(), _noMore, isMore);
}

void ProcessesExtendedWindowView::ShowRunning(const std::vector<RunningPlace>& places) {
  ui::SceneObjectHelpers::SetActive(_running, !places.empty());
  _running->Show(places);
}

void ProcessesExtendedWindowView::Listen(const ui::Action& onMake, const ui::Action& onDublons,
                                         const ui::Action& onVideo, const ui::Action& onMore,
                                         const ui::Action& onClose) {
  ListenTo(_more, onMore);
  ListenTo(_make, onMake);
  ListenTo(_dublons, onDublons);
  ListenTo(_video, onVideo);
  ListenToClose(onClose);
}

void ProcessesExtendedWindowManager::Open(ProcessesExtendedWindowValue value) {
  _value = std::move(value);
  _view->Set(_value, _settings.CostExtendedProcesses);
  Step();
}

/// Shows whether a place has become free, what the buttons do now, and which places the player has bought for
/// some time.
void ProcessesExtendedWindowManager::Step() {
  const int free = _processes.GetFree();
  _view->ShowPlaces(_localization.Get("ProcessesWindow", free > 0 ? "Description2" : "Description"),
                    engine::Format("{0}/{1}", free, _processes.GetMax()));
  _view->ShowButtons(free > 0, _value.IsForDublons,
                     _value.OnMore && _processes.GetMax() < _processes.GetMaxFinish());
  std::vector<RunningPlace> running;
  for (const auto& place : _processes.GetPurchasedProcesses())
    running.push_back({"Cell-" + std::to_string(place.Id),
                       BuyMoreManager::PrintTime(_processes.GetTimers()[place.Id].Time, _localization),
                       BuyMoreManager::PrintLeft(_processes.GetSecondsLeft(place), _localization)});
  _view->ShowRunning(running);
}

void ProcessesExtendedWindowManager::Listen() {
  const auto onMore = [this] {
    Close();
    ui::Do(_value.OnMore);
  };
  _view->Listen([this] { OnSuccess(); }, [this] { OnDublons(); }, [this] { OnVideo(); }, onMore, OnBack());
}

void ProcessesExtendedWindowManager::OnDublons() {
  if (_processes.GetFree() > 0) return OnSuccess();  // a station has finished meanwhile
  _dublons.DublonSubtract.Fire(
      {.Value = _settings.CostExtendedProcesses, .OnEnough = [this] { OnSuccess(); }, .Placement = kPlace});
}

void ProcessesExtendedWindowManager::OnVideo() {
  _films.ShowVideo(kPlace, [this](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success) OnSuccess();
  });
}

void ProcessesExtendedWindowManager::OnSuccess() {
  Close();
  if (const ui::Action bought = std::exchange(_value.OnBuy, nullptr)) bought();
}

}  // namespace game::stations
