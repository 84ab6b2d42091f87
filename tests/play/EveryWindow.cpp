// Opens one window after the other, on small and large screens, and looks whether everything in it can be
// seen and reached. With a name for them it takes pictures.
#include <algorithm>
#include <ctime>
#include <map>

#include "engine/app/Script.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "engine/storage/Files.hpp"
#include "game/hud/PhotoMode.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/items/NotEnoughSpacePopup.hpp"
#include "game/progression/LevelUpWindow.hpp"
#include "game/progression/SkinTakePopup.hpp"
#include "game/save/SelectLoginService.hpp"
#include "game/startup/PauseWindow.hpp"
#include "game/startup/PermissionPopup.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/ChangeNamePopup.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/ExitFromGame.hpp"
#include "game/windows/ItemPopups.hpp"
#include "game/windows/Milestones.hpp"
#include "game/windows/NewGameManager.hpp"
#include "game/windows/OfferPopups.hpp"
#include "game/windows/PrizeBoxes.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/SpeedUpPopup.hpp"
#include "game/windows/SuperboxManager.hpp"
#include "game/windows/SuperboxReceivePrize.hpp"
#include "game/world/CloseDropPopup.hpp"
#include "game/world/DublonChest.hpp"
#include "game/world/LockpickShop.hpp"

