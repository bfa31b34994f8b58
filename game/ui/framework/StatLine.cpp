/*
 * Shows a named value and how far it lies above or below another one.
 */
#include "game/ui/framework/StatLine.h"

#include "engine/scene/Description.h"
#include "game/ui/framework/NumberFormatter.h"

namespace ui {

void StatLine::Describe(engine::Description<StatLine>& d) {
  d.Field("name", &StatLine::name);
  d.Field("value", &StatLine::value);
  d.Field("difference", &StatLine::difference);
  d.Field("arrow", &StatLine::arrow);
}

void StatLine::Show(const std::string& text, float shown, float compared) {
  static const engine::Colour better = engine::Colour::FromHex("#A8F07C"), worse = engine::Colour::FromHex("#FF8468");
  name->SetText(text);
  value->SetText(NumberFormatter::Format(shown));
  // 12.5 compared with 10 gives "+2.5" in the better colour, 8 compared with 10 gives "−2" in the
  // worse one. The sign is written here because only the absolute difference is formatted. Equal
  // values hide the difference.
  const bool isMore = shown > compared;
  difference->Owner().SetActive(shown != compared);
  difference->SetText((isMore ? "+" : "−") + NumberFormatter::Format(std::abs(shown - compared)));
  difference->SetTint(isMore ? better : worse);
  arrow->SetIcon(isMore ? "up" : "down");
}

}  // namespace ui
