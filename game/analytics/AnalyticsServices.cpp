#include "game/analytics/AnalyticsServices.hpp"

#include <algorithm>
#include <array>
#include <string_view>

#include "engine/app/Device.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/storage/SettingsStore.hpp"

namespace game::analytics {
namespace {

using engine::Channel;

constexpr const char* kValue = "value";

template <size_t Length>
bool IsOneOf(const std::string& text, const std::array<std::string_view, Length>& tracked) {
  return std::ranges::find(tracked, text) != tracked.end();
}

/// Replaces the points in a name, which these services don't allow.
std::string WithoutPoints(std::string name) {
  std::ranges::replace(name, '.', '_');
  return name;
}

}  // namespace

void AttributionController::SendEvent(const std::string& event, const std::string& parameter,
                                      const std::string& value) {
  _analytics.Send(Channel::Attribution, event, {{parameter, value}});
}

void AttributionController::SendTutorialDone() {
  constexpr const char* kSent = "tutorial.done.event.send";
  if (_settings.Has(kSent)) return;
  SendEvent("tutorial_complete", "success", "true");
  _settings.SetText(kSent, "true");
  _settings.Commit();
}

void AttributionController::SendLevelUp(const std::string& level) {
  constexpr std::array<std::string_view, 5> kTracked = {"5", "7", "10", "12", "15"};
  SendEvent("level_get", "level", level);
  if (IsOneOf(level, kTracked)) SendEvent("level_tracking_" + level, kValue, "1");
}

void AttributionController::SendIslandVisit(const std::string& counter) {
  constexpr std::array<std::string_view, 6> kTracked = {"3", "5", "7", "10", "12", "15"};
  SendEvent("island_visited", kValue, counter);
  if (IsOneOf(counter, kTracked)) SendEvent("island_tracking_" + counter, kValue, "1");
}

void AttributionController::SendBuild(const std::string& building) {
  SendEvent("building_complete", kValue, building);
  if (engine::Lower(building) == "furnace") SendEvent("building_tracking_furnace", kValue, "1");
}

void AttributionController::SendCrafting(const std::string& item) {
  SendEvent("craft_complete", kValue, item);
  if (engine::Lower(item) == "lockpick") SendEvent("craft_tracking_picklock", kValue, "1");
}

void AttributionController::SendVideoShowed(const std::string& counter) {
  constexpr std::array<std::string_view, 2> kTracked = {"5", "10"};
  if (IsOneOf(counter, kTracked)) SendEvent("ad_video_" + counter, kValue, "1");
}

SocialAnalytics::SocialAnalytics() {
  _analytics.Start(Channel::Social, this, [this](bool isAvailable) {
    _isInitialized = isAvailable;
    if (isAvailable)
      SendEvent("activate_app");
    else
      engine::LogError("the social network's analytics don't start");
  });
}

void SocialAnalytics::SendEvent(const std::string& event) {
  _analytics.Send(Channel::Social, WithoutPoints(event));
}

void SocialAnalytics::SendEvent(const std::string& event, engine::EventValues values) {
  if (!_isInitialized) return;
  for (auto& [name, value] : values) name = WithoutPoints(name);
  _analytics.Send(Channel::Social, WithoutPoints(event), values);
}

void SocialAnalytics::SendEvent(const std::string& event, const std::string& value) {
  SendEvent(event, engine::EventValues{{event, value}});
}

void SocialAnalytics::SendEventPurchases(double priceAmount, const std::string& priceCurrency,
                                         const std::string& contentId, int numItems,
                                         const std::string& contentType) {
  _analytics.Send(Channel::Social, "purchase",
                  {{"amount", priceAmount},
                   {"mygame_packagename", engine::device::Package()},
                   {"currency", priceCurrency},
                   {"num_items", numItems},
                   {"content_type", contentType},
                   {"content_id", contentId}});
}

void SocialAnalytics::LogAchievedLevelEvent(int level) {
  _analytics.Send(Channel::Social, "level_achieved", {{"level", level}});
}

void SocialAnalytics::LogCompletedTutorialEvent(bool success, const std::string& contentId) {
  if (_isInitialized)
    _analytics.Send(Channel::Social, "tutorial_completion",
                    {{"content_id", contentId}, {"success", int{success}}});
}

void SocialAnalytics::LogUnlockAchievementEvent(const std::string& description) {
  _analytics.Send(Channel::Social, "achievement_unlocked", {{"description", description}});
}

MobileAnalyticsManager::MobileAnalyticsManager() {
  _analytics.Start(Channel::Mobile, this, [this](bool isAvailable) { OnReady(isAvailable); });
}

void MobileAnalyticsManager::OnReady(bool isAvailable) {
  if (!isAvailable) return engine::LogError("the mobile analytics lack what they depend on");
  _isInit = true;
  for (const std::string& event : std::exchange(_cachedEvents, {})) SendEvent(event);
}

void MobileAnalyticsManager::SendEvent(const std::string& event) {
  if (_isInit)
    _analytics.Send(Channel::Mobile, WithoutPoints(event));
  else
    _cachedEvents.push_back(event);
}

}  // namespace game::analytics