namespace every_window_scripts {

using namespace game;
using engine::Object;

// Looks the service up at each call, so the openers below fetch it when they run and not when the
// list is made.
template <class T>
T& The() {
  return engine::Scenes::Services().Get<T>();
}

// Keeps copies of the values and fires them when called. Their types help to choose the window, so
// they must be exactly those it was declared with: that is why texts are passed as std::string and
// not as plain literals.
template <class Logic, class... Value>
std::function<void()> Opens(Value... value) {
  return [=] { The<ui::WindowsController>().Window<Logic, Value...>().Fire(value...); };
}

/// A box of this kind lies open before the player.
template <class Logic, class... Value>
std::function<void()> OpensBox(const char* uid, Value... value) {
  return [=] {
    auto& boxes = The<world::DropContainerManager>();
    // The box has to be the current one before its window is fired.
    boxes.Current = boxes.CreateContainer(uid, Object::Make(uid));
    // This one window takes the box itself as its value; the others get the values that were
    // passed along, if any.
    if constexpr (std::is_same_v<Logic, windows::MainBoxOpenManager>)
      Opens<Logic>(boxes.Current)();
    else
      Opens<Logic>(value...)();
  };
}

// Each name goes into the report of troubles, the list of opening times and the file names of the
// pictures, so it should be unique and fit for a file name.
std::vector<std::pair<std::string, std::function<void()>>> All() {
  using namespace game::windows;
  const items::Item* const prize = &The<items::Items>().Get("ElectronicsScheme");
  // Together with the plain value further down, these open the same window in three variants.
  const SuperboxWindowValue chest{.Type = TypeSuperbox::Chest}, free{.Type = TypeSuperbox::Free};
  return {
      {"pause", Opens<startup::PauseManager>()},
      {"quit", Opens<ExitFromGameManager>()},
      {"new-game", Opens<NewGameManager>()},
      {"question", Opens<YesNoPopupManager>(YesNoData{.Uid = "Training"})},
      {"alert", Opens<AlertPopupManager>(std::string("OtherDevice"))},
      {"attention", Opens<AlertAttentionPopupManager>(std::string("NewVersion"))},
      {"permission", Opens<startup::PermissionPopupManager>()},
      {"name", Opens<ChangeNamePopupManager>()},
      {"login", Opens<save::SelectLoginServiceManager>()},
      {"lessons-over", Opens<EndTutorWindowManager>()},
      {"sandbox", Opens<SandboxWindowManager>()},
      {"speed-up", Opens<SpeedUpPopupManager>(
                       SpeedUpData{.DublonsCost = 25, .VideoSpeedUp = "- 00:30", .RemainingTime = 3000})},
      {"pay", Opens<VideoOrDublonsPopupManager>(VideoOrDublonsData{.DublonsCost = 120, .Uid = "shop"})},
      {"spend", Opens<ItemsPurchasePopupManager>(ItemsPurchasePopupData{.Value = 1200})},
      {"gift", Opens<GiveMoneyPopupManager>(GiveMoneyValue{.Money = 50})},
      {"no-film", Opens<VideoUnavailablePopup>()},
      {"bought", Opens<PurchasePopupManager>(PurchasePopupValue{.Icon = prize->Icon, .Quantity = 125})},
      {"no-space", Opens<items::NotEnoughSpacePopupManager>(ui::Action())},
      {"more-space", Opens<items::InventoryTabOpenManager>(items::InventoryTabOpenValue{.Cost = 40})},
      {"more-cells", Opens<items::VideoOrDublonsExtendedManager>(items::VideoOrDublonsExtendedValue{
                         .WatchKey = "Gallery", .MaxWatchVideo = 3, .Cost = 15})},
      {"missing", Opens<NoHaveItemManager>(std::map<std::string, int>{
                      {"ElectronicsScheme", 2}, {"Plank", 12}, {"SharkTooth", 3}, {"FirstAidKit", 1}})},
      {"to-be-found", Opens<ItemFindOnMapPopupManager, const items::Item*>(prize)},
      {"new-skin", Opens<progression::SkinTakePopupManager>(
                       progression::SkinTakePopupValue{.Building = "Canopy", .Icon = "camping-tent"})},
      {"level", Opens<progression::LevelUpWindowManager>(7)},
      {"locked", OpensBox<world::CloseDropPopupManager>("LockedSafe")},
      {"lockpicks", Opens<world::LockpickShopWindowManager>()},
      {"sea-chest", [] { The<world::DublonChestWindowStarter>().OpenFake("DublonChest4", nullptr); }},
      {"strongbox", OpensBox<MainBoxOpenManager>("MainBox")},
      {"army-box", OpensBox<ArmyBoxOpenManager>("ArmyBox")},
      {"loot", OpensBox<BackpackManager>("PlaneCargo", std::string("DropContainer"))},
      {"prize", Opens<MainBoxPrizeOpenManager>(
                    PrizeForMainBox{.Item = prize, .Count = 12, .HasMore = true, .IsMailed = true})},
      {"super-chest", Opens<SuperboxManager>(SuperboxWindowValue())},
      {"super-chest-afloat", Opens<SuperboxManager>(chest)},
      {"super-chest-free", Opens<SuperboxManager>(free)},
      {"wheel", Opens<SuperboxReceivePrizeManager>(std::string("SuperBox"))},
      {"inventory", Opens<BackpackManager>(std::string("InventoryInfoNEW"))},
      {"crafting", Opens<CraftingStudiedManager>(CraftOpenValue())},
      {"photo", Opens<hud::PhotoModeManager>()},
  };
}

// An upright box given by two corners. World coordinates of the interface are taken as pixels,
// which lets boxes of different objects be compared with each other and with the screen.
struct Area {
  glm::vec2 from{0}, to{0};  // pixels

