// The gallery's pages of windows, and of controls and effects of the play screen.
#include "commands/Gallery.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "game/startup/PauseWindow.hpp"
#include "game/startup/PrivacyUpdate.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Joypads.hpp"
#include "game/ui/Joys.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/windows/ExitFromGame.hpp"

namespace gallery {

/// Called by a popup's buttons. Shows which answer was given, and closes the popup.
using Answer = std::function<void(const std::string&)>;

// There is one Fill for each view that Popup can show, and the view's type picks it. The listeners
// copy `answer`, because they are called long after Fill has returned and its argument is gone.
void Fill(UIPopupWindow1Button& view, ILocalization& texts, const Answer& answer) {
  view.SetText(texts.Get("Popups.LoginError.Description"));
  view.Listen([=] { answer("closed"); }, [=] { answer("ok"); });
}
void Fill(windows::UIExitFromGameView& view, ILocalization&, const Answer& answer) {
  view.Listen([=] { answer("closed"); }, [=] { answer("cancelled"); }, [=] { answer("quit"); });
}
// The order of the callbacks belongs to each view: here the confirming one comes first and the
// closing one second, the other way round from the popup with one button.
void Fill(UIInfoWindowNoAdv& view, ILocalization&, const Answer& answer) {
  view.Listen([=] { answer("ok"); }, [=] { answer("closed"); });
}
void Fill(UIGoToStatusStoragePopup& view, ILocalization& texts, const Answer& answer) {
  view.Refresh(texts.Get("Popups.NoFoodStorage.Header"), texts.Get("Popups.NoFoodStorage.Description"),
               texts.Get("Buttons.Build"));
  view.Listen([=] { answer("build"); }, [=] { answer("closed"); });
}
void Fill(startup::UIPrivacyUpdateView& view, ILocalization&, const Answer& answer) {
  view.Listen([=] { answer("accepted"); }, [=] { answer("more"); });
}

// Stands in for a popup's real logic: whichever button is pressed, its answer is shown in the
// gallery and the window closes. A view fits if there is a Fill for it.
template <class View>
class Popup : public AbstractWindowManager<View>, public IPopUp {
  void Listen() override {
    // `this->` is needed because the base depends on the template's parameter, and its members are
    // not found without it.
    Fill(*this->_view, _texts, [this](const std::string& answer) {
      _gallery.Say(answer);
      this->Close();
    });
  }

  // References are bound when the popup is made, so both must be available in the scene by then.
  GalleryView& _gallery = engine::Bound();
  ILocalization& _texts = engine::Bound();
};

// The pause window with callbacks that mostly just tell the gallery what was pressed. The language
// is the exception, as it really changes.
class Settings : public AbstractWindowManager<startup::UIPauseView> {
  void Show() override {
    _view->SetId("7f3a-19c0-55be");
    // Chosen at each showing, so after a change of language the right network appears the next
    // time the window opens. The base's Show comes last, when the view has been filled.
    _view->ShowPages({_language.CurrentLanguage() == Language::Russian ? "Vk" : "Facebook", "Discord"}, true);
    AbstractWindowManager::Show();
  }
  void Listen() override {
    // Makes a callback out of a text. The inner lambda copies the string, as the argument is a
    // temporary that is gone by the time a button is pressed.
    const auto say = [this](const std::string& what) { return [=, this] { _gallery.Say(what); }; };
    const auto tell = [this](const std::string& what) {
      return [=, this](float value) { _gallery.Say(what + " " + engine::NumberText(value, 2)); };
    };
    _view->Listen(
        {.Close = OnBack(),
         .Volume1 = tell("sounds"),
         .Volume2 = tell("music"),
         .Sensivity = tell("look speed"),
         .Language = [this](int way) { way > 0 ? _language.NextLanguage() : _language.PreviousLanguage(); },
         .Vibrate = [this] { _view->SetVibration(_vibration = !_vibration); },
         .Graphics = [this] { _view->SetGraphics(_graphics = !_graphics); },
         .Fps = [this] { _view->SetFps(_fps = !_fps); },
         .Restore = say("restored"),
         .NewGame = say("new life"),
         .Social = [this](const std::string& network) { _gallery.Say(network); },
         .RateUs = say("rated"),
         .Copy = say("copied"),
         .SaveProgress = say("signed in"),
         .MainMenu = say("menu")});
  }

