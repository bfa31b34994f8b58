#include "game/ui/controls/StatLine.h"

#include "engine/scene/Description.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

using presentation::NumberFormatter::Difference;

void StatLine::Describe(engine::Description<StatLine>& d) {
  FIELDS(name, value, difference, arrow);
}

void StatLine::Show(const std::string& text, float shown, float compared) {
  Write(text, shown, Difference(shown, compared));
}

void StatLine::ShowWithBonus(const std::string& text, float base, float total) {
  Write(text, base, Difference(total, base));
}

void StatLine::Write(const std::string& text, float shown, float gain) {
  name->SetText(text);
  value->SetText(presentation::NumberFormatter::Format(shown));
  difference->Owner().SetActive(gain != 0);
  difference->SetText(presentation::NumberFormatter::GetFormattedModifier(gain));
  arrow->SetIcon(gain > 0 ? "up" : "down");
}

}  // namespace ui
