#include "game/windows/SuperboxReceivePrize.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::windows {

COMPONENT(SuperboxWindowReceivePrize)

void SuperboxWindowReceivePrize::Rotate(const std::vector<Prize>& prizes, int prize, ui::Action onEnd) {
  constexpr int kRounds = 4, kLast = 2;  // the strip stops in the third round
  const int count = static_cast<int>(prizes.size());
  std::vector<Prize> strip;
  for (int round = 0; round < kRounds; ++round) strip.insert(strip.end(), prizes.begin(), prizes.end());
  _strip->Show(strip);
  _passed = 0;
  const float stop = (static_cast<float>(kLast * count + prize) + engine::Chance().Float(-0.35f, 0.35f));
  engine::StopTweens(*this);
  engine::Tween(*this)
      .Value(static_cast<float>(std::min(count, 4)), stop, _seconds, [this](float way) { Move(way); })
      .Ease(engine::Easing::OutCubic)
      .Then(std::move(onEnd));
}

void SuperboxWindowReceivePrize::Hide(ui::Action onComplete) {
  engine::StopTweens(*this);
  SlidingWindowPrefab::Hide(std::move(onComplete));
}

/// Moves the strip so far that `way` cells have passed the pointer.
void SuperboxWindowReceivePrize::Move(float way) {
  auto& rect = *_strip->Owner().Find<engine::Rect>();
  rect.SetPosition({-(way + 0.5f) * _cellWidth, rect.GetPosition().y});
  if (const int passed = static_cast<int>(way + 0.5f); std::exchange(_passed, passed) != passed)
    _tick->Play();
}

void SuperboxReceivePrizeManager::Show() {
  AbstractWindowManager::Show();
  _view->SetHeader(_wheel.Header);
  const auto all = _dropContainers.GetAllPrizes(_wheel.Table);
  const auto drawn = _dropContainers.GetRandomPizeFromContainer(_wheel.Table);
  if (!drawn) return Close();
  const auto found = std::ranges::find(all, drawn->Item, &world::DropContainers::ItemWithQuantity::Item);
  const auto stop = found == all.end() ? all.begin() : found;
  _prize = {.Item = &_items.Get(stop->Item), .Count = stop->Quantity};
  _freezeShownDublons.Fire(true);
  _opening.GiveSilently(*_prize, "Superbox");
  _analytics.SuperboxPrizeReceive(stop->Item);

  std::vector<SuperboxWindowReceivePrize::Prize> strip;
  for (const auto& each : all) strip.push_back({_items.Get(each.Item).Icon, each.Quantity});
  _view->Rotate(strip, static_cast<int>(stop - all.begin()), [this] { ShowPrize(OnBack()); });
}

void SuperboxReceivePrizeManager::ShowPrize(const ui::Action& onClose) {
  _freezeShownDublons.Fire(false);
  if (!_prize) return;
  _prize->OnClose = onClose;
  _opening.Show(*std::exchange(_prize, std::nullopt));
}

void SuperboxReceivePrizeManager::Hide(ui::Action onComplete) {
  AbstractWindowManager::Hide([this, onComplete = std::move(onComplete)] {
    onComplete();
    ShowPrize(nullptr);
  });
}

}  // namespace game::windows
