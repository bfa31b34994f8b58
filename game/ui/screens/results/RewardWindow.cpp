/*
 * Shows the parts of a reward one by one, with name, kind and a counter. Show must come before the
 * window opens, because it sets the reward and the position that Refresh reads. Leave advances the
 * position and opens the window again for each further part.
 */
#include "game/ui/screens/results/RewardWindow.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/BetterGear.h"
#include "game/presentation/RarityLook.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/screens/shop/TheShop.h"

namespace ui {

void RewardWindow::Describe(engine::Description<RewardWindow>& d) {
  FIELDS(sourceTitle, name, kind, counter, thing, companion);
  FUNCTIONS(Leave);
}

void RewardWindow::Show(account::GivenReward given) {
  reward = std::move(given);
  index = 0;
}

// Also runs for each following reward, called by Leave, so the "Come" motion plays every time.
void RewardWindow::Open() {
  Window::Open();
  Motion::PlayAll(Owner(), "Come");
}

void RewardWindow::Leave() {
  // Two items and a companion make a count of 3: the first two calls show indices 1 and 2, the
  // third closes.
  if (++index < Count())
    Open();
  else
    Close();
}

void RewardWindow::Refresh() {
  sourceTitle->SetText(engine::Translate(reward.title));
  counter->SetText(Count() > 1 ? fmt::format("{} / {}", index + 1, Count()) : "");
  const bool isCompanion = index >= reward.items.size();
  thing->Owner().SetActive(!isCompanion);
  companion->Owner().SetActive(isCompanion && reward.companion);
  // Both labels still hold the texts of the previous reward, and a companion sets no kind.
  name->SetText("");
  kind->SetText("");
  if (!isCompanion) ShowItem(*reward.items[index]);
  if (isCompanion && reward.companion) {
    companion->Show(*reward.companion);
    name->SetText(TextOf(*reward.companion, "name"));
  }
}

void RewardWindow::ShowItem(const config::ICellContent& item) {
  const model::BetterGear better(Hero().inventory, Hero().equipment);
  thing->Show(&item, better.Has(&item));
  name->SetText(NameOf(item));
  // Content that isn't an inventory item has no kind, so the label stays empty as Refresh left it.
  if (const auto* inventoryItem = dynamic_cast<const model::Item*>(&item)) kind->SetText(KindOf(*inventoryItem));
  kind->SetTint(presentation::LookOf(item.Rarity()).text);
}

}  // namespace ui
