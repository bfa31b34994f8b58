/*
 * Collects attributes in a single JSON object, which the constructor of Report opens and Take
 * closes. So Take must come last, and only once.
 */
#include "game/analytics/Report.h"

#include <cmath>

namespace analytics {

std::string_view AnalyticsEvent::Text(std::string_view detail) const {
  for (const auto& [name, value] : details) {
    // Throws std::bad_variant_access if the detail exists but isn't text.
    if (name == detail) return std::get<std::string_view>(value);
  }
  return {};
}

namespace {

// Writes the key only once the value is known not to be empty, so that no key is left without a
// value.
struct Writer {
  engine::JsonWriter& json;
  const std::string_view name;

  void operator()(std::string_view text) const {
    if (text.empty()) return;
    json.Key(name);
    json.Text(text);
  }
  void operator()(int64_t number) const {
    if (number == 0) return;
    json.Key(name);
    json.Integer(number);
  }
  void operator()(double number) const {
    if (number == 0) return;
    json.Key(name);
    // Whole numbers lose their fraction: 999.0 is written as 999, but 4.99 as a float.
    if (number == std::trunc(number))
      json.Integer(static_cast<int64_t>(number));
    else
      json.Number(static_cast<float>(number));
  }
  void operator()(bool isTrue) const {
    if (!isTrue) return;
    json.Key(name);
    json.Bool(true);
  }
};

}  // namespace

void Report::Add(std::string_view name, const online::Value& value) {
  std::visit(Writer{json, name}, value);
}

void Report::Add(const online::Details& details) {
  for (const auto& [name, value] : details) Add(name, value);
}

std::string Report::Take() {
  json.EndObject();
  return json.Take();
}

}  // namespace analytics
