#pragma once
#include <array>
#include <bit>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <exception>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Enumeration.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Record.h"

// Reads and writes records as JSON. JsonForm defines how a type is represented; records don't need one, their MEMBERS
// are enough. Reading skips unknown members and leaves missing ones unchanged, but any value of the wrong type fails
// the whole document. Writing outputs all members in the order of their declaration.
namespace engine {

// Messages between game and server use snake case: `bodyLz4Base64` becomes "body_lz4_base64". The keys of maps are not
// converted.
enum class JsonNames { AsDeclared, SnakeCase };
std::string ToSnakeCase(std::string_view member);

// Says where in the document the problem is: "Gems[12].Level: expected a whole number, found text".
class JsonError : public std::exception {
 public:
  explicit JsonError(std::string reason) : text(std::move(reason)) {}
  const char* what() const noexcept override { return text.c_str(); }
  void PrependPath(std::string_view path);  // adds an outer member or index to the location

 private:
  std::string text;
  bool hasPath = false;
};

// A reference or an iterator of simdjson. Both consist of two pointers, and are stored like this so that only Json.cpp
// has to include simdjson.
class SimdjsonPointer {
 public:
  SimdjsonPointer() = default;
  template <class T>
  explicit SimdjsonPointer(const T& original) : words(std::bit_cast<Words>(original)) {}
  template <class T>
  T As() const {
    return std::bit_cast<T>(words);
  }
  bool operator==(const SimdjsonPointer&) const = default;

 private:
  using Words = std::array<std::uintptr_t, 2>;
  Words words{};
};

// A value in a parsed document. Valid as long as the document.
class JsonValue {
 public:
  bool IsNull() const;
  bool IsText() const;
  bool Bool() const;
  int64_t Integer() const;
  double Number() const;
  std::string_view Text() const;
  std::optional<JsonValue> Member(std::string_view name) const;  // also empty if this isn't an object
  std::string Source() const;                                    // as minified JSON

  SimdjsonPointer element;
  JsonNames names = JsonNames::AsDeclared;
};

class JsonList {
 public:
  explicit JsonList(const JsonValue& list);
  size_t Count() const { return count; }
  std::optional<JsonValue> Next();

 private:
  SimdjsonPointer next, end;
  JsonNames names;
  size_t count = 0;
};

class JsonObject {
 public:
  explicit JsonObject(const JsonValue& object);
  std::optional<std::pair<std::string_view, JsonValue>> Next();
  // Finds a member by the name declared in the record. Fast if members are requested in the order of the document.
  std::optional<JsonValue> Find(std::string_view member);
  // Reads the member if it exists. Errors include its name.
  template <class T>
  void Read(std::string_view member, T& value);

 private:
  // Does the same for a value of any type, so that this code isn't repeated for each: `read` knows the type.
  void ReadAny(std::string_view member, void* value, void (*read)(const JsonValue& json, void* value));

  SimdjsonPointer start, next, end;
  JsonNames names;
  size_t count = 0;
};

class JsonDocument {
 public:
  static constexpr size_t maxSize = 64 << 20;
  static constexpr size_t maxDepth = 64;

  // Throws JsonError if any part of the text is malformed.
  explicit JsonDocument(std::string_view text, JsonNames names = JsonNames::AsDeclared);
  ~JsonDocument();
  const JsonValue& Root() const { return root; }

 private:
  struct Parser;
  std::unique_ptr<Parser> parser;
  JsonValue root;
};

class JsonWriter {
 public:
  explicit JsonWriter(int indentation = 0, JsonNames names = JsonNames::AsDeclared)  // 0 writes everything on one line
      : indentation(indentation), names(names) {}

  void Null() { Raw("null"); }
  void Source(std::string_view json) { Raw(json); }  // writes a value that is already JSON
  void Bool(bool value) { Raw(value ? "true" : "false"); }
  void Integer(int64_t value);
  void Number(float value);  // the shortest text that parses back to the same value, always recognisable as a float
  void Number(double value);
  void Text(std::string_view value);
  void Key(std::string_view key);      // of a map
  void Member(std::string_view name);  // of a record, with its declared name, which is converted as `names` requires
  void BeginObject() { Begin('{'); }
  void EndObject() { End('}'); }
  void BeginList() { Begin('['); }
  void EndList() { End(']'); }

  std::string Take() { return std::move(text); }

 private:
  void Raw(std::string_view value);
  void BeginValue();
  void BeginItem();
  void NewLine();
  void Begin(char bracket);
  void End(char bracket);

