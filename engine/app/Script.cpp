#include "engine/app/Script.hpp"

#include <charconv>
#include <cstdio>
#include <iostream>
#include <map>
#include <utility>

#include "engine/app/ScriptRunner.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"

namespace engine::script {
namespace {

constexpr double kPatience = 5;  // seconds by `clock::Real`

int speed = 1;
std::optional<double> restart;
Path survived;  // folder with the saved files that `Kill` copied for the next run

std::map<std::string, const Command*>& Commands() {
  static auto& commands = *new std::map<std::string, const Command*>;
  return commands;
}

std::map<std::string, std::function<std::string()>>& Reports() {
  static auto& reports = *new std::map<std::string, std::function<std::string()>>;
  return reports;
}

template <class Map>
std::string Names(const Map& map) {
  std::string names;
  for (const auto& [name, value] : map) names += (names.empty() ? "" : ", ") + name;
  return names;
}

/// Words end at spaces, except between quotes; # begins a comment.
Words Split(std::string_view line) {
  Words words;
  for (size_t at = 0; at < line.size();) {
    if (line[at] == ' ' || line[at] == '\t' || line[at] == '\r') {
      ++at;
      continue;
    }
    if (line[at] == '#') break;
    const bool quoted = line[at] == '"';
    const size_t from = at + quoted;
    const size_t to = std::min(line.find_first_of(quoted ? "\"" : " \t\r", from), line.size());
    words.emplace_back(line.substr(from, to - from));
    at = to + quoted;
  }
  return words;
}

}  // namespace

double Words::Number(size_t index) const {
  const std::string& word = at(index);
  double number = 0;
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
  if (error != std::errc() || end != word.data() + word.size()) throw Failure("a number", '"' + word + '"');
  return number;
}

Command::Command(std::string form, Wrapped wrapped)
    : _form(std::move(form)), _run(std::move(wrapped.run)), _least(wrapped.least), _most(wrapped.most) {
  Commands()[_form.substr(0, _form.find(' '))] = this;
}

Routine Command::Done() { co_return; }

Report::Report(std::string name, std::function<std::string()> tell) {
  Reports()[std::move(name)] = std::move(tell);
}

std::string Tell(const std::string& name) {
  const auto report = Reports().find(name);
  if (report == Reports().end()) throw Failure("a report (" + Names(Reports()) + ")", '"' + name + '"');
  return report->second();
}

Routine WaitFor(std::string expected, std::function<bool()> holds, std::function<std::string()> found) {
  const double end = clock::Real() + kPatience;
  while (!holds()) {
    if (clock::Real() >= end) throw Failure(expected, found());
    co_await NextFrame();
  }
}

Runner::Runner(const Path& file) : _file(file), _isTyped(file == "-") {
  const auto text = _isTyped ? std::string() : files::Read(file);
  if (!text) throw std::runtime_error("there is no script " + file.string());
  int number = 0;
  for (size_t at = 0; at <= text->size();) {
    const size_t end = std::min(text->find('\n', at), text->size());
    Add(std::string_view(*text).substr(at, end - at), ++number);
    at = end + 1;
  }
  _listener = ListenToLog([this](const std::string& message, const std::string&, LogLevel level) {
    if (level == LogLevel::Exception && _thrown.empty()) _thrown = message;
  });
  GoOn();
}

void Runner::Add(std::string_view text, int number) {
  Words words = Split(text);
  if (words.empty()) return;
  const auto command = Commands().find(words[0]);
  if (command == Commands().end())
    throw std::runtime_error(Place(number) + "expected a command (" + Names(Commands()) + "), found \"" +
                             words[0] + '"');
  words.erase(words.begin());
  if (!command->second->Takes(words.size()))
    throw std::runtime_error(Place(number) + "expected \"" + command->second->Form() + '"');
  _lines.push_back({number, command->second, std::move(words)});
}

/// Waits until the next line is typed. The game stands still meanwhile.
void Runner::AwaitTyped() {
  for (std::string text; _isTyped && _next == _lines.size();) {
    std::printf("> ");
    std::fflush(stdout);
    if (!std::getline(std::cin, text)) return;
    try {
      Add(text, int(_lines.size()) + 1);
    } catch (const std::exception& error) {
      std::printf("%s\n", error.what());
    }
  }
}

Runner::~Runner() { StopListeningToLog(_listener); }

std::string Runner::Place(int line) const { return _file.string() + ":" + std::to_string(line) + ": "; }

Routine Runner::Play() {
  for (AwaitTyped(); _next < _lines.size() && _error.empty(); AwaitTyped()) {
    const Line& line = _lines[_next++];
    co_await NextFrame();
    try {
      co_await line.command->Run(line.words);
      if (!_thrown.empty()) throw Failure("no exception", '"' + _thrown + '"');
    } catch (const std::exception& error) {
      Fail(line.number, error.what());
    }
    if (restart) co_return;
  }
  _over = true;
}

int Runner::Speed() { return speed; }
void Runner::SetSpeed(int frames) { speed = frames; }
void Runner::AskForRestart(double closed) { restart = closed; }

/// Copies the player's folder for the next run. What the game still writes until it is closed goes to the old
/// folder, which the next run doesn't read.
void Runner::Kill() {
  const Path left = files::Saved();
  static const Path first = left;  // the copies lie in it, side by side
  const std::vector<std::filesystem::directory_entry> entries(std::filesystem::directory_iterator(left), {});
  survived = files::NewName(first);
  std::filesystem::create_directory(survived);
  for (const auto& entry : entries)
    std::filesystem::copy(entry, survived / entry.path().filename(),
                          std::filesystem::copy_options::recursive);
  AskForRestart(0);
}

void Runner::OnClosed() {
  if (!survived.empty()) files::SetSaved(std::exchange(survived, Path()));
}

std::optional<double> Runner::WantsRestart() const { return restart; }
void Runner::GoOn() {
  restart.reset();
  _routines.StopAll(nullptr);  // `Kill` may have interrupted a line
  _routines.Start(nullptr, Play());
}

std::string Runner::Error() const {
  if (!_error.empty()) return _error;
  if (_next < _lines.size()) return Place(_lines[_next].number) + "expected the game to go on, found it over";
  return _thrown.empty() ? "" : _file.string() + ": expected no exception, found \"" + _thrown + '"';
}

void Runner::Fail(int line, const std::string& why) {
  if (_isTyped) {
    std::printf("%s\n", why.c_str());
    _thrown.clear();
    return;
  }
  _error = Place(line) + why;
  _over = true;
}

void Runner::PlayFrame(const std::function<void()>& frame) {
  _routines.ResumeAfterTicks();
  try {
    frame();
  } catch (const std::exception& error) {
    return Fail(_next > 0 ? _lines[_next - 1].number : 0, error.what());
  }
  _routines.ResumeAtEndOfFrame();
}

}  // namespace engine::script
