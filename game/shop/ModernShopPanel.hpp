// The shop's window: its rubrics, and the cards of the open one.
#pragma once

#include <map>

#include "engine/base/Lasting.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Steps.hpp"
#include "game/shop/ModernShopCards.hpp"
#include "game/shop/ModernShopView.hpp"
#include "game/shop/RedMarkerShop.hpp"
#include "game/ui/Panels.hpp"

namespace game::shop {

class ModernShopPanel : public ui::AbstractPanelManager<ModernShopView, ui::IBank>, public core::IStepable {
 public:
  /// The rubric to begin at when it is shown next.
  static inline engine::Lasting<std::string> NeedOpenRubric{};

  std::string Uid() const override { return "RegularIAPs"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override;
  void Unlisten() override;
  /// Offers end and mail comes while the shop is open. Below a popup it waits: a box that is being opened
  /// there keeps its secret.
  bool IsPaused() const override { return !_isOnTop; }
  void Step() override;

  /// Praises a rubric; `None` no longer does.
  void SetRubricRibbon(const std::string& rubric, TypeRibbon ribbon);

 private:
  void OnRubricClick(const ModernShopRubric& rubric);
  void OpenRubric(const std::string& uid);
  void Refresh();
  void ShowRubrics();
  void ShowGoods();
  bool IsShown(const ModernShopRubric& rubric) const;
  ModernShopView::Rubric Describe(const ModernShopRubric& rubric) const;

  ModernShopCards& _cards = engine::Bound();
  ModernShopMail& _mail = engine::Bound();
  const MailManager& _messages = engine::Bound();
  RedMarkEveryDayManager& _marks = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  const ModernShopData& _data = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();

  std::vector<const ModernShopRubric*> _rubrics;  // those that are shown
  const ModernShopRubric* _rubric = &_data.GetRubric(TypeModernShopRubric::Mail);
  std::vector<ModernShopCell> _goods;          // of the open one
  std::vector<MailMessage> _shownMail;         // when that is the mailbox
  std::map<std::string, TypeRibbon> _ribbons;  // by their rubrics
  std::int64_t _shownSecond = 0;
  bool _isOnTop = false;
};

}  // namespace game::shop
