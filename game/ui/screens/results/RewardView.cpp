#include "game/ui/screens/results/RewardView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/things/CellView.h"

namespace ui {

void RewardView::Describe(engine::Description<RewardView>& d) {
  FIELDS(sourceTitle, counter, thing, companion);
  OPERATIONS(Leave);
}

void RewardView::Show(account::GivenReward given) {
  reward = std::move(given);
  place = 0;
  MarkOld();
}

void RewardView::Leave() {
  if (++place >= Count()) return Close();
  MarkOld();
}

void RewardView::Refresh() {
  sourceTitle->SetText(engine::Translate(reward.title.empty() ? "uilabel_reward_title" : reward.title));
  counter->SetText(Count() > 1 ? fmt::format("{} / {}", place + 1, Count()) : "");
  const bool isCompanion = place >= reward.things.size();
  thing->Owner().SetActive(!isCompanion);
  companion->Owner().SetActive(isCompanion && reward.companion);
  if (!isCompanion) thing->Show(reward.things[place].get());
  if (isCompanion && reward.companion) companion->Show(*reward.companion);
  Motion::PlayAll(Owner(), "Come");
}

}  // namespace ui
