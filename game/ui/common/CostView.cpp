/*
 * Sets an icon, a label and a line of rich text that compares what is owned with what is needed.
 */
#include "game/ui/common/CostView.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

void CostView::Describe(engine::Description<CostView>& d) {
  FIELDS(icon, name, amount);
}

void CostView::Show(std::string_view iconName, std::string_view label, int needed, int owned) {
  icon->SetIcon(iconName);
  name->SetText(label);
  // The owned amount comes first, and changes colour only if it is too low: 3 of 5 does, 5 of 5
  // doesn't.
  amount->SetText(fmt::format("<color={}><size=150%><b>{}</b></size></color> / {}",
                              owned < needed ? "#FF8468" : "#F4E9D2", presentation::NumberFormatter::Format(owned),
                              presentation::NumberFormatter::Format(needed)));
}

}  // namespace ui
