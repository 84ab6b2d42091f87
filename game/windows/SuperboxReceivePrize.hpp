// The wheel of the super chest. The prize is drawn and given before it turns, so a player who leaves the game
// meanwhile doesn't lose it.
#pragma once

#include "engine/audio/Audio.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/FreezeShownDublons.hpp"
#include "game/items/Items.hpp"
#include "game/ui/List.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/windows/BoxOpening.hpp"
#include "game/world/DropContainers.hpp"

namespace game::windows {

class SuperboxWindowReceivePrize : public ui::SlidingWindowPrefab {
 public:
  struct Prize {
    std::string Icon;
    int Count = 0;
    FIELDS(Prize, Icon, Count)
  };

  void SetHeader(const std::string& header) { _header->SetText(header); }
  /// Turns past all prizes about twice, and stops at the one with the index `prize`.
  void Rotate(const std::vector<Prize>& prizes, int prize, ui::Action onEnd);
  void Hide(ui::Action onComplete) override;

 private:
  void Move(float way);

  engine::Ref<engine::Label> _header;
  engine::Ref<ui::List> _strip;
  engine::Ref<engine::AudioSource> _tick;
  float _cellWidth = 112, _seconds = 4.5f;
  int _passed = 0;  // cells that have passed the pointer
  FIELDS(SuperboxWindowReceivePrize, _header, _strip, _tick, _cellWidth, _seconds)
};

struct SuperboxWheel {
  std::string Table;   // the loot table of the chest
  std::string Header;  // the chest's name
};

class SuperboxReceivePrizeManager : public ui::AbstractWindowManager<SuperboxWindowReceivePrize>,
                                    public ui::IPopUp,
                                    public ui::IPausesTime,
                                    public ui::IOpen<SuperboxWheel> {
 public:
  void Open(SuperboxWheel wheel) override { _wheel = std::move(wheel); }
  void Show() override;
  void Listen() override {}
  /// Closing the window while the wheel turns shows the prize at once.
  void Hide(ui::Action onComplete) override;

 private:
  void ShowPrize(const ui::Action& onClose);

  const world::DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::FreezeShownDublons& _freezeShownDublons = engine::Bound();
  BoxOpening _opening;
  SuperboxWheel _wheel;
  std::optional<PrizeForMainBox> _prize;  // given, and not shown yet
};

}  // namespace game::windows
