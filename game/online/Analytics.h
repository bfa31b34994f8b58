#pragma once
#include <concepts>
#include <cstdint>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/Event.h"

namespace online {

// Names and values that describe an event further. Texts only need to live until the call returns.
using Value = std::variant<std::string_view, int64_t, double, bool>;
using Details = std::vector<std::pair<std::string_view, Value>>;

// Why something was gained or spent: "item_craft", "loot".
struct Reason {
  template <std::convertible_to<std::string_view> Text>
  Reason(const Text& name, online::Details details = {}) : name(name), details(std::move(details)) {}

  std::string_view name;
  Details details;
};

// Reports what happens to the player. Each event is reported once, by the code that causes it.
class Analytics {
 public:
  // Reports gained or (if negative) spent gold, crystals, skill points or items. `kind` names the resource or the type
  // of item, `item` describes the specific item.
  void ReportResource(std::string_view kind, int amount, const Reason& reason, const Details& item = {}) const {
    if (amount != 0) onResource.RaiseSafely(kind, amount, reason, item);
  }
  void ReportEvent(std::string_view name, const Details& details = {}) const { onEvent.RaiseSafely(name, details); }

  mutable engine::Event<std::string_view, int, const Reason&, const Details&> onResource;
  mutable engine::Event<std::string_view, const Details&> onEvent;
};

}  // namespace online
