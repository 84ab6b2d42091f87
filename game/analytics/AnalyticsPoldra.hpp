// Sends events of the game to the analytics services. Reports read the events by name, so the names must
// stay as they are.
#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/base/Lasting.hpp"
#include "engine/base/Text.hpp"
#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/analytics/AnalyticsServices.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::core {
class BaseTimeProvider;
}
namespace game::quests {
struct Quest;
}
namespace game::save {
enum class LoginService;
}
namespace game::core {
class IDataService;
}
namespace game::store {
class Identifiers;
}

namespace game::analytics {

enum class LoginState { Try, Successful, Fail };
/// Counts by uid: things that drift on the sea, or deaths by their cause.
struct FloatingItems {
  struct FloatingItem {
    std::string Uid;
    int Count = 0;
    FIELDS(FloatingItem, Uid, Count)
  };

  std::vector<FloatingItem> Items;
  FIELDS(FloatingItems, Items)
};

enum class TypeNewYearPurchases { Hook, Skin, Video, Small, Big };

class AnalyticsPoldra {
 public:
  /// The place of an offer that may lead to a purchase, or "". The next purchase for money is reported with
  /// it instead of its own place.
  static inline engine::Lasting<std::string> OFFER_PLACE{};

  AnalyticsPoldra();

  /// Whether `txt` has `partTxt` in it, whatever the case of its letters. `partTxt` must be in small letters.
  static bool Contains(const std::string& txt, const std::string& partTxt) {
    return engine::Contains(engine::Lower(txt), partTxt);
  }

  // How far players come. Most of these are sent only once.
  void UpLevel(int level);
  void ShowVideo();
  void ShowVideo(int quantity);  // sent if the player has watched exactly so many
  void PlayerInGameRetention();
  bool PlayerInGame(int days);
  void PlayerSpend20Coins(int coins);
  void TutorialEnd();
  void BuildConstruction(const std::string& construction);
  bool IsAlreadySend(const std::string& event) const;  // only for events that are sent once
  void SaveEvents();

  // Quests. Each phase of a quest is sent once, but the start of a daily quest every time. Fake quests are
  // steps such as opening the map.
  void StartQuest(const quests::Quest& quest);
  void FinishQuest(const quests::Quest& quest);
  void RewardQuest(const quests::Quest& quest);
  void FinishStep(const quests::Quest& quest, int stepIndex);
  void StartFakeQuest(const std::string& title, const std::string& name);
  void FinishFakeQuest(const std::string& title, const std::string& name);
  /// Without a title the name is sent in its place.
  void SendQuest(const std::string& phase, const std::string& name, bool isDaily,
                 const std::string& title = "");

  // Journeys to islands.
  void OnIslandStart();
  int GetVisitedIslands() const;  // counts the present journey, too
  void OnIslandGoBack();
  void DeleteIslands();
  void OnIslandDie();
  void OnIslandComplete() { Send("game.island.travel", {"complete", ""}); }
  void OnIslandSpeedup(const std::string& type) { Send("game.island.travel", {"speedup", type}); }
  void OpenLocation(const std::string& count) {
    Send("game.island.anchor.", {"count", "anchor.count", count});
  }

  // Death.
  /// What the player died of, and how they came back.
  void SendDeathEvent(const std::string& kind, save::RespawnType respawnType);
  void OnDeathInTutorial() { _analyticsManager.Event("island.spider.die"); }
  void PlayerRespawn(save::RespawnType type);

  // Logins.
  void LoginTry(save::LoginService service);
  void LoginSuccess(save::LoginService service);
  void LoginFail(save::LoginService service);
  void LogOut(save::LoginService service);
  void LoginEvent(save::LoginService service, LoginState state);

  // Crafting and stations.
  void OnCraftResources(const std::string& resource);
  void OnCraftBuilding(const std::string& buildingName);
  void OnCraftItem(const std::string& itemName);
  void OnStudyRecipe(const std::string& recipeName) { Send("game.craft.research", {"recipe", recipeName}); }
  void OnBuildingUpgrade(const std::string& buildingName, int level) {
    Send("game.craft.upgrade", {buildingName, "level" + std::to_string(level)});
  }
  void OnBuildingExtendCells(const std::string& buildingName, int count) {
    Send("game.craft.process", {buildingName, "count" + std::to_string(count)});
  }
  void NeedProcessesWindow() { _analyticsManager.Event("games.processes.need"); }
  void BuyProcess(const std::string& time) { Send("games.processes.add", {"time", time}); }

  // Life on the dove.
  void SharkDoveAttack() { Send("game.shark", {"attack_dove", ""}); }
  void SharkAwayOfDove() { Send("game.shark", {"away", ""}); }
  void SharkDestructPieceOfDove() { Send("game.shark", {"destruction_dove", ""}); }
  void SharkKilled() { Send("game.shark", {"killed", ""}); }
  /// For items that the player has got. `placement` may have two parts, such as "Station.Campfire".
  void GetItem(const std::string& placement, const std::string& item, int quantity);
  void SendLongUnlock(const std::string& uid) { _analyticsManager.Event("LongUnlock", uid); }
  void SkillUp(int tree, int line, const std::string& skillName, int level) {
    Send("game.skill",
         {"tree" + std::to_string(tree), "line" + std::to_string(line), skillName, std::to_string(level)});
  }
  void AllSkillUp(int all) { Send("game.skill", {"count", std::to_string(all)}); }
  void SuperboxPrizeReceive(const std::string& item) { Send("game.gacha", {"drop", item}); }

