#include <gtest/gtest.h>

#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/interface/Film.hpp"
#include "engine/scene/World.hpp"
#include "tests/scene/Authoring.hpp"

namespace film_test {

using namespace engine;

struct FilmTest : Authoring {
  static void Frame(double seconds) {
    clock::Advance(seconds);
    World::FrameCallbacks();
    Canvas::LayOutAll();
    World::EndFrame();
    Renderer::DrawFrame(Canvas::DrawAll);
  }
};

TEST_F(FilmTest, ShowsAnotherSceneInItsImage) {
  Window::Open({.Size = {64, 48}, .Offscreen = true});
  Write("resources/Films/Red.json",
        R"({"children": [{"name": "Camera", "Camera": {"Background": "#ff0000"}}]})");
  Write("resources/Windows/Cinema.json", R"({"Canvas": {"Reference": [64, 48]}, "children": [
    {"name": "Screen", "Rect": {"Size": [32, 24]}, "Image": {}, "Film": {"Scene": "Films/Red", "Length": 0.5}}]})");
  Object& cinema = Copy(*FindTemplate("Windows/Cinema"));
  Film& film = *cinema.FindBelow<Film>();
  int ready = 0;
  film.Ready.Add([&] { ++ready; });

  film.Play();
  Frame(0.1);
  EXPECT_FALSE(film.IsPlaying());
  Frame(0.1);
  EXPECT_TRUE(film.IsPlaying());
  Bitmap screen = Renderer::Screenshot();
  const std::uint8_t* const middle = screen.At(32, 24);
  EXPECT_GT(middle[0], 200);
  EXPECT_LT(middle[1], 40);
  EXPECT_EQ(ready, 1);
  Frame(0.2);
  EXPECT_TRUE(film.IsPlaying());
  Frame(0.2);
  EXPECT_FALSE(film.IsPlaying());

  clock::SetScale(0);  // the game stands still, the film goes on
  film.Play();
  Frame(0.1);
  Frame(0.2);
  EXPECT_TRUE(film.IsPlaying());
  Frame(0.2);
  Frame(0.2);
  EXPECT_FALSE(film.IsPlaying());
  clock::SetScale(1);

  film.Play();
  Frame(0.1);
  Frame(0.1);
  cinema.SetActive(false);
  Frame(0.1);
  EXPECT_FALSE(film.IsPlaying());
  EXPECT_FALSE(World::FindByName("Red(Clone)"));
}

}  // namespace film_test
