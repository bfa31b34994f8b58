/*
 * Draws the state of a button with a cooldown from the values that its owner passes to Show, and
 * combines them with the state of the interface to tell whether a press would work.
 */
#include "game/ui/screens/hud/CooldownButton.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

void CooldownButton::Describe(engine::Description<CooldownButton>& d) {
  FIELDS(icon, cooldownFader, label, prepared, urgent);
}

bool CooldownButton::CanBeUsed() const {
  return canPress && Owner().Need<engine::Button>().CanBePressed() && engine::Interface::Current().CanPress(Owner());
}

void CooldownButton::Show(float timeLeft, float cooldown, bool newCanPress) {
  canPress = newCanPress;
  constexpr float dimmed = 0.45f;
  icon->SetAlpha(canPress ? 1 : dimmed);
  // With 3 of 12 seconds left, the overlay covers 0.25. The cap holds if the time left exceeds the
  // cooldown.
  cooldownFader->SetFraction(timeLeft > 0 ? std::min(1.0f, timeLeft / cooldown) : 0);
  const int tenthsLeft = timeLeft > 0 ? static_cast<int>(std::lround(timeLeft * 10)) : 0;
  // The text changes only with the tenths: 2.34 seconds give 23 and read "2.3".
  if (std::exchange(tenths, tenthsLeft) == tenthsLeft) return;
  const std::string seconds = fmt::format("{}.{}", tenthsLeft / 10, tenthsLeft % 10);
  label->SetText(tenthsLeft > 0 ? presentation::NumberFormatter::Localised(seconds) : "");
}

}  // namespace ui
