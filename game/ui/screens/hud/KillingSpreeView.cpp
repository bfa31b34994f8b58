/*
 * Counts kills that follow each other closely and shows praise that fades out when the spree ends.
 * The spree has no timer of its own: Kills compares the time of the last kill with the clock, and
 * both AddKill and OnUpdate rely on it.
 */
#include "game/ui/screens/hud/KillingSpreeView.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "game/config/LocationRecords.h"
#include "game/ui/common/Tables.h"

namespace ui {

using engine::Translate;

namespace {
constexpr double waitForNextKillDuration = 3;
}

void KillingSpreeView::Describe(engine::Description<KillingSpreeView>& d) {
  FIELDS(firstLine, secondLine);
}

void KillingSpreeView::AddKill() {
  // Must come before the new time is stored, or an old spree would never end. After five kills and
  // a pause of 4 s, Kills gives 0 and this kill counts as the first.
  kills = Kills() + 1;
  lastKillTime = engine::Time::Now();
  const config::KillingSpreeRow* reached = nullptr;
  // The last row that fits wins, so the rows must be sorted by rising Kills. With rows for 3, 5
  // and 10, seven kills get the praise for 5.
  for (const config::KillingSpreeRow& step : Tables().killingSpree) {
    if (step.Kills <= kills) reached = &step;
  }
  if (!reached) return Write("", "");
  Write(Translate(reached->LocaleKey), Translate("uilabel_killingspreeview_monstersslainformat", kills));
}

int KillingSpreeView::Kills() const {
  return lastKillTime + waitForNextKillDuration < engine::Time::Now() ? 0 : kills;
}

void KillingSpreeView::OnUpdate() {
  if (Kills() == 0) return Write("", "");
  constexpr double fading = 0.25;  // seconds
  const double left = lastKillTime + waitForNextKillDuration - engine::Time::Now();
  // Opaque until the last 0.25 s, then 0.1 s left gives 0.4. The next kill makes it opaque again.
  Owner().Need<engine::Group>().SetAlpha(static_cast<float>(std::min(1.0, left / fading)));
}

void KillingSpreeView::Write(std::string_view praise, std::string_view count) {
  firstLine->SetText(praise);
  secondLine->SetText(count);
}

}  // namespace ui
