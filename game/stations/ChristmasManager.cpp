#include "game/stations/ChristmasManager.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {
namespace {

/// Whether the station holds enough of this toy.
bool HasToy(const StationInstance& station, size_t toy) {
  const core::Ingredient& needed = station.Type->Recipes.front().Consume[toy];
  const items::Cell& cell = *station.StorageInput->Cells()[toy];
  return cell.Contains(needed.Thing) && cell.Quantity() >= needed.Amount;
}

constexpr int kDublons = 0, kSecondGift = 1;  // buttons, by what their films open

}  // namespace

COMPONENT(ChristmasTreeView)
COMPONENT(UIChristmasPanel)

void ChristmasTreeView::Watch(StationInstance& station) {
  _station = station;
  station.StorageInput->Listen(this, &ChristmasTreeView::Refresh);
  Refresh();
}

void ChristmasTreeView::Refresh() {
  for (size_t toy = 0; _station && toy < _toys.size(); ++toy)
    _toys[toy]->SetActive(toy < _station->Type->Recipes.front().Consume.size() && HasToy(*_station, toy));
}

void UIChristmasPanel::ListenGifts(const ui::Action& onTake, const std::function<void(int)>& onOpenCell) {
  ListenTo(_takeGiftsAndClose, onTake);
  for (int button = 0; button < static_cast<int>(_videoButtons.size()); ++button)
    ListenTo(_videoButtons[button], [=] { onOpenCell(button); });
}

void UIChristmasPanel::OpenCraftWindow(bool isWhole) {
  ui::SceneObjectHelpers::ShowEither(_makeGiftsPanel, _takeGiftsPanel, true);
  SetCanTake(isWhole);
}

void UIChristmasPanel::OpenTakeGiftsWindow(const std::vector<items::CellRef>& gifts, int dublons) {
  ui::SceneObjectHelpers::ShowEither(_makeGiftsPanel, _takeGiftsPanel, false);
  for (size_t gift = 0; gift < _gifts.size(); ++gift) {
    ui::SceneObjectHelpers::SetActive(_gifts[gift], gifts[gift]->Thing());
    if (gifts[gift]->Thing()) _gifts[gift]->Set(*gifts[gift]->Thing(), gifts[gift]->Quantity(), false, -1);
  }
  _dublonsCount->SetText(std::to_string(dublons));
  for (const auto& button : _videoButtons) {
    button->Owner().Find<engine::Group>()->Alpha = 1;
    button->Owner().SetLocalScale(glm::vec3(1));
    button->Owner().SetActive(true);
  }
}

void UIChristmasPanel::Deactivate(int button, bool now) {
  constexpr double kTime = 0.5;
  engine::Object& object = _videoButtons[button]->Owner();
  if (now) return object.SetActive(false);
  ui::UISupport::DoAlpha(*object.Find<engine::Group>(), 0, kTime);
  engine::Tween(*_videoButtons[button])
      .Scale(glm::vec3(1.3f), kTime)
      .Ease(engine::Easing::InSine)
      .Then([&object] { object.SetActive(false); });
}

void ChristmasManager::Listen() {
  OpenStationManager::Listen();
  _instance->SetRecipe(0);
  _view->Listen(_localization.Get("Station.Christmas", _instance->Name()), [this] { OnCollect(); });
  _view->ListenGifts([this] { OnTakeGiftAndClose(); }, [this](int button) { OnOpenCell(button); });
  Refresh();
}

bool ChristmasManager::IsWhole() const {
  for (size_t toy = 0; toy < Recipe()->Consume.size(); ++toy)
    if (!HasToy(*_instance, toy)) return false;
  return true;
}

void ChristmasManager::Refresh() {
  OpenStationManager::Refresh();
  if (!Gift(0).Thing() && !Gift(1).Thing()) return _view->OpenCraftWindow(IsWhole());
  _view->OpenTakeGiftsWindow(_instance->StorageOutput->Cells(),
                             static_cast<int>(_instance->Find("Dublons")->Value));
  for (const int button : {kDublons, kSecondGift})
    if (IsOpened(button)) _view->Deactivate(button, true);
}

void ChristmasManager::OnCollect() {
  if (!IsWhole()) return;
  for (size_t toy = 0; toy < Recipe()->Consume.size(); ++toy)
    _instance->StorageInput->Cells()[toy]->Remove(Recipe()->Consume[toy].Amount);
  GenerateGifts();
  _instance->StorageInput->Fire();
  RefreshAll();
}

void ChristmasManager::GenerateGifts() {
  engine::Random& chance = engine::Chance();
  const auto put = [&](int which, int from, int to) {
    Gift(which).Set(&_items.Get(chance.Any(_gifts.Gifts)), chance.Int(from, to));
  };
  put(0, 1, 5);
  put(1, 10, 20);
  _instance->Find("Dublons")->Value = chance.Int(50, 150);
}

void ChristmasManager::OnOpenCell(int button) {
  WatchFilm("christmas", [=, this] {
    if (!_instance) return;
    IsOpened(button) = 1;
    _view->Deactivate(button, false);
    _analytics.Event("station.container.open", {{"containerindex", std::to_string(button)}});
  });
}

/// Gives the player all gifts that were earned. If a gift finds no room, it stays, and the window stays open.
void ChristmasManager::OnTakeGiftAndClose() {
  if (const auto dublons = _instance->Find("Dublons"); IsOpened(kDublons) && dublons->Value > 0)
    _dublonSignals.DublonAdd.Fire(static_cast<int>(std::exchange(dublons->Value, 0)), "Christmas");
  bool isAll = !Gift(0).Thing() || TakeProduct(Gift(0));
  if (IsOpened(kSecondGift) && Gift(1).Thing()) isAll &= TakeProduct(Gift(1));
  if (!isAll) {
    _view->ShowInventoryFull();
    return RefreshAll();
  }
  Gift(1).Reset();
  for (const int button : {kDublons, kSecondGift}) IsOpened(button) = 0;
  RefreshAll();
  _windows.Close<windows::BackpackManager>();
}

}  // namespace game::stations
