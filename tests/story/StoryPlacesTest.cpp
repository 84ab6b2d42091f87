// Islands and bunkers carry what the story looks for there. In the game it would wait in silence.
#include <gmock/gmock.h>

#include "game/quests/QuestsDatabase.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/story/FindMarkers.hpp"
#include "tests/scene/Authoring.hpp"

namespace story_places_test {

using namespace game;
using Kind = story::TypeDiaryExecutors;
using testing::Contains;
using testing::IsSupersetOf;

struct Place {
  const char* Template;
  std::vector<Kind> Marks;
};
const Place kPlaces[] = {
    {"Construction/Radar.0", {Kind::PiPiRadar}},
    {"Islands/Bunker", {Kind::ChangeMarkerBunker1Door}},
    {"Islands/Plane",
     {Kind::SelectPlane, Kind::StartVideoArea, Kind::ShowPlaneVideo, Kind::CreateBotsForPlane,
      Kind::PlaneIslandNewspaper}},
    {"Islands/Container", {Kind::ContainerExplosion, Kind::SetMarkerDropWithCan, Kind::BotGenerator}},
    {"Islands/LightHouse",
     {Kind::DoorLightHouseClose, Kind::TraderInLighthouse, Kind::TraderDialog2, Kind::CreateTraderChest,
      Kind::TraderOpenBunker, Kind::TraderBusy, Kind::LightHouseBunker, Kind::TraderCargo5Dialog}},
    {"Islands/Lake",
     {Kind::ResearchLake, Kind::CreateIslandShark, Kind::ComputerInBarn, Kind::PowerBoxRepair,
      Kind::ComputerInBarn2, Kind::ComputerInBarn3, Kind::OpenLakeBunker}},
    {"Islands/Hangar", {Kind::HangarTrashLongUnlock, Kind::HangarTrashRemove, Kind::QueenTalk, Kind::HangarNote}},
    {"Islands/CrashPlane", {Kind::RepairBridge, Kind::FarExplosion, Kind::Cargo5Box}},
    {"Islands/RadioTower", {Kind::RadioGenerator}},
    {"Bunkers/TraderBunker", {Kind::TraderBunker}},
    {"Bunkers/TraderNewBunker",
     {Kind::TraderTalkStart, Kind::TraderTalkStop, Kind::TraderSchema1, Kind::TraderChest,
      Kind::AgainTrader}},
};

struct StoryPlaces : Authoring {};

TEST_F(StoryPlaces, CarryWhatTheStoryLooksFor) {
  const auto& quests = engine::Asset<quests::QuestsDatabase>("QuestsDatabase");
  for (const auto& [name, needed] : kPlaces) {
    engine::Object* const place = engine::FindTemplate(name);
    ASSERT_TRUE(place) << name;
    std::vector<Kind> marks;
    for (const auto* const mark :
         place->FindAllBelow<story::FindMarkerComponent>(engine::Search::InactiveToo)) {
      marks.push_back(mark->ForExecutor);
      for (const std::string& quest : mark->Quests) EXPECT_TRUE(quests.Get(quest)) << name << ": " << quest;
      if (dynamic_cast<const story::SoundFindMarkerComponent*>(mark))
        EXPECT_TRUE(mark->Owner().FindBelow<engine::AudioSource>()) << name << ": " << mark->Owner().Name();
    }
    EXPECT_THAT(marks, IsSupersetOf(needed)) << name;
  }
}

}  // namespace story_places_test
