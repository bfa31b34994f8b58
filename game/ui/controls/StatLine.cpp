#include "game/ui/controls/StatLine.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

using presentation::NumberFormatter::Difference;

namespace {

// From 100 on, numbers are shown without fractions. If two numbers only differ in these, this returns the fraction: 0.5
// for 139.9 and 139.4. Without it, a card could have the arrow for better gear, but show no gain in power.
float GainOf(float shown, float compared) {
  const float gain = Difference(shown, compared);
  return gain != 0 ? gain : std::round((shown - compared) * 10) / 10;
}

}  // namespace

void StatLine::Describe(engine::Description<StatLine>& d) {
  FIELDS(name, value, difference, arrow);
}

void StatLine::Show(const std::string& text, float shown, float compared) {
  Write(text, shown, GainOf(shown, compared));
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
