// The shop's window: its rubrics, and the cards of the open one.
#pragma once

#include <map>

#include "engine/base/Lasting.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/shop/ModernShopCards.hpp"
#include "game/shop/ModernShopView.hpp"
#include "game/shop/RedMarkerShop.hpp"
#include "game/ui/Panels.hpp"

namespace game::shop {

class ModernShopPanel : public ui::AbstractPanelManager<ModernShopView, ui::IBank>, public core::IStepable {
 public:
  /// The rubric to open when the shop is shown next; "" opens the last one again.
  static inline engine::Lasting<std::string> NeedOpenRubric{};

  std::string Uid() const override { return "RegularIAPs"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override;
  void Unlisten() override;
  /// The open shop follows offers that end and mail that comes, but not below a popup. In the popup a box may
  /// be opening, whose prizes are in the mailbox before they are shown.
  bool IsPaused() const override { return !_isOnTop; }
  void Step() override;

  /// Puts a ribbon on a rubric; `None` takes it off. Nothing calls this yet.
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

  std::vector<const ModernShopRubric*> _rubrics;  // the shown rubrics
  const ModernShopRubric* _rubric = &_data.GetRubric(TypeModernShopRubric::Mail);
  std::vector<ModernShopCell> _goods;          // the cards of the open rubric
  std::vector<MailMessage> _shownMail;         // the messages that were shown last
  std::map<std::string, TypeRibbon> _ribbons;  // by rubric
  std::int64_t _shownSecond = 0;
  bool _isOnTop = false;
};

}  // namespace game::shop
