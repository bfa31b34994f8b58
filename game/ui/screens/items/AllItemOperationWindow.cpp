/*
 * Lists the rarities with the number of pieces the hero has of each, and sells or recycles all of
 * one rarity once the player confirms. Show stores the operation, from which Refresh builds the
 * title and the button labels. A row's button hands its rarity to Ask, whose popup leads to
 * SellAll or RecycleAll. Each of these steps fetches the gear afresh through GearOf, so no list is
 * kept between them.
 */
#include "game/ui/screens/items/AllItemOperationWindow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/foundation/Numbers.h"
#include "game/model/items/Workshop.h"
#include "game/model/loot/CompactLoot.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/craft/CraftResultWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;

namespace {

// Filters a copy of the list, so the inventory itself keeps all its pieces; the pieces are shared
// with it, not copied.
std::vector<std::shared_ptr<model::Gear>> GearOf(config::RarityEnum rarity) {
  auto gears = Hero().inventory.Gears();
  std::erase_if(gears, [&](const auto& gear) { return gear->Rarity() != rarity; });
  return gears;
}

// Warns if any of these pieces is better than what the hero wears; otherwise empty.
std::string Warning(const std::vector<std::shared_ptr<model::Gear>>& gears) {
  const auto count = std::ranges::count_if(gears, [](const auto& gear) { return Hero().equipment.IsBeatenBy(*gear); });
  // The line break comes with the warning, because Ask appends the result directly to its
  // question.
  return count ? '\n' + Translate("uilabel_allitemoperationview_notification_better", count) : std::string();
}

}  // namespace

void OperationRarityBlock::Describe(engine::Description<OperationRarityBlock>& d) {
  d.Inherit<RarityRow>();
  FIELDS(quantity, button, buttonText);
  FUNCTIONS(OnAction);
}

void OperationRarityBlock::Show(config::RarityEnum rarity, size_t pieces, std::string_view buttonLabel) {
  ShowRarity(rarity);
  quantity->SetText(fmt::format("×{}", pieces));
  // A rarity without pieces gives the button a reason to refuse; otherwise the reason is cleared,
  // as rows are shown again with new counts.
  button->SetDisabledReason(pieces > 0 ? "" : "refusal_noneofkind");
  buttonText->SetText(buttonLabel);
}

void OperationRarityBlock::OnAction() {
  // The row knows only its rarity; which operation to run is known to the window above it.
  Owner().GetInAncestors<AllItemOperationWindow>()->Ask(Rarity());
}

void AllItemOperationWindow::Describe(engine::Description<AllItemOperationWindow>& d) {
  FIELDS(title, block);
}

void AllItemOperationWindow::Show(OperationType newOperation) {
  operation = newOperation;
}

void AllItemOperationWindow::Refresh() {
  // The enum name becomes the end of the text keys: Sell gives "title_sell" and "button_sell".
  // Renaming a member therefore needs new keys.
  const std::string operationName = engine::Lowered(engine::NameOf(operation));
  title->SetText(Translate("uilabel_allitemoperationview_title_" + operationName));
  const std::string buttonLabel = Translate("uilabel_allitemoperationview_button_" + operationName);
  ShowEach(block, config::Rarity::GetRarities(), [&](OperationRarityBlock& row, config::RarityEnum rarity) {
    row.Show(rarity, GearOf(rarity).size(), buttonLabel);
  });
}

void AllItemOperationWindow::Ask(config::RarityEnum rarity) {
  // Captured by value in the callback below, so confirming does what the question said, even if
  // Show has set another operation since.
  const bool isSale = operation == OperationType::Sell;
  const std::string prefix = "uilabel_allitemoperationview_notification_";
  const std::string question = prefix + (isSale ? "sell_description" : "recycle_description");
  // Serves only the count and the warning in the question. SellAll and RecycleAll fetch the list
  // again, and the two agree only while the inventory stands still.
  const auto gears = GearOf(rarity);
  Gui().ShowPopup<MessageWindow>(
      Message{.title = prefix + "confirmtitle",
              .description = Translate(question, Translate(KeyOf(rarity)), gears.size()) + Warning(gears),
              .confirmButtonText = "yes",
              .cancelButtonText = "no",
              .onConfirm =
                  [=, this] {
                    if (isSale)
                      SellAll(rarity);
                    else
                      RecycleAll(rarity);
                    // With no gear of any rarity left there is nothing more to do here, so the
                    // window closes too.
                    if (Hero().inventory.Gears().empty()) Close();
                  },
              .onCancel = [] {},
              .isDangerous = true,
              .pausesGame = true});  // otherwise, gear found in the meantime would go as well
}

void AllItemOperationWindow::SellAll(config::RarityEnum rarity) {
  int gold = 0;
  // Runs over GearOf's own list, so a sale can take the piece out of the inventory without
  // disturbing the loop.
  for (const auto& gear : GearOf(rarity)) gold = foundation::Sum(gold, model::Workshop(Hero()).SellItem(gear));
  constexpr const char* noTitle = "";
  if (gold > 0)
    Gui().ShowNotice(Translate("uilabel_allitemoperationview_notification_youreceivedgoldformat", gold), noTitle);
}

// Frames, the bases for crafting gear, are only counted in the text, not listed.
void AllItemOperationWindow::RecycleAll(config::RarityEnum rarity) {
  model::Loot materials;
  int frames = 0;
  for (const auto& gear : GearOf(rarity)) {
    for (const auto& stack : model::Workshop(Hero()).RecycleItem(gear)) {
      if (stack->resourceType == model::Resource::ResourceEnum::Frame)
        frames = foundation::Sum(frames, stack->Quantity());
      else
        materials.push_back(model::LootPiece::FromItem(stack));
    }
  }
  // Nothing came of it, for instance because no piece of this rarity was left, so no result is
  // announced.
  if (frames == 0 && materials.empty()) return;
  Gui().ShowPopup<CraftResultWindow>(
      ViewOf(model::CompactLoot(materials)), "uilabel_textnotification_recyclesuccess",
      Translate("uilabel_allitemoperationview_notification_youreceivedframesformat", frames));
}

}  // namespace ui
