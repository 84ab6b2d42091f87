#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/app/Window.hpp"
#include "engine/graphics/Gl.hpp"
#include "engine/interface/Controls.hpp"
#include "tests/scene/Authoring.hpp"

namespace engine {

/// Draws controls as a player sees them. With POLDRA_PICTURES=folder the pictures can be looked at.
struct Gallery : Authoring {
  Gallery() {
    Window::Open({.Offscreen = true});
    log.clear();  // of the driver's name
  }

  static Bitmap Paint(const char* page, const glm::ivec2& size) {
    Window::SetSize(size);
    Object& object = Object::Make("Canvas");
    object.Add<Canvas>();
    Copy(TemplateFromText(page), &object);
    for (int frame = 0; frame < 2; ++frame) {
      World::FrameCallbacks();
      Canvas::LayOutAll();
    }
    for (const Label* label : object.FindAllBelow<Label>()) {
      const Rect& rect = *label->Owner().Find<Rect>();
      const glm::vec2 text = label->GetLayout().size;
      EXPECT_TRUE(text.x <= rect.Width() + 1 && text.y <= rect.Height() + 1)
          << label->GetText() << " needs " << text.x << " x " << text.y << " units at " << size.x;
    }
    FrameBuffer buffer(size);
    buffer.Use();
    Canvas::DrawAll();
    Bitmap picture = buffer.Read();
    object.DestroyNow();
    return picture;
  }

