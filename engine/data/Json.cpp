/*
 * Wraps simdjson for reading and builds JSON text for writing. JsonDocument owns the parser, whose
 * memory backs the values, lists, objects and text views taken from it, so none of them may
 * outlive it. Lists and objects are read by stepping an iterator that is packed into a
 * SimdjsonPointer. When writing, every value goes through BeginValue, where `depth`, `isEmpty` and
 * `afterKey` decide whether a comma and a new line come first. Callers have to pair each Begin
 * with its End.
 */
#include "engine/data/Json.h"

#include <simdjson.h>

#include <charconv>

#include "engine/data/JsonErrorLocation.h"

namespace engine {

namespace {

namespace dom = simdjson::dom;

dom::element Element(const JsonValue& value) {
  return value.element.As<dom::element>();
}

const char* KindOf(const JsonValue& value) {
  switch (Element(value).type()) {
    case dom::element_type::ARRAY:
      return "a list";
    case dom::element_type::OBJECT:
      return "an object";
    case dom::element_type::STRING:
      return "text";
    case dom::element_type::BOOL:
      return "true or false";
    case dom::element_type::NULL_VALUE:
      return "null";
    default:
      return "a number";
  }
}

// Numbers convert only where simdjson allows it: a whole number can be read as a double, but
// reading 2.5 as an integer fails with "expected a whole number, found a number".
template <class T>
T Get(const JsonValue& value, const char* expected) {
  T result;
  if (Element(value).get(result) == simdjson::SUCCESS) return result;
  throw JsonError(std::string(expected) + ", found " + KindOf(value));
}

}  // namespace

static bool IsUpper(char letter) {
  return letter >= 'A' && letter <= 'Z';
}
static bool IsLower(char letter) {
  return letter >= 'a' && letter <= 'z';
}

// A capital starts a new word, except after an underscore or within a run of capitals: "XMLFile" becomes "xml_file".
std::string ToSnakeCase(std::string_view member) {
  std::string name;
  for (size_t i = 0; i < member.size(); ++i) {
    const char letter = member[i];
    const char before = i > 0 ? member[i - 1] : '_', after = i + 1 < member.size() ? member[i + 1] : '_';
    const bool isWithinRun = IsUpper(before) && !IsLower(after);  // such as M and L, but not F
    const bool startsWord = IsUpper(letter) && before != '_' && !isWithinRun;
    if (startsWord) name += '_';
    name += IsUpper(letter) ? static_cast<char>(letter - 'A' + 'a') : letter;
  }
  return name;
}

// Called from the inside out while the exception passes the enclosing values: "expected text"
// becomes "Name: expected text", then "[3].Name: expected text", then "Heroes[3].Name: expected
// text".
void JsonError::PrependPath(std::string_view path) {
  std::string_view separator = ".";  // "Hero" before "Gems"
  if (!hasPath)
    separator = ": ";  // "Level" before the reason
  else if (text.starts_with('['))
    separator = "";  // "Gems" before "[12]"
  text = fmt::format("{}{}{}", path, separator, text);
  hasPath = true;
}

bool JsonValue::IsNull() const {
  return Element(*this).is_null();
}
bool JsonValue::IsText() const {
  return Element(*this).is_string();
}
bool JsonValue::Bool() const {
  return Get<bool>(*this, "expected true or false");
}
int64_t JsonValue::Integer() const {
  return Get<int64_t>(*this, "expected a whole number");
}
double JsonValue::Number() const {
  return Get<double>(*this, "expected a number");
}
std::string_view JsonValue::Text() const {
  return Get<std::string_view>(*this, "expected text");
}

// Compares `name` as given, without the conversion to snake case that JsonObject::Find does.
std::optional<JsonValue> JsonValue::Member(std::string_view name) const {
  dom::element member;
  if (Element(*this).at_key(name).get(member) != simdjson::SUCCESS) return {};
  return JsonValue{SimdjsonPointer(member), names};
}

std::string JsonValue::Source() const {
  return simdjson::minify(Element(*this));
}

JsonList::JsonList(const JsonValue& list) : names(list.names) {
  const auto items = Get<dom::array>(list, "expected a list");
  next = SimdjsonPointer(items.begin());
  end = SimdjsonPointer(items.end());
  count = items.size();
}

std::optional<JsonValue> JsonList::Next() {
  if (next == end) return {};
  auto item = next.As<dom::array::iterator>();
  const JsonValue value{SimdjsonPointer(*item), names};
  next = SimdjsonPointer(++item);
  return value;
}

JsonObject::JsonObject(const JsonValue& object) : names(object.names) {
  const auto members = Get<dom::object>(object, "expected an object");
  next = start = SimdjsonPointer(members.begin());
  end = SimdjsonPointer(members.end());
  count = members.size();
}

std::optional<std::pair<std::string_view, JsonValue>> JsonObject::Next() {
  if (next == end) return {};
  auto member = next.As<dom::object::iterator>();
  const std::pair result{member.key(), JsonValue{SimdjsonPointer(member.value()), names}};
  next = SimdjsonPointer(++member);
  return result;
}

std::optional<JsonValue> JsonObject::Find(std::string_view member) {
  const std::string converted = names == JsonNames::SnakeCase ? ToSnakeCase(member) : "";
  const std::string_view name = converted.empty() ? member : converted;

  // Start after the member that was found last, and look at each once. After the last comes the first.
  for (size_t i = 0; i < count; ++i) {
    // With members A, B and C, once A was found, B takes one step, and going back to A then takes
    // two. A missing member costs a full round and leaves the position where it was. An empty
    // object never gets here, so Next has a member to return.
    if (next == end) next = start;
    const auto [key, value] = *Next();
    if (key == name) return value;
  }
  return {};
}

void JsonObject::ReadAny(std::string_view member, void* value, void (*read)(const JsonValue& json, void* value)) {
  const auto found = Find(member);
  if (!found) return;
  try {
    read(*found, value);
  } catch (JsonError& error) {
    // The declared name, even if the document uses snake case.
    error.PrependPath(member);
    throw;
  }
}

struct JsonDocument::Parser : dom::parser {
  using dom::parser::parser;
};

JsonDocument::JsonDocument(std::string_view text, JsonNames names) : parser(std::make_unique<Parser>(maxSize)) {
  if (text.empty()) throw JsonError("the document is empty");
  if (text.size() > maxSize) throw JsonError("the document is too large");
  dom::element element;
  // Allocating explicitly is what applies `maxDepth`.
  auto error = parser->allocate(text.size(), maxDepth);
  if (!error) error = parser->parse(text.data(), text.size()).get(element);
  // The error code says only what is wrong, so the text is scanned again to find out where.
  if (error) throw LocateJsonError(text, simdjson::error_message(error));
  root = {SimdjsonPointer(element), names};
}

JsonDocument::~JsonDocument() = default;

void JsonWriter::Integer(int64_t value) {
  Raw(std::to_string(value));
}

// The type matters for the shortest digits: 0.1f gives "0.1", but converted to double it would
// give "0.10000000149011612". A whole number such as 3 gets ".0", while "1e+30" is left alone
// because it has an exponent.
template <class T>
static std::string Shortest(T value) {
  if (!std::isfinite(value)) throw JsonError("JSON can't represent infinity or NaN");
  char digits[32];
  std::string text(digits, std::to_chars(digits, std::end(digits), value).ptr);
  if (text.find_first_of(".e") == std::string::npos) text += ".0";
  return text;
}

void JsonWriter::Number(float value) {
  Raw(Shortest(value));
}
void JsonWriter::Number(double value) {
  Raw(Shortest(value));
}

static std::string Quoted(std::string_view value) {
  constexpr std::string_view escaped = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
  std::string text = "\"";
  for (const char c : value) {
    // The cast lets the bytes of UTF-8 sequences through unchanged; where char is signed, they
    // would be negative and fail the comparison.
    if (static_cast<unsigned char>(c) >= 0x20 && c != '"' && c != '\\') {
      text += c;
    } else if (const size_t index = escaped.find(c); index != std::string_view::npos) {
      text += {'\\', letters[index]};
    } else {
      text += fmt::format("\\u{:04x}", c);
    }
  }
  return text + '"';
}

void JsonWriter::Text(std::string_view value) {
  Raw(Quoted(value));
}

// Objects and lists contain items that are separated by commas. An item of a list is a value. An item of an object is a
// key with its value.

void JsonWriter::Key(std::string_view key) {
  BeginItem();
  text += Quoted(key) + (indentation ? ": " : ":");
  afterKey = true;
}

void JsonWriter::Member(std::string_view name) {
  Key(names == JsonNames::SnakeCase ? ToSnakeCase(name) : name);
}

void JsonWriter::Raw(std::string_view value) {
  BeginValue();
  text += value;
}

void JsonWriter::BeginValue() {
  if (afterKey)
    afterKey = false;  // the item has already begun with the key
  else
    BeginItem();
}

void JsonWriter::BeginItem() {
  const bool isWholeDocument = depth == 0;
  if (isWholeDocument) return;
  if (!isEmpty) text += ',';
  isEmpty = false;
  NewLine();
}

void JsonWriter::NewLine() {
  if (indentation) text += '\n' + std::string(static_cast<size_t>(indentation * depth), ' ');
}

void JsonWriter::Begin(char bracket) {
  // Has to come before `depth` grows, since the comma and the indentation belong to the enclosing
  // level.
  BeginValue();
  text += bracket;
  ++depth;
  isEmpty = true;
}

void JsonWriter::End(char bracket) {
  // Comes first so that the bracket lines up with the line that opened the object or list. Empty
  // ones stay on one line, as "{}" or "[]".
  --depth;
  if (!isEmpty) NewLine();
  text += bracket;
  isEmpty = false;  // the one around it contains at least this
}

}  // namespace engine
