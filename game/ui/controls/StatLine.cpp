#include "game/ui/controls/StatLine.h"

#include "engine/scene/Description.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

void StatLine::Describe(engine::Description<StatLine>& d) {
  d.Field("name", &StatLine::name);
  d.Field("value", &StatLine::value);
  d.Field("difference", &StatLine::difference);
  d.Field("arrow", &StatLine::arrow);
}

void StatLine::Show(const std::string& text, float shown, float compared) {
  ShowGain(text, shown, shown - compared);
}

void StatLine::ShowGain(const std::string& text, float shown, float exactGain) {
  const float gain = presentation::NumberFormatter::DifferenceBeside(shown, exactGain);
  name->SetText(text);
  value->SetText(presentation::NumberFormatter::Format(shown));
  difference->Owner().SetActive(gain != 0);
  difference->SetText(presentation::NumberFormatter::GetFormattedModifier(gain));
  arrow->SetIcon(gain > 0 ? "up" : "down");
}

}  // namespace ui
