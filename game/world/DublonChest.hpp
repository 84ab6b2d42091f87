// Sea chests dry on the dove before they can be opened. Their window tells what a chest may hold and how long
// it still takes, and shortens the wait for dublons or a film.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/progression/TimeDropManager.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/world/DropContainersOnDove.hpp"

namespace game::world {

enum class DublonChestState { Offered, Filling, Full };

class DublonChestWindowView : public ui::SlidingWindowPrefab {
 public:
  struct Content {
    std::string Header, Icon, FilmText;
    std::vector<std::string> Groups;  // a line each
  };

  /// `onOpen` is for the button that builds the chest and for the one that opens it. Only one of them shows.
  void Listen(const ui::Action& onSpeedUp, const ui::Action& onFilm, const ui::Action& onOpen,
              const ui::Action& onClose);
  void SetContent(const Content& content);
  void SetState(DublonChestState state, bool withFilm);
  void SetTime(const std::string& text) { _time->SetText(text); }
  void SetCost(int dublons) { _speedUp->SetType(dublons); }

 private:
  engine::Ref<engine::Label> _header, _time;
  engine::Ref<engine::Image> _icon;
  std::vector<engine::Ref<engine::Label>> _groups;
  engine::Ref<ui::ButtonWithCost> _speedUp;
  engine::Ref<ui::UISimpleButton> _film, _open, _build;
  engine::Ref<engine::Label> _filmText;
  FIELDS(DublonChestWindowView, _header, _time, _icon, _groups, _speedUp, _film, _open, _build, _filmText)
};

struct DublonChestWindowValue {
  std::string Unique;  // the chest's; "" before it is built
  ui::Action OnOpen;   // builds the chest, or opens it
  const DropContainerModel* Drop = nullptr;
};

class DublonChestWindowManager : public ui::AbstractWindowManager<DublonChestWindowView>,
                                 public ui::IPopUp,
                                 public ui::IOpen<DublonChestWindowValue>,
                                 public engine::ITickable {
 public:
  void Open(DublonChestWindowValue value) override;
  void Listen() override;
  void Tick() override;

  /// The dublons that end a wait of `seconds`: a fixed price for each ten minutes, rounded up.
  int Cost(int seconds) const;

 private:
  void Refresh();
  void OnSpeedUp();
  void OnFilm();
  void OnOpen();
  void OnClose();
  int FilmMinutes() const;
  std::string TextOf(DublonChestState state, int seconds);

  ui::LocalizationManager& _localization = engine::Bound();
  const items::Items& _items = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  progression::TimeDropManager& _timeDrops = engine::Bound();
  DublonChestWindowValue _value;
};

struct DublonChestValueForPush {
  std::string Uid;
  int Time = 0;  // seconds until the chest can be opened
};

class DublonChestWindowStarter {
 public:
  /// Shows how long the chest still takes. If the wait is over, `onOpenDrop` opens the chest at once.
  void Open(engine::Object& chest, const std::string& uid, std::function<void(engine::Object&)> onOpenDrop);
  /// Shows what a chest may hold before it is built. `onStartButton` builds the chest.
  void OpenFake(const std::string& uid, ui::Action onStartButton);
  /// Data for push notifications, one for each box on the dove, in the order of their building.
  std::vector<DublonChestValueForPush> GetDataForPushes() const;

 private:
  ui::WindowsController& _windows = engine::Bound();
  DropContainersOnDoveSaver& _saver = engine::Bound();
  progression::TimeDropManager& _timeDrops = engine::Bound();
  const DropContainers& _dropContainers = engine::Bound();
};

}  // namespace game::world
