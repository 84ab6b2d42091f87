#include "game/player/EffectViewManager.hpp"

#include <algorithm>
#include <cstdlib>

#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/QuestNames.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/shop/StartOfferWindow.hpp"

namespace game::player {
namespace {

constexpr const char* kTemperature = "Temperature";

std::string HeadOf(const std::string& uid) { return uid.substr(0, uid.find('.')); }

/// Whether a lesson teaches eating and drinking with the effect's icon. The lesson comes after the tutorial.
bool IsTutorialEffect(const std::string& uid) {
  return core::Lessons::TutorialDone && (engine::Contains(uid, "Thirst") || engine::Contains(uid, "Hunger"));
}

engine::SpriteRef IconOf(const items::Item* item) { return item ? engine::FindSprite(item->Icon) : nullptr; }

}  // namespace

void EffectViewManager::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _view->Owner().SetSiblingIndex(1);
}

void EffectViewManager::Create(const EffectData& effect) {
  const auto shown = std::find_if(_effects.begin(), _effects.end(),
                                  [&](const std::string& uid) { return HeadOf(uid) == effect.GetHead(); });
  if (shown != _effects.end()) {
    if (effect.View.Background.Image.empty()) _view->ClearBackground(*shown);
    _effects.erase(shown);
  } else if (IsTutorialEffect(effect.Uid)) {
    _statistics.Fire("button.eat.visible", 1);
  }
  _effects.push_back(effect.Uid);
  const bool isHarsh = !effect.View.Background.Image.empty();
  if (isHarsh && effect.GetHead() == kTemperature) Warn(effect);
  _view->SetBackground(effect);
  if (effect.View.Icon.Image.empty())
    _view->ClearEffect(effect);
  else
    _view
        ->ShowEffect(
            effect, [this] { OnOkClick(); }, [this](auto& data) { OnHintClick(data); })
        .EnableInteractable(IsTutorialEffect(effect.Uid));
}

/// Warns of heat and cold, but of each only once in ten minutes, and not when the player only changes hats.
void EffectViewManager::Warn(const EffectData& effect) {
  constexpr double kAgain = 600, kChange = 0.5;  // seconds
  engine::Later(*_view, kChange, [this, uid = effect.Uid, hint = effect.HintKey] {
    const auto told = _warned.find(hint);
    const bool isNew = told == _warned.end() || engine::clock::Game() >= told->second + kAgain;
    if (!isNew || std::ranges::find(_effects, uid) == _effects.end()) return;
    _warned[hint] = engine::clock::Game();
    _alertsShow.Fire(hint);
  });
}

/// Does nothing when another effect on the same characteristic has taken its place.
void EffectViewManager::Remove(const EffectData& effect) {
  if (std::erase(_effects, effect.Uid) == 0) return;
  _view->ClearBackground(effect.Uid);
  _view->ClearEffect(effect);
}

void EffectViewManager::FindHelp(const std::string& uid) {
  const std::string head = HeadOf(uid);
  bool up = true;
  if (head == kTemperature) {
    const auto degrees = engine::ToNumber<int>(std::string_view(uid).substr(head.size() + 1));
    if (!degrees) return;
    const bool isMild = std::abs(*degrees) < 5;
    up = *degrees < 1 || isMild;
    _isVideo = !isMild;
    _need = isMild ? nullptr : _items.NeedForRefill(head, up);
  } else {
    _isVideo = true;
    _need = _items.NeedForRefill(head, true);
  }
  _uid = head + (up ? ".up" : ".down");
}

void EffectViewManager::OnHintClick(items::HintStatusDataBase& data) {
  const std::string head = HeadOf(data.Uid);
  FindHelp(data.Uid);
  if (!_need && _quests.IsActualQuest("UseEatButton"_quest)) {
    GiveFood(head);
    FindHelp(data.Uid);
  }
  data.ButtonIcon = _need ? IconOf(_need->Thing()) : nullptr;
  if (_need) _isVideo = false;
  if (!_need && *shop::PlayersAsBuyers::IsBuyer) {
    if (head == kTemperature)
      _isVideo = false;
    else
      data.ButtonIcon = IconOf(_items.GetSuitableItemForBuyers(head));
  }
  data.IsVideoButton = _isVideo;
}

/// Gives the player something to eat or drink, for the lesson about it.
void EffectViewManager::GiveFood(const std::string& characteristic) {
  const items::Item* const food = _items.GetSuitableItem(characteristic);
  const auto& cells = _backpacks.GetLargeBackpack()->Storage->Cells();
  if (!food || std::none_of(cells.begin(), cells.end(), [](const auto& cell) { return cell->IsEmpty(); }))
    return;
  items::AddItemData request;
  request.Items = {{food->GetUid(), 1}};
  request.NoMessageOnScreen = true;
  _addItems.Fire(request);
}

void EffectViewManager::OnOkClick() {
  if (!_isVideo) {
    if (core::Lessons::TutorialDone) _statistics.Fire("use.eat.button.click", 1);
    if (_need) _consumator.Consume(*_need);
    return;
  }
  if (*shop::PlayersAsBuyers::IsBuyer)
    return _windows.Window<shop::StartOfferWindowManager, shop::StartOfferValue>().Fire(
        {.Products = {"UniversalBuff"}});
  _films.ShowVideo(
      "debaff",
      [this, uid = _uid](store::AdvertiseShow::Result result) {
        if (result == store::AdvertiseShow::Result::Success) _changed.Fire(uid + ".on");
      },
      _uid);
}

}  // namespace game::player
