// Scripted play: the game plays by itself, one command a line. docs/play-script.md tells the general
// commands; a feature adds its own in its source files:
//   const script::Command kGive("give ITEM [NUMBER]", Give);  // void Give(std::string, std::optional<int>)
//   const script::Report kItems("items", [] { return TellItems(); });
// A command that takes time is a routine; `co_await NextFrame()` goes on before the next frame's input.
#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/EnumNames.hpp"
#include "engine/scene/Routine.hpp"

namespace engine::script {

/// Thrown when something that a line asked for doesn't come true. Ends the script and the program, unless the
/// lines are typed.
struct Failure : std::runtime_error {
  Failure(const std::string& expected, const std::string& found)
      : runtime_error("expected " + expected + ", found " + found) {}
};

/// Waits until `holds` returns true. After some seconds of script time it fails with what `found` returns.
Routine WaitFor(std::string expected, std::function<bool()> holds, std::function<std::string()> found);

/// The words of a line after the command's name.
struct Words : std::vector<std::string> {
  template <class T>
  T At(size_t index) const {
    if constexpr (requires { typename T::value_type; } && !std::is_same_v<T, std::string>)
      return index < size() ? T(At<typename T::value_type>(index)) : T();
    else if constexpr (std::is_same_v<T, std::string>)
      return at(index);
    else if constexpr (HasNames<T>)
      return Enumerator<T>(at(index));
    else
      return static_cast<T>(Number(index));
  }
  double Number(size_t index) const;

 private:
  template <class T>
  static T Enumerator(const std::string& word) {
    if (const auto value = FromName<T>(word)) return *value;
    std::string names;
    for (const auto& [value, name] : EnumeratorsOf(T())) names += " " + std::string(name);
    throw Failure("one of" + names, word);
  }
};

class Command {
 public:
  /// `form` has the command's name first, and optional words in brackets. It is shown when a line has too few
  /// or too many words.
  template <class Run>
  Command(std::string form, Run run) : Command(std::move(form), Wrap(std::function(std::move(run)))) {}

  const std::string& Form() const { return _form; }
  Routine Run(const Words& words) const { return _run(words); }
  bool Takes(size_t words) const { return words >= _least && words <= _most; }

 private:
  struct Wrapped {
    std::function<Routine(const Words&)> run;
    size_t least, most;
  };
  Command(std::string form, Wrapped wrapped);

  template <class Result, class... Parameters>
  static Wrapped Wrap(std::function<Result(Parameters...)> function) {
    const auto run = [=]<size_t... Index>(const Words& words, std::index_sequence<Index...>)->Routine {
      if constexpr (std::is_void_v<Result>)
        return function(words.At<Parameters>(Index)...), Done();
      else
        return function(words.At<Parameters>(Index)...);
    };
    constexpr size_t kMost = sizeof...(Parameters);
    constexpr size_t kOptional = (0 + ... + std::is_constructible_v<Parameters, std::nullopt_t>);
    return {[=](const Words& words) { return run(words, std::make_index_sequence<kMost>()); },
            kMost - kOptional, kMost};
  }
  static Routine Done();

  std::string _form;
  std::function<Routine(const Words&)> _run;
  size_t _least, _most;
};

/// What `print NAME` shows and `expect NAME "text"` looks through.
class Report {
 public:
  Report(std::string name, std::function<std::string()> tell);
};

/// Bound in the run's container when a server runs inside the program. Each frame of a script waits for all
/// answers from this machine, but not for those that this server delays on purpose.
struct IDelaysAnswers {
  virtual ~IDelaysAnswers() = default;
  virtual bool IsDelaying(int port) const = 0;  // the answer to the request that came from this port
};

}  // namespace engine::script