  static Area Of(const Object& object, const glm::vec2& from, const glm::vec2& to) {
    return {glm::vec2(object.ToWorld({from, 0})), glm::vec2(object.ToWorld({to, 0}))};
  }
  static Area Of(const Object& object) {
    const auto& rect = *object.Find<engine::Rect>();
    return Of(object, rect.From(), rect.To());
  }
  // Boxes that don't meet give a negative size: 0 to 10 and 20 to 30 have 20 to 10 in common.
  // IsThere then says no, so callers need no test of their own.
  Area Common(const Area& other) const { return {glm::max(from, other.from), glm::min(to, other.to)}; }
  glm::vec2 Size() const { return to - from; }
  bool IsThere(float least = 0) const { return Size().x > least && Size().y > least; }
};

// Something to read or press. For a text on a button the object is the button, so the two count as
// one.
struct Thing {
  const Object* object;
  std::string name;
  Area area;
};

// One group that is almost clear, on the object or anywhere above it, hides it. Alphas are not
// multiplied, so several half clear ones don't.
bool IsSeen(const Object& object) {
  for (const Object* each = &object; each; each = each->Parent())
    if (const auto* const group = each->Find<engine::Group>(); group && group->Alpha < 0.05f) return false;
  return true;
}

/// The part of it that no mask hides.
Area Visible(const Object& object, Area area) {
  // Starts at the parent, so a mask on the object itself doesn't cut it. Nested masks each take
  // their share.
  for (const Object* each = object.Parent(); each; each = each->Parent())
    if (each->Find<engine::Mask>()) area = area.Common(Area::Of(*each));
  return area;
}

const Object* ButtonOf(const Object& object) {
  const auto* const button = object.FindAbove<engine::Button>();
  return button ? &button->Owner() : &object;
}

/// What the player cannot read or press.
std::vector<std::string> Troubles(const Object& window) {
  // First collects the texts and buttons that can be seen, then asks of each whether it leaves the
  // screen, and of each pair whether they overlap. Whether a text fits its own rect is asked on
  // the way.
  std::vector<std::string> troubles;
  std::vector<Thing> things;
  const Area screen{{0, 0}, engine::Window::Size()};
  for (const auto* const label : window.FindAllBelow<engine::Label>()) {
    const Object& object = label->Owner();
    if (label->GetText().empty() || label->Color.a < 0.05f || !IsSeen(object)) continue;
    const auto& rect = *object.Find<engine::Rect>();
    const glm::vec2 size = label->GetLayout().size, start = label->LayoutStart();
    // Allows a pixel in width and, in height, 0.3 of the letters' size: at size 20 a text may be 6
    // higher than its rect.
    if (size.x > rect.Width() + 1 || size.y > rect.Height() + 0.3f * label->GetFontSize())
      troubles.push_back("\"" + label->GetText() + "\" has no room in " + object.Name());
    // The start is the upper left corner and y grows upwards: a text 30 high that starts at 100
    // reaches from 70 to 100.
    const Area text = Area::Of(object, {start.x, start.y - size.y}, {start.x + size.x, start.y});
    // What a mask hides wholly, such as rows scrolled out of sight, is left out and can't be in
    // anybody's way.
    if (const Area seen = Visible(object, text); seen.IsThere())
      things.push_back({ButtonOf(object), "\"" + label->GetText() + "\"", seen});
  }
  // Added after the texts, so in a report of an overlap between the two the text is named first.
  for (const auto* const button : window.FindAllBelow<engine::Button>())
    if (const Area seen = Visible(button->Owner(), Area::Of(button->Owner()));
        seen.IsThere() && IsSeen(button->Owner()))
      things.push_back({&button->Owner(), button->Owner().Name(), seen});
  // Compares the size before and after cutting at the screen. On a screen 1920 wide, a button from
  // 1900 to 1930 loses 10 pixels and is reported; a loss of up to 2 is let pass.
  for (const Thing& thing : things)
    if (const Area inside = thing.area.Common(screen);
        glm::any(glm::greaterThan(thing.area.Size() - inside.Size(), glm::vec2(2))))
      troubles.push_back(thing.name + " reaches beyond the screen");
  constexpr float kTouch = 4;  // pixels that may overlap
  for (size_t one = 0; one < things.size(); ++one)
    for (size_t other = one + 1; other < things.size(); ++other) {
      const Object &a = *things[one].object, &b = *things[other].object;
      // A text and its own button, or a button within another, are meant to share their place.
      if (&a == &b || a.IsBelow(b) || b.IsBelow(a)) continue;
      // The overlap must be more than 4 pixels both ways: a strip 3 wide is let pass, however long
      // it is.
      if (things[one].area.Common(things[other].area).IsThere(kTouch))
        troubles.push_back(things[one].name + " lies on " + things[other].name);
    }
  return troubles;
}

// Views that aren't window prefabs are left out, so whatever else is on the screen is not judged.
std::vector<const Object*> OpenViews() {
  std::vector<const Object*> views;
  for (const auto* const view : engine::World::FindAll<ui::AbstractView>())
    if (dynamic_cast<const ui::IWindowPrefab*>(view)) views.push_back(&view->Owner());
  return views;
}

/// Of what has opened since.
std::string Troubles(const std::vector<const Object*>& before) {
  // Empty when all is well. A window that adds no new view is a trouble too, or one that failed to
  // open would pass as faultless.
  std::string troubles;
  bool isOpen = false;
  for (const Object* const view : OpenViews()) {
    if (std::ranges::find(before, view) != before.end()) continue;
    isOpen = true;
    for (const std::string& trouble : Troubles(*view)) troubles += "\n  " + trouble;
  }
  return isOpen ? troubles : "\n  it does not open";
}

// Sorted by time, and a multimap because two windows may take equally long.
std::multimap<double, std::string> openings;  // milliseconds of work

// Counts the processor time of this thread only, so waiting and other programs don't spoil the
// comparison. 1 second and 500000000 nanoseconds give 1500.
double Worked() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

/// The ten that took longest to open.
const engine::script::Report kOpenings("openings", [] {
  std::string text;
  // Reads from the end, where the slowest are, and stops after ten or when there are no more.
  for (auto each = openings.rbegin(); each != openings.rend() && std::distance(openings.rbegin(), each) < 10;
       ++each)
    text += engine::NumberText(each->first, 3) + " ms " + each->second + "\n";
  return text;
});

// Opens each window once and looks at it in three sizes. Troubles are gathered over all windows
// and thrown together at the end, so one bad window doesn't hide those after it.
engine::Routine Windows(std::optional<std::string> pictures) {
  const glm::ivec2 usual = engine::Window::Size();
  std::string troubles;
  openings.clear();
  for (const auto& [name, open] : All()) {
    // Taken before opening, so that only views which appear afterwards are judged.
    const std::vector<const Object*> before = OpenViews();
    const double start = Worked();
    open();
    // Measures the call alone; what the window does in later frames is not in it.
    openings.emplace(Worked() - start, name);
    co_await engine::Seconds{0.3};
    for (const glm::ivec2& size : {glm::ivec2(1024, 600), glm::ivec2(1920, 1080), glm::ivec2(1080, 720)}) {
      engine::Window::SetSize(size);
      // Places are measured only after a frame in the new size, as they would otherwise still be
      // those of the size before.
      co_await engine::NextFrame();
      co_await engine::EndOfFrame();
      if (const std::string found = Troubles(before); !found.empty())
        troubles += "\n" + name + " at " + std::to_string(size.x) + ":" + found;
      if (!pictures) continue;
      const std::string file = *pictures + "-" + name + "-" + std::to_string(size.x) + ".png";
      engine::Renderer::DrawFrame(engine::Canvas::DrawAll);
      engine::files::Write(engine::Path("build/shots") / file, engine::Renderer::Screenshot().Png());
    }
    // Goes back out of the window before the next one. A view that stays open is in the next list
    // of those before, and isn't held against the next window.
    The<core::OnBackFull>().Fire();
    co_await engine::NextFrame();
  }
  // Has to come before the throw, or a failure would leave the window in the last size tried.
  engine::Window::SetSize(usual);
  if (!troubles.empty()) throw engine::script::Failure("windows in which all can be seen", troubles);
}

const engine::script::Command kWindows("windows [PICTURES]", Windows);

}  // namespace every_window_scripts
