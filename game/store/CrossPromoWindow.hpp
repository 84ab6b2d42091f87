// Shows our other games: with a small image in the main menu, and in a window, which only a play script opens
// at present. Neither appears before all images are there.
#pragma once

#include "game/core/DataService.hpp"
#include "game/store/CrossPromo.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::store {

/// Shows one of our other games, and chooses again after a change of the language. A press opens its page.
class CrossPromoObject : public engine::Component {
 public:
  void Inject(CrossPromoManager& promo, ui::ILocalizationLanguage& language);

 private:
  void OnCreated() override;
  void OnFrame() override;
  void OnClick(engine::PointerEvent&) override;

  CrossPromoManager* _promo = nullptr;
  ui::ILocalizationLanguage* _language = nullptr;
  ui::Language _currentLanguage{};
  int _randomApp = 0;
  engine::Ref<engine::Object> _body;
  engine::Ref<engine::Image> _appIcon;
  engine::Ref<engine::Label> _appName;
  FIELDS(CrossPromoObject, _body, _appIcon, _appName)
};

class CrossPromoWindowView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const ui::Action& onOk);
  void SetImage(engine::SpriteRef picture) { _image->SetSprite(std::move(picture)); }

 private:
  engine::Ref<engine::Image> _image;
  engine::Ref<ui::UISimpleButton> _ok;
  FIELDS(CrossPromoWindowView, _image, _ok)
};

/// Shows one of our other games. Opened with its number in the list.
class CrossPromoWindowManager : public ui::AbstractWindowManager<CrossPromoWindowView>,
                                public ui::IPopUp,
                                public ui::IOpen<int> {
 public:
  void Open(int value) override { _randomApp = value; }
  void Listen() override;

 private:
  void OnOk();

  CrossPromoManager& _promo = engine::Bound();
  int _randomApp = 0;
};

/// Opens the window when it is due, and once in a scene at most.
class CrossPromoWindowStarter {
 public:
  static constexpr const char* SAVE_SHOW_COUNTER = "crosspromo.show.counter";

  void Start();
  bool IsNeedShow();             // also counts its calls
  int AppWithFreeImpressions();  // -1 when all games have been shown often enough

 private:
  CrossPromoManager& _promo = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  bool _isCrosspromAlreadyStarted = false;
};

/// Moves in front of its neighbours every 10 frames, but only 6 times. Nothing uses it at present.
class ObjectOnTop : public engine::Component {
 private:
  void OnStarted() override { _count = 0; }
  void OnFrame() override;

  int _paus = 0, _count = 0;
  FIELDS(ObjectOnTop)
};

}  // namespace game::store
