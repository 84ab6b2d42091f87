#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "tests/scene/Authoring.hpp"

namespace template_test {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

class Knob : public Component {
 public:
  int Size = 3;
  FIELDS(Knob, Size)
};
COMPONENT(Knob)

class Panel : public Component {
 public:
  Ref<Knob> Yes;
  Ref<Object> Title;
  std::vector<Ref<Knob>> Knobs;
  TemplateRef Cell;
  LayerMask Layers;
  FIELDS(Panel, Yes, Title, Knobs, Cell, Layers)
};
COMPONENT(Panel)

struct Template : Authoring {};

TEST_F(Template, FillsFieldsAndReferencesWhateverTheirOrder) {
  Write("resources/Items/Cell.json",
        R"({"layer": "Item", "Knob": [{"Size": 1}, {"Size": 2, "enabled": false}]})");
  Write("resources/Windows/Pause.json", R"({
    "Panel": {"Yes": "Row/Yes", "Title": "", "Knobs": ["Row/Yes", "Row"], "Cell": "Items/Cell", "Layers": ["Item"]},
    "children": [{"name": "Row", "position": [1, 2, 3], "angles": [0, 90, 0], "scale": [2, 2, 2], "tag": "Build",
                  "Knob": {}, "children": [{"name": "Yes", "active": false, "Knob": {"Size": 7}}]}]})");
  Object& window = *FindTemplate("Windows/Pause");
  EXPECT_THAT(log, ElementsAre());
  EXPECT_EQ(window.Name(), "Pause");
  EXPECT_FALSE(window.IsActive());
  EXPECT_TRUE(World::Roots().empty());

  window.Find<Panel>()->Yes->Size = 8;
  Object& copy = Copy(window);
  const Panel& panel = *copy.Find<Panel>();
  EXPECT_EQ(panel.Yes->Size, 8);
  EXPECT_EQ(&panel.Yes->Owner(), copy.At("Row/Yes"));
  EXPECT_EQ(panel.Title, &copy);
  EXPECT_EQ(panel.Knobs[1]->Size, 3);
  EXPECT_TRUE(panel.Layers.Has(LayerNumber("Item")));
  EXPECT_EQ(copy.At("Row")->Position(), glm::vec3(1, 2, 3));
  EXPECT_EQ(copy.At("Row")->Tag(), "Build");

  const Object& cell = Copy(*panel.Cell.Get());
  EXPECT_EQ(LayerName(cell.Layer()), "Item");
  EXPECT_TRUE(cell.Components()[0]->IsRunning());
  EXPECT_FALSE(cell.Components()[1]->IsRunning());

  ReleaseTemplates();
  EXPECT_EQ(panel.Yes->Size, 8);
  EXPECT_EQ(FindTemplate("Windows/Pause")->Find<Panel>()->Yes->Size, 7);
  EXPECT_THAT(TemplatesIn("Windows"), testing::Contains("Pause"));
  EXPECT_FALSE(FindTemplate("Windows/Resume"));
}

TEST_F(Template, ChangesOnlyWhatItNamesOfWhatItUses) {
  Write("resources/Controls/Button.json", R"({
    "tag": "Button", "Knob": {"Size": 5}, "Panel": {"Title": "Label"},
    "children": [{"name": "Label", "Knob": {"Size": 6}}, {"name": "Icon"}]})");
  Write("resources/Controls/Wide.json", R"({
    "use": "Controls/Button", "Panel": null,
    "children": [{"name": "Label", "tag": "Wide"}, {"name": "Frame"}]})");
  Write("resources/Windows/Ask.json", R"({"children": [
    {"use": "Controls/Wide", "name": "Wide", "Knob": {"Size": 9}},
    {"name": "Wide/Label/Mark", "Knob": {"Size": 1}}, {"name": "Wide/Label/Mark", "tag": "New"},
    {"name": "Wide/Lable/Mark"}]})");
  const Object& button = *FindTemplate("Windows/Ask")->At("Wide");
  EXPECT_EQ(button.Tag(), "Button");
  EXPECT_EQ(button.Find<Knob>()->Size, 9);
  EXPECT_FALSE(button.Find<Panel>());
  EXPECT_EQ(button.Children().size(), 3u);
  EXPECT_EQ(button.At("Label")->Find<Knob>()->Size, 6);
  EXPECT_EQ(button.At("Label")->Tag(), "Wide");
  EXPECT_EQ(button.At("Label/Mark")->Find<Knob>()->Size, 1);
  EXPECT_EQ(button.At("Label/Mark")->Tag(), "New");
  EXPECT_THAT(log, ElementsAre(HasSubstr("Lable/Mark/name: expected a path below a child that is there")));
}

