#include "engine/app/WindowPlace.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/vector_relational.hpp>

#include "engine/storage/Files.hpp"

namespace engine {
namespace {

constexpr float kPart = 0.8f;      // of the monitor, for a window without a fitting size
constexpr float kShape = 3.f / 2;  // width by height

Path File() { return files::Saved() / "window.json"; }

}  // namespace

bool Monitor::Has(const glm::ivec2& point) const {
  return glm::all(glm::greaterThanEqual(point, At)) && glm::all(glm::lessThan(point, At + Size));
}

WindowPlace WindowPlace::Kept() {
  return FromText<WindowPlace>(files::Read(File()).value_or("")).value_or(WindowPlace());
}

void WindowPlace::Keep() const { files::Write(File(), ToText(*this)); }

WindowPlace WindowPlace::FittedTo(const std::vector<Monitor>& monitors) const {
  const auto own = std::ranges::find_if(monitors, [this](const Monitor& each) { return each.Has(Middle()); });
  const Monitor& monitor = own == monitors.end() ? monitors.front() : *own;
  WindowPlace fitted = *this;
  const bool isTooLarge = Width > monitor.Size.x || Height > monitor.Size.y;
  if (Width <= 0 || Height <= 0 || isTooLarge) {
    const float height = kPart * std::min(static_cast<float>(monitor.Size.y), monitor.Size.x / kShape);
    fitted.Width = static_cast<int>(height * kShape);
    fitted.Height = static_cast<int>(height);
    fitted.Maximized = fitted.Height < kDrawnFor.y;
  }
  fitted.Width = std::clamp(fitted.Width, kLeast.x, std::max(kLeast.x, monitor.Size.x));
  fitted.Height = std::clamp(fitted.Height, kLeast.y, std::max(kLeast.y, monitor.Size.y));
  fitted.MoveTo(monitor);
  const glm::ivec2 room = glm::max(monitor.Size - glm::ivec2(fitted.Width, fitted.Height), glm::ivec2(0));
  fitted.At = glm::clamp(fitted.At, monitor.At, monitor.At + room);
  return fitted;
}

void WindowPlace::MoveTo(const Monitor& monitor) {
  if (!monitor.Has(Middle())) At = monitor.At + (monitor.Size - glm::ivec2(Width, Height)) / 2;
}

}  // namespace engine