  GalleryView& _gallery = engine::Bound();
  ILocalizationLanguage& _language = engine::Bound();
  // Flipped at each press and handed to the view. They belong to the manager and affect nothing
  // but the switches.
  bool _vibration = true, _graphics = true, _fps = true;
};

// Pairs a view with its Popup, so another popup of this kind takes a Fill, a line in the installer
// and a button on the page.
template <class View>
void BindPopup(engine::Container& scene, const std::string& name) {
  BindWindow<View, Popup<View>>(scene, name);
}

class GalleryWindows : public engine::Installer {
  void Install(engine::Container& scene) override {
    // The first three keep the game's own managers. The five popups after them get Popup instead,
    // so pressing quit, for example, only shows "quit".
    BindWindow<ui::YesNoPopup, ui::YesNoPopupManager>(scene, "YesNoPopup");
    BindWindow<ui::UIAlertPopup, ui::AlertPopupManager>(scene, "AlertPopup");
    BindWindow<ui::UIAlertAttentionPopup, ui::AlertAttentionPopupManager>(scene, "AlertAttentionPopup");
    BindPopup<UIPopupWindow1Button>(scene, "AlertSplashScreen");
    BindPopup<windows::UIExitFromGameView>(scene, "ExitFromGame");
    BindPopup<UIInfoWindowNoAdv>(scene, "InfoPanelNoAdv");
    BindPopup<UIGoToStatusStoragePopup>(scene, "GoToStatusStorage");
    BindPopup<startup::UIPrivacyUpdateView>(scene, "PrivacyUpdateWindow");
    BindWindow<startup::UIPauseView, Settings>(scene, "Pause");
  }
};
COMPONENT(GalleryWindows)

class WindowsPage : public Page {
 public:
  void Inject(WindowsController& windows) { _windows = &windows; }

 private:
  void OnStarted() override {
    Opens<ui::YesNoPopupManager>(
        "Yes or no",
        ui::YesNoData{.Uid = "MainMenu", .OnYes = [this] { Say("yes"); }, .OnNo = [this] { Say("no"); }});
    // The text is made a std::string because Opens deduces the signal's type from its arguments,
    // and a bare literal would ask for a window that takes a const char*.
    Opens<ui::AlertPopupManager>("Alert", std::string("QuestSoon"));
    Opens<ui::AlertAttentionPopupManager>("Attention", std::string("NoInternet"));
    Opens<Popup<UIPopupWindow1Button>>("Message");
    Opens<Popup<windows::UIExitFromGameView>>("Quit");
    Opens<Popup<UIInfoWindowNoAdv>>("No film");
    Opens<Popup<UIGoToStatusStoragePopup>>("Larder");
    Opens<Popup<startup::UIPrivacyUpdateView>>("Privacy");
    Opens<Settings>("Settings");
  }
  // Logic and the types of the values together select the window's signal. The values are copied
  // into the listener, and the same ones are fired at every press.
  template <class Logic, class... Value>
  void Opens(const std::string& button, Value... value) const {
    On(button, [=, this] { _windows->Window<Logic, Value...>().Fire(value...); });
  }

  WindowsController* _windows = nullptr;
};
COMPONENT(WindowsPage)

class PlayPage : public Page {
 public:
  void Inject(core::Damage& damage, player::PlayerStatus& status, hud::Shading& shading) {
    _damage = &damage;
    // Points into the status object, which therefore has to outlive the page.
    _health = &status.Health;
    _shading = &shading;
  }

 private:
  void OnStarted() override {
    _health->Value = _health->Maximum;
    // The stick and the touchpad only store their values in _joys, and OnFrame reads them from
    // there.
    At<UIStick>("Stick").Listen([this](float x) { _joys.Sideways.Set(x); },
                                [this](float y) { _joys.Straight.Set(y); });
    At<UITouchpad>("Look").Listen([this](float x) { _joys.Yaw.Set(x); },
                                  [this](float y) { _joys.Pitch.Set(y); });
    // x runs from left to right and z from behind to ahead, with each place 5 units away.
    const std::pair<const char*, glm::vec3> sides[] = {
        {"Ahead", {0, 0, 5}}, {"Behind", {0, 0, -5}}, {"Left", {-5, 0, 0}}, {"Right", {5, 0, 0}}};
    for (const auto& [name, place] : sides)
      On(std::string("Hits/") + name, [this, place = place] {
        _damage->Fire(true, "Shark", 5);
        At<hud::UIZoneDamage>("Zones").Act(1, place);
      });
    // This and the next button set the two ends of the range directly, without going through the
    // damage signal.
    On("Hits/Weak", [this] { _health->Value = 0; });
    On("Hits/Heal", [this] { _health->Value = _health->Maximum; });
    // The flag is all that differs between sleep and travel here. The text appears when the
    // shading calls back.
    On("Dark/Sleep", [this] { _shading->ShowShading([this] { Say("slept"); }, true); });
    On("Dark/Travel", [this] { _shading->ShowShading([this] { Say("arrived"); }, false); });
  }
  void OnFrame() override {
    At<engine::Label>("Walk").SetText(engine::NumberText(_joys.Sideways.Value(), 2) + "  " +
                                      engine::NumberText(_joys.Straight.Value(), 2));
    auto& eye = At<engine::Rect>("Eye");
    // Adds to the position at each frame, so the eye moves on while a value isn't zero: a yaw of
    // 0.5 shifts it by 15 in one frame. The label above shows the stick's values as they are.
    eye.SetPosition(eye.GetPosition() + glm::vec2(_joys.Yaw.Value(), _joys.Pitch.Value()) * 30.f);
  }

  core::Damage* _damage = nullptr;
  player::Status* _health = nullptr;
  hud::Shading* _shading = nullptr;
  JoysPlayer _joys;
};
COMPONENT(PlayPage)

}  // namespace gallery