  // Other events.
  void SandboxUnlock() { Send("game.sandbox", {"unlock", ""}); }
  void SandboxStart() { Send("game.sandbox", {"start", ""}); }
  void PhotoOpen() { Send("game.photo", {"open", ""}); }
  void PhotoCreate() { Send("game.photo", {"create", ""}); }
  void PhotoDownload() { Send("game.photo", {"download", ""}); }
  void PhotoShare() { Send("game.photo", {"share", ""}); }
  void SendClickOnWaitMap(int count) { Send("res.map.download", {"button.click", std::to_string(count)}); }
  void StartGame();

  // How many things of each kind drift on the sea. Only `SaveItems` stores that. Nothing in the game counts
  // them at present.
  FloatingItems Floating;
  void SaveItems();

  // The premium currency. `placement` may have two parts, such as "Campfire-speedup" or "shop/bank".
  void OnDublonSubstract(const std::string& placement) { SendDublon("ad.coins.spend", placement); }
  void OnDublonAdd(const std::string& placement);
  void PurchaseForDublon(const std::string& id) { Send("game.shop", {id, ""}); }
  void OpenBankFromDove() { _analyticsManager.Event("game.shop.open"); }
  void AppwallCoinsGet() { _analyticsManager.Event("ad.appwall.coins.get"); }

  // Offers.
  void TimeOfferClick(const std::string& uid) {
    Send("ad.impression.click", {"ad_place", "shop_offers", uid});
  }
  void OneItemOfferClick(const std::string& uid) {
    Send("ad.impression.click", {"ad_place", "one_item", uid});
  }
  void TimeOfferShow(const std::string& uid) { SendOffer({"ad_place", "ManyItemsOffer", uid}); }
  void ManyItemsOfferShow(const std::string& uid) { SendOffer({"ad_place", "SitBaseIAP", uid}); }
  void OneItemOfferShow(const std::string& uid) { SendOffer({"ad_place", "one_item", uid}); }
  void StartOfferShow(const std::string& uid) { SendOffer({"ad_place", "Start", uid}); }
  void DublonOfferShow(const std::string& uid, const std::string& place) {
    SendOffer({"ad_place", "Dublon", uid, place});
  }
  void OtherOffersShow(const std::string& uid) { SendOffer({"ad_place", "Other", uid}); }
  void OpenSpecialOffer(const std::string& index) { Send("ab.show.windows", {"index", index}); }
  void CloseSpecialOffer() { _analyticsManager.Event("ab.push.close"); }
  void ClickOnPurchseInSpecialOffer() { _analyticsManager.Event("ab.push.purchase"); }

  // Advertisements.
  void SendAdvertiseIsReady();
  void ShowAdv(const std::string& place) { Send("ad.impression.vast", {"ad_place", place}); }

  // Real money.
  void CostLoadSuccessEvent(const std::string& uid) { SendCost("load", uid); }
  void CostLoadFailureEvent(const std::string& uid) { SendCost("not_load", uid); }
  void Purchase(const std::string& id, const std::string& placement);
  void PurchaseFake(const std::string& id, const std::string& placement) {
    SendPurchase("games.purchase.fake", id, placement);
  }
  void PurchaseTest(const std::string& id, const std::string& placement) {
    SendPurchase("games.purchase.test", id, placement);
  }
  /// For a purchase of missing ingredients.
  void PurchaseSit(const std::string& id, bool isFake, bool video) {
    Send(isFake ? "games.purchase.fake" : "games.purchase", {video ? "sit_iap_video" : "sit_iap", id});
  }
  void FirstBuySend(const std::string& gameFirstpurchase, const engine::EventValues& values) {
    _analyticsManager.Event(gameFirstpurchase, values);
  }
  void NewYearPurchases(TypeNewYearPurchases type);
  void NewYearBallsPurchases(TypeNewYearPurchases type);

 private:
  /// {"a", "b", "c"} is sent as {"a": {"b": "c"}}.
  void Send(const std::string& event, std::initializer_list<std::string> path);
  void SendOffer(std::initializer_list<std::string> path) { Send("ad.impression.offer", path); }
  void SendDublon(const std::string& event, const std::string& placement);
  void SendCost(const std::string& outcome, const std::string& uid);
  void SendPurchase(const std::string& event, const std::string& id, const std::string& placement);

  void Track(const std::string& event);            // to the main and the mobile analytics
  void TrackEverywhere(const std::string& event);  // also to the social network
  void TrackOnce(const std::string& event);
  /// Adds to a stored number and returns the sum.
  int Count(const std::string& key, int more = 1);

  AnalyticsManager& _analyticsManager = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::BaseTimeProvider& _timeProvider = engine::Bound();
  store::Identifiers& _identifiers = engine::Bound();
  AttributionController& _attribution = engine::Bound();
  SocialAnalytics& _social = engine::Bound();
  MobileAnalyticsManager& _mobile = engine::Bound();
  std::vector<std::string> _lastSendEvents;  // phases of quests and other events, to send most only once
};

}  // namespace game::analytics
