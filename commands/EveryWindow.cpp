// The command `windows` opens the windows listed here on small and large screens, and checks that
// everything in them can be seen and pressed. PICTURES begins the file names of screenshots. NAME picks the
// windows with this word in their names.
#include <algorithm>
#include <map>
#include <set>

#include "commands/GetService.hpp"
#include "commands/LayoutFaults.hpp"
#include "commands/SpareViews.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "engine/storage/Files.hpp"
#include "game/analytics/RateUs.hpp"
#include "game/analytics/SendMail.hpp"
#include "game/hud/PhotoMode.hpp"
#include "game/items/BackpackInfo.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/items/NotEnoughSpacePopup.hpp"
#include "game/leaderboards/LeadersBoardWindow.hpp"
#include "game/map/AddEnergy.hpp"
#include "game/map/BackToMapPopup.hpp"
#include "game/map/IslandNeeds.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/map/SwimProhibition.hpp"
#include "game/map/SwimWindows.hpp"
#include "game/player/BlackWaterBuy.hpp"
#include "game/progression/DailyRewards.hpp"
#include "game/progression/ExpBuyWindow.hpp"
#include "game/progression/LevelUpWindow.hpp"
#include "game/progression/SkillAnimation.hpp"
#include "game/progression/SkinTakePopup.hpp"
#include "game/progression/TimeReward.hpp"
#include "game/save/SelectLoginService.hpp"
#include "game/shop/FundedBoxWindow.hpp"
#include "game/shop/ItemsPurchaseWithVideo.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/shop/NewYearShop.hpp"
#include "game/shop/OneItemOffer.hpp"
#include "game/shop/SpecialOffers.hpp"
#include "game/shop/StartOfferWindow.hpp"
#include "game/shop/ThreeItemsInAppManager.hpp"
#include "game/shop/TimeOffers.hpp"
#include "game/startup/DiscordWindow.hpp"
#include "game/startup/PauseWindow.hpp"
#include "game/startup/PermissionPopup.hpp"
#include "game/startup/PrivacyUpdate.hpp"
#include "game/startup/SelectProgress.hpp"
#include "game/stations/BuyMoreWindow.hpp"
#include "game/stations/ProcessesExtendedWindow.hpp"
#include "game/stations/UpgradeForDublons.hpp"
#include "game/stations/UpgradeStationManager.hpp"
#include "game/store/CrossPromoWindow.hpp"
#include "game/story/Computer.hpp"
#include "game/story/Cutscene.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Journal.hpp"
#include "game/story/Notes.hpp"
#include "game/story/StoryEnd.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/ChangeNamePopup.hpp"
#include "game/windows/ConstructionUpgradePopup.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/DownloadWindows.hpp"
#include "game/windows/ExitFromGame.hpp"
#include "game/windows/FilmOffers.hpp"
#include "game/windows/ItemPopups.hpp"
#include "game/windows/LowVitals.hpp"
#include "game/windows/Milestones.hpp"
#include "game/windows/NewGameManager.hpp"
#include "game/windows/OfferPopups.hpp"
#include "game/windows/OnlinePopups.hpp"
#include "game/windows/PrizeBoxes.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/SpeedUpPopup.hpp"
#include "game/windows/StoragePopups.hpp"
#include "game/windows/SuperboxManager.hpp"
#include "game/windows/SuperboxReceivePrize.hpp"
#include "game/world/CloseDropPopup.hpp"
#include "game/world/DublonChest.hpp"
#include "game/world/LockpickShop.hpp"
#include "game/world/LongUnlockDonePopup.hpp"
#include "game/world/LongUnlockManager.hpp"

