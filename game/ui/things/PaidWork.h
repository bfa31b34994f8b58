#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace ui {

// What a press on a price in gold sets going.
struct PaidWork {
  std::string reason;  // of the payment
  int price = 0;
  bool hasMaterials = true;
  std::string_view missing = "uilabel_global_notenough_resources";  // said where he lacks them
  std::function<void()> work;                                       // takes gold and materials, and shows its result
  std::string sound;                                                // once it is done
};

// Who lacks materials is told, and nothing happens. Who lacks gold is told, and the work waits for it.
void PayFor(PaidWork asked);

}  // namespace ui
