#include "game/analytics/AnalyticsPoldra.hpp"

#include <algorithm>
#include <numeric>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "game/core/DataService.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/Strings.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/quests/Quest.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/store/Identifiers.hpp"

namespace game::analytics {

NAMES(LoginState, Try, Successful, Fail)
NAMES(TypeNewYearPurchases, Hook, Skin, Video, Small, Big)

namespace {

constexpr const char *kLastEvents = "save.last.events", *kVisitedIslands = "save.visited.islands",
                     *kDeaths = "save.death", *kVideos = "save.show.video.5",
                     *kFirstStart = "save.time.in.game", *kLogins = "save.logins",
                     *kFloatingItems = "save.floating.items.counter";

struct LastEvents {
  std::vector<std::string> LastSendEvents;
  FIELDS(LastEvents, LastSendEvents)
};

struct LoginDataList {
  struct LoginData {
    LoginState S = LoginState::Try;
    int C = 0;
    FIELDS(LoginData, S, C)
  };
  std::vector<LoginData> D = {{LoginState::Try}, {LoginState::Successful}, {LoginState::Fail}};
  FIELDS(LoginDataList, D)
};

template <class Enumeration>
std::string Name(Enumeration value) {
  return std::string(engine::NameOf(value));
}
template <class Enumeration>
std::string LowerName(Enumeration value) {
  return engine::Lower(Name(value));
}

bool IsDaily(const quests::Quest& quest) { return quest.Tab == quests::QuestTabType::Daily; }
const char* FunnelOf(bool isDaily) { return isDaily ? "game.daily.quests" : "game.funnel"; }

}  // namespace

AnalyticsPoldra::AnalyticsPoldra()
    : _lastSendEvents(_dataService.GetObject(kLastEvents, LastEvents()).LastSendEvents) {
  Floating = _dataService.GetObject(kFloatingItems, Floating);
}

void AnalyticsPoldra::SaveItems() {
  _dataService.SetObject(kFloatingItems, Floating);
  _dataService.Save(false);
}

void AnalyticsPoldra::Send(const std::string& event, std::initializer_list<std::string> path) {
  engine::EventValue value = *std::rbegin(path);
  for (auto key = std::rbegin(path) + 1; key != std::rend(path); ++key)
    value = engine::EventValues{{*key, std::move(value)}};
  _analyticsManager.Event(event, std::get<engine::EventValues>(value.value));
}

int AnalyticsPoldra::Count(const std::string& key, int more) {
  const int count = _dataService.GetInt(key) + more;
  _dataService.SetInt(key, count);
  _dataService.Save(false);
  return count;
}

bool AnalyticsPoldra::IsAlreadySend(const std::string& event) const {
  return std::ranges::find(_lastSendEvents, event) != _lastSendEvents.end();
}

void AnalyticsPoldra::SaveEvents() {
  _dataService.SetObject(kLastEvents, LastEvents{_lastSendEvents});
  _dataService.Save(false);
}

void AnalyticsPoldra::Track(const std::string& event) {
  _analyticsManager.Event(event);
  _mobile.SendEvent(event);
}

void AnalyticsPoldra::TrackEverywhere(const std::string& event) {
  Track(event);
  _social.SendEvent(event);
}

void AnalyticsPoldra::TrackOnce(const std::string& event) {
  if (IsAlreadySend(event)) return;
  _lastSendEvents.push_back(event);
  TrackEverywhere(event);
}

void AnalyticsPoldra::UpLevel(int level) { TrackOnce("tracking_level_up_" + std::to_string(level)); }

void AnalyticsPoldra::ShowVideo() {
  Count(kVideos);
  for (const int quantity : {1, 2, 5}) ShowVideo(quantity);
}

void AnalyticsPoldra::ShowVideo(int quantity) {
  if (_dataService.GetInt(kVideos) == quantity)
    TrackOnce("tracking_ad_vast_count_" + std::to_string(quantity));
}

void AnalyticsPoldra::PlayerInGameRetention() {
  if (_dataService.Has(kFirstStart)) {
    for (int days = 3; days > 0 && !PlayerInGame(days);) --days;
    return;
  }
  _dataService.SetLong(kFirstStart, _timeProvider.GetTicks());
  _dataService.Save(false);
}

bool AnalyticsPoldra::PlayerInGame(int days) {
  const std::string event = "tracking_retention_" + std::to_string(days);
  const bool isDue =
      _timeProvider.GetTicks() - _dataService.GetLong(kFirstStart) >= days * engine::clock::kTicksPerDay;
  if (isDue) TrackOnce(event);
  return isDue || IsAlreadySend(event);
}

void AnalyticsPoldra::PlayerSpend20Coins(int coins) {
  constexpr const char* kEvent = "tracking_ad_coins_spent_20";
  if (IsAlreadySend(kEvent) || Count("save.spent.coins.20", coins) < 20) return;
  _lastSendEvents.push_back(kEvent);
  Track(kEvent);
}

void AnalyticsPoldra::TutorialEnd() { Track("tracking_tutorial_complete"); }

void AnalyticsPoldra::BuildConstruction(const std::string& construction) {
  if (construction == "Furnace" || construction == "Campfire" || construction == "Sawmill")
    TrackEverywhere("tracking_building_" + construction);
}

void AnalyticsPoldra::SendQuest(const std::string& phase, const std::string& name, bool isDaily,
                                const std::string& title) {
  const std::string key = phase + "." + name;
  if (isDaily && phase == "start")
    Send(FunnelOf(true), {name, "count", std::to_string(std::ranges::count(_lastSendEvents, key))});
  else if (IsAlreadySend(key))
    return;
  Send(FunnelOf(isDaily), {title.empty() ? name : title, name + "." + phase});
  _lastSendEvents.push_back(key);
  SaveEvents();
}

void AnalyticsPoldra::StartQuest(const quests::Quest& quest) {
  SendQuest("start", quest.Analytics, IsDaily(quest));
}
void AnalyticsPoldra::FinishQuest(const quests::Quest& quest) {
  SendQuest("finish", quest.Analytics, IsDaily(quest));
}
void AnalyticsPoldra::RewardQuest(const quests::Quest& quest) {
  SendQuest("reward", quest.Analytics, IsDaily(quest));
}
void AnalyticsPoldra::StartFakeQuest(const std::string& title, const std::string& name) {
  SendQuest("start", name, false, title);
}
void AnalyticsPoldra::FinishFakeQuest(const std::string& title, const std::string& name) {
  SendQuest("finish", name, false, title);
}

void AnalyticsPoldra::FinishStep(const quests::Quest& quest, int stepIndex) {
  const std::string step = std::to_string(stepIndex), key = "finish." + quest.Analytics + "." + step;
  if (IsAlreadySend(key)) return;
  Send(FunnelOf(IsDaily(quest)), {quest.Analytics, quest.Analytics + "Sub" + step + ".finish"});
  _lastSendEvents.push_back(key);
  SaveEvents();
}

int AnalyticsPoldra::GetVisitedIslands() const { return _dataService.GetInt(kVisitedIslands) + 1; }

void AnalyticsPoldra::OnIslandStart() {
  Send("game.island.travel", {"count", "travel.count", std::to_string(GetVisitedIslands())});
}

void AnalyticsPoldra::OnIslandGoBack() {
  Send("game.island.travel", {"goback", ""});
  _attribution.SendIslandVisit(std::to_string(Count(kVisitedIslands)));
}

void AnalyticsPoldra::DeleteIslands() {
  _dataService.SetInt(kVisitedIslands, 0);
  _dataService.Save(false);
}

void AnalyticsPoldra::OnIslandDie() {
  Send("game.island.travel", {"die", std::to_string(Count("save.tutorial.death"))});
}

void AnalyticsPoldra::SendDeathEvent(const std::string& kind, save::RespawnType respawnType) {
  using enum save::RespawnType;
  if (respawnType != Free && respawnType != Video && respawnType != BlackWater) return;
  using Death = FloatingItems::FloatingItem;  // what the player died of, and how often
  auto deaths = _dataService.GetObject(kDeaths, FloatingItems()).Items;
  auto death = std::ranges::find(deaths, kind, &Death::Uid);
  if (death == deaths.end()) death = deaths.insert(death, {kind});
  ++death->Count;
  const int all = std::accumulate(deaths.begin(), deaths.end(), 0,
                                  [](int sum, const Death& each) { return sum + each.Count; });
  _analyticsManager.Event(
      "game.death",
      {{"reason", kind}, {"resurrection", LowerName(respawnType)}, {kind, death->Count}, {"counter", all}});
  _dataService.SetObject(kDeaths, FloatingItems{deaths});
  _dataService.Save(false);
}

void AnalyticsPoldra::PlayerRespawn(save::RespawnType type) { Send("player.respawn", {"type", Name(type)}); }

void AnalyticsPoldra::LoginTry(save::LoginService service) { LoginEvent(service, LoginState::Try); }
void AnalyticsPoldra::LoginSuccess(save::LoginService service) {
  LoginEvent(service, LoginState::Successful);
}
void AnalyticsPoldra::LoginFail(save::LoginService service) { LoginEvent(service, LoginState::Fail); }
void AnalyticsPoldra::LogOut(save::LoginService service) {
  _analyticsManager.Event("game.logout", Name(service));
}

void AnalyticsPoldra::LoginEvent(save::LoginService service, LoginState state) {
  Send("service.game.login", {Name(service), LowerName(state)});
  auto logins = _dataService.GetObject(kLogins, LoginDataList());
  const auto login = std::ranges::find(logins.D, state, &LoginDataList::LoginData::S);
  if (login == logins.D.end()) return;
  ++login->C;
  _dataService.SetObject(kLogins, logins);
  Send("game.login", {LowerName(state), std::to_string(login->C)});
}

void AnalyticsPoldra::OnCraftResources(const std::string& resource) {
  Send("game.craft.resources", {"resource", resource});
  _attribution.SendCrafting(resource);
}

void AnalyticsPoldra::OnCraftBuilding(const std::string& buildingName) {
  Send(core::SaveSwitches::SandboxEnabled ? "game.craft.building.sandbox" : "game.craft.building",
       {"building", buildingName});
  _attribution.SendBuild(buildingName);
}

void AnalyticsPoldra::OnCraftItem(const std::string& itemName) {
  Send("game.craft.survive", {"item", itemName});
  _attribution.SendBuild(itemName);
}

void AnalyticsPoldra::GetItem(const std::string& placement, const std::string& item, int quantity) {
  const auto parts = core::Split(placement, ".");
  if (parts.size() == 1)
    Send("get.item", {placement, item, std::to_string(quantity)});
  else
    Send("get.item", {parts[0], parts[1], item, std::to_string(quantity)});
}

void AnalyticsPoldra::StartGame() {
  if (!_identifiers.MetricsDeviceId.empty()) Send("users", {"id", _identifiers.MetricsDeviceId});
}

void AnalyticsPoldra::SendDublon(const std::string& event, const std::string& placement) {
  const auto parts = core::Split(placement, "/-");
  if (parts.size() == 1)
    Send(event, {"placement", placement});
  else
    Send(event, {"placement", parts[1], parts[0]});
}

void AnalyticsPoldra::OnDublonAdd(const std::string& placement) {
  if (!placement.empty()) SendDublon("ad.coins.get", placement);
}

void AnalyticsPoldra::SendAdvertiseIsReady() {
  engine::LogInfo("[Poldra] Video preload OK!");
  _analyticsManager.Event("ad.preload.vast.complete");
}

void AnalyticsPoldra::SendCost(const std::string& outcome, const std::string& uid) {
  Send("Cost", {outcome, uid});
  engine::LogInfo("[Poldra] Cost " + outcome + " " + uid);
}

void AnalyticsPoldra::SendPurchase(const std::string& event, const std::string& id,
                                   const std::string& placement) {
  const std::string offer = std::exchange(*OFFER_PLACE, "");
  _analyticsManager.Event(event,
                          {{id, engine::EventValues{{"userId", _identifiers.MetricsDeviceId},
                                                    {"placement ", offer.empty() ? placement : offer}}}});
}

void AnalyticsPoldra::Purchase(const std::string& id, const std::string& placement) {
  SendPurchase("games.purchase", id, placement);
  TrackEverywhere("tracking.purchase");
}

void AnalyticsPoldra::NewYearPurchases(TypeNewYearPurchases type) {
  Send("games.christmas", {LowerName(type), ""});
}
void AnalyticsPoldra::NewYearBallsPurchases(TypeNewYearPurchases type) {
  Send("games.christmas", {"get_balls", LowerName(type), ""});
}

}  // namespace game::analytics
