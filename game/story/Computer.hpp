// The computer in the barn. Without power its keys only click. Later it says good evening, and in the end it
// asks for ten digits. The statistic "Open.Computer.3" opens its window in this third state.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowKeys.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::save {
class GameDataSaver;
}
namespace game::story {

enum class TypeComputer { Broken, Repaired, Ready };
NAMES(TypeComputer, Broken, Repaired, Ready)

class ComputerWindowView : public ui::SlidingWindowPrefab, public ui::IHandlesKeys {
 public:
  static constexpr int kErase = 10;  // index of the erase key, after the digits

  void Show(const std::string& text, const std::string& code);
  void Listen(const std::function<void(int)>& onKey, const ui::Action& onOpen, const ui::Action& onClose);
  void EnableOpenButton(bool isEnable) { _open->SetBlockedWithChangeTransparency(!isEnable); }

 private:
  using AbstractWindowPrefab::Show;
  void OnLateFrame() override;

  engine::Ref<engine::Label> _text, _code;
  std::vector<engine::Ref<ui::UISimpleButton>> _keys;
  engine::Ref<ui::UISimpleButton> _open;
  FIELDS(ComputerWindowView, _text, _code, _keys, _open)
};

class ComputerWindowManager : public ui::AbstractWindowManager<ComputerWindowView>,
                              public ui::IPopUp,
                              public ui::IOpen<TypeComputer> {
 public:
  void Open(TypeComputer state) override;
  void Listen() override;
  void HideWithAnimation(ui::Action onComplete) override;

 private:
  void OnKey(int key);
  void OnOpen();
  void Say(const std::string& text);
  /// Whether the right code was typed before the story asks for it.
  bool IsEarly() const;

  ui::LocalizationManager& _localization = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  TypeComputer _state = TypeComputer::Broken;
  std::string _code, _outcome;  // `_outcome`: the statistic to count when the window closes
};

class ComputerStarter {
 public:
  ComputerStarter() {
    engine::Bound<core::StatisticsHappened>().Listen(this, &ComputerStarter::OnStatistics);
  }

 private:
  void OnStatistics(const std::string& key, int);

  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::story
