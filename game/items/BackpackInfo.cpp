#include "game/items/BackpackInfo.hpp"

#include "engine/scene/Describe.hpp"

namespace game::items {
namespace {

constexpr const char* kPlacement = "backpack_extension";

std::string Part(int part, size_t all) { return std::to_string(part) + "/" + std::to_string(all); }

}  // namespace

COMPONENT(UIBackpackInfoPanel)

void UIBackpackInfoPanel::SetText(const std::string& levels, const std::string& slots) {
  _backpackLevel->SetText(levels);
  _slots->SetText(slots);
}

void UIBackpackInfoPanel::InventoryFull(bool isFull) {
  _ok->Owner().SetActive(isFull);
  _dublons->Owner().SetActive(!isFull);
  _video->Owner().SetActive(!isFull);
}

void UIBackpackInfoPanel::Listen(const ui::Action& onClose, const ui::Action& onDublons,
                                 const ui::Action& onVideo) {
  ListenToClose(onClose);
  ListenTo(_ok, onClose);
  ListenTo(_dublons, onDublons);
  ListenTo(_video, onVideo);
}

/// The next size, or null when the pockets have their largest one.
const StorageModel::Level* BackpackInfoManager::Next() const {
  const std::vector<StorageModel::Level>& levels = _settings.GetModel("Backpack").Levels;
  const size_t level = _settings.GetModel("Backpack").CurrentLevel(_containers.Backpack()->Length());
  return level < levels.size() ? &levels[level] : nullptr;
}

void BackpackInfoManager::Show() {
  const StorageModel& model = _settings.GetModel("Backpack");
  const int size = _containers.Backpack()->Length(), largest = model.MaxSize();
  _view->SetText(Part(model.CurrentLevel(size), model.Maxlevel()), Part(std::min(size, largest), largest));
  _view->InventoryFull(!Next());
  if (const auto* const next = Next()) _view->SetCost(next->Cost);
  WindowLogic::Show();
}

void BackpackInfoManager::Listen() {
  _view->Listen(
      OnBack(), [this] { OnDublons(); }, [this] { OnVideo(); });
}

void BackpackInfoManager::OnDublons() {
  _dublonSignals.DublonSubtract.Fire(
      {.Value = Next()->Cost, .OnEnough = [this] { Extend(); }, .Placement = kPlacement});
}

void BackpackInfoManager::OnVideo() {
  _films.ShowVideo(kPlacement, [this](store::Result result) {
    if (result == store::Result::Success) Extend();
  });
}

void BackpackInfoManager::Extend() {
  _inventoryNext.Fire();
  Close();
}

}  // namespace game::items
