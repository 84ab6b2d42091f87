// Makes the window that docs/interface.md shows, from the code and data on that page.
#include <gmock/gmock.h>

#include "engine/scene/Describe.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Install.hpp"
#include "tests/TempFolder.hpp"
#include "tests/interface/TouchedScreen.hpp"
#include "tests/windows/Larder.hpp"

namespace game::items {

using engine::Object;
using testing::ElementsAre;

COMPONENT(LarderView)

std::vector<std::string> BlocksIn(const std::string& page, const std::string& language) {
  const std::string from = "```" + language + "\n", to = "```\n";
  std::vector<std::string> blocks;
  for (size_t at = page.find(from); at != page.npos; at = page.find(from, at)) {
    at += from.size();
    blocks.push_back(page.substr(at, page.find(to, at) - at));
  }
  return blocks;
}

struct Base : ui::AbstractWindowManager<LarderView> {
  void Show() override {}
  void Listen() override {}
};

struct Larder : TouchedScreen {
  Larder() {
    const std::string page = engine::files::Read(engine::files::Authored("../docs/interface.md")).value();
    code = BlocksIn(page, "cpp");
    const std::vector<std::string> data = BlocksIn(page, "json");
    engine::files::Write(folder / "resources/Windows/Larder.json", data.at(0));
    engine::files::Write(folder / "texts/English/larder.json", data.at(1));
    engine::files::LayOver(folder.Get());
    engine::ReleaseTemplates();
    canvas->Add<ui::UIHudInterface>();
    ui::InstallUi(scene);
    ui::InstallUiOfScene(scene);
    scene.Bind<core::UnloadLevel>();
    scene.Bind<Eaten>();
    ui::BindWindow<LarderView, LarderManager>(scene, "Larder");
    ui::BindManager<Base>(scene);
    scene.Start();
    Windows().Window<Base>().Fire();
    scene.Get<Eaten>().Listen(this, &Larder::OnEaten);
  }
  ~Larder() override { engine::ReleaseTemplates(); }

  ui::WindowsController& Windows() { return scene.Get<ui::WindowsController>(); }
  void OnEaten(const std::string& food) { eaten.push_back(food); }
  void Open(const std::vector<Food>& food) {
    Windows().Window<LarderManager, std::vector<Food>>().Fire(food);
    Play(0.5);
  }
  /// The rows that can be seen.
  std::vector<Object*> Rows() {
    std::vector<Object*> rows = Panel().At("Content/Food/Content")->Children();
    std::erase_if(rows, [](const Object* row) { return !row->IsActive(); });
    return rows;
  }
  Object& Panel() { return *scene.Get<LarderView>().Owner().At("Main/Panel"); }
  static std::string Text(const Object& object, const char* path) {
    return object.At(path)->Find<engine::Label>()->GetText();
  }

  TempFolder folder;
  engine::Container scene;
  std::vector<std::string> code, eaten;
};

TEST_F(Larder, WorksAsThePageShowsIt) {
  EXPECT_EQ(code.at(0), engine::files::Read(engine::files::Authored("../tests/windows/Larder.hpp")));
  Open({{"Fish", "fish", 3}, {"Coconut", "coconut", 12}});
  EXPECT_EQ(Text(Panel(), "Header"), "Larder");
  ASSERT_EQ(Rows().size(), 2u);
  EXPECT_EQ(Text(*Rows()[1], "Name"), "Coconut");
  EXPECT_EQ(Text(*Rows()[1], "Count"), "12");
  engine::Pointer::Press(*Rows()[1]);
  Play(0.5);
  EXPECT_THAT(eaten, ElementsAre("Coconut"));
  EXPECT_EQ(Windows().OpenWindows(), 1);

  Open({{"Soup", "soup", 1}});
  ASSERT_EQ(Rows().size(), 1u);
  EXPECT_EQ(Text(*Rows()[0], "Name"), "Soup");
  engine::Pointer::Press(*Panel().At("Buttons/Done"));
  Play(0.5);
  EXPECT_EQ(Windows().OpenWindows(), 1);
  engine::Pointer::Press(*Rows()[0]);
  EXPECT_THAT(eaten, ElementsAre("Coconut")) << "a closed window is deaf";
}

}  // namespace game::items
