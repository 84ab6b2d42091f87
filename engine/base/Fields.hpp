// Serialization: one description of a record's fields serves saved records, settings assets, templates and
// copies:
//   struct Ingredient { std::string Uid; int Amount = 0; FIELDS(Ingredient, Uid, Amount) };
//   struct Meal : Ingredient { float Warmth = 0; FIELDS_AFTER(Ingredient, Meal, Warmth) };
// Stored as JSON: fields in declared order under their own names, enumerations as integers, vectors as x, y,
// z.
#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/EnumNames.hpp"

#define FIELDS(Type, ...)                                                                 \
  template <class Visitor>                                                                \
  friend void EachField([[maybe_unused]] Visitor& visit, [[maybe_unused]] Type& record) { \
    FIELDS_EACH(FIELDS_VISIT, __VA_ARGS__)                                                \
  }
#define FIELDS_AFTER(Base, Type, ...)                   \
  template <class Visitor>                              \
  friend void EachField(Visitor& visit, Type& record) { \
    EachField(visit, static_cast<Base&>(record));       \
    FIELDS_EACH(FIELDS_VISIT, __VA_ARGS__)              \
  }
#define FIELDS_VISIT(field) visit(#field, record.field);

namespace engine {

/// Builds a JSON text value by value.
class JsonWriter {
 public:
  JsonWriter();
  ~JsonWriter();
  JsonWriter(const JsonWriter&) = delete;

  void Open(char kind);  // '{' or '['
  void Close();
  void Key(const char* name);
  void Put(bool value);
  void Put(std::int64_t value);
  void Put(double value);  // not-a-number and the infinities survive
  void Put(const std::string& value);
  void PutNone();
  std::string Text() const;

  template <class T>
  void operator()(const char* name, T& field) {
    Key(name);
    Value(field);
  }

  template <class T>
  void Value(T& value) {
    if constexpr (std::is_same_v<T, bool>)
      Put(value);
    else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>)
      Put(static_cast<std::int64_t>(value));
    else if constexpr (std::is_floating_point_v<T>)
      Put(static_cast<double>(value));
    else if constexpr (std::is_same_v<T, std::string>)
      Put(value);
    else if constexpr (requires { WriteValue(*this, value); })
      WriteValue(*this, value);  // a type with a form of its own
    else {
      Open('{');
      EachField(*this, value);
      Close();
    }
  }
  template <class T>
  void Value(std::vector<T>& values) {
    Open('[');
    for (auto&& value : values) {
      if constexpr (std::is_same_v<T, bool>)
        Put(bool(value));
      else
        Value(value);
    }
    Close();
  }
  template <class T>
  void Value(std::optional<T>& value) {
    if (value)
      Value(*value);
    else
      PutNone();
  }
  void Value(glm::vec2& v) { Numbers({{"x", v.x}, {"y", v.y}}); }
  void Value(glm::ivec2& v) { Numbers({{"x", double(v.x)}, {"y", double(v.y)}}); }
  void Value(glm::vec3& v) { Numbers({{"x", v.x}, {"y", v.y}, {"z", v.z}}); }
  void Value(glm::vec4& v) { Numbers({{"x", v.x}, {"y", v.y}, {"z", v.z}, {"w", v.w}}); }

 private:
  struct Number {
    const char* name;
    double value;
  };
  void Numbers(std::initializer_list<Number> numbers);

  struct Data;
  std::unique_ptr<Data> _data;
};

/// Walks through a JSON text and fills the fields that it is given. Missing keys leave a field as it is, and
/// so does a value of the wrong kind, with a line in the log. Unknown keys are mistakes in authored files,
/// and are ignored elsewhere.
class JsonReader {
 public:
  struct Data;  // the JSON library stays in the source files

  explicit JsonReader(const std::string& text);
  explicit JsonReader(std::unique_ptr<Data> data);
  ~JsonReader();
  JsonReader(const JsonReader&) = delete;

  bool IsValid() const;  // false when the text is empty, or is no JSON, which the log tells
  bool Enter(const char* name);
  bool Enter(size_t index);
  void Leave();
  size_t Size() const;
  bool IsNone() const;
  bool IsText() const;
  bool IsList() const;
  bool IsAuthored() const;  // then a list of one may stand without its brackets
  bool IsRecord() const;
  std::string Path() const;  // where the reader is, for messages: "Recipes/3/Uid"
  /// Reports that what stands here isn't what was expected.
  void Complain(const std::string& expected);
  int Mistakes() const;  // how often `Complain` was called so far
  /// Like `Complain`, but without counting a mistake.
  void Remark(const std::string& expected) const;
  void Take(bool& value);
  void Take(std::int64_t& value);
  void Take(double& value);
  void Take(std::string& value);