  static void Show(const std::string& name, const char* page) {
    const char* const folder = std::getenv("POLDRA_PICTURES");
    for (const glm::ivec2& size : {glm::ivec2(1024, 768), glm::ivec2(1280, 720), glm::ivec2(1600, 720)}) {
      const Bitmap picture = Paint(page, size);
      if (folder) files::Write(Path(folder) / (name + "-" + std::to_string(size.x) + ".png"), picture.Png());
    }
  }
};

constexpr const char* kControls = R"({
  "Rect": {"AnchorMax": [1, 1], "AnchorMin": [0, 0], "Size": [0, 0]}, "Image": {"Color": "#4FA3B5"},
  "Layout": {"Kind": "Row", "Padding": [30, 30, 30, 30], "Spacing": [24, 0], "Share": true, "StretchAcross": true},
  "children": [
    {"name": "Left", "use": "Controls/Panel", "Layout": {"Padding": [28, 28, 28, 28], "Spacing": [0, 14]},
     "children": [
      {"name": "Header", "use": "Controls/Header", "Label": {"Text": "Buttons"}},
      {"name": "1", "use": "Controls/Row", "children": [
        {"name": "A", "use": "Controls/Button", "Rect": {"Size": [190, 68]}, "children": [{"name": "Label", "Label": {"Text": "Play"}}]},
        {"name": "B", "use": "Controls/QuietButton", "Rect": {"Size": [190, 68]}, "children": [{"name": "Label", "Label": {"Text": "Later"}}]}]},
      {"name": "2", "use": "Controls/Row", "children": [
        {"name": "A", "use": "Controls/Button", "Rect": {"Size": [190, 68]}, "Button": {"Interactable": false}, "children": [{"name": "Label", "Label": {"Text": "Craft"}}]},
        {"name": "B", "use": "Controls/Button", "Rect": {"Size": [190, 68]}, "children": [{"name": "Icon", "active": true, "Image": {"Sprite": "video"}}, {"name": "Label", "Label": {"Text": "Speed up"}}]}]},
      {"name": "3", "use": "Controls/Row", "children": [
        {"name": "A", "use": "Controls/IconButton", "children": [{"name": "Icon", "Image": {"Sprite": "cog"}}]},
        {"name": "B", "use": "Controls/IconButton", "children": [{"name": "Icon", "Image": {"Sprite": "map"}}, {"name": "Badge", "use": "Controls/Badge", "children": [{"name": "Label", "Label": {"Text": "3"}}]}]},
        {"name": "C", "use": "Controls/RoundButton", "children": [{"name": "Icon", "Image": {"Sprite": "grapple"}}]},
        {"name": "D", "use": "Controls/RoundButton", "children": [{"name": "Icon", "Image": {"Sprite": "wood-axe"}}]},
        {"name": "E", "use": "Controls/CloseButton"}]},
      {"name": "4", "use": "Controls/Row", "Layout": {"Spacing": [8, 8]}, "children": [
        {"name": "A", "use": "Controls/Tab", "Rect": {"Size": [130, 60]}, "children": [{"name": "Highlight", "active": true}, {"name": "Label", "Label": {"Text": "Tools"}}]},
        {"name": "B", "use": "Controls/Tab", "Rect": {"Size": [130, 60]}, "children": [{"name": "Label", "Label": {"Text": "Food"}}]},
        {"name": "C", "use": "Controls/Tab", "Rect": {"Size": [130, 60]}, "children": [{"name": "Label", "Label": {"Text": "Clothes"}}]}]},
      {"name": "5", "use": "Controls/Row", "children": [
        {"name": "A", "use": "Controls/Switch"},
        {"name": "B", "use": "Controls/Switch", "children": [{"name": "Off", "active": false}, {"name": "On", "active": true}]},
        {"name": "C", "use": "Controls/CheckBox", "Rect": {"Size": [180, 48]}, "children": [{"name": "Label", "Label": {"Text": "Vibration"}}]}]}]},
    {"name": "Right", "use": "Controls/Panel", "Layout": {"Padding": [28, 28, 28, 28], "Spacing": [0, 14], "StretchAcross": true},
     "children": [
      {"name": "Header", "use": "Controls/Header", "Label": {"Text": "Settings"}},
      {"name": "Text", "use": "Controls/Text", "Label": {"Text": "The <color=#FFB938>storm</color> took the sail. Hook planks, build anew and follow the gulls."}},
      {"name": "A", "use": "Controls/Slider", "Slider": {"Value": 0.6}},
      {"name": "B", "use": "Controls/Bar", "Slider": {"Value": 0.35}},
      {"name": "C", "use": "Controls/InputField", "InputField": {"Text": "Robin"}},
      {"name": "Cells", "use": "Controls/Row", "Rect": {"Size": [0, 100]}, "children": [
        {"name": "A", "use": "Controls/Cell", "children": [{"name": "Icon", "Image": {"Sprite": "salmon"}}, {"name": "Count", "Label": {"Text": "12"}}]},
        {"name": "B", "use": "Controls/Cell", "children": [{"name": "Icon", "Image": {"Sprite": "stone-axe"}}, {"name": "Wear", "active": true, "Slider": {"Value": 0.7}}, {"name": "Selected", "active": true}]},
        {"name": "C", "use": "Controls/Cell", "children": [{"name": "Icon", "active": false}, {"name": "Placeholder", "active": true, "Image": {"Sprite": "shirt"}}]},
        {"name": "D", "use": "Controls/Cell", "children": [{"name": "Blocked", "active": true}]}]},
      {"name": "List", "use": "Controls/ScrollColumn", "Rect": {"Size": [0, 150]}, "children": [{"name": "Content", "children": [
        {"name": "1", "use": "Controls/QuietButton", "children": [{"name": "Label", "Label": {"Text": "Campfire"}}]},
        {"name": "2", "use": "Controls/QuietButton", "children": [{"name": "Label", "Label": {"Text": "Water purifier"}}]},
        {"name": "3", "use": "Controls/QuietButton", "children": [{"name": "Label", "Label": {"Text": "Workbench"}}]}]}]}]}]})";