  std::string text;
  int indentation;
  JsonNames names;
  int depth = 0;          // of nested objects and lists
  bool isEmpty = true;    // the current object or list, so far
  bool afterKey = false;  // a key was just written, and the next value belongs to it
};

// Specialise this for types with their own JSON representation.
template <class T>
struct JsonForm;

template <class T>
void Read(const JsonValue& json, T& value) {
  JsonForm<T>::Read(json, value);
}

template <class T>
void JsonObject::Read(std::string_view member, T& value) {
  ReadAny(member, &value, [](const JsonValue& json, void* any) { engine::Read(json, *static_cast<T*>(any)); });
}

template <class T>
void Write(JsonWriter& json, const T& value) {
  JsonForm<T>::Write(json, value);
}

template <class T>
T FromJson(std::string_view text, JsonNames names = JsonNames::AsDeclared) {
  const JsonDocument document(text, names);
  T value{};
  Read(document.Root(), value);
  return value;
}

template <class T>
std::string ToJson(const T& value, int indentation = 0, JsonNames names = JsonNames::AsDeclared) {
  JsonWriter writer(indentation, names);
  Write(writer, value);
  return writer.Take();
}

// For messages between game and server, which are indented by two spaces.
template <class T>
T FromWire(std::string_view text) {
  return FromJson<T>(text, JsonNames::SnakeCase);
}
template <class T>
std::string ToWire(const T& value) {
  return ToJson(value, 2, JsonNames::SnakeCase);
}

template <Record T>
struct JsonForm<T> {
  static void Read(const JsonValue& json, T& record) {
    JsonObject object(json);
    T::Members(record, [&](std::string_view name, auto& member) { object.Read(name, member); });
  }
  static void Write(JsonWriter& json, const T& record) {
    json.BeginObject();
    T::Members(record, [&](std::string_view name, const auto& member) {
      json.Member(name);
      engine::Write(json, member);
    });
    json.EndObject();
  }
};

template <>
struct JsonForm<bool> {
  static void Read(const JsonValue& json, bool& value) { value = json.Bool(); }
  static void Write(JsonWriter& json, bool value) { json.Bool(value); }
};

template <std::integral T>
struct JsonForm<T> {
  static void Read(const JsonValue& json, T& value) {
    const int64_t number = json.Integer();
    if (!std::in_range<T>(number)) throw JsonError(std::to_string(number) + " is out of range");
    value = static_cast<T>(number);
  }
  static void Write(JsonWriter& json, T value) { json.Integer(static_cast<int64_t>(value)); }
};

template <std::floating_point T>
struct JsonForm<T> {
  static void Read(const JsonValue& json, T& value) {
    const double number = json.Number();
    if (std::abs(number) > std::numeric_limits<T>::max()) throw JsonError("the number is out of range");
    value = static_cast<T>(number);
  }
  static void Write(JsonWriter& json, T value) { json.Number(value); }
};

// Written as a number. Reading also accepts the name.
template <class T>
  requires std::is_enum_v<T>
struct JsonForm<T> {
  static void Read(const JsonValue& json, T& value) {
    if (!json.IsText()) {
      std::underlying_type_t<T> number = 0;
      engine::Read(json, number);
      value = static_cast<T>(number);
    } else if (const auto named = TryParse<T>(json.Text())) {
      value = *named;
    } else {
      throw JsonError("unknown name \"" + std::string(json.Text()) + "\"");
    }
  }
  static void Write(JsonWriter& json, T value) { engine::Write(json, static_cast<std::underlying_type_t<T>>(value)); }
};

// Null is read as an empty text. If the difference matters, use std::optional<std::string>.
template <>
struct JsonForm<std::string> {
  static void Read(const JsonValue& json, std::string& value) { value = json.IsNull() ? "" : json.Text(); }
  static void Write(JsonWriter& json, const std::string& value) { json.Text(value); }
};

template <>
struct JsonForm<DateTime> {
  static void Read(const JsonValue& json, DateTime& value) {
    try {
      value = DateTime::Parse(json.Text());
    } catch (const std::invalid_argument& error) {
      throw JsonError(error.what());
    }
  }
  static void Write(JsonWriter& json, DateTime value) { json.Text(value.ToText()); }
};

template <class T>
struct JsonForm<std::optional<T>> {
  static void Read(const JsonValue& json, std::optional<T>& value) {
    if (json.IsNull()) return value.reset();
    engine::Read(json, value.emplace());
  }
  static void Write(JsonWriter& json, const std::optional<T>& value) {
    if (value)
      engine::Write(json, *value);
    else
      json.Null();
  }
};

template <class T>
struct JsonForm<std::shared_ptr<T>> {
  static void Read(const JsonValue& json, std::shared_ptr<T>& value) {
    value = json.IsNull() ? nullptr : std::make_shared<T>();
    if (value) engine::Read(json, *value);
  }
  static void Write(JsonWriter& json, const std::shared_ptr<T>& value) {
    if (value)
      engine::Write(json, *value);
    else
      json.Null();
  }
};

template <class T>
struct JsonForm<std::vector<T>> {
  static void Read(const JsonValue& json, std::vector<T>& values) {
    values.clear();
    if (json.IsNull()) return;
    JsonList list(json);
    values.reserve(list.Count());
    try {
      while (const auto item = list.Next()) {
        T value{};
        engine::Read(*item, value);
        values.push_back(std::move(value));
      }
    } catch (JsonError& error) {
      error.PrependPath("[" + std::to_string(values.size()) + "]");
      throw;
    }
  }
  static void Write(JsonWriter& json, const std::vector<T>& values) {
    json.BeginList();
    for (const T& value : values) engine::Write(json, value);
    json.EndList();
  }
};

template <class T>
struct JsonForm<OrderedMap<std::string, T>> {
  static void Read(const JsonValue& json, OrderedMap<std::string, T>& values) {
    values.Clear();
    if (json.IsNull()) return;
    JsonObject object(json);
    while (const auto member = object.Next()) {
      const auto& [name, value] = *member;
      try {
        if (values.Contains(std::string(name))) throw JsonError("duplicate member");
        engine::Read(value, values.Add(std::string(name), T{}));
      } catch (JsonError& error) {
        error.PrependPath(name);
        throw;
      }
    }
  }
  static void Write(JsonWriter& json, const OrderedMap<std::string, T>& values) {
    json.BeginObject();
    for (const auto& [name, value] : values) {
      json.Key(name);
      engine::Write(json, value);
    }
    json.EndObject();
  }
};

}  // namespace engine
