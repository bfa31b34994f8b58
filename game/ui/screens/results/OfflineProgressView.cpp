/*
 * Turns a stored OfflineResult into rows of icon, name and value, plus a few cells with gear worth
 * wearing. Show keeps the result, and Refresh derives everything from it again, so nothing
 * computed is kept between refreshes. GainsOf and OperationsOf build plain figures first, which
 * ShowFigure then writes into the scene objects. Sections without content are hidden together with
 * their heading object.
 */
#include "game/ui/screens/results/OfflineProgressView.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Icon.h"
#include "game/app/App.h"
#include "game/config/StuffStorage.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/framework/BetterGear.h"
#include "game/ui/framework/CellView.h"
#include "game/ui/framework/Hero.h"
#include "game/ui/framework/ShowEach.h"

namespace ui {

using engine::Translate;
using model::OfflineResult;

namespace {

// The icon is a view and doesn't own its text, so it must refer to something that outlives the
// figure. The string literals used below do.
struct Figure {
  std::string_view icon;
  std::string name, value;
};

std::string Short(int number) {
  return presentation::NumberFormatter::Format(static_cast<float>(number));
}

std::vector<Figure> GainsOf(const OfflineResult& result) {
  const auto name = [](const char* what) { return Translate(std::string("uilabel_offlinereportview_") + what); };
  std::vector<Figure> gains{{"star", name("expgained"), Short(result.Experience)},
                            {"gold", name("goldcollected"), Short(result.Soft)},
                            {"skull", name("monsterskilled"), std::to_string(result.Kills)},
                            {"armor", name("gearfound"), std::to_string(result.TotalGearObtained)}};
  // Tests the finished text rather than the number, so a row vanishes only if its value is printed
  // as exactly "0". Another format for zero would keep the row.
  std::erase_if(gains, [](const Figure& gain) { return gain.value == "0"; });
  return gains;
}

std::vector<Figure> OperationsOf(const OfflineResult& result) {
  using enum OfflineResult::AutoOperationType;
  // The order of this array is the order of the rows.
  constexpr std::pair<OfflineResult::AutoOperationType, const char*> icons[] = {
      {AutoSell, "gold"}, {AutoRecycle, "recycle"}, {OverflowSell, "bag"}};
  std::vector<Figure> operations;
  for (const auto& [type, icon] : icons) {
    // Null means that no gear was handled this way, and the row is left out.
    const OfflineResult::Operation* done = result.AutoActionedGear.Find(type);
    if (!done) continue;
    std::string value = std::to_string(done->Pieces);
    // The gold is added to the number of pieces only if there was some; otherwise 12 pieces read
    // just "12".
    if (done->Gold > 0) value += " " + Translate("uilabel_offlinereportview_spendforformat", Short(done->Gold));
    // The key ends in the lowered name of the enumerator, so renaming an enumerator also changes
    // which text is looked up.
    operations.push_back(
        {icon, Translate("uilabel_offlinereportview_operationtype_" + engine::Lowered(engine::NameOf(type))), value});
  }
  return operations;
}

// Each row needs children called "Icon", "Name" and "Value" with the matching components, since
// the results of Find are used without a check.
void ShowFigure(const engine::Element& row, const Figure& figure) {
  row.Owner().Find("Icon")->Need<engine::Icon>().SetIcon(figure.icon);
  row.Owner().Find("Name")->Need<engine::Label>().SetText(figure.name);
  row.Owner().Find("Value")->Need<engine::Label>().SetText(figure.value);
}

}  // namespace

void OfflineProgressView::Describe(engine::Description<OfflineProgressView>& d) {
  d.Field("dungeon", &OfflineProgressView::dungeon);
  d.Field("gain", &OfflineProgressView::gain);
  d.Field("operations", &OfflineProgressView::operations);
  d.Field("operation", &OfflineProgressView::operation);
  d.Field("bestGear", &OfflineProgressView::bestGear);
  d.Field("item", &OfflineProgressView::item);
  d.Operation<Window>("Close", &OfflineProgressView::Close);
}

void OfflineProgressView::Show(OfflineResult earned) {
  result = std::move(earned);
}

void OfflineProgressView::Refresh() {
  const auto& dungeons = app::App::Service<config::StuffStorage>().Dungeons;
  // The title names the place where the hero is now; it isn't taken from the result.
  dungeon->SetText(Translate(dungeons.At(Hero().CurrentLocation()).LocaleID));
  ShowEach(gain, GainsOf(result), ShowFigure);
  const std::vector<Figure> done = OperationsOf(result);
  operations->SetActive(!done.empty());
  ShowEach(operation, done, ShowFigure);
  ShowBestGear();
}

void OfflineProgressView::ShowBestGear() {
  constexpr size_t room = 4;
  const BetterGear better(Hero().Inventory, Hero().Equipment);
  std::vector<const model::Item*> best;
  // Takes the first four better items in the order of the loot, without ranking them against each
  // other. The pointers are borrowed: `result` keeps the items alive.
  for (const model::LootInfo& entry : result.Loot)
    if (best.size() < room && better.Has(entry.Item.get())) best.push_back(entry.Item.get());
  bestGear->SetActive(!best.empty());
  ShowEach(item, best, [](CellView& cell, const model::Item* gear) { cell.Show(gear, true); });
}

}  // namespace ui
