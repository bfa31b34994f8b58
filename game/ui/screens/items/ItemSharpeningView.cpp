/*
 * Shows the sharpness of one slot with its power and implicit stat, previews the next step, and
 * buys it. Show() chooses the slot. Refresh() fills in the present values, then either the preview
 * or the reason why there is none; that order matters, because SharpeningLine::Show() empties the
 * columns that ShowNext() fills. Sharp() works out the cost and hands the purchase to PayFor().
 */
#include "game/ui/screens/items/ItemSharpeningView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/config/StuffManager.h"
#include "game/model/Context.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/texts/LKeys.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/controls/Styles.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;
using presentation::NumberFormatter::Difference;
using presentation::NumberFormatter::Format;

namespace {

// The sharpening lesson gives the player enough gold and shards, but only once this window is open. Until then, they
// are shown as already owned.
int OwnedToShow(int needed, int owned) {
  const bool isLesson = app::App::Service<app::Gates>().IsOpen(app::Gate::DoSharpeningStateTrick);
  // With 100 needed and 30 owned, the lesson shows 130; with 100 or more owned, the real number
  // stays. This changes the display alone, as Sharp() checks what the hero really has.
  return isLesson && owned < needed ? owned + needed : owned;
}

// The factor is shown too, because it applies to any gear worn in that slot.
std::string Sharpened(float value, float factor) {
  // The value must already include the factor, which is only printed after it, in smaller type.
  return fmt::format("{} <size=75%>(×{})</size>", Format(value), Format(factor));
}

}  // namespace

void SharpeningLine::Describe(engine::Description<SharpeningLine>& d) {
  FIELDS(label, natural, mod, result);
}

void SharpeningLine::Show(std::string_view text, std::string_view now) {
  label->SetText(text);
  natural->SetText(now);
  // Without this, a line that gets no next step would keep the gain and result of an earlier one.
  mod->SetText("");
  result->SetText("");
}

void SharpeningLine::ShowNext(float gain, std::string_view then) {
  mod->SetText(presentation::NumberFormatter::GetFormattedModifier(gain));
  result->SetText(then);
}

void ItemSharpeningView::Describe(engine::Description<ItemSharpeningView>& d) {
  FIELDS(content, cell, mainTitle, itemTitle, currLevel, nextLevel, maxLabel, power, implicit, nextStep, sharped, gold,
         shards);
  OPERATIONS(Sharp);
}

void ItemSharpeningView::OnCreate() {
  RefreshOn(Hero().Context().OnChanged);
  // The gates matter too, because OwnedToShow() depends on one of them.
  RefreshOn(app::App::Service<app::Gates>().OnChanged);
}

void ItemSharpeningView::Show(config::GearTypeEnum type) {
  slotType = type;
  taps.Begin();
}

void ItemSharpeningView::Refresh() {
  const model::SlotInfo& slot = Hero().Equipment.At(slotType);
  const config::QualitiesStuff& qualities = Stuff().Qualities;
  ShowSlot(slot);

  const int nextQuality = slot.Quality + 1;
  const bool isSharpest = qualities.IsMaxQualityLevel(slot.Quality);
  // At the highest quality there is no next one, so the short circuit keeps its level from being
  // looked up. The choice of text below does likewise.
  const bool isPossible = !isSharpest && qualities.IsRequiredLevel(Hero().Level(), nextQuality);
  sharped->SetActive(isPossible);
  nextStep->SetActive(isPossible);
  maxLabel->Owner().SetActive(!isPossible);
  if (isPossible) return ShowNextStep(slot);
  maxLabel->SetText(isSharpest ? Translate("uilabel_sharpeningview_maxquality")
                               : Translate("uilabel_sharpeningview_needplayerlevel",
                                           qualities.GetQuality(nextQuality).RequiredLevel));
}

void ItemSharpeningView::ShowSlot(const model::SlotInfo& slot) {
  const auto& gear = slot.Held();
  ShowRarity(*content, gear ? gear->Rarity() : config::RarityEnum::Common);
  cell->ShowSlot(slot, Hero().Class);
  mainTitle->SetText(Translate("uilabel_sharpeningview_titleformat", Translate(KeyOf(slotType))));
  itemTitle->SetText(gear ? NameOf(*gear) : Translate("uilabel_sharpeningview_emptyslot"));
  currLevel->SetText(std::to_string(slot.Quality));

  const float factor = config::StuffManager(Stuff()).GetQualityMultiplier(slot.Quality);
  power->Show(Translate("uilabel_sharpeningview_power"), Format(slot.GetPowerValue()));
  implicit->Show(Translate(KeyOf(slot.ModType())), Sharpened(slot.GetQualifiedImplicit(), factor));
}

void ItemSharpeningView::ShowNextStep(const model::SlotInfo& slot) {
  const float factor = config::StuffManager(Stuff()).GetQualityMultiplier(slot.Quality + 1);
  const float implicitNow = slot.GetQualifiedImplicit();
  // The factor applies to the gear's unsharpened value, not to the present one: 40 with a next
  // factor of 1.5 gives 60, whatever the current factor is. An empty slot has nothing to multiply
  // and gives 0.
  const float implicitNext = slot.Held() ? slot.Held()->Implicit.Value * factor : 0;
  nextLevel->SetText(std::to_string(slot.Quality + 1));
  const float gain = Difference(implicitNext, implicitNow);
  const float powerNow = slot.GetPowerValue(), powerNext = powerNow + implicitNext - implicitNow;
  // So that the rounded numbers add up, power can have a slightly different gain than the implicit stat. From this
  // value on, power is shortened (1.2K) and nobody can check the sum, so both show the same gain.
  constexpr float shortened = 1000;
  // If the new power is 990, its gain comes from the two power values; if it's 1200, the gain of
  // the implicit stat is reused.
  power->ShowNext(powerNext < shortened ? Difference(powerNext, powerNow) : gain, Format(powerNext));
  implicit->ShowNext(gain, Sharpened(implicitNext, factor));

  const auto cost = model::CraftStuff(Stuff()).GetSharpening(slot);
  const model::Resource& souls = *cost.Stacks.at(0);
  gold->Show("gold", Translate("uilabel_sharpeningview_softcost"), cost.Soft, OwnedToShow(cost.Soft, Hero().Soft));
  shards->Show("soul", Translate("uilabel_sharpeningview_shardscost"), souls.Quantity(),
               OwnedToShow(souls.Quantity(), Hero().Resources.Peek(souls)));
}

void ItemSharpeningView::Sharp() {
  // Each accepted tap asks to pay for a step, so the second of two quick taps is dropped before
  // that.
  if (taps.IsSecond()) return;
  const auto cost = model::CraftStuff(Stuff()).GetSharpening(Hero().Equipment.At(slotType));
  // The action captures the slot by value, not the window, so it sharpens the slot that was priced
  // even if another one is shown by then.
  PayFor({.reason = "sharp_item",
          .price = cost.Soft,
          .hasMaterials = Hero().Resources.Contains(cost.Stacks),
          .missing = "uilabel_global_notenough_shards",
          .action = [slot = slotType] { model::Workshop(Hero()).SharpSlot(slot); },
          .sound = "Slot_OnSharpen"});
}

}  // namespace ui
