#include "game/shop/RegularIAPs.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Strings.hpp"

namespace game::shop {

COMPONENT(UIVideoCell)
COMPONENT(UIRegularIAPsPanel)

void UIVideoCell::Listen(const ui::Action& click, int cost) {
  _show->Listen(click);
  _cost->SetText(std::to_string(cost));
}

void UIVideoCell::SwitchTimer(int step, int maxStep) {
  _timer->Owner().SetActive(step < 1);
  _step->SetText(std::to_string(step) + "/" + std::to_string(maxStep));
}

void UIRegularIAPsPanel::Inject(ui::LocalizationManager& localization, MarketProxy& market,
                                engine::AppPaused& paused, engine::AppFocused& focused) {
  _localization = &localization;
  _market = &market;
  paused.Leave(this, &UIRegularIAPsPanel::OnPaused);
  paused.Listen(this, &UIRegularIAPsPanel::OnPaused);
  focused.Leave(this, &UIRegularIAPsPanel::OnFocused);
  focused.Listen(this, &UIRegularIAPsPanel::OnFocused);
}

void UIRegularIAPsPanel::OnPaused(bool paused) {
  if (_onPause) _onPause(paused);
}

void UIRegularIAPsPanel::Listen(const std::function<void(const store::Goods&)>& onBuy,
                                const ui::Action& onVideo, const std::function<void(bool)>& onPause) {
  ListenTo(_iaps, [=, this](int place) { onBuy(_goods[place]); });
  _onVideo = onVideo;
  _onPause = onPause;
}

void UIRegularIAPsPanel::Unlisten() {
  AbstractPanel::Unlisten();
  _onVideo = nullptr;
  _onPause = nullptr;
}

void UIRegularIAPsPanel::SetRecipes(const std::vector<store::Goods>& goodList,
                                    const std::vector<store::IAPItem>& iapItemList) {
  const auto film = std::ranges::find_if(
      iapItemList, [](const store::IAPItem& item) { return engine::Contains(item.Uid, "coins_video"); });
  _videoCell->Owner().SetActive(film != iapItemList.end());
  if (film != iapItemList.end()) _videoCell->Listen([this] { ui::Do(_onVideo); }, film->Rewards.at(0).Amount);

  std::vector<UIRegularIAPCell> cells;
  for (const store::Goods& goods : goodList) {
    const auto& item = *std::ranges::find(iapItemList, goods.Uid, &store::IAPItem::Uid);
    cells.push_back({.Icon = item.Icon_id,
                     .Name = _localization->Get(item.name_lang_key),
                     .Count = core::Helpers::SetSpaces(std::to_string(goods.Reward.at(0).Amount)),
                     .Cost = _market->Price(goods.Uid),
                     .BestSeller = cells.size() == 3,
                     .BestCost = cells.size() == 6});
  }
  _goods = goodList;
  _iaps->Show(cells);
}

}  // namespace game::shop
