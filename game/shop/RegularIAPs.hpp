// A simple list of packs of gold, above it a film that earns some. Only scripts show this list.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Window.hpp"

namespace game::shop {

class UIVideoCell : public engine::Component {
 public:
  void Listen(const ui::Action& click, int cost);
  void Unlisten() { _show->Unlisten(); }
  void SwitchTimer(int step, int maxStep);  // `step` films of `maxStep` are left
  void SetTime(const std::string& text) { _timer->SetText(text); }
  void Activate(bool active) { _button->Owner().SetActive(active); }

 private:
  engine::Ref<ui::UISimpleButton> _show;
  engine::Ref<engine::Label> _step, _timer, _cost;
  engine::Ref<engine::Image> _button;
  FIELDS(UIVideoCell, _show, _step, _timer, _cost, _button)
};

/// What the list shows of a pack.
struct UIRegularIAPCell {
  std::string Icon, Name, Count, Cost, Sale;
  bool BestSeller = false, BestCost = false;
  FIELDS(UIRegularIAPCell, Icon, Name, Count, Cost, Sale, BestSeller, BestCost)
};

class UIRegularIAPsPanel : public ui::AbstractPanel {
 public:
  void Inject(ui::LocalizationManager& localization, MarketProxy& market, engine::AppPaused& paused,
              engine::AppFocused& focused);

  void Listen(const std::function<void(const store::Goods&)>& onBuy, const ui::Action& onVideo,
              const std::function<void(bool)>& onPause);
  void Unlisten() override;
  void SetRecipes(const std::vector<store::Goods>& goodList, const std::vector<store::IAPItem>& iapItemList);
  UIVideoCell& VideoCell() { return *_videoCell; }

 private:
  void OnPaused(bool paused);
  void OnFocused(bool focused) { OnPaused(!focused); }

  engine::Ref<ui::List> _iaps;
  engine::Ref<UIVideoCell> _videoCell;
  FIELDS(UIRegularIAPsPanel, _iaps, _videoCell)

  ui::LocalizationManager* _localization = nullptr;
  MarketProxy* _market = nullptr;
  std::vector<store::Goods> _goods;
  ui::Action _onVideo;
  std::function<void(bool)> _onPause;
};

}  // namespace game::shop
