#include "engine/app/Device.hpp"

#include <SDL.h>

#include <csignal>
#include <memory>

#include "engine/base/Log.hpp"

namespace engine::device {
namespace {

struct State {
  int frameRate = 60;
  bool detached = false;
  std::string clipboard;  // in place of the system's while `detached`
};
State now;
volatile std::sig_atomic_t quitting = false;

}  // namespace

std::string Clipboard() {
  if (now.detached) return now.clipboard;
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

void SetClipboard(const std::string& text) {
  now.clipboard = text;
  if (!now.detached) SDL_SetClipboardText(text.c_str());
}

bool OpenUrl(const std::string& url) {
  if (!url.starts_with("https://") && !url.starts_with("http://")) return false;
  LogInfo("opens " + url);
  return now.detached || SDL_OpenURL(url.c_str()) == 0;
}

bool CanVibrate() { return false; }
void Vibrate() {}

void SetFrameRate(int pictures) { now.frameRate = pictures; }
int FrameRate() { return now.frameRate; }

const std::string& Version() {
  static const std::string version = "1.200.0";
  return version;
}

const std::string& Package() {
  static const std::string package = "games.poldra.desktop";
  return package;
}

std::string Language() {
  if (now.detached) return "en";
  const std::unique_ptr<SDL_Locale, void (*)(void*)> locales(SDL_GetPreferredLocales(), SDL_free);
  if (!locales || !locales->language) return "en";
  return std::string(locales->language) + (locales->country ? std::string("-") + locales->country : "");
}

void Quit() { quitting = true; }
bool IsQuitting() { return quitting; }

void Detach() { now.detached = true; }
bool IsDetached() { return now.detached; }

}  // namespace engine::device
