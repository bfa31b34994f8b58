/*
 * Steps through a received reward, first its items and then a companion if there is one. Show
 * resets the position, Leave moves it on or closes the view, and Refresh draws whatever `index`
 * points at.
 */
#include "game/ui/screens/results/RewardView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/ui/common/CellView.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/screens/offers/ProductFigure.h"

namespace ui {

void RewardView::Describe(engine::Description<RewardView>& d) {
  FIELDS(sourceTitle, counter, thing, companion);
  OPERATIONS(Leave);
}

void RewardView::Show(account::GivenReward given) {
  reward = std::move(given);
  index = 0;
  taps.Begin();
  Invalidate();
}

void RewardView::Leave() {
  // While the first reward is on screen, a tap that `taps` counts as the second is ignored, so it
  // can't skip that reward.
  if (index == 0 && taps.IsSecond()) return;
  if (++index >= Count()) return Close();
  Invalidate();
}

void RewardView::Refresh() {
  sourceTitle->SetText(engine::Translate(reward.title.empty() ? "uilabel_reward_title" : reward.title));
  counter->SetText(Count() > 1 ? fmt::format("{} / {}", index + 1, Count()) : "");
  // Positions after the last item belong to the companion: with two items, that is index 2.
  const bool isCompanion = index >= reward.items.size();
  thing->Owner().SetActive(!isCompanion);
  companion->Owner().SetActive(isCompanion && reward.companion);
  if (!isCompanion) thing->Show(reward.items[index].get());
  if (isCompanion && reward.companion) companion->Show(*reward.companion);
  Motion::PlayAll(Owner(), "Come");
}

}  // namespace ui
