#pragma once
#include <concepts>
#include <cstdint>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/Event.h"

namespace online {

// What is told beside the fact itself: names with values. The texts need to last no longer than the call.
using Value = std::variant<std::string_view, int64_t, double, bool>;
using Details = std::vector<std::pair<std::string_view, Value>>;

// Why something was gained or spent: "item_craft", "loot".
struct Reason {
  template <std::convertible_to<std::string_view> Text>
  Reason(const Text& name, online::Details details = {}) : Name(name), Details(std::move(details)) {}

  std::string_view Name;
  online::Details Details;
};

// What happens to the player, told once by whoever does it.
class Analytics {
 public:
  // Gold, crystals, skill points, or things by the name of their kind, with what is to be said of the thing itself.
  // Below 0 they were spent.
  void Moved(std::string_view kind, int amount, const Reason& reason, const Details& thing = {}) const {
    if (amount != 0) OnMoved.RaiseEach(kind, amount, reason, thing);
  }
  void Did(std::string_view action, const Details& details = {}) const { OnDid.RaiseEach(action, details); }

  mutable engine::Event<std::string_view, int, const Reason&, const Details&> OnMoved;
  mutable engine::Event<std::string_view, const Details&> OnDid;
};

}  // namespace online
