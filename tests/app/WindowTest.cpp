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
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    EXPECT_EQ(ColorAt(size.x - 1, size.y - 1), (std::array{255, 51, 0}));
    EXPECT_EQ(ColorAt(size.x - 2, size.y - 1), (std::array{0, 0, 0}));
    EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
    Window::Show();
  }
  GLint depth = 0;
  glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_DEPTH, GL_FRAMEBUFFER_ATTACHMENT_DEPTH_SIZE,
                                        &depth);
  EXPECT_GE(depth, 24);
}

TEST(WindowTest, FitsTheScreen) {
  const struct {
    WindowPlace kept;
    glm::ivec2 screen, size;
  } kCases[] = {{{}, {3840, 2160}, {2592, 1728}},
                {{}, {1024, 600}, {720, 480}},
                {{.Width = 900, .Height = 700}, {1920, 1080}, {900, 700}},
                {{.Width = 2592, .Height = 1728}, {1024, 600}, {1024, 600}},
                {{.Width = 3, .Height = 2}, {1024, 600}, {480, 320}}};
  for (const auto& [kept, screen, size] : kCases) {
    const WindowPlace place = kept.FittedTo(screen);
    EXPECT_EQ(glm::ivec2(place.Width, place.Height), size);
  }
}

}  // namespace
}  // namespace engine
