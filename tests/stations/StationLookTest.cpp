// What one sees and hears of stations at work.
#include "engine/audio/Audio.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/World.hpp"
#include "game/stations/SequenceStationDataSourceForMarkers.hpp"
#include "tests/stations/Homestead.hpp"

namespace {

using namespace game;
using stations::StationInstance;
using testing::ElementsAre;
using testing::SizeIs;
using testing::UnorderedElementsAre;

struct Workshops : Homestead {
  static engine::Object& ModelOf(const StationInstance& station) {
    for (auto* const component : engine::World::FindAll<stations::UIStationComponent>())
      if (component->Uid == station.Uid) return component->Owner();
    throw std::logic_error("no model of " + station.Name());
  }
  /// Sets the clock forward and lets the models follow.
  static void Pass(double seconds) {
    Later(seconds);
    Play(0.6);
  }
  static std::vector<std::string> Heard() {
    std::vector<std::string> heard;
    for (const auto* const source : engine::World::FindAll<engine::AudioSource>())
      if (const std::string& clip = engine::NameOf(source->LastClip());
          source->IsPlaying() && clip.starts_with("working-"))
        heard.push_back(clip);
    return heard;
  }
};

TEST_F(Workshops, MoveUntilTheirProductLiesThere) {
  StationInstance& saw = Build("Sawmill");
  const engine::Object& model = ModelOf(saw);
  const engine::Object &blade = *model.At("Blade"), &log = *model.At("Work"), &spot = *model.At("Ready/1");
  Play(1);
  EXPECT_FALSE(log.IsActive());
  const glm::quat still = blade.LocalRotation();

  Make(saw, "Plank1");
  Play(0.7);
  EXPECT_TRUE(log.IsActive());
  EXPECT_NE(blade.LocalRotation(), still);
  EXPECT_THAT(spot.Children(), SizeIs(0));

  Pass(3600);
  EXPECT_FALSE(log.IsActive());
  EXPECT_TRUE(spot.FindBelow<engine::Model>());
  Play(1);
  const glm::quat resting = blade.LocalRotation();
  Play(0.5);
  EXPECT_EQ(blade.LocalRotation(), resting);

  stations::ProductionOf(saw)->Clear(0);
  Play(0.6);
  EXPECT_THAT(spot.Children(), SizeIs(0));
}

TEST_F(Workshops, MarksTellOfAQueue) {
  StationInstance& stove = Build("Stove");
  for (const char* const dish : {"Bread1", "Bread1"}) Make(stove, dish);
  const auto progress = [&] {
    return *Get<stations::SequenceStationDataSourceForMarkers>().GetProgress(ModelOf(stove));
  };
  ASSERT_THAT(progress().Cells, SizeIs(2));
  EXPECT_TRUE(progress().Cells[0].IsProduce);
  EXPECT_FALSE(progress().Cells[1].IsProduce);
  Pass(86400);
  EXPECT_FALSE(progress().IsTimerActive);
  EXPECT_EQ(progress().Cells[1].Progress, 1);
}

TEST_F(Workshops, PlantsGrowLeafByLeafAndNetsFill) {
  StationInstance& bed = Build("CropPlot");
  Make(bed, "Potato1");
  const double quarter = bed.Type->Recipes.front().Duration() / 4.0;
  const auto leaves = [&](const char* plant) {
    int count = 0;
    for (const engine::Object* const leaf : ModelOf(bed).At(plant)->Children()) count += leaf->IsActive();
    return count;
  };
  std::vector<int> grown;
  for (int part = 0; part < 4; ++part) {
    Pass(quarter);
    grown.push_back(leaves("Plants/1"));
  }
  EXPECT_THAT(grown, ElementsAre(1, 2, 3, 3));
  EXPECT_EQ(leaves("Plants/2"), 0);

  const StationInstance& net = Build("FishNet", 0);
  const auto caught = [&] {
    size_t count = 0;
    for (const engine::Object* const spot : ModelOf(net).At("Ready")->Children())
      count += spot->Children().size();
    return count;
  };
  Play(0.6);
  EXPECT_EQ(caught(), 0u);
  Pass(3600);
  EXPECT_EQ(caught(), 4u);
}

TEST_F(Workshops, OnlyTwoAreHeardAtOnceAndNeverTheSameTwice) {
  const std::vector<std::pair<const char*, const char*>> all{{"Sawmill", "Plank1"},
                                                             {"Sawmill", "Plank1"},
                                                             {"Loom", "Rope1"},
                                                             {"Smithy", "Nails1"},
                                                             {"Furnace", "Coal1"}};
  std::vector<StationInstance*> built;
  for (const auto& [type, recipe] : all) {
    built.push_back(&Build(type, 0.4f * static_cast<float>(built.size())));
    Make(*built.back(), recipe);
  }
  Play(1);
  const std::vector<std::string> heard = Heard();
  ASSERT_THAT(heard, SizeIs(2));
  EXPECT_NE(heard[0], heard[1]);

  Pass(3600);
  EXPECT_THAT(Heard(), UnorderedElementsAre("working-done"));  // one sound for all of them
  Play(3);
  EXPECT_THAT(Heard(), SizeIs(0));
}

}  // namespace
