#pragma once
#include <optional>
#include <string>

#include "engine/data/Json.h"
#include "game/online/Analytics.h"

namespace config {
struct Location;
}
namespace model {
class Account;
}

namespace analytics {

// An event as it was raised, together with where the player was at that time.
struct AnalyticsEvent {
  std::string_view name;  // an action, or the kind of thing gained or spent
  online::Details details;
  int amount = 0;  // how many were gained; negative if spent
  std::string_view reason;

  const model::Account& account;
  const config::Location* location = nullptr;  // null before the first run

  std::string_view Text(std::string_view detail) const;  // empty if there is no such detail
};

// An analytics event, ready to be sent. Empty values (0, false, "") are omitted.
class Report {
 public:
  explicit Report(std::string event) : event(std::move(event)) { json.BeginObject(); }

  void Add(std::string_view name, const online::Value& value);
  void Add(const online::Details& details);
  std::string Take();  // returns the attributes as JSON

  const std::string event;

 private:
  engine::JsonWriter json;
};

// Convert an event into a report for a topic, or nullopt. Most events are reported in only one of the two topics.
std::optional<Report> ToEventReport(const AnalyticsEvent& event);   // how people play, and what they own
std::optional<Report> ToActionReport(const AnalyticsEvent& event);  // what players do with their items

}  // namespace analytics
