#include "engine/services/Notifications.hpp"

#include <algorithm>
#include <utility>

#include "engine/base/Clock.hpp"
#include "engine/base/Fields.hpp"

namespace engine {
namespace {

struct Waiting : Notification {
  clock::Ticks Due = 0;  // universal time

  FIELDS(Waiting, Id, Title, Message, Delay, Every, Times, Due)
};

class DesktopNotifications : public Notifications, public Alive {
 public:
  DesktopNotifications(Outside& outside, Phone& phone) : _outside(outside), _phone(phone) {
    Reader(files::Read(File()).value_or("")).Value(_waiting);
    std::erase_if(_waiting, [](Waiting& waiting) {
      while (waiting.Due <= clock::Utc())
        if (!Repeat(waiting)) return true;
      return false;
    });
    for (const Waiting& waiting : _waiting) Expect(waiting);
  }
  ~DesktopNotifications() override { Save(); }

  void Start(const Notification& notification) override {
    Stop(notification.Id);
    _waiting.push_back({notification, clock::Utc() + notification.Delay * clock::kTicksPerSecond});
    Expect(_waiting.back());
  }

  void Stop(int id) override {
    std::erase_if(_waiting, [=](const Waiting& waiting) { return waiting.Id == id; });
    Change();
  }

  void StopAll() override {
    _waiting.clear();
    Change();
  }

  std::vector<Notification> Expected() const override { return {_waiting.begin(), _waiting.end()}; }

 private:
  static Path File() { return files::Saved() / "notifications.json"; }

  /// Moves on to the next time; false after the last one.
  static bool Repeat(Waiting& waiting) {
    waiting.Due += waiting.Every * clock::kTicksPerSecond;
    return --waiting.Times > 0;
  }

  void Expect(const Waiting& waiting) {
    const double seconds = double(waiting.Due - clock::Utc()) / clock::kTicksPerSecond;
    _outside.Later(*this, seconds, [this, id = waiting.Id, due = waiting.Due] { Show(id, due); });
  }

  void Show(int id, clock::Ticks due) {
    const auto waiting = std::ranges::find(_waiting, id, &Waiting::Id);
    if (waiting == _waiting.end() || waiting->Due != due) return;  // stopped or replaced meanwhile
    _phone.Notify(waiting->Title, waiting->Message);
    if (Repeat(*waiting))
      Expect(*waiting);
    else
      _waiting.erase(waiting);
    Change();
  }

  /// Dozens are stopped and started at once when the game goes to the background.
  void Change() {
    if (!std::exchange(_changed, true)) _outside.Later(*this, 0, [this] { Save(); });
  }

  void Save() {
    if (std::exchange(_changed, false)) files::Write(File(), ToText(_waiting));
  }

  Outside& _outside;
  Phone& _phone;
  std::vector<Waiting> _waiting;
  bool _changed = false;
};

}  // namespace

std::unique_ptr<Notifications> MakeDesktopNotifications(Outside& outside, Phone& phone) {
  return std::make_unique<DesktopNotifications>(outside, phone);
}

}  // namespace engine