TEST_F(Template, ReferencesHoldWhereverATemplateIsUsed) {
  Write(
      "resources/Controls/Slider.json",
      R"({"Panel": {"Yes": "Bar/Knob"}, "children": [{"name": "Bar", "children": [{"name": "Knob", "Knob": {}}]}]})");
  Write("resources/Windows/Options.json", R"({"Panel": {"Title": "Music/Bar"}, "children": [
    {"name": "Sound", "use": "Controls/Slider"}, {"name": "Music", "use": "Controls/Slider"}]})");
  const Object& window = *FindTemplate("Windows/Options");
  EXPECT_THAT(log, ElementsAre());
  EXPECT_EQ(window.Find<Panel>()->Title, window.At("Music/Bar"));
  for (const char* slider : {"Sound", "Music"})
    EXPECT_EQ(&window.At(slider)->Find<Panel>()->Yes->Owner(), window.At(std::string(slider) + "/Bar/Knob"));
}

TEST_F(Template, TellsAMistakeInOneLineAndLeavesOutJustThatObject) {
  const struct {
    const char *child, *told;
  } cases[] = {
      {R"("Lever": {})", "Bad/Lever: expected a component"},
      {R"("positoin": [1, 2, 3])", "Bad/positoin: expected a component, or one of name"},
      {R"("position": [1, 2])", "Bad/position: expected a list of 3 numbers, found [1,2]"},
      {R"("layer": "Itme")", "Bad/layer: expected the name of a layer"},
      {R"("Knob": {"Szie": 3})", "Bad/Knob/Szie: expected one of enabled, Size, found 3"},
      {R"("Knob": {"Size": "big"})", R"(Bad/Knob/Size: expected a whole number, found "big")"},
      {R"("Panel": {"Yes": "Twin"})", "Bad/Panel/Yes: expected the path of an object; there are several"},
      {R"("Panel": {"Yes": "Good"})", "Bad/Panel/Yes: expected an object with a template_test::Knob"},
      {R"("use": "Windows/Mistaken")", "Bad/use: expected another template"},
      {R"("children": {})", "Bad/children: expected a list of objects"},
  };
  for (const auto& [child, told] : cases) {
    log.clear();
    ReleaseTemplates();
    Write("resources/Windows/Mistaken.json",
          std::string(R"({"children": [{"name": "Bad", )") + child +
              R"(}, {"name": "Good"}, {"name": "Twin"}, {"name": "Twin"}]})");
    const Object* window = FindTemplate("Windows/Mistaken");
    ASSERT_TRUE(window) << told;
    EXPECT_FALSE(window->At("Bad")) << told;
    EXPECT_TRUE(window->At("Good")) << told;
    EXPECT_THAT(log, ElementsAre(HasSubstr("resources/Windows/Mistaken.json: " + std::string(told))));
  }

  log.clear();
  Write("resources/Windows/Broken.json", "{\n  \"Knob\": {,}\n}");
  Write("resources/Windows/Double.json", R"({"Knob": {"Size": 1}, "Knob": {"Size": 2}})");
  for (int time = 0; time < 2; ++time) {
    EXPECT_FALSE(FindTemplate("Windows/Broken"));
    EXPECT_FALSE(FindTemplate("Windows/Double"));
  }
  EXPECT_THAT(
      log, ElementsAre(HasSubstr("Broken.json: line 2"), HasSubstr("Double.json: expected each key once")));
  EXPECT_THROW(TemplateFromText(R"({"Lever": {}})"), ContentError);
}

struct Sun {
  float Warmth = 4;
  std::vector<int> Hours;
  bool loaded = false;
  void AfterLoad() { loaded = true; }
  FIELDS(Sun, Warmth, Hours)
};

TEST_F(Template, SettingsAssetsAreSharedAndKeepWhatCodeChanges) {
  Write("settings/Sun.json", R"({"Hours": [6, 18], "Wramth": 5})");
  Asset<Sun>("Sun").Warmth = 7;
  EXPECT_EQ(Asset<Sun>("Sun").Warmth, 7);
  EXPECT_TRUE(Asset<Sun>("Sun").loaded);
  EXPECT_EQ(Asset<Sun>("Sun").Hours.size(), 2u);
  EXPECT_EQ(Asset<Sun>("Moon").Warmth, 4);
  EXPECT_THAT(log, ElementsAre(HasSubstr("settings/Sun.json: Wramth"), HasSubstr("settings/Moon.json")));
}

}  // namespace template_test