namespace every_window_scripts {

using namespace game;
using engine::Object;
using Openings = std::vector<std::pair<std::string, std::function<void()>>>;

template <class Logic, class... Value>
std::function<void()> Opens(Value... value) {
  return [=] { GetService<ui::WindowsController>().Window<Logic, Value...>().Fire(value...); };
}

/// Opens the window for a new box of this kind.
template <class Logic, class... Value>
std::function<void()> OpensBox(const char* uid, Value... value) {
  return [=] {
    auto& boxes = GetService<world::DropContainerManager>();
    boxes.Current = boxes.CreateContainer(uid, Object::Make(uid));
    if constexpr (std::is_same_v<Logic, windows::MainBoxOpenManager> ||
                  std::is_same_v<Logic, windows::DoubleRewardManager>)
      Opens<Logic>(boxes.Current)();
    else
      Opens<Logic>(value...)();
  };
}

std::function<void()> After(const std::function<void()>& first, const std::function<void()>& open) {
  return [=] {
    first();
    open();
  };
}

std::function<void()> Unlocks(const char* uid) {
  return After([=] { world::LongUnlockManager::LockUid = uid; },
               Opens<windows::BackpackManager>(std::string("LongUnlock")));
}

/// Learns one more step of the skill, and opens the window that shows it.
std::function<void()> LearnsSkill(const char* uid) {
  return [=] {
    const progression::SkillValue* const skill = GetService<progression::SkillsData>().Get(uid);
    GetService<progression::SkillsUpSaver>().AddLevel(*skill);
    Opens<progression::SkillAnimationWindowManager>(skill)();
  };
}

Openings Questions() {
  using namespace game::windows;
  return {
      {"pause", Opens<startup::PauseManager>()},
      {"quit", Opens<ExitFromGameManager>()},
      {"new-game", Opens<NewGameManager>()},
      {"question", Opens<ui::YesNoPopupManager>(ui::YesNoData{.Uid = "Training"})},
      {"permission", Opens<startup::PermissionPopupManager>()},
      {"name", Opens<ChangeNamePopupManager>()},
      {"login", Opens<save::SelectLoginServiceManager>()},
      {"like-it", Opens<analytics::RateUsWindowManager>(ui::Action())},
      {"like-it-one-button", After(Opens<analytics::RateUsWindowManager>(ui::Action()),
                                   [] { GetService<analytics::RateUsWindowView>().ShowOneButton(); })},
      {"write-to-us", Opens<analytics::SendMailManager>()},
      {"speed-up", Opens<SpeedUpPopupManager>(
                       SpeedUpData{.DublonsCost = 25, .VideoSpeedUp = "- 00:30", .RemainingTime = 3000})},
      {"pay", Opens<VideoOrDublonsPopupManager>(VideoOrDublonsData{.DublonsCost = 120, .Uid = "shop"})},
      {"spend", Opens<ItemsPurchasePopupManager>(ItemsPurchasePopupData{.Value = 1200})},
      {"pockets", Opens<items::BackpackInfoManager>()},
      {"more-space", Opens<items::InventoryTabOpenManager>(items::InventoryTabOpenValue{.Cost = 40})},
      {"more-cells", Opens<items::VideoOrDublonsExtendedManager>(items::VideoOrDublonsExtendedValue{
                         .WatchKey = "Gallery", .MaxWatchVideo = 3, .Cost = 15})},
      {"upgrade-for-dublons", Opens<stations::UpgradeForDublonsManager>(15)},
      {"construction-upgrade",
       Opens<ConstructionUpgradePopupManager>(ConstructionUpgradeData{
           .CurrentIcon = GetService<items::Items>().Get("ThatchWall").Icon,
           .NextIcon = GetService<items::Items>().Get("WoodenWall").Icon,
           .Construction = "WoodenWall",
           .Ingredients = {{{"Plank"}, &GetService<items::Items>().Get("Plank"), 4, 0},
                           {{"Nails"}, &GetService<items::Items>().Get("Nails"), 2, 0}}})},
  };
}

Openings Notices() {
  using namespace game::windows;
  const items::Item* const prize = &GetService<items::Items>().Get("ElectronicsScheme");
  return {
      {"alert", Opens<ui::AlertPopupManager>(std::string("OtherDevice"))},
      {"attention", Opens<ui::AlertAttentionPopupManager>(std::string("NewVersion"))},
      {"too-poor",
       [] {
         GetService<core::DublonSignals>().DublonSubtract.Fire({.Value = 100000, .Placement = "gallery"});
       }},
      {"no-film-now", Opens<ui::AlertAttentionPopupManager>(std::string("NoVideo"))},
      {"no-film", Opens<VideoUnavailablePopup>()},
      {"advertisement", Opens<NoAdvManager>()},
      {"no-internet", Opens<NoInternetWithSharkManager>(NoInternetData{"MapNoInternet", nullptr})},
      {"elsewhere", Opens<LoginErrorPopupManager>(LoginErrorData())},
      {"neighbour", Opens<store::CrossPromoWindowManager>(0)},
      {"news", Opens<UpdatesAnnounceManager>()},
      {"full-device", Opens<NotEnoughStorageSpaceWindowManager>(
                          NotEnoughStorageSpaceData{.Uid = "NotEnoughSpaceForBundles", .NeedSpace = 250})},
      {"wait", Opens<WaitLoadingWindowManager>(WaitLoadingMapWindowAnswer{.Repeat = true})},
      {"wait-help", Opens<HelpLoadingWindowManager>()},
      {"download", After(Opens<DownloadAssetsWindowManager>(),
                         [] {
                           GetService<DownloadAssetsWindowManager>().RefreshProgress(
                               23'456'789, 12'345'678, bundles::ProgressType::Full);
                         })},
      {"no-larder", Opens<BuildStatusStoragePopupManager>(std::string("FoodStorage"))},
      {"larder", Opens<GoToStatusStoragePopupManager>(std::string("FoodStorage"))},
      {"low-health", Opens<HpAlertManager>()},
      {"low-vitals", Opens<ThirstHungerAlertManager>()},
      {"lessons-over", Opens<EndTutorWindowManager>()},
      {"sandbox", Opens<SandboxWindowManager>()},
      {"no-space", Opens<items::NotEnoughSpacePopupManager>(ui::Action())},
      {"missing", Opens<NoHaveItemManager>(std::map<std::string, int>{
                      {"ElectronicsScheme", 2}, {"Plank", 12}, {"SharkTooth", 3}, {"FirstAidKit", 1}})},
      {"to-be-found", Opens<ItemFindOnMapPopupManager, const items::Item*>(prize)},
      {"offer", Opens<shop::ItemsPurchaseWithVideoManager>(shop::ItemsPurchaseData{
                    .Price = "Video",
                    .Items = {{{"Plank"}, &GetService<items::Items>().Get("Plank"), 4, 0},
                              {{prize->GetUid()}, prize, 1, 0}}})},
  };
}

Openings Prizes() {
  using namespace game::windows;
  const items::Item* const prize = &GetService<items::Items>().Get("ElectronicsScheme");
  const SuperboxWindowValue chest{.Type = TypeSuperbox::Chest}, free{.Type = TypeSuperbox::Free};
  return {
      {"gift", Opens<GiveMoneyPopupManager>(GiveMoneyValue{.Money = 50})},
      {"bought", Opens<PurchasePopupManager>(PurchasePopupValue{
                     .Icon = prize->Icon, .Quantity = 125, .Things = {{prize->GetUid()}}})},
      {"bought-in-store",
       Opens<PurchaseDonePopupManager>(store::Goods{.Uid = "pack", .Reward = {{{"Plank"}, nullptr, 40, 0}}})},
      {"new-skin",
       Opens<progression::SkinTakePopupManager>(progression::SkinTakePopupValue{.Building = "Canopy"})},
      {"while-you-play", Opens<progression::TimeRewardWindowManager>()},
      {"for-newcomers", Opens<progression::NewbieRewardWindowManager>()},
      {"level", Opens<progression::LevelUpWindowManager>(7)},
      {"skills", Opens<progression::SkillsWindowManager>()},
      {"skill-learned", LearnsSkill("Smith")},
      {"experience", Opens<progression::ExpBuyWindowManager>(12)},
      {"unlocked", Opens<world::LongUnlockDonePopupManager>(world::LongUnlockDoneData{
                       "Bunker", "The door gives way, and somebody left the light on.", 5})},
      {"locked", OpensBox<world::CloseDropPopupManager>("LockedSafe")},
      {"lockpicks", Opens<world::LockpickShopWindowManager>()},
      {"sea-chest", [] { GetService<world::DublonChestWindowStarter>().OpenFake("DublonChest4", nullptr); }},
      {"strongbox", OpensBox<MainBoxOpenManager>("MainBox")},
      {"army-box", OpensBox<ArmyBoxOpenManager>("ArmyBox")},
      {"loot", OpensBox<BackpackManager>("PlaneCargo", std::string("DropContainer"))},
      {"loot-twice", OpensBox<DoubleRewardManager>("BeachBox")},
      {"dublons-for-film", Opens<DublonChestOpenManager>()},
      {"prize", Opens<MainBoxPrizeOpenManager>(
                    PrizeForMainBox{.Item = prize, .Count = 12, .HasMore = true, .IsMailed = true})},
      {"super-chest", Opens<SuperboxManager>(SuperboxWindowValue())},
      {"super-chest-afloat", Opens<SuperboxManager>(chest)},
      {"super-chest-free", Opens<SuperboxManager>(free)},
      {"wheel", Opens<SuperboxReceivePrizeManager>(SuperboxWheel{"SuperBox", "Super Chest"})},
      {"box-of-prizes", Opens<shop::LootboxManager>(std::string("SailorBox"))},
      {"box-inside", Opens<shop::InfoWindowManager>(std::string("SailorBox"))},
      {"boxes-for-sale", Opens<shop::LootboxShopManager>(std::string("SailorBox"))},
      {"fund", Opens<shop::FundedBoxWindowManager>()},
      {"mailbox", After(
                      [] {
                        GetService<shop::ModernShopMail>().AddItems({{"Plank", 25}, {"SailorBox", 2}});
                      },
                      Opens<BankManager>(std::string("Mail")))},
      {"shop", Opens<BankManager>(std::string("Best"))},
      {"shop-free", Opens<BankManager>(std::string("Free"))},
      {"shop-money", Opens<BankManager>(std::string("Money"))},
      {"offer", Opens<shop::OneItemOfferManager>(shop::OneItemOfferValue{.Item = "third_inventory"})},
      {"offer-for-days",
       Opens<shop::TimeOfferWindowManager>(shop::TimeOffer{
           .ShopUid = "Story_offer_plane", .Duration = 2880, .ActivateTime = engine::clock::Local()})},
      {"offer-for-a-level",
       Opens<shop::SpecialOfferManager>(shop::SpecialOffersStarter::Offer{.IapUid = "special_first"})},
      {"offer-at-start", Opens<shop::StartOfferWindowManager>(shop::StartOfferValue{{"start_carpenter"}})},
      {"offers-at-start",
       Opens<shop::StartOfferWindowManager>(shop::StartOfferValue{{"start_coins", "start_boxes"}})},
      {"offers-at-start-three", Opens<shop::StartOfferWindowManager>(shop::StartOfferValue{
                                    {"start_film_food", "start_boxes", "UniversalBuff"}})},
      {"shop-supplies", Opens<BankManager>(std::string("Resources"))},
      {"offer-after-a-bite", Opens<shop::ThreeItemsInAppManager>(std::string("mending_set"))},
      {"feast", Opens<shop::NewYearWindowManager>()},
      {"feast-garlands", Opens<shop::NewYearInfoWindowManager>(1)},
      {"feast-hook", Opens<shop::NewYearInfoWindowManager>(2)},
      {"feast-balls", Opens<shop::NewYearItemPurchaseManager>(shop::MissingBalls{11, 1, nullptr})},
      {"film-for-gold", Opens<VideoForDublonsManager>(ItemsPurchasePopupData{.Value = 2})},
  };
}

Openings Journeys() {
  const core::Index island(1, 2);
  const map::MapWindowValue journey{.Energy = 12, .AccelerationTime = 20, .GoTime = 5400};
  map::SwimIslandValue toIsland;
  static_cast<map::MapWindowValue&>(toIsland) = journey;
  toIsland.Island = island;
  const std::vector<story::RequiredItem> required{
      {{.Thing = {"Rope"}, .Item = &GetService<items::Items>().Get("Rope"), .Amount = 12}, 2},
      {{.Thing = {"FirstAidKit"}, .Item = &GetService<items::Items>().Get("FirstAidKit"), .Amount = 2}, 2}};
  return {
      {"map", Opens<map::MapComplexManager>()},
      {"to-island", Opens<map::SwimIslandManager>(toIsland)},
      {"homewards", Opens<map::SwimHomeDoveManager>(journey)},
      {"island-needs", Opens<map::SwimProhibitionWindowManager>(
                           map::SwimProhibitionWindowValue{.IslandIndex = island, .Item = "Boat"})},
      {"thirsty-sailor", Opens<map::NeedWaterFoodWindowManager>(map::NeedWaterFood{.NeedWater = true})},
      {"no-boat", Opens<map::NoBoatWindowManager>(std::string("Bunker"))},
      {"island-asks", Opens<map::RequestManager>(required)},
      {"island-asks-one", Opens<map::RequestManagerNew>(map::IslandRequest{"Bunker", "Boat", "wood-canoe"})},
      {"energy", Opens<map::AddEnergyManager>()},
      {"leave-island", Opens<map::BackToMapPopupManager>(ui::Action())},
      {"back-to-dove", Opens<map::BackToDovePopupManager>()},
  };
}

Openings Books() {
  using story::TabNames;
  const story::Dialog* const dialog = &GetService<story::Dialogs>().GetAllDialogs().front();
  Openings books{{"dialog", Opens<story::DialogWindowManager>(dialog)},
                 {"note", Opens<story::NoteWindowManager>(std::string("Plane.Newspaper"))},
                 {"cutscene", Opens<story::CutsceneManager>(story::Cutscene{.Count = 3, .Length = 4})},
                 {"computer", Opens<story::ComputerWindowManager>(story::TypeComputer::Ready)}};
  for (const TabNames tab : {TabNames::MainQuests, TabNames::DailyQuests, TabNames::Achievements,
                             TabNames::Diary, TabNames::Rewards})
    books.emplace_back("journal-" + std::string(engine::NameOf(tab)),
                       Opens<story::UltraModernJournalManager>(story::OpenJournalPanelValue{.Tab = tab}));
  const story::Storie* const tale = GetService<story::Stories>().GetStorie("Story.Weather");
  books.emplace_back("story", Opens<story::StorieWindowManager>(tale));
  books.emplace_back("story-end", Opens<story::StoryEndWindowManager>());
  return books;
}

/// Windows of crafting, of locks, and of most kinds of stations. The command `workshops` has to build the
/// stations first.
Openings Workshops() {
  using namespace stations;
  auto& stations = GetService<StationManager>();
  Openings windows{
      {"inventory", Opens<windows::BackpackManager>(std::string("InventoryInfoNEW"))},
      {"crafting", Opens<windows::CraftingStudiedManager>(windows::CraftOpenValue())},
      {"recipe", Opens<windows::CraftingStudiedManager>(windows::CraftOpenValue{.Recipe = "WoodenWall"})},
      {"unlock", Unlocks("LeadersBoard")},
      {"unlock-plane", Unlocks("AirplaneBroken")},
      {"unlock-card", Unlocks("Bunker1")},
      {"unlock-computer", Unlocks("LakeComputer2")},
      {"more-places", Opens<BuyMoreManager>(ui::Action())},
      {"one-more-place", Opens<ProcessesExtendedWindowManager>(ProcessesExtendedWindowValue{
                             .IsForDublons = true, .Item = &GetService<items::Items>().Get("Plank")})},
      {"workshop-upgrade", [&stations] {
         stations.Current = stations.FindStations("Sawmill").at(0);
         Opens<UpgradeStationManager>()();
       }}};
  std::set<StationKind> kinds{StationKind::Catcher, StationKind::Radar, StationKind::LeadersBoard};
  for (const auto& station : stations.GetAllStations())
    if (kinds.insert(station->Kind()).second)
      windows.emplace_back("station-" + std::string(engine::NameOf(station->Kind())),
                           [&stations, type = station->Name()] { stations.Open(type, ""); });
  return windows;
}

engine::Ref<Object> spare;  // the open one of `SpareViews()`

Openings Spares() {
  Openings spares;
  for (const auto& [name, show] : SpareViews()) spares.emplace_back(name, [show] { spare = show(); });
  return spares;
}

Openings Menus() {
  return {{"quit-menu", Opens<windows::ExitFromGameManagerForMap>()},
          {"community", Opens<startup::DiscordWindowManager>()},
          {"privacy", Opens<startup::PrivacyUpdateManager>()},
          {"two-games", Opens<startup::SelectProgressWindowManager>(startup::SelectData{
                            .Local = {.Level = 7, .Dublons = 35, .Time = 1'798'900'000'000},
                            .Server = {.Level = 31, .Dublons = 4120, .Time = 1'798'700'000'000}})}};
}

Openings All() {
  const std::string& scene = engine::Scenes::ActiveName();
  if (scene == "GameOver")
    return {{"black-water", Opens<player::BlackWaterBuyManager>()},
            {"missing-gold", Opens<player::MissingGoldManager>(player::MissingGold{
                                 "nuclear_coins_0125", "You have 20 and need 50 more.", nullptr})}};
  Openings all = Spares();
  const auto add = [&all](const Openings& some) { all.insert(all.end(), some.begin(), some.end()); };
  if (scene == "Map") return add(Menus()), all;
  for (const auto& some : {Questions(), Notices(), Prizes(), Journeys(), Books(), Workshops()}) add(some);
  all.emplace_back("leaderboards", Opens<leaderboards::LeadersBoardOrdinaryWindowManager>());
  all.emplace_back("photo", Opens<hud::PhotoModeManager>());
  return all;
}

std::vector<const Object*> OpenViews() {
  std::vector<const Object*> views;
  if (spare) views.push_back(spare);
  for (const auto* const view : engine::World::FindAll<ui::AbstractView>())
    if (dynamic_cast<const ui::IWindowPrefab*>(view)) views.push_back(&view->Owner());
  return views;
}

/// The faults of all windows that weren't open `before`.
std::string FaultsOfNewViews(const std::vector<const Object*>& before) {
  std::string faults;
  bool isOpen = false;
  for (const Object* const view : OpenViews()) {
    if (std::ranges::find(before, view) != before.end()) continue;
    isOpen = true;
    for (const std::string& fault : FindLayoutFaults(*view)) faults += "\n  " + fault;
  }
  return isOpen ? faults : "\n  it does not open";
}

engine::Routine Windows(std::optional<std::string> pictures, std::optional<std::string> some) {
  const glm::ivec2 usual = engine::Window::Size();
  std::string faults;
  bool isKnown = !some;
  for (const auto& [name, open] : All()) {
    if (some && !engine::Contains("-" + name, "-" + *some)) continue;  // "shop" doesn't match "workshop"
    isKnown = true;
    const std::vector<const Object*> before = OpenViews();
    try {
      open();
    } catch (const std::exception& error) {
      faults += "\n" + name + ": " + error.what();
    }
    co_await engine::Seconds{0.3};
    for (const glm::ivec2& size :
         {glm::ivec2(1024, 600), glm::ivec2(2340, 1080), glm::ivec2(800, 800), glm::ivec2(1080, 720)}) {
      engine::Window::SetSize(size);
      co_await engine::NextFrame();
      co_await engine::EndOfFrame();
      if (const std::string found = FaultsOfNewViews(before); !found.empty())
        faults += "\n" + name + " at " + std::to_string(size.x) + ":" + found;
      if (!pictures) continue;
      const std::string file = *pictures + "-" + name + "-" + std::to_string(size.x) + ".png";
      engine::Renderer::DrawFrame(engine::Canvas::DrawAll);
      engine::files::Write(engine::Path("build/shots") / file, engine::Renderer::Screenshot().Png());
    }
    if (spare)
      std::exchange(spare, nullptr)->SetActive(false);
    else
      GetService<core::OnBackFull>().Fire();
    co_await engine::NextFrame();
  }
  engine::Window::SetSize(usual);
  if (!isKnown) throw engine::script::Failure("a window of EveryWindow.cpp in this scene", *some);
  if (!faults.empty()) throw engine::script::Failure("windows in which all can be seen", faults);
}

const engine::script::Command kWindows("windows [PICTURES] [NAME]", Windows);

}  // namespace every_window_scripts
