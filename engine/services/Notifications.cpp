#include "engine/services/Notifications.hpp"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/base/Clock.hpp"
#include "engine/base/Fields.hpp"

namespace engine {
namespace {

struct Waiting : Notification {
  clock::Ticks Due = 0;  // universal time

  /// Moves `Due` on to the next repeat after `moment`. False when there is none left.
  bool AdvancePast(clock::Ticks moment) {
    for (; Due <= moment; Due += Every * clock::kTicksPerSecond)
      if (--Times <= 0) return false;
    return true;
  }

  FIELDS(Waiting, Id, Title, Message, Delay, Every, Times, Due)
};

class DesktopNotifications : public Notifications {
 public:
  explicit DesktopNotifications(Phone& phone) : _phone(phone) {
    JsonReader(files::Read(File()).value_or("")).Value(_waiting);
    DropUntil(clock::Utc());
  }
  ~DesktopNotifications() override { Save(); }

  void Start(const Notification& notification) override {
    Stop(notification.Id);
    _waiting.push_back({notification, clock::Utc() + notification.Delay * clock::kTicksPerSecond});
    _changed = true;
  }

  void Stop(int id) override {
    _changed |= std::erase_if(_waiting, [=](const Waiting& waiting) { return waiting.Id == id; }) > 0;
  }

  void StopAll() override {
    _changed |= !_waiting.empty();
    _waiting.clear();
  }

  void Tick() override {
    const clock::Ticks now = clock::Utc();
    std::vector<Waiting> due;
    std::ranges::copy_if(
        _waiting, std::back_inserter(due), [=](clock::Ticks at) { return at <= now; }, &Waiting::Due);
    std::ranges::stable_sort(due, {}, &Waiting::Due);
    for (const Waiting& waiting : due) _phone.Notify(waiting.Title, waiting.Message);
    DropUntil(now);
    _changed |= !due.empty();
    Save();
  }

  std::vector<Notification> Expected() const override { return {_waiting.begin(), _waiting.end()}; }

 private:
  static Path File() { return files::Saved() / "notifications.json"; }

  void DropUntil(clock::Ticks moment) {
    std::erase_if(_waiting, [=](Waiting& waiting) { return !waiting.AdvancePast(moment); });
  }

  void Save() {
    if (std::exchange(_changed, false)) files::Write(File(), ToText(_waiting));
  }

  Phone& _phone;
  std::vector<Waiting> _waiting;
  bool _changed = false;
};

}  // namespace

std::unique_ptr<Notifications> MakeDesktopNotifications(Phone& phone) {
  return std::make_unique<DesktopNotifications>(phone);
}

}  // namespace engine
