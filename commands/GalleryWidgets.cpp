// The gallery's pages of buttons, of lists, and of bars and icons that show progress.
#include "commands/Gallery.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Template.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/Progress.hpp"
#include "game/ui/PulsingIcon.hpp"
#include "game/ui/QuestButton.hpp"
#include "game/ui/Rewards.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Scrolling.hpp"
#include "game/ui/Sprites.hpp"
#include "game/ui/Tabs.hpp"
#include "game/ui/UnfoldButton.hpp"

namespace gallery {

// Nearly all of these buttons answer through On or Toggle. What a button has to remember between
// presses lives in its listener, not in the page.
class ButtonsPage : public Page {
  void OnStarted() override {
    for (const char* name :
         {"Plain", "Let go anywhere", "Blocked", "Own press", "Icon and count", "With a wait"})
      On(name);
    At<UISimpleButton>("Blocked").SetBlockedWithChangeTransparency(true);
    At<UIButtonTextIconCount>("Icon and count").SetData(UIAtlases::GetSprite("planks"), 12);
    Toggle("Check", [this](bool on) { At<UICheckButton>("Check").SetCheckImage(on); });
    Toggle("Two looks", [this](bool on) { At<UISwitchButton2>("Two looks").Set(on); });
    Toggle("Faint while off", [this](bool on) { At<UISwitchButton3>("Faint while off").Set(on); });
    Toggle("Deaf while off", [this](bool on) { At<UISwitchButton>("Deaf while off").Set(on); });
    // The reference is looked up once and kept in the listener, which runs long after OnStarted
    // has returned.
    Toggle("Chosen by colour", [&look = At<UIElementHighlight>("Chosen by colour")](bool on) {
      on ? look.SetHighlight() : look.SetDefault();
    });
    // Each half, when pressed, puts the other in its place: "On" calls for off, and "Off" for on.
    On("On and off/Widget/On", [this] { ShowSwitch(false); });
    On("On and off/Widget/Off", [this] { ShowSwitch(true); });
    // On and Toggle reach only a UISimpleButton, so controls used through another type are
    // listened to directly and say their own text.
    At<UIAudioButton>("With a sound").Listen([this] { Say("With a sound"); });
    At<UIDublonView>("Dublons").SetDublon(1250);
    At<UIDublonView>("Dublons").Listen([this] { Say("shop"); });
    ShowPrices();
  }

  void ShowSwitch(bool on) const {
    SceneObjectHelpers::ShowEither(Owner().At("On and off/Widget/On"), Owner().At("On and off/Widget/Off"),
                                   on);
  }

  // Makes two buttons step through their looks, one step at each press, and come round to the
  // first again.
  void ShowPrices() {
    auto& price = At<ButtonWithCost>("Price");
    price.SetType(-1);
    On("Price", [&price] {
      // GetType gives a kind but SetType takes a number, so the table leads from the kind shown to
      // the number to set next: Free to 0, Video to 25, and Dublon back to the -1 from the start.
      constexpr std::pair<CostType, int> kNext[] = {
          {CostType::Free, 0}, {CostType::Video, 25}, {CostType::Dublon, -1}};
      for (const auto& [now, next] : kNext)
        if (price.GetType() == now) return price.SetType(next);
    });
    auto& film = At<UIVideoButton>("Film or dublons");
    film.SetCost(8);
    // The count is shared because a listener can't change what it captured by value, and its
    // copies must agree.
    On("Film or dublons", [&film, type = std::make_shared<int>(1)] {
      *type = *type % 3 + 1;
      film.Initialize(static_cast<UIVideoButton::ButtonType>(*type));
      *type == 1 ? film.Off() : film.Blink();
    });
  }
};
COMPONENT(ButtonsPage)

class ListsPage : public Page {
  void OnStarted() override {
    auto& named = At<UITabSwitchGroup>("Left/Named");
    named.SetSwitch("Food");
    // The group is told here to switch to the name that it reports.
    named.Listen([&named](const std::string& uid) { named.SetSwitch(uid); });
    for (const char* skin : {"Walls", "Roofs"})
      On(std::string("Left/Skins/") + skin, [=, this] { ChooseSkin(skin); });
    ChooseSkin("Walls");
    ShowGifts();
    ShowCells();
  }

  // Goes over both tabs at each choice, so selecting one always deselects the other.
  void ChooseSkin(const std::string& chosen) const {
    for (const char* skin : {"Walls", "Roofs"})
      At<BeautifulBuildTab>(std::string("Left/Skins/") + skin).Select(chosen == skin);
  }

  void ShowGifts() const {
    std::vector<UISimpleButton*> buttons;
    // The order gives the indices that the listener and EnableButton use: gift is 0, video 1, the
    // dublon 2 and star 3.
    for (const char* icon : {"gift", "video", "Items/Dublon", "star"}) {
      engine::Object& button = engine::Copy(*engine::FindTemplate("Gallery/Gift"), &Owner());
      button.Child("Icon")->Find<engine::Image>()->SetSprite(UIAtlases::GetSprite(icon));
      buttons.push_back(button.Find<UISimpleButton>());
    }
    auto& gifts = At<UIUnfoldButton>("Left/Unfold/Gifts");
    // Comes first, because the calls after it refer to the buttons by index.
    gifts.Initialization(buttons);
    gifts.Listen([this](int index) { Say("gift " + std::to_string(index)); });
    // Leaves out index 2, the dublon, so that one button can be seen without this call.
    for (int index : {0, 1, 3}) gifts.EnableButton(index, true);
  }

  void ShowCells() const {
    // The number on each cell shows how far the buttons below have scrolled: to the first cell,
    // one in the middle, or the last.
    for (int cell = 1; cell <= 44; ++cell) {
      const engine::Object& made =
          engine::Copy(*engine::FindTemplate("Controls/Cell"), Owner().At("Cells/Content"));
      made.Child("Count")->Find<engine::Label>()->SetText(std::to_string(cell));
    }
    auto& scroll = At<ScrollToObject>("Cells");
    for (int cell : {1, 22, 44})
      On("Left/Scroll/To " + std::to_string(cell), [=, &scroll] { scroll.MoveToObject(cell); });
    On("Left/Scroll/Lock",
       [&scroll, locked = std::make_shared<bool>(false)] { scroll.Lock(*locked = !*locked); });
  }
};
COMPONENT(ListsPage)

class ProgressPage : public Page {
 public:
  void Inject(ILocalization& texts) { _texts = &texts; }

 private:
  void OnStarted() override {
    for (int power : {0, 50, 100})
      On("Power/Widget/" + std::to_string(power), [=, this] {
        // Divides by a float, since 50 / 100 in whole numbers would be 0 and not 0.5.
        At<UIProgressBarHideable>("Seen while it lasts").Set(power / 100.f);
        At<ContinuousFillImage>("Steady").Set(power / 100.f);
      });
    On("Runs empty", [this] { At<UIRoundProgressBar>("Runs empty").StartProgress(2); });
    On("Pulses", [this] { At<PulsingIcon>("Pulses").Pulse(0.5f); });
    At<UIQuestReward>("Reward").Set("Items/Dublon", 50);
    At<UIIslandRewardCell>("Found ashore").Set("planks", "12");
    auto& quest = At<UIQuestButton>("Quest");
    quest.Show("Quest1", "quest");
    quest.Highlight();
    // The name is looked up at the press, and so comes in the language that is set by then.
    On("Quest", [this] { At<UIHintSlot>("Came out of it").Show(3, "planks", _texts->Get("Plank.Name")); });
  }

  ILocalization* _texts = nullptr;
};
COMPONENT(ProgressPage)

}  // namespace gallery
