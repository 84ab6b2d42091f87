// The game's own trace lines, such as `D::Log("[Poldra] SaveDataManager Delete uid =", uid)`. Players never
// see the lines. A developer who wants to know what the services do sets `D::IsOn`.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/EnumNames.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"

namespace game::core {

class D {
 public:
  /// Whether the lines go to the engine's log.
  static inline engine::Lasting<bool> IsOn{false};

  /// A line of values with spaces between; a missing value reads "Null".
  template <class... Values>
  static void Log(const Values&... values) {
    if (IsOn) engine::LogInfo(Spaced({Shown(values)...}));
  }
  template <class... Values>
  static void Warning(const Values&... values) {
    if (IsOn) engine::LogWarning(Spaced({Shown(values)...}));
  }
  template <class... Values>
  static void Error(const Values&... values) {
    if (IsOn) engine::LogError(Spaced({Shown(values)...}));
  }

  /// Fills the placeholders of `text` with the values. With more or fewer values, the line is as in `Log`.
  template <class... Values>
  static void LogFormat(const std::string& text, const Values&... values) {
    if (IsOn) engine::LogInfo(Filled({text, Shown(values)...}));
  }
  template <class... Values>
  static void WarningFormat(const std::string& text, const Values&... values) {
    if (IsOn) engine::LogWarning(Filled({text, Shown(values)...}));
  }
  template <class... Values>
  static void ErrorFormat(const std::string& text, const Values&... values) {
    if (IsOn) engine::LogError(Filled({text, Shown(values)...}));
  }

  /// Puts tags around a line, for consoles that show them: `D::Plain("hit", damage).Red().Bold().Log()`.
  /// There is one line at a time: the next `Plain` or `Format` replaces the text of every builder.
  class LogPrettifier {
   public:
    const LogPrettifier& Bold() const { return Brackets("<b>", "</b>"); }
    const LogPrettifier& Italic() const { return Brackets("<i>", "</i>"); }
    const LogPrettifier& Red() const { return Color("red"); }
    const LogPrettifier& Yellow() const { return Color("yellow"); }
    const LogPrettifier& Orange() const { return Color("orange"); }
    const LogPrettifier& Blue() const { return Color("#3498DB"); }
    const LogPrettifier& Green() const { return Color("green"); }
    const LogPrettifier& Color(const std::string& color) const {
      return Brackets("<color=" + color + ">", "</color>");
    }
    const LogPrettifier& Size(int size) const {
      return Brackets("<size=" + std::to_string(size) + ">", "</size>");
    }
    const LogPrettifier& Brackets(const std::string& before, const std::string& after) const {
      _builder = before + *_builder + after;
      return *this;
    }

    std::string ToString() const { return _builder; }
    void Log() const { D::LogFormat("{0}", ToString()); }
    void Warning() const { D::WarningFormat("{0}", ToString()); }
    void Error() const { D::ErrorFormat("{0}", ToString()); }

   private:
    friend D;
    explicit LogPrettifier(std::string text) { _builder = std::move(text); }

    static inline engine::Lasting<std::string> _builder{};
  };

  template <class... Values>
  static LogPrettifier Plain(const Values&... values) {
    return LogPrettifier(Spaced({Shown(values)...}));
  }
  template <class... Values>
  static LogPrettifier Format(const std::string& text, const Values&... values) {
    return LogPrettifier(Filled({text, Shown(values)...}));
  }

 private:
  using Values = std::vector<engine::FormatValue>;

  static std::string Spaced(const Values& values);
  static std::string Filled(const Values& values);

  template <class T>
  static engine::FormatValue Shown(const T& value) {
    if constexpr (std::is_same_v<T, bool>)
      return value ? "True" : "False";
    else if constexpr (engine::HasNames<T>)
      return std::string(engine::NameOf(value));
    else if constexpr (std::is_enum_v<T>)
      return static_cast<int>(value);
    else if constexpr (std::is_arithmetic_v<T> || std::is_convertible_v<T, std::string>)
      return value;
    else
      return value ? Shown(*value) : "Null";
  }
};

}  // namespace game::core
