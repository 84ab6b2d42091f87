#include <gmock/gmock.h>

#include "engine/base/Lasting.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "tests/scene/Authoring.hpp"

namespace scenes_test {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string> story;

struct Wind {
  ~Wind() { story.push_back("wind ends"); }
};
struct Sailor : IInitializable, IDisposable {
  Sailor() {
    Bound<Wind>();
    story.push_back("sailor for " + Scenes::ActiveName());
  }
  void Initialize() override {
    story.push_back("sailor starts");
    if (Scenes::ActiveName() != "Storm") return;
    Scenes::Load("Harbour");
    story.push_back("sailor goes on");
  }
  void Dispose() override { story.push_back("sailor leaves " + Scenes::ActiveName()); }
};

class CrewInstaller : public Installer {
  void Install(Container& container) override {
    story.push_back("install");
    container.Bind<Sailor>();
  }
};
COMPONENT(CrewInstaller)
class WeatherInstaller : public Installer {
  void Install(Container& container) override { container.Bind<Wind>(); }
};
COMPONENT(WeatherInstaller)

class Flag : public Component {
 public:
  void Inject(Sailor*, Wind&) { story.push_back(Owner().Name() + " injected"); }
  Ref<Flag> Next;

 private:
  void OnCreated() override { story.push_back(Owner().Name() + " created"); }
  void OnEnabled() override { story.push_back(Owner().Name() + " enabled"); }
  void OnDestroyed() override { story.push_back(Owner().Name() + " destroyed"); }
  FIELDS(Flag, Next)
};
COMPONENT(Flag)

struct SceneFiles : Authoring {
  SceneFiles() {
    story.clear();
    Write("scenes/Run.json", R"([{"name": "Run", "WeatherInstaller": {}}])");
    Write("scenes/Harbour.json", R"([{"name": "Quay", "Flag": {"Next": "Mole/Light"}, "CrewInstaller": {}},
                                     {"name": "Mole", "children": [{"use": "Harbour/Light"}]}])");
    Write("resources/Harbour/Light.json", R"({"active": false, "Flag": {}})");
    Write("scenes/Storm.json", R"([{"name": "Crew", "CrewInstaller": {}}])");
  }
  ~SceneFiles() override { Scenes::Close(); }
};

TEST_F(SceneFiles, StartAndEndInOneOrder) {
  Scenes::Load("Harbour");
  Scenes::ChangeIfAsked();
  EXPECT_THAT(story, ElementsAre("install", "sailor for Harbour", "Quay injected", "Light injected",
                                 "Quay created", "Light created", "Quay enabled", "sailor starts"));
  EXPECT_EQ(World::FindByName("Quay")->Find<Flag>()->Next->Owner().Name(), "Light");

  story.clear();
  Scenes::Load("Storm");
  EXPECT_TRUE(Scenes::IsLeaving());
  EXPECT_THAT(story, ElementsAre());
  Scenes::ChangeIfAsked();
  EXPECT_FALSE(Scenes::IsLeaving());
  EXPECT_THAT(story, testing::Contains("sailor goes on"));
  EXPECT_EQ(story[0], "sailor leaves Harbour");
  EXPECT_EQ(story[1], "Quay destroyed");
  EXPECT_EQ(Scenes::ActiveName(), "Harbour");
  EXPECT_THAT(World::Roots(), testing::SizeIs(3));

  story.clear();
  const auto change = Scenes::LoadLater("Harbour");
  Scenes::ChangeIfAsked();
  EXPECT_FALSE(Scenes::IsLeaving());
  EXPECT_FALSE(change->IsDone());
  EXPECT_THAT(story, ElementsAre());
  Scenes::ChangeIfAsked();
  EXPECT_TRUE(change->IsDone());

  Scenes::Close();
  EXPECT_EQ(story.back(), "wind ends");
  EXPECT_TRUE(World::Roots().empty());
}

OfScene<int> wave{3};
Lasting<int> tide{3};

TEST_F(SceneFiles, EndWithTheirOwnValues) {
  Scenes::Load("Harbour");
  Scenes::ChangeIfAsked();
  wave = tide = 8;
  Scenes::Load("Harbour");
  Scenes::ChangeIfAsked();
  EXPECT_EQ(*wave, 3);
  EXPECT_EQ(*tide, 8);
}

TEST_F(SceneFiles, EndTheProgramWithOneLineWhenTheyAreWrong) {
  const auto fault = [](const std::string& name) -> std::string {
    Scenes::Load(name);
    try {
      Scenes::ChangeIfAsked();
    } catch (const ContentError& error) {
      return error.what();
    }
    return "";
  };
  Write("scenes/Reef.json", R"([{"name": "Rock", "Flga": {}}])");
  Write("scenes/Lost.json", R"([{"name": "Post", "Flag": {"Next": "Nowhere"}}])");
  Write("scenes/Calm.json", "[\n{]");
  EXPECT_THAT(fault("Atlantis"), HasSubstr("no scene scenes/Atlantis.json"));
  EXPECT_THAT(fault("Reef"), HasSubstr("scenes/Reef.json: Rock/Flga: expected a component"));
  EXPECT_THAT(fault("Lost"), HasSubstr("scenes/Lost.json: Post/Flag/Next: expected the path"));
  EXPECT_THAT(fault("Calm"), HasSubstr("scenes/Calm.json: line 2"));
  EXPECT_THAT(log, ElementsAre());
}

TEST_F(SceneFiles, GoOnWithoutWhatIsWrongInATemplate) {
  Write(
      "resources/Sea/Rock.json",
      R"({"children": [{"name": "Gull", "Flga": {}}, {"name": "Crab", "children": [{"use": "Sea/Claw"}]}]})");
  Write("resources/Sea/Claw.json", R"({"Flag": {"Sharp": 1}})");
  Write("resources/Sea/Torn.json", "{");
  Write("scenes/Reef.json",
        R"([{"name": "Left", "use": "Sea/Rock", "children": [{"name": "Gull", "tag": "Bird"}]},
                                {"use": "Sea/Rock"}, {"use": "Sea/Torn"}, {"name": "Sand"}])");
  Scenes::Load("Reef");
  Scenes::ChangeIfAsked();
  for (const char* rock : {"Left", "Rock"}) {
    const Object* const found = World::FindByName(rock);
    ASSERT_TRUE(found && found->At("Crab"));
    EXPECT_FALSE(found->At("Gull") || found->At("Crab/Claw"));
  }
  EXPECT_TRUE(World::FindByName("Sand"));
  EXPECT_THAT(log, ElementsAre(HasSubstr("resources/Sea/Torn.json: line 1"),
                               HasSubstr("resources/Sea/Rock.json: Gull/Flga: expected a component"),
                               HasSubstr("resources/Sea/Claw.json: Flag/Sharp: expected one of")));
}

}  // namespace scenes_test
