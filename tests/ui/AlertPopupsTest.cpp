#include <gmock/gmock.h>

#include "game/ui/AlertPopups.hpp"
#include "game/ui/Install.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace alert_popups_test {

using namespace game;
using namespace game::ui;
using engine::Object;
using testing::ElementsAre;

struct Base : AbstractWindowManager<YesNoPopup> {
  void Show() override {}
  void Listen() override {}
};

struct AlertPopups : TouchedScreen {
  AlertPopups() {
    canvas->Add<UIHudInterface>();
    InstallUi(scene);
    InstallUiOfScene(scene);
    scene.Bind<core::UnloadLevel>();
    BindWindow<YesNoPopup, YesNoPopupManager>(scene, "YesNoPopup");
    BindWindow<UIAlertPopup, AlertPopupManager, SimpleAlertManager>(scene, "AlertPopup");
    BindWindow<UIAlertAttentionPopup, AlertAttentionPopupManager>(scene, "AlertAttentionPopup");
    BindManager<Base>(scene);
    scene.Start();
    scene.Get<WindowsController>().Window<Base>().Fire();
  }

  template <class T, class Value>
  void Open(Value value) {
    scene.Get<WindowsController>().Window<T, Value>().Fire(value);
    Play(0.5);
  }
  template <class View>
  Object& Panel() {
    return *scene.Get<View>().Owner().At("Main/Panel");
  }
  template <class View>
  std::string Text(const std::string& path) {
    return Panel<View>().At(path)->template Find<engine::Label>()->GetText();
  }
  template <class View>
  void Tap(const std::string& path) {
    engine::Pointer::Press(*Panel<View>().At(path));
    Play(0.5);
  }
  Action Say(const std::string& what) {
    return [=, this] {
      heard.push_back(what + " at " + std::to_string(scene.Get<WindowsController>().OpenWindows()));
    };
  }

  engine::Container scene;
  std::vector<std::string> heard;
};

TEST_F(AlertPopups, AQuestionIsAnsweredOnce) {
  const auto ask = [&](bool after) {
    Open<YesNoPopupManager>(
        YesNoData{.Uid = "Training", .OnYes = Say("yes"), .OnNo = Say("no"), .YesAfter = after});
  };
  ask(true);
  EXPECT_EQ(Text<YesNoPopup>("Header"), "More Hints?");
  Tap<YesNoPopup>("Buttons/Yes");
  ask(false);
  Tap<YesNoPopup>("Buttons/Yes");
  ask(true);
  Tap<YesNoPopup>("Close");
  EXPECT_THAT(heard, ElementsAre("yes at 1", "yes at 2", "no at 1"));

  Open<YesNoPopupManager>(YesNoData{.Uid = "Training", .GrayIcons = true});
  engine::Pointer::Press(*scene.Get<YesNoPopup>().Owner().At("Main/Back"));
  EXPECT_EQ(scene.Get<WindowsController>().OpenWindows(), 1);
}

TEST_F(AlertPopups, AnAnswerCanAskTheNextQuestion) {
  const auto next = [&] {
    Say("first")();
    Open<YesNoPopupManager>(YesNoData{.Uid = "Training", .OnYes = Say("second")});
  };
  Open<YesNoPopupManager>(YesNoData{.Uid = "SpOff", .OnYes = next});
  Tap<YesNoPopup>("Buttons/Yes");
  EXPECT_TRUE(scene.Get<YesNoPopup>().Owner().IsActive());
  Tap<YesNoPopup>("Buttons/Yes");
  EXPECT_THAT(heard, ElementsAre("first at 1", "second at 1"));
}

TEST_F(AlertPopups, TextsWithoutAHeaderAskForAttention) {
  Open<AlertPopupManager>(std::string("NoVideo"));
  EXPECT_EQ(Text<UIAlertPopup>("Header"), "Please note");
  EXPECT_EQ(Text<UIAlertPopup>("Text"), "No film is running just now. Try again a little later.");
  Tap<UIAlertPopup>("Buttons/Ok");
  Open<AlertAttentionPopupManager>(std::string("NoVideo"));
  EXPECT_EQ(Text<UIAlertAttentionPopup>("Attention"), "Please note");
  Tap<UIAlertAttentionPopup>("Close");
  EXPECT_EQ(scene.Get<WindowsController>().OpenWindows(), 1);

  Open<SimpleAlertManager>(SimpleAlertValue{"Storm", "It is coming.", Say("closed")});
  Tap<UIAlertPopup>("Buttons/Ok");
  EXPECT_THAT(heard, ElementsAre("closed at 2"));  // the opener has to close the popup
}

}  // namespace alert_popups_test
