#pragma once
#include <optional>
#include <string>

#include "engine/data/Json.h"
#include "game/online/Analytics.h"

namespace config {
struct DungeonLocation;
}
namespace model {
class Player;
}

namespace account {

// Something that happened, as it was told, and where the player stood then.
struct Fact {
  std::string_view name;  // what he did, or the kind of things that he gained or spent
  online::Details details;
  int amount = 0;  // of things; below 0 they were spent
  std::string_view reason;

  const model::Player& account;
  const config::DungeonLocation* location = nullptr;  // none before the first run

  std::string_view Text(std::string_view detail) const;  // empty where it wasn't told
};

// What is said of it to whoever has set up a receiver. What says nothing (0, false, no text) is left out.
class Report {
 public:
  explicit Report(std::string event) : Event(std::move(event)) { json.BeginObject(); }

  void Add(std::string_view name, const online::Value& value);
  void Add(const online::Details& details);
  std::string Take();  // the attributes, as JSON

  const std::string Event;

 private:
  engine::JsonWriter json;
};

// What becomes of a fact in each topic; most become something in one of them.
std::optional<Report> ToEvent(const Fact& fact);   // how he plays, and what he has
std::optional<Report> ToAction(const Fact& fact);  // what he does with his things

}  // namespace account