  /// What the caller hands to the `ReadValue` of its own types, such as the tree that references point into.
  void* context = nullptr;

  template <class T>
  void operator()(const char* name, T& field) {
    if (!Enter(name)) return;
    Value(field);
    Leave();
  }

  template <class T>
  void Value(T& value) {
    if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>) {
      Take(value);
    } else if constexpr (std::is_enum_v<T>) {
      TakeEnumerator(value);
    } else if constexpr (std::is_integral_v<T>) {
      auto number = static_cast<std::int64_t>(value);
      Take(number);
      if (static_cast<std::int64_t>(static_cast<T>(number)) == number)
        value = static_cast<T>(number);
      else
        Complain("a number in range");
    } else if constexpr (std::is_floating_point_v<T>) {
      double number = value;
      Take(number);
      value = static_cast<T>(number);
    } else if constexpr (requires { ReadValue(*this, value); }) {
      ReadValue(*this, value);
    } else if (IsText() && !IsAuthored()) {
      Complain("a record with fields");
    } else {
      Fields(value);
    }
  }
  /// Reads every field of a record, or its first ones from a text such as "Log:2". For a `ReadValue` that
  /// checks them afterwards.
  template <class T>
  void Fields(T& record) {
    if (IsRecord()) {
      EachField(*this, record);
    } else if (IsText()) {
      Spreading fields;
      EachField(fields, record);
      Spread(fields.names);
      EachField(*this, record);
      Leave();
    } else if (!IsNone()) {
      Complain("a record with fields");
    }
  }
  template <class T>
  void Value(std::vector<T>& values) {
    if (IsNone()) return values.clear();
    if (!IsList()) {
      if (!IsAuthored()) return Complain("a list");
      T value{};
      Value(value);
      values.clear();
      values.push_back(std::move(value));
      return;
    }
    values.clear();
    values.reserve(Size());
    for (size_t index = 0; index < Size(); ++index) {
      Enter(index);
      T value{};
      Value(value);
      values.push_back(std::move(value));
      Leave();
    }
  }
  template <class T>
  void Value(std::optional<T>& value) {
    if (IsNone())
      value.reset();
    else
      Value(value.emplace());
  }
  void Value(glm::vec2& v) { Numbers({{"x", &v.x}, {"y", &v.y}}); }
  void Value(glm::vec3& v) { Numbers({{"x", &v.x}, {"y", &v.y}, {"z", &v.z}}); }
  void Value(glm::vec4& v) { Numbers({{"x", &v.x}, {"y", &v.y}, {"z", &v.z}, {"w", &v.w}}); }
  void Value(glm::ivec2& v) {
    glm::vec2 whole = v;
    Value(whole);
    v = whole;
  }

 private:
  struct Number {
    const char* name;
    float* value;
  };
  /// From {"x": 1, "y": 2} or, shorter in authored files, [1, 2].
  void Numbers(std::initializer_list<Number> numbers);
  void RefuseUnknown();

  struct Spreading {
    std::vector<const char*> names;
    template <class T>
    void operator()(const char* name, T&) {
      names.push_back(name);
    }
  };
  void Spread(const std::vector<const char*>& names);

  template <class T>
  void TakeEnumerator(T& value) {
    if constexpr (HasNames<T>) {
      if (IsText()) {
        std::string name;
        Take(name);
        if (const auto named = FromName<T>(name))
          value = *named;
        else
          Complain("the name of an enumerator");
        return;
      }
    }
    auto number = static_cast<std::int64_t>(value);
    Take(number);
    value = static_cast<T>(number);
  }

  std::unique_ptr<Data> _data;
};

template <class T>
std::string ToText(const T& record) {
  JsonWriter writer;
  writer.Value(const_cast<T&>(record));
  return writer.Text();
}

/// None when the text is empty or no JSON.
template <class T>
std::optional<T> FromText(const std::string& text) {
  JsonReader reader(text);
  if (!reader.IsValid()) return std::nullopt;
  T record{};
  reader.Value(record);
  return record;
}

}  // namespace engine
