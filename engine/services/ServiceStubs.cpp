#include "engine/services/ServiceStubs.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/services/Dialog.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

constexpr size_t kMostNotes = 1000;
constexpr std::int64_t kLongestLog = 4 << 20;

}  // namespace

ServiceStubs::~ServiceStubs() { WriteLog(); }

void ServiceStubs::Set(Service service, Conduct conduct, double delay) {
  _manners[service] = {conduct, delay};
}

Conduct ServiceStubs::Get(Service service) const {
  const auto manner = _manners.find(service);
  return manner == _manners.end() ? Conduct::Ask : manner->second.conduct;
}

void ServiceStubs::Ask(Service service, Ref<Alive> owner, std::function<void(Conduct)> answer,
                       Question question) {
  const Manner manner = _manners[service];
  if (manner.conduct == Conduct::Silent) return;
  Later(owner, manner.delay, [=] {
    if (manner.conduct != Conduct::Ask) return answer(manner.conduct);
    if (question.Dialog.empty()) return answer(Conduct::Agree);
    Dialog::Show(question, [=](Conduct conduct) {
      if (owner) answer(conduct);
    });
  });
}

void ServiceStubs::Later(Ref<Alive> owner, double seconds, std::function<void()> call) {
  _calls.push_back({clock::Real() + seconds, std::move(owner), std::move(call)});
}

void ServiceStubs::Note(const std::string& who, const std::string& what) {
  _notes.push_back(who + ": " + what);
  if (_notes.size() > kMostNotes) _notes.pop_front();
  _unwritten += clock::DateText(clock::Local()) + " " + _notes.back() + "\n";
}

void ServiceStubs::Tick() {
  const auto later = std::stable_partition(_calls.begin(), _calls.end(),
                                           [](const Call& call) { return call.due > clock::Real(); });
  std::vector<Call> due(std::move_iterator(later), std::move_iterator(_calls.end()));
  _calls.erase(later, _calls.end());
  std::ranges::stable_sort(due, {}, &Call::due);
  for (const Call& call : due) {
    if (!call.owner) continue;
    try {
      call.run();
    } catch (const std::exception& error) {
      LogException("an answer from outside", error);
    }
  }
  WriteLog();
}

void ServiceStubs::WriteLog() {
  if (_unwritten.empty()) return;
  const Path file = files::Saved() / "services.log";
  if (files::Size(file) > kLongestLog) files::Delete(file);
  files::Append(file, _unwritten);
  _unwritten.clear();
}

}  // namespace engine
