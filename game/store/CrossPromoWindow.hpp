// Where our other games are shown: a small picture in the main menu, and a window now and then. Both stay
// away while there is nothing to show.
#pragma once

#include "game/core/DataService.hpp"
#include "game/store/CrossPromo.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::store {

/// Shows one of our other games until the player changes the language, and leads to its page.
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

/// Opened with the number of the game.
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

/// Opens the window when it is due, and once at most.
class CrossPromoWindowStarter {
 public:
  static constexpr const char* SAVE_SHOW_COUNTER = "crosspromo.show.counter";

  void Start();
  bool IsNeedShow();             // counts how often it is asked
  int AppWithFreeImpressions();  // -1 when all have been shown often enough

 private:
  CrossPromoManager& _promo = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  bool _isCrosspromAlreadyStarted = false;
};

/// Comes to the front of its neighbours a few times after it has appeared, when they have settled.
class ObjectOnTop : public engine::Component {
 private:
  void OnStarted() override { _count = 0; }
  void OnFrame() override;

  int _paus = 0, _count = 0;
  FIELDS(ObjectOnTop)
};

}  // namespace game::store
