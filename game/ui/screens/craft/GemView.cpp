#include "game/ui/screens/craft/GemView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/presentation/texts/LKeys.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

std::string GiftOf(const std::vector<model::Attribute>& attributes, std::string_view sign, std::string_view between) {
  std::string gift;
  for (const model::Attribute& each : attributes) {
    if (!gift.empty()) gift += between;
    gift += fmt::format("{}{} {}", sign, presentation::NumberFormatter::Format(each.Value),
                        engine::Translate(presentation::LKeys::KeyOf(each.Type) + "_short"));
  }
  return gift;
}

void GemView::Describe(engine::Description<GemView>& d) {
  FIELDS(cell, gift);
}

void GemView::Show(const model::Gem& gem) {
  cell->Show(&gem);
  gift->SetText(GiftOf(gem.Attributes));
}

}  // namespace ui
