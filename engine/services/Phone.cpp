#include "engine/services/Phone.hpp"

#include <SDL.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/app/Device.hpp"

namespace engine {
namespace {

constexpr int kApiLevel = 30;  // of a phone that can do everything the game asks for

bool HasDesktop() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver && driver != std::string("offscreen") && driver != std::string("dummy") &&
         !device::IsDetached();
}

class DesktopPhone : public Phone {
 public:
  explicit DesktopPhone(ServiceStubs& stubs) : _stubs(stubs) {}

  Facts GetFacts() const override {
    utsname system{};
    uname(&system);
    return {SDL_GetPlatform(), system.nodename, system.machine, kApiLevel};
  }

  Path Downloads() const override {
    const char* home = std::getenv("HOME");
    if (!home || device::IsDetached()) return {};
    std::string name = "Downloads";
    // The desktop names the folder in the player's language.
    const std::string names = files::Read(Path(home) / ".config/user-dirs.dirs").value_or("");
    const std::string key = "XDG_DOWNLOAD_DIR=\"$HOME/";
    if (const size_t place = names.find(key); place != std::string::npos) {
      const size_t from = place + key.size();
      name = names.substr(from, names.find('"', from) - from);
    }
    const Path folder = Path(home) / name;
    return files::FolderExists(folder) ? folder : Path();
  }

  bool IsInstalled(const std::string&) const override { return false; }

  bool Has(const std::string&) const override {
    const Conduct conduct = _stubs.Get(Service::Permission);
    return conduct == Conduct::Ask || conduct == Conduct::Agree;
  }
  void Request(const std::string& permission) override { _stubs.Note("Phone", "request " + permission); }

  void Share(const std::string& title, const std::string& text, const Path& file) override {
    _stubs.Note("Phone", "share " + file.filename().string() + ": " + title + ": " + text);
    if (HasDesktop()) SDL_OpenURL(file.parent_path().c_str());
  }

  void Notify(const std::string& title, const std::string& message) override {
    _stubs.Note("Phone", "notify " + title + ": " + message);
    if (!HasDesktop()) return;
    // No shell reads the texts, and the game doesn't wait until the message is shown.
    const char* words[] = {"setsid", "--fork", "notify-send", "--", title.c_str(), message.c_str(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, words[0], nullptr, nullptr, const_cast<char**>(words), environ) == 0)
      waitpid(process, nullptr, 0);
  }

 private:
  ServiceStubs& _stubs;
};

}  // namespace

std::unique_ptr<Phone> MakeDesktopPhone(ServiceStubs& stubs) { return std::make_unique<DesktopPhone>(stubs); }

}  // namespace engine
