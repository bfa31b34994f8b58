/*
 * Shows items in a window that grows with their number and their text. `Show` only stores its
 * arguments; `Refresh` builds the view from them. A single model::Item without a given text gets a
 * summary beside it, and otherwise the details go below the cells, so the two texts don't appear
 * together. `Agree` closes the window before it shows the toast.
 */
#include "game/ui/screens/craft/CraftResultWindow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/scene/Description.h"
#include "game/model/items/Gear.h"
#include "game/ui/common/Names.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

// Two per line: four attributes of a legendary piece, for example, are too long for one.
static std::string LinesOf(const std::vector<std::string>& parts) {
  std::string text;
  for (size_t i = 0; i < parts.size(); ++i) {
    const bool startsLine = i % 2 == 0;
    // Three parts a, b and c become "a · b" on the first line and "c" on the second.
    if (i > 0) text += startsLine ? "\n" : " · ";
    text += parts[i];
  }
  return text;
}

void CraftResultWindow::Describe(engine::Description<CraftResultWindow>& d) {
  FIELDS(content, summary, description, cell);
  FUNCTIONS(Agree);
}

void CraftResultWindow::Show(model::ShownLoot results, std::string newToast, std::string newText) {
  // Empty stacks have to go before anything counts the items: one item and an empty stack still
  // make a single item with a summary.
  std::erase_if(results, [](const auto& item) {
    const auto* stack = dynamic_cast<const config::ICellQuantity*>(item.get());
    return stack && stack->Quantity() == 0;
  });
  items = std::move(results);
  toast = std::move(newToast);
  text = std::move(newText);
}

std::string CraftResultWindow::Summary() const {
  const auto* item = items.size() == 1 ? dynamic_cast<const model::Item*>(items[0].get()) : nullptr;
  if (!item || !text.empty()) return {};
  std::vector<model::Attribute> attributes;
  // An item that is neither gear nor a gem keeps an empty list, and its summary is just the name.
  if (const auto* gear = dynamic_cast<const model::Gear*>(item)) attributes = gear->attributes;
  if (const auto* gem = dynamic_cast<const model::Gem*>(item)) attributes = gem->attributes;

  std::vector<std::string> bonuses;
  // One call for each attribute keeps the bonuses apart, so that LinesOf can pair them up.
  for (const model::Attribute& attribute : attributes) bonuses.push_back(BonusesOf({attribute}, "+"));
  return fmt::format("<b>{}</b>{}{}", NameOf(*item), bonuses.empty() ? "" : "\n", LinesOf(bonuses));
}

std::string CraftResultWindow::Details() const {
  std::vector<std::string> names;
  for (const auto& item : items) {
    std::string name = NameOf(*item);
    // Equal names are listed once, at the place of the first. The cells still show both items.
    const bool isListed = std::ranges::find(names, name) != names.end();
    if (!isListed) names.push_back(std::move(name));
  }
  const bool needsBreak = !names.empty() && !text.empty();
  return LinesOf(names) + (needsBreak ? "\n" : "") + text;
}

// Up to four items side by side; the window grows with them.
void CraftResultWindow::Refresh() {
  summary->SetText(Summary());
  // Reads back the summary set just above, so that order matters. The minimum number of columns
  // depends on it too.
  const std::string details = summary->Text().empty() ? Details() : "";
  description->Owner().SetActive(!details.empty());
  description->SetText(details);

  constexpr int maxColumns = 4;
  const int minColumns = summary->Text().empty() ? 2 : 3;  // makes room for the summary
  const int count = static_cast<int>(items.size());
  // One item with a summary takes 3 columns: 224 + 88 * 3 = 488 wide. Five items take 4 columns
  // and 2 rows: 576 wide and 128 + 88 = 216 high, before any text.
  const int columns = std::clamp(count, minColumns, maxColumns);
  const int rows = std::max((count + maxColumns - 1) / maxColumns, 1);
  constexpr float step = 88, besideCells = 224, oneRow = 128, textSpacing = 13;
  const float textHeight = details.empty() ? 0 : description->ContentSize().y + textSpacing;
  content->SetSize(
      {besideCells + step * static_cast<float>(columns), oneRow + step * static_cast<float>(rows - 1) + textHeight});
  ShowEach(cell, items, [](CellView& each, const auto& item) { each.Show(item.get()); });
}

void CraftResultWindow::Agree() {
  Close();
  if (!toast.empty()) Gui().Notify(toast);
}

}  // namespace ui