constexpr const char* kWindow = R"({
  "Rect": {"AnchorMax": [1, 1], "AnchorMin": [0, 0], "Size": [0, 0]}, "Image": {"Color": "#4FA3B5"},
  "children": [
    {"name": "Backpack", "use": "Controls/Window", "children": [{"name": "Panel", "children": [
      {"name": "Header", "Label": {"Text": "Backpack"}},
      {"name": "Content", "Layout": {"Kind": "Row", "Share": true}, "children": [
        {"name": "Cells", "use": "Controls/ScrollGrid", "children": [{"name": "Content", "children": [
          {"use": "Controls/Cell", "name": "1", "children": [{"name": "Icon", "Image": {"Sprite": "planks"}}, {"name": "Count", "Label": {"Text": "24"}}]},
          {"use": "Controls/Cell", "name": "2", "children": [{"name": "Icon", "Image": {"Sprite": "rope-coil"}}, {"name": "Count", "Label": {"Text": "6"}}]},
          {"use": "Controls/Cell", "name": "3", "children": [{"name": "Icon", "Image": {"Sprite": "water-bottle"}}]},
          {"use": "Controls/Cell", "name": "4"}, {"use": "Controls/Cell", "name": "5"}, {"use": "Controls/Cell", "name": "6"},
          {"use": "Controls/Cell", "name": "7"}, {"use": "Controls/Cell", "name": "8"}, {"use": "Controls/Cell", "name": "9"},
          {"use": "Controls/Cell", "name": "10"}, {"use": "Controls/Cell", "name": "11"}, {"use": "Controls/Cell", "name": "12"},
          {"use": "Controls/Cell", "name": "13"}, {"use": "Controls/Cell", "name": "14"}, {"use": "Controls/Cell", "name": "15"},
          {"use": "Controls/Cell", "name": "16"}, {"use": "Controls/Cell", "name": "17"}, {"use": "Controls/Cell", "name": "18"}]}]},
        {"name": "Item", "use": "Controls/Column", "LayoutItem": {"Share": 0}, "Rect": {"Size": [260, 0]}, "children": [
          {"name": "Name", "use": "Controls/Header", "Label": {"Text": "Plank"}},
          {"name": "Text", "use": "Controls/Text", "Label": {"Text": "Dry enough to build with. The sea brings more."}},
          {"name": "Drop", "use": "Controls/QuietButton", "children": [{"name": "Label", "Label": {"Text": "Drop"}}]}]}]}]}]},
    {"name": "Tip", "use": "Controls/Tooltip", "Rect": {"Position": [180, -20]}, "children": [
      {"name": "Header", "Label": {"Text": "Thirst"}}, {"name": "Text", "Label": {"Text": "Drink before it falls to zero."}}]}]})";

constexpr const char* kPopup = R"({
  "Rect": {"AnchorMax": [1, 1], "AnchorMin": [0, 0], "Size": [0, 0]}, "Image": {"Color": "#4FA3B5"},
  "children": [{"name": "Ask", "use": "Controls/Popup", "children": [{"name": "Panel", "children": [
    {"name": "Header", "Label": {"Text": "Leave the island?"}},
    {"name": "Text", "Label": {"Text": "The tide is turning. What you left on the beach will be gone tomorrow."}},
    {"name": "Buttons", "children": [
      {"name": "No", "use": "Controls/QuietButton", "children": [{"name": "Label", "Label": {"Text": "Stay"}}]},
      {"name": "Yes", "use": "Controls/Button", "children": [{"name": "Label", "Label": {"Text": "Set sail"}}]}]}]}]}]})";

