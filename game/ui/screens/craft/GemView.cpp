/*
 * Turns gem attributes into text and shows them beside the gem's cell.
 */
#include "game/ui/screens/craft/GemView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TermKeys.h"

namespace ui {

// The line break goes in front of every entry but the first, so the text never ends in one, and no
// attributes give an empty text. With the sign "+", a value of 14 starts its line with "+14".
std::string BonusesOf(const std::vector<model::Attribute>& attributes, std::string_view sign) {
  std::string text;
  for (const model::Attribute& each : attributes) {
    if (!text.empty()) text += '\n';
    text += fmt::format("{}{} {}", sign, presentation::NumberFormatter::Format(each.value),
                        engine::Translate(presentation::LKeys::KeyOf(each.type) + "_short"));
  }
  return text;
}

void GemView::Describe(engine::Description<GemView>& d) {
  FIELDS(cell, bonus);
}

void GemView::Show(const model::Gem& gem) {
  cell->Show(&gem);
  // Without a sign argument, the values appear bare.
  bonus->SetText(BonusesOf(gem.attributes));
}

}  // namespace ui
