#include "engine/app/WindowPlace.hpp"

#include <algorithm>

#include "engine/storage/Files.hpp"

namespace engine {
namespace {

constexpr float kPart = 0.8f;      // of the screen
constexpr float kShape = 3.f / 2;  // which the interface is drawn for

Path File() { return files::Saved() / "window.json"; }

}  // namespace

WindowPlace WindowPlace::Kept() {
  return FromText<WindowPlace>(files::Read(File()).value_or("")).value_or(WindowPlace());
}

void WindowPlace::Keep() const { files::Write(File(), ToText(*this)); }

WindowPlace WindowPlace::FittedTo(const glm::ivec2& screen) const {
  WindowPlace fitted = *this;
  if (Width <= 0 || Height <= 0) {
    const float height = kPart * std::min(static_cast<float>(screen.y), screen.x / kShape);
    fitted.Width = static_cast<int>(height * kShape);
    fitted.Height = static_cast<int>(height);
  }
  fitted.Width = std::clamp(fitted.Width, kLeast.x, std::max(kLeast.x, screen.x));
  fitted.Height = std::clamp(fitted.Height, kLeast.y, std::max(kLeast.y, screen.y));
  return fitted;
}

}  // namespace engine