constexpr const char* kHud = R"({
  "Rect": {"AnchorMax": [1, 1], "AnchorMin": [0, 0], "Size": [0, 0]}, "Image": {"Color": "#BFE3E6"},
  "children": [
    {"name": "Vitals", "use": "Controls/Column", "Rect": {"AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1], "Position": [24, -24], "Size": [260, 150]}, "children": [
      {"name": "Health", "use": "Controls/Bar", "Slider": {"Value": 0.8}, "children": [{"name": "Label", "active": true, "Label": {"Text": "80"}}]},
      {"name": "Water", "use": "Controls/Bar", "Slider": {"Value": 0.4}, "children": [{"name": "Label", "active": true, "Label": {"Text": "40"}}]},
      {"name": "Day", "use": "Controls/Caption", "Label": {"Text": "Day 12, 180 m to the island"}}]},
    {"name": "Belt", "use": "Controls/Row", "Rect": {"AnchorMin": [0.5, 0], "AnchorMax": [0.5, 0], "Pivot": [0.5, 0], "Position": [0, 20], "Size": [540, 96]}, "Layout": {"Spacing": [12, 0]}, "children": [
      {"use": "Controls/Cell", "name": "1", "children": [{"name": "Icon", "Image": {"Sprite": "grapple"}}, {"name": "Selected", "active": true}]},
      {"use": "Controls/Cell", "name": "2", "children": [{"name": "Icon", "Image": {"Sprite": "spear-hook"}}]},
      {"use": "Controls/Cell", "name": "3", "children": [{"name": "Icon", "Image": {"Sprite": "fishing-pole"}}]},
      {"use": "Controls/Cell", "name": "4"}, {"use": "Controls/Cell", "name": "5"}]},
    {"name": "Actions", "use": "Controls/Row", "Rect": {"AnchorMin": [1, 1], "AnchorMax": [1, 1], "Pivot": [1, 1], "Position": [-24, -24], "Size": [250, 84]}, "Layout": {"Align": [1, 0.5]}, "children": [
      {"name": "Map", "use": "Controls/RoundButton", "children": [{"name": "Icon", "Image": {"Sprite": "map"}}]},
      {"name": "Menu", "use": "Controls/RoundButton", "children": [{"name": "Icon", "Image": {"Sprite": "pause"}}]}]},
    {"name": "Hint", "use": "Controls/Caption", "Rect": {"Size": [700, 40]}, "Label": {"Text": "Throw the hook at the debris", "FontSize": 30, "Bold": true, "Align": "Center"}}]})";

constexpr const char* kLanguages = R"({
  "Rect": {"AnchorMax": [1, 1], "AnchorMin": [0, 0], "Size": [0, 0]}, "Image": {"Color": "#1C4658"},
  "Layout": {"Padding": [40, 20, 40, 20], "Spacing": [0, 12], "StretchAcross": true},
  "children": [
    {"name": "1", "use": "Controls/Text", "Label": {"Text": "Съешь ещё этих мягких французских булок, да выпей же чаю. <b>Океан</b>"}},
    {"name": "2", "use": "Controls/Text", "Label": {"Text": "Ξεσκεπάζω την ψυχοφθόρα βδελυγμία. <b>Ωκεανός</b>"}},
    {"name": "3", "use": "Controls/Text", "Label": {"Text": "いろはにほへと ちりぬるを わかよたれそ つねならむ。漂流物を引き寄せて筏を広げよう。<b>海</b>"}},
    {"name": "4", "use": "Controls/Text", "Label": {"Text": "다람쥐 헌 쳇바퀴에 타고파. 떠다니는 잔해를 갈고리로 낚아채세요. <b>바다</b>"}},
    {"name": "5", "use": "Controls/Text", "Label": {"Text": "天地玄黃，宇宙洪荒。钩住漂浮的残骸，扩建你的木筏。<b>海洋</b>"}},
    {"name": "6", "use": "Controls/Text", "Label": {"Text": "เป็นมนุษย์สุดประเสริฐเลิศคุณค่า กว่าบรรดาฝูงสัตว์เดรัจฉาน น้ำ ที่ ปู่ <b>ทะเล</b>"}},
    {"name": "7", "use": "Controls/Text", "Label": {"Text": "ऋषियों को सताने वाले दुष्ट राक्षसों के राजा रावण का सर्वनाश। <b>सागर</b>"}},
    {"name": "8", "use": "Controls/Text", "Label": {"Text": "نص حكيم له سر قاطع 123 وذو شأن عظيم (abc) مكتوب على ثوب أخضر <b>البحر</b>"}},
    {"name": "9", "use": "Controls/Text", "Label": {"Text": "Con sói nâu nhảy qua con chó lười. İğne, şöför, çağ. Zażółć gęślą jaźń. Příliš žluťoučký kůň. Õäöü ñ ß å"}},
    {"name": "10", "use": "Controls/Text", "Label": {"FontSize": 15, "Text": "Small letters stay readable: 0123456789, <i>aside</i>, <color=#FFB938>amber</color>, <size=30>large</size>."}}]})";

TEST_F(Gallery, ControlsFitEveryScreen) {
  Show("controls", kControls);
  Show("window", kWindow);
  Show("popup", kPopup);
  Show("hud", kHud);
  Show("languages", kLanguages);
  EXPECT_THAT(log, testing::ElementsAre());
}

}  // namespace engine
