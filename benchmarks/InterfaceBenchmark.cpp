// A screen of 500 controls: buttons with an icon and a text, in the rows of a list.
#include <benchmark/benchmark.h>

#include "engine/app/Window.hpp"
#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Painter.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"

namespace {

using namespace engine;

struct Screen {
  Screen() {
    Window::Open({.Offscreen = true});
    Window::SetSize({1080, 720});
    Object& canvas = Object::Make("Canvas");
    canvas.Add<Canvas>();
    Object& table = Object::Make("Table", &canvas);
    Layout& rows = table.Add<Layout>();
    table.FindOrAdd<Rect>().Cover();
    rows.StretchAcross = rows.Share = true;
    rows.Spacing = {4, 4};
    Object& button = TemplateFromText(R"({
      "use": "Controls/QuietButton",
      "children": [{"name": "Icon", "active": true, "Image": {"Sprite": "hook"}}, {"name": "Label", "Label": {"Text": "Hook"}}]})");
    for (int row = 0; row < 12; ++row) {
      Object& line = Object::Make("Row", &table);
      Layout& layout = line.Add<Layout>();
      line.FindOrAdd<Rect>();
      layout.Kind = Layout::Form::Row;
      layout.Share = layout.StretchAcross = true;
      for (int column = 0; column < 14; ++column) Copy(button, &line);
    }
    Canvas::LayOutAll();
  }
  ~Screen() { World::Clear(true); }
};

void LayOutWhatStandsStill(benchmark::State& state) {
  const Screen screen;
  for (auto _ : state) Canvas::LayOutAll();
}
BENCHMARK(LayOutWhatStandsStill);

void Draw(benchmark::State& state) {
  const Screen screen;
  Window::SetSize({16, 16});  // leaves out the pixels, which a graphics card fills by itself
  for (auto _ : state) Canvas::DrawAll();
  state.counters["batches"] = Painter::Batches();
}
BENCHMARK(Draw);

void FindControlsUnderThePointer(benchmark::State& state) {
  const Screen screen;
  for (auto _ : state) benchmark::DoNotOptimize(Pointer::ControlsAt({500, 300}));
}
BENCHMARK(FindControlsUnderThePointer);

}  // namespace
