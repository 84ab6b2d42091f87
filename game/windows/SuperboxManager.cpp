#include "game/windows/SuperboxManager.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/story/Journal.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"
#include "game/windows/SuperboxReceivePrize.hpp"
#include "game/world/LockpickShop.hpp"

namespace game::windows {
namespace {

using ui::SceneObjectHelpers;

constexpr const char* SAVE_KEY = "save.timer.superbox";
constexpr const char* kPlacement = "superbox";
using engine::clock::kTicksPerDay;

}  // namespace

COMPONENT(SuperboxWindow)

void SuperboxWindow::SetChest(const std::string& header, const std::string& text, const std::string& icon) {
  _header->SetText(header);
  _text->SetText(text);
  ui::UISupport::SetSprite(_icon, icon);
}

void SuperboxWindow::SetPrizes(const std::vector<const items::Item*>& prizes) {
  for (size_t slot = 0; slot < _slots.size(); ++slot) {
    SceneObjectHelpers::SetActive(_slots[slot], slot < prizes.size());
    if (slot < prizes.size()) _slots[slot]->Set(*prizes[slot], 0, false, -1);
  }
}

void SuperboxWindow::SetWays(const Ways& ways) {
  SceneObjectHelpers::SetActive(_open, ways.Open);
  SceneObjectHelpers::SetActive(_wait, ways.Wait);
  SceneObjectHelpers::SetActive(_go, ways.Go);
  SceneObjectHelpers::SetActive(_free, ways.Free);
  SceneObjectHelpers::SetActive(_lockpick, ways.Lockpick);
  SceneObjectHelpers::SetActive(_close, ways.Close);
  SceneObjectHelpers::SetActive(_dublons, ways.Dublons > 0);
  _dublons->SetType(ways.Dublons);
}

void SuperboxWindow::Listen(const Handlers& handlers, bool canClose) {
  ListenTo(_open, handlers.OnOpen);
  ListenTo(_go, handlers.OnGo);
  ListenTo(_free, handlers.OnFree);
  ListenTo(_dublons, handlers.OnDublons);
  ListenTo(_lockpick, handlers.OnLockpick);
  if (canClose) ListenToClose(handlers.OnClose);
}

void SuperboxManager::Open(SuperboxWindowValue value) {
  constexpr int kUsualPrice = 6;
  _value = std::move(value);
  if (_value.Type == TypeSuperbox::Ordinary && _value.DublonsCost == 0) _value.DublonsCost = kUsualPrice;
}

const char* SuperboxManager::Table() const {
  return _value.Type == TypeSuperbox::AchivFree ? "AchivBox" : "SuperBox";
}

std::string SuperboxManager::Name() const {
  return _localization.Get(IsPrize()                                ? "SuperboxFree.Name"
                           : _value.Type == TypeSuperbox::AchivFree ? "AchivBox.Name"
                                                                    : "Superbox.Name");
}

void SuperboxManager::Show() {
  if (Wait() > kTicksPerDay) BeginWait();  // the clock was set back
  const bool isDaily = _value.Type == TypeSuperbox::Ordinary && !shop::MarketProxy::IS_ONE_BUY;
  _view->SetChest(Name(), _localization.Get(isDaily ? "Label.SuperChestText" : "Label.ChestMayHold"),
                  "Items/" + (_value.Item.empty() ? Table() : _value.Item));
  std::vector<const items::Item*> prizes;
  for (const auto& prize : _dropContainers.GetRarePrizesFromContainerChance(Table(), 3, 10))
    prizes.push_back(&_items.Get(prize.Item));
  _view->SetPrizes(prizes);
  Step();
  AbstractWindowManager::Show();
}

void SuperboxManager::Listen() {
  _view->Listen({.OnOpen = [this] { OnOpen(); },
                 .OnGo = [this] { OnGo(); },
                 .OnFree = [this] { OnFree(); },
                 .OnDublons = [this] { OnDublons(); },
                 .OnLockpick = [this] { OnLockpick(); },
                 .OnClose = OnBack()},
                Ways().Close);
}

void SuperboxManager::Step() {
  _view->SetWays(Ways());
  _view->SetWait(core::TimeUtil::GetHMS(std::max<engine::clock::Ticks>(0, Wait())));
}

void SuperboxManager::BeginWait() { _data.SetLong(SAVE_KEY, engine::clock::Local() + kTicksPerDay); }

int SuperboxManager::SecondsToFree(core::IDataService& data) {
  const engine::clock::Ticks left = data.GetLong(SAVE_KEY) - engine::clock::Local();
  return static_cast<int>(std::clamp<engine::clock::Ticks>(left, 0, kTicksPerDay) /
                          engine::clock::kTicksPerSecond);
}

engine::clock::Ticks SuperboxManager::Wait() const {
  return _data.GetLong(SAVE_KEY) - engine::clock::Local();
}

SuperboxWindow::Ways SuperboxManager::Ways() const {
  const bool isBuyer = shop::MarketProxy::IS_ONE_BUY;
  switch (_value.Type) {
    case TypeSuperbox::Free:
      return {.Free = true, .Close = false};
    case TypeSuperbox::AchivFree:
      return {.Free = true};
    case TypeSuperbox::Go:
      return {.Go = true};
    case TypeSuperbox::Chest:
      return {.Open = !isBuyer && _value.DublonsCost == 0, .Lockpick = true, .Dublons = _value.DublonsCost};
    case TypeSuperbox::Ordinary:
      break;
  }
  const bool isReady = Wait() <= 0;
  return {.Open = !isBuyer && isReady, .Wait = !isBuyer && !isReady, .Dublons = _value.DublonsCost};
}

void SuperboxManager::OnOpen() {
  const auto open = [this](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success) return;
    if (_value.Type == TypeSuperbox::Ordinary) {
      BeginWait();
      _statisticsAdd.Fire("WatchVideoSuperbox", 1);
    }
    OnFree();
  };
  _films.ShowVideo(kPlacement, open, std::string(engine::NameOf(_value.Type)));
}

void SuperboxManager::OnFree() {
  const ui::Action onOpened = std::exchange(_value.OnVideoCompleted, nullptr);
  ui::Do(onOpened);
  Close();
  _windows.Window<SuperboxReceivePrizeManager, SuperboxWheel>().Fire({Table(), Name()});
}

void SuperboxManager::OnDublons() {
  _dublonSignals.DublonSubtract.Fire(
      {.Value = _value.DublonsCost, .OnEnough = [this] { OnFree(); }, .Placement = kPlacement});
}

/// Opens the journal at the quest whose prize the chest is.
void SuperboxManager::OnGo() {
  const quests::Quest* const quest = *quests::QuestManager::IsNowSuperboxQuestActive;
  _onBackFull.Fire();
  _windows.Window<story::UltraModernJournalManager, story::OpenJournalPanelValue>().Fire(
      {.Tab = story::TabNames::MainQuests, .Value = quest ? quest->Uid : ""});
}

void SuperboxManager::OnLockpick() {
  if (!_backpacks.GetLargeBackpack()->Contains("Lockpick", 1))
    return _windows.Window<world::LockpickShopWindowManager>().Fire();
  const auto open = [this] {
    _removeItem.Fire("Lockpick", 1, "Superbox." + std::string(engine::NameOf(_value.Type)));
    OnFree();
  };
  _tryRemoveItems.Fire(
      {.Ingredients = {{.Thing = {"Lockpick"}, .Item = &_items.Get("Lockpick"), .Amount = 1}},
       .OnEnough = open,
       .Placement = "buy.lockpick.for.chestinsea"});
}

}  // namespace game::windows
