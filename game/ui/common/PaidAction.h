#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace ui {

// An action that costs gold.
struct PaidAction {
  std::string reason;  // identifies the payment
  int price = 0;
  bool hasMaterials = true;
  std::string_view missing = "uilabel_global_notenough_resources";  // message if materials are missing
  std::function<void()> action;                                     // deducts gold and materials, then shows the result
  std::string sound;                                                // played afterwards
};

// If materials are missing, only shows a message. If gold is missing, the player is offered some, and the action waits
// for it.
void PayFor(PaidAction payment);

}  // namespace ui
