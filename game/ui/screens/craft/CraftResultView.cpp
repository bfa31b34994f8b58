/*
 * Shows the results of some work in a window that sizes itself to them. `Show` only stores the
 * things, the notification and the text, and `Refresh` turns them into cells and a description.
 * `Agree` closes the window and then sends the notification, if there is one.
 */
#include "game/ui/screens/craft/CraftResultView.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/scene/Description.h"
#include "game/model/items/Gear.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/things/Names.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

static std::string Inline(const std::vector<model::Attribute>& gift) {
  return GiftOf(gift, "+", " · ");
}

void CraftResultView::Describe(engine::Description<CraftResultView>& d) {
  FIELDS(content, description, cell);
  OPERATIONS(Agree);
}

void CraftResultView::Show(model::LootView results, std::optional<TextNotificationType> work, std::string words) {
  // Drops stacks with a quantity of 0. Things that aren't stacks fail the cast and stay.
  std::erase_if(results, [](const auto& thing) {
    const auto* stack = dynamic_cast<const config::ICellQuantityItemView*>(thing.get());
    return stack && stack->QuantityModel() == 0;
  });
  things = std::move(results);
  type = work;
  text = std::move(words);
}

// The text passed to `Show`, otherwise the name and bonuses of a single item.
std::string CraftResultView::Description() const {
  // Null unless there is exactly one thing and it is an Item. In that case the given text is
  // returned, even if it is empty.
  const auto* thing = things.size() == 1 ? dynamic_cast<const model::Item*>(things[0].get()) : nullptr;
  if (!thing || !text.empty()) return text;
  const std::string name = fmt::format("<b>{}</b>", NameOf(*thing));
  if (const auto* gear = dynamic_cast<const model::Gear*>(thing)) return name + "\n" + Inline(gear->Attributes);
  if (const auto* gem = dynamic_cast<const model::Gem*>(thing)) return name + "\n" + Inline(gem->Attributes);
  return name;
}

// Up to four items side by side; the window grows with them.
void CraftResultView::Refresh() {
  constexpr int across = 4, roomy = 2;
  constexpr float step = 88, width = 400, height = 128, aboveText = 13;
  // The division rounds up: 5 things need (5 + 3) / 4 = 2 rows. No things still take one row.
  const int count = static_cast<int>(things.size()), rows = std::max((count + across - 1) / across, 1);
  const std::string told = Description();
  description->Owner().SetActive(!told.empty());
  description->SetText(told);
  // Five things give a width of 400 + 88 * 2 = 576 and a height of 128 + 88 = 216, plus any text.
  // The label must already hold its new text, because its size is read here.
  content->SetSize(
      {width + step * static_cast<float>(std::clamp(count, roomy, across) - roomy),
       height + step * static_cast<float>(rows - 1) + (told.empty() ? 0 : description->ContentSize().y + aboveText)});
  ShowEach(cell, things, [](CellView& each, const auto& thing) { each.Show(thing.get()); });
}

void CraftResultView::Agree() {
  Close();
  if (type) Gui().Notify(*type);
}

}  // namespace ui
