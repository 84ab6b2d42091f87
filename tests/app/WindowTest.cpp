#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <array>

#include "engine/app/Window.hpp"
#include "engine/app/WindowPlace.hpp"

namespace engine {
namespace {

std::array<int, 3> ColorAt(int x, int y) {
  std::array<unsigned char, 4> pixel{};
  glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
  return {pixel[0], pixel[1], pixel[2]};
}

TEST(WindowTest, DrawsToItsCornersInEverySize) {
  for (const glm::ivec2 size : {glm::ivec2(320, 200), glm::ivec2(1080, 720), glm::ivec2(64, 48)}) {
    Window::Open({.Size = size, .Offscreen = true});
    ASSERT_EQ(Window::Size(), size);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, size.x, size.y);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glClearColor(1, 0.2f, 0, 1);
    glEnable(GL_SCISSOR_TEST);
    glScissor(size.x - 1, size.y - 1, 1, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    EXPECT_EQ(ColorAt(size.x - 1, size.y - 1), (std::array{255, 51, 0}));
    EXPECT_EQ(ColorAt(size.x - 2, size.y - 1), (std::array{0, 0, 0}));
    EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
    Window::SwapBuffers();
  }
}

TEST(WindowTest, ComesBackWhereItFits) {
  const std::vector<Monitor> large = {{{0, 0}, {3840, 2160}}}, small = {{{0, 30}, {1024, 570}}},
                             two = {{{0, 0}, {1920, 1080}}, {{1920, 0}, {1920, 1080}}};
  const struct {
    WindowPlace kept;
    std::vector<Monitor> monitors;
    glm::ivec2 at, size;
    bool maximized = false;
  } kCases[] = {
      {{}, large, {624, 216}, {2592, 1728}},
      {{}, small, {170, 87}, {684, 456}, true},
      {{.At = {2500, 100}, .Width = 900, .Height = 700}, two, {2500, 100}, {900, 700}},
      {{.At = {2500, 100}, .Width = 900, .Height = 700, .Maximized = true},
       two,
       {2500, 100},
       {900, 700},
       true},
      {{.At = {1800, -90}, .Width = 900, .Height = 700}, two, {1920, 0}, {900, 700}},
      {{.At = {2500, 100}, .Width = 900, .Height = 700}, small, {170, 87}, {684, 456}, true},
      {{.Width = 900, .Height = 700}, two, {510, 190}, {900, 700}},
      {{.At = {5, 5}, .Width = 3, .Height = 2}, two, {5, 5}, {480, 320}},
  };
  for (const auto& [kept, monitors, at, size, maximized] : kCases) {
    const WindowPlace place = kept.FittedTo(monitors);
    EXPECT_EQ(place.At, at);
    EXPECT_EQ(glm::ivec2(place.Width, place.Height), size);
    EXPECT_EQ(place.Maximized, maximized);
  }
  WindowPlace filling{.At = {100, 100}, .Width = 900, .Height = 700};
  filling.MoveTo(two[0]);
  EXPECT_EQ(filling.At, glm::ivec2(100, 100));
  filling.MoveTo(two[1]);
  EXPECT_EQ(filling.At, glm::ivec2(2430, 190)) << "it was dragged there while it filled the screen";
}

}  // namespace
}  // namespace engine
