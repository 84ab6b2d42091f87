#include <gmock/gmock.h>

#include "engine/app/Window.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"

namespace engine {

struct LayoutTest : testing::Test {
  LayoutTest() {
    Window::Open({.Size = {1080, 720}, .Offscreen = true});
    Window::SetSize({1080, 720});
    canvas = &Object::Make("Canvas").Add<Canvas>();
    canvas->Match = 0;
  }
  ~LayoutTest() override { World::Clear(true); }

  Rect& Add(const glm::vec2& size, Object* parent = nullptr) {
    Rect& rect = Object::Make("Box", parent ? parent : &canvas->Owner()).Add<Rect>();
    rect.SetSize(size);
    return rect;
  }
  static glm::vec2 Corner(const Rect& rect) { return rect.Owner().ToWorld({rect.From(), 0}); }

  Canvas* canvas;
};

TEST_F(LayoutTest, RectanglesHangOnTheirParentsAndFollowTheScreen) {
  Rect& strip = Add({0, 0});
  strip.SetAnchors({0, 1}, {1, 1});
  strip.SetOffsets({20, -100}, {-30, -40});
  Rect& corner = Add({50, 50}, &strip.Owner());
  corner.SetAnchors({1, 0}, {1, 0});
  corner.SetPivot({1, 0});
  corner.SetPosition({-10, 5});
  Canvas::LayOutAll();
  EXPECT_EQ(Corner(strip), glm::vec2(20, 620));
  EXPECT_EQ(strip.Width(), 1030);
  EXPECT_EQ(strip.Height(), 60);
  EXPECT_EQ(Corner(corner), glm::vec2(1050 - 10 - 50, 625));

  Window::SetSize({2160, 1080});  // twice the units' width: 540 units high
  Canvas::LayOutAll();
  EXPECT_EQ(Corner(strip), glm::vec2(40, 880));
  EXPECT_EQ(strip.Width(), 1030);
  EXPECT_TRUE(corner.Contains({2079, 891}));
  EXPECT_FALSE(corner.Contains({2081, 891}));
  strip.SetWidth(500);
  EXPECT_EQ(strip.Width(), 500);
  EXPECT_EQ(strip.LowerLeftOffset().y, -100);
}

TEST_F(LayoutTest, ObjectsMovedByCodeKeepTheMove) {
  Rect& marker = Add({10, 10});
  marker.SetAnchors({0, 0}, {0, 0});
  Canvas::LayOutAll();
  marker.Owner().SetPosition({300, 200, 0});
  EXPECT_EQ(marker.GetPosition(), glm::vec2(300, 200));
  Canvas::LayOutAll();
  EXPECT_EQ(glm::vec2(marker.Owner().Position()), glm::vec2(300, 200));

  Rect& panel = Add({400, 300});
  panel.SetPosition({100, 50});
  Rect& other = Add({100, 100});
  panel.Owner().SetParent(&other.Owner());  // keeps its local placement
  EXPECT_EQ(panel.GetPosition(), glm::vec2(100, 50));
  const glm::vec3 place = panel.Owner().Position();
  panel.Owner().SetParent(&marker.Owner(), Object::Keep::World);
  Canvas::LayOutAll();
  EXPECT_EQ(panel.Owner().Position(), place);
}

TEST_F(LayoutTest, RowsAndColumnsPlaceTheirActiveChildren) {
  Rect& box = Add({300, 200});
  Layout& layout = box.Owner().Add<Layout>();
  layout.Padding = {10, 0, 10, 20};
  layout.Spacing = {5, 5};
  Rect &first = Add({40, 30}, &box.Owner()), &hidden = Add({40, 30}, &box.Owner()),
       &last = Add({60, 50}, &box.Owner());
  hidden.Owner().SetActive(false);
  const auto places = [&] {
    Canvas::LayOutAll();
    const glm::vec2 corner = Corner(box) + glm::vec2(0, box.Height());
    return std::vector{Corner(first) + glm::vec2(0, first.Height()) - corner,
                       Corner(last) + glm::vec2(0, last.Height()) - corner};
  };
  EXPECT_THAT(places(), testing::ElementsAre(glm::vec2(10, -20), glm::vec2(10, -55)));

  layout.StretchAcross = layout.FitHeight = true;
  places();
  EXPECT_EQ(first.Width(), 280);
  EXPECT_EQ(box.Height(), 105);
  layout.FitWidth = true;  // the width is what the stretched children need
  places();
  EXPECT_EQ(box.Width(), 80);

  layout.FitWidth = layout.FitHeight = layout.StretchAcross = false;
  box.SetSize({300, 200});
  layout.Kind = Layout::Form::Row;
  layout.Share = true;
  first.Owner().Add<LayoutItem>().Share = 0;
  first.SetWidth(40);
  last.Owner().MoveToFirst();
  EXPECT_THAT(places(), testing::ElementsAre(glm::vec2(250, -20), glm::vec2(10, -20)));
  EXPECT_EQ(last.Width(), 235);
}

TEST_F(LayoutTest, GridsBreakTheirRows) {
  Rect& box = Add({250, 10});
  Layout& grid = box.Owner().Add<Layout>();
  grid.Kind = Layout::Form::Grid;
  grid.Cell = {70, 40};
  grid.Spacing = {10, 10};
  grid.FitHeight = true;
  std::vector<Rect*> cells;
  for (int count = 0; count < 4; ++count) cells.push_back(&Add({5, 5}, &box.Owner()));
  Canvas::LayOutAll();
  EXPECT_EQ(box.Height(), 90);
  EXPECT_EQ(Corner(*cells[2]) - Corner(box), glm::vec2(160, 50));
  EXPECT_EQ(Corner(*cells[3]) - Corner(box), glm::vec2(0, 0));
  grid.Columns = 2;
  grid.StretchAcross = true;
  Canvas::LayOutAll();
  EXPECT_EQ(cells[3]->Width(), 120);
  EXPECT_EQ(Corner(*cells[3]) - Corner(box), glm::vec2(130, 0));
}

TEST_F(LayoutTest, ATweenedChildOfALayoutStaysWhereItWasMoved) {
  Rect& box = Add({300, 200});
  Layout& layout = box.Owner().Add<Layout>();
  Rect &first = Add({40, 30}, &box.Owner()), &second = Add({40, 30}, &box.Owner());
  Canvas::LayOutAll();
  const glm::vec3 rest = second.Owner().LocalPosition();
  second.Owner().SetLocalPosition(rest + glm::vec3(7, 0, 0));
  Canvas::LayOutAll();
  EXPECT_EQ(second.Owner().LocalPosition(), rest + glm::vec3(7, 0, 0));
  layout.Spacing.y += 10;
  Canvas::LayOutAll();
  EXPECT_EQ(second.Owner().LocalPosition(), rest - glm::vec3(0, 10, 0));
  EXPECT_EQ(first.GetPosition(), glm::vec2(20, -15));
}

TEST_F(LayoutTest, TextsGiveTheirRectanglesWhatTheyNeed) {
  Rect& box = Add({200, 10});
  Layout& layout = box.Owner().Add<Layout>();
  layout.FitHeight = layout.StretchAcross = true;
  layout.Spacing = {0, 0};
  Object& text = TemplateFromText(R"({"Label": {"Text": "Hook", "FitHeight": true}})");
  Label& label = *Copy(text, &box.Owner()).Find<Label>();
  Canvas::LayOutAll();
  const float line = box.Height();
  EXPECT_GT(line, 20);
  label.SetText("Hook the debris that floats by, and build a larger dove of it");
  Canvas::LayOutAll();
  EXPECT_GE(box.Height(), 3 * line);
  EXPECT_EQ(label.PreferredSize().y, box.Height());
}

}  // namespace engine
