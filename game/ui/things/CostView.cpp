/*
 * Writes what is owned before what is needed, and colours the owned part by whether it suffices.
 */
#include "game/ui/things/CostView.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

void CostView::Describe(engine::Description<CostView>& d) {
  FIELDS(icon, name, amount);
}

void CostView::Show(std::string_view picture, std::string_view what, int needed, int owned) {
  icon->SetIcon(picture);
  name->SetText(what);
  // Having exactly enough counts as enough: 5 of 5 gets #F4E9D2, 4 of 5 gets #FF8468.
  amount->SetText(fmt::format("<color={}><size=150%><b>{}</b></size></color> / {}",
                              owned < needed ? "#FF8468" : "#F4E9D2", presentation::NumberFormatter::Format(owned),
                              presentation::NumberFormatter::Format(needed)));
}

}  // namespace ui
