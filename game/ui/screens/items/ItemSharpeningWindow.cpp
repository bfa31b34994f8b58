/*
 * Shows a slot's sharpness and what another step would change and cost, and sells that step.
 * Show() sets the slot that the rest of the window works on. Refresh() writes the present values
 * and asks WhyNoNextStep() for an objection: its text goes on the label, while an empty one brings
 * up the preview and the costs. Sharp() prices the slot anew and leaves payment to PayFor(), which
 * gets the actual sharpening as an action.
 */
#include "game/ui/screens/items/ItemSharpeningWindow.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/config/TableLookups.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/Styles.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;
using presentation::NumberFormatter::Difference;
using presentation::NumberFormatter::Format;

namespace {

// The implicit stat, and the factor that it has been multiplied by: "150 (×1.5)".
std::string WithFactor(float value, float factor) {
  return fmt::format("{} <size=75%>(×{})</size>", Format(value), Format(factor));
}

float FactorOf(int sharpness) {
  return config::TableLookups(Tables()).GetSharpnessFactor(sharpness);
}

// Empty if the slot can be sharpened.
std::string WhyNoNextStep(const model::GearSlot& slot) {
  const config::SharpnessSteps& steps = Tables().sharpening;
  // The maximum has to be ruled out first, because GetStep() below asks for the step after the
  // current one.
  if (steps.IsMaxSharpness(slot.sharpness)) return Translate("uilabel_sharpeningview_maxquality");
  const int requiredLevel = steps.GetStep(slot.sharpness + 1).requiredLevel;
  // Reaching the required level is enough: if it's 10, a hero of level 9 is refused and one of
  // level 10 is not.
  if (Hero().Level() < requiredLevel) return Translate("uilabel_sharpeningview_needplayerlevel", requiredLevel);
  return "";
}

}  // namespace

void SharpeningLine::Describe(engine::Description<SharpeningLine>& d) {
  FIELDS(label, now, gain, result);
}

void SharpeningLine::Show(std::string_view name, std::string_view valueNow) {
  label->SetText(name);
  now->SetText(valueNow);
  // Clears what an earlier ShowNextStep() wrote, which would otherwise stay once the slot has no
  // next step.
  gain->SetText("");
  result->SetText("");
}

void SharpeningLine::ShowNextStep(float added, std::string_view valueThen) {
  gain->SetText(presentation::NumberFormatter::GetFormattedModifier(added));
  result->SetText(valueThen);
}

void ItemSharpeningWindow::Describe(engine::Description<ItemSharpeningWindow>& d) {
  FIELDS(content, cell, mainTitle, itemTitle, currLevel, nextLevel, power, implicit, next, payment, gold, shards,
         maxLabel);
  FUNCTIONS(Sharp);
}

void ItemSharpeningWindow::Show(config::GearTypeEnum type) {
  slotType = type;
}

void ItemSharpeningWindow::Refresh() {
  const model::GearSlot& slot = Hero().equipment.At(slotType);
  ShowSlot(slot);

  const std::string whyNot = WhyNoNextStep(slot);
  // The text is also the decision, so both refusals need a translation that isn't empty.
  const bool isPossible = whyNot.empty();
  next->SetActive(isPossible);
  payment->SetActive(isPossible);
  maxLabel->Owner().SetActive(!isPossible);
  maxLabel->SetText(whyNot);
  if (isPossible) ShowNextStep(slot);
}

void ItemSharpeningWindow::ShowSlot(const model::GearSlot& slot) {
  const auto& gear = slot.Held();
  ShowRarity(*content, gear ? gear->Rarity() : config::RarityEnum::Common);
  cell->ShowSlot(slot, Hero().playerClass);
  mainTitle->SetText(Translate("uilabel_sharpeningview_titleformat", Translate(KeyOf(slotType))));
  itemTitle->SetText(gear ? NameOf(*gear) : Translate("uilabel_sharpeningview_emptyslot"));
  currLevel->SetText(std::to_string(slot.sharpness));
  power->Show(Translate("uilabel_sharpeningview_power"), Format(slot.GetPowerValue()));
  implicit->Show(Translate(KeyOf(slot.ModType())), WithFactor(slot.ImplicitWithSharpness(), FactorOf(slot.sharpness)));
}

void ItemSharpeningWindow::ShowNextStep(const model::GearSlot& slot) {
  const int nextSharpness = slot.sharpness + 1;
  nextLevel->SetText(std::to_string(nextSharpness));

  const float nextFactor = FactorOf(nextSharpness);
  const float implicitNow = slot.ImplicitWithSharpness();
  // Starts from the gear's own value, since implicitNow already contains the current factor: 100
  // at ×1.5 is 150 now and, at ×1.6, 160 next, not 240. An empty slot gives 0.
  const float implicitThen = slot.Held() ? slot.Held()->implicit.value * nextFactor : 0;
  const float implicitGain = Difference(implicitThen, implicitNow);
  implicit->ShowNextStep(implicitGain, WithFactor(implicitThen, nextFactor));

  // The implicit stat adds to the power. Everything else that does so doesn't depend on the sharpness.
  const float powerNow = slot.GetPowerValue();
  const float powerPerPoint = config::TableLookups(Tables()).GetPower(slot.ModType());
  // Only the change of the implicit stat is added: at 2 power per point, going from 150 to 160
  // turns a power of 500 into 520.
  const float powerThen = powerNow + powerPerPoint * (implicitThen - implicitNow);
  power->ShowNextStep(Difference(powerThen, powerNow), Format(powerThen));

  const auto cost = model::ItemPrices(Tables()).GetSharpening(slot);
  // The first stack has to be the souls; at() throws if the cost has no stack.
  const model::Resource& souls = *cost.stacks.at(0);  // the texts of the game call them soul shards
  gold->Show("gold", Translate("uilabel_sharpeningview_softcost"), cost.gold, Hero().Gold());
  shards->Show("soul", Translate("uilabel_sharpeningview_shardscost"), souls.Quantity(), Hero().resources.Peek(souls));
}

void ItemSharpeningWindow::Sharp() {
  const auto cost = model::ItemPrices(Tables()).GetSharpening(Hero().equipment.At(slotType));
  // The action copies slotType instead of reading it from the window later, so it can't end up
  // sharpening a slot other than the one priced here.
  PayFor({.reason = "sharp_item",
          .price = cost.gold,
          .hasMaterials = Hero().resources.Contains(cost.stacks),
          .missing = "uilabel_global_notenough_shards",
          .action = [slot = slotType] { model::Workshop(Hero()).SharpenSlot(slot); },
          .sound = "Slot_OnSharpen"});
}

}  // namespace ui
