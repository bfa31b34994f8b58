#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Event.h"

namespace online {

// What happens to the player, told once by whoever does it, with the reason: "item_craft", "loot".
class Analytics {
 public:
  using Details = std::vector<std::pair<std::string_view, std::string>>;

  // Gold, crystals, skill points, or things by the name of their kind. Below 0 they were spent.
  void Moved(std::string_view kind, int amount, std::string_view reason, const Details& details = {}) const {
    if (amount != 0) OnMoved.RaiseEach(kind, amount, reason, details);
  }
  void Did(std::string_view action, const Details& details = {}) const { OnDid.RaiseEach(action, details); }

  mutable engine::Event<std::string_view, int, std::string_view, const Details&> OnMoved;
  mutable engine::Event<std::string_view, const Details&> OnDid;
};

}  // namespace online
