// Islands and bunkers carry what the story looks for there. If something were missing, the story would wait
// in silence.
#include <gmock/gmock.h>

#include <set>

#include "game/quests/QuestsDatabase.hpp"
#include "game/story/Dialogs.hpp"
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
    {"Islands/Bunker", {Kind::KnockKnockDoor, Kind::ChangeMarkerBunker1Door, Kind::WaterExit}},
    {"Bunkers/Bunker1", {Kind::BunkerNote, Kind::MarkerBunkerRadar}},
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
    {"Islands/Hangar",
     {Kind::HangarTrashLongUnlock, Kind::HangarTrashRemove, Kind::QueenTalk, Kind::HangarNote}},
    {"Islands/CrashPlane", {Kind::RepairBridge, Kind::FarExplosion, Kind::Cargo5Box}},
    {"Islands/RadioTower",
     {Kind::RadioTowerGate, Kind::RadioGenerator, Kind::RTGateRepaired, Kind::LastWord}},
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

constexpr Kind kNeedNone[] = {
    // These call on the radar of the dove, talk, give, or wait for something to happen.
    Kind::MarkerRadar, Kind::MarkerRadar2, Kind::MarkerRadar3, Kind::MarkerRadar4, Kind::MarkerRadar5,
    Kind::MarkerRadar6, Kind::MarkerRadar7, Kind::PiPiRadar, Kind::SelectDoor, Kind::ShowMoveKeyCard,
    Kind::CreateBoat, Kind::TraderDialog, Kind::TraderCollect, Kind::TraderDialog3,
    Kind::TraderBunkerRepaired, Kind::FindHomeEnd, Kind::QueenDialog, Kind::CreateHangarNote,
    Kind::LakeCompDialog, Kind::TraderSchemaDialog1, Kind::SchemaAdd, Kind::LakeComputerRepair,
    Kind::TurnOnNewTraderBunker, Kind::DeadRaiderNote,
    // The coats are boxes, the mended bridge is there for whoever has mended it, and the others do nothing.
    Kind::CreateDrop, Kind::BridgeReady, Kind::HijackedPlane, Kind::OpenNewTraderBunker};

TEST_F(StoryPlaces, LeaveNoExecutorWaitingInVain) {
  std::set<Kind> found(std::begin(kNeedNone), std::end(kNeedNone));
  for (const char* const folder : {"Islands", "Bunkers"})
    for (const std::string& file : engine::files::AuthoredIn("resources/" + std::string(folder))) {
      const auto* const place = engine::FindTemplate(folder + ("/" + engine::Path(file).stem().string()));
      if (!place) continue;
      for (const auto* const mark :
           place->FindAllBelow<story::FindMarkerComponent>(engine::Search::InactiveToo))
        found.insert(mark->ForExecutor);
    }
  for (int kind = 0; !engine::NameOf(Kind(kind)).empty(); ++kind)
    EXPECT_TRUE(found.contains(Kind(kind))) << engine::NameOf(Kind(kind));
}

TEST_F(StoryPlaces, NameWhoIsSilent) {
  engine::Object::Make("Mute").Add<story::SoundFindMarkerComponent>().Play(true);
  EXPECT_THAT(log, Contains(testing::HasSubstr("Mute")));
  Write("tables/dialogs.tsv",
        "Uid\tEvent\tType\tPhrases\tStartEvent\n"
        "Talk.Nobody\tNobody\tDefault\tNobody:Text\t\n"
        "Talk.Monologue\tMonologue\tTelephone\tPlayer:Text\t\n"
        "Talk.Fine\tFine\tDefault\tPlayer:Text\t\n");
  const auto& dialogs = engine::Asset<story::Dialogs>("Dialogs");
  EXPECT_FALSE(dialogs.GetDialog("Nobody") || dialogs.GetDialog("Monologue"));
  EXPECT_TRUE(dialogs.GetDialog("Fine"));
  EXPECT_THAT(log, Contains(testing::HasSubstr("Talk.Nobody")));
}

}  // namespace story_places_test
