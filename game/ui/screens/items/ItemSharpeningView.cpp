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
#include "game/ui/controls/Looks.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Names.h"
#include "game/ui/things/PaidWork.h"
#include "game/ui/things/Stuff.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;
using presentation::NumberFormatter::Difference;
using presentation::NumberFormatter::Format;

namespace {

// During the sharpening lesson, the player always appears to have enough.
int ShownOwn(int needed, int owned) {
  const bool isLesson = app::App::Service<app::Gates>().IsOpen(app::Gate::DoSharpeningStateTrick);
  return isLesson && owned < needed ? owned + needed : owned;
}

// The factor is shown too, because it applies to any gear worn in that slot.
std::string Sharpened(float value, float factor) {
  return fmt::format("{} <size=75%>(×{})</size>", Format(value), Format(factor));
}

}  // namespace

void SharpeningLine::Describe(engine::Description<SharpeningLine>& d) {
  FIELDS(label, natural, mod, result);
}

void SharpeningLine::Show(std::string_view text, std::string_view now) {
  label->SetText(text);
  natural->SetText(now);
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
  Follow(Hero().Context().OnChanged);
  Follow(app::App::Service<app::Gates>().OnChanged);
}

void ItemSharpeningView::Show(config::GearTypeEnum type) {
  slotType = type;
  taps.Begin();
}

void ItemSharpeningView::Refresh() {
  const model::SlotInfo& slot = Hero().Equipment.At(slotType);
  const config::QualitiesStuff& qualities = Stuff().Qualities;
  ShowSlot(slot);

  const int then = slot.Quality + 1;
  const bool isSharpest = qualities.IsMaxQualityLevel(slot.Quality);
  const bool isPossible = !isSharpest && qualities.IsRequiredLevel(Hero().Level(), then);
  sharped->SetActive(isPossible);
  nextStep->SetActive(isPossible);
  maxLabel->Owner().SetActive(!isPossible);
  if (isPossible) return ShowNextStep(slot);
  maxLabel->SetText(
      isSharpest ? Translate("uilabel_sharpeningview_maxquality")
                 : Translate("uilabel_sharpeningview_needplayerlevel", qualities.GetQuality(then).RequiredLevel));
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
  const float now = slot.GetQualifiedImplicit(), then = slot.Held() ? slot.Held()->Implicit.Value * factor : 0;
  nextLevel->SetText(std::to_string(slot.Quality + 1));
  const float whole = slot.GetPowerValue(), wholeThen = whole + then - now, gain = Difference(then, now);
  // From this value on, power is shortened (1.2K) and nobody can check the sum, so show the same gain as for the
  // implicit stat.
  constexpr float shortened = 1000;
  power->ShowNext(wholeThen < shortened ? Difference(wholeThen, whole) : gain, Format(wholeThen));
  implicit->ShowNext(gain, Sharpened(then, factor));

  const auto cost = model::CraftStuff(Stuff()).GetSharpening(slot);
  const model::Resource& souls = *cost.Stacks.at(0);
  gold->Show("gold", Translate("uilabel_sharpeningview_softcost"), cost.Soft, ShownOwn(cost.Soft, Hero().Soft));
  shards->Show("soul", Translate("uilabel_sharpeningview_shardscost"), souls.Quantity(),
               ShownOwn(souls.Quantity(), Hero().Resources.Peek(souls)));
}

void ItemSharpeningView::Sharp() {
  if (taps.IsSecond()) return;
  const auto cost = model::CraftStuff(Stuff()).GetSharpening(Hero().Equipment.At(slotType));
  PayFor({.reason = "sharp_item",
          .price = cost.Soft,
          .hasMaterials = Hero().Resources.Contains(cost.Stacks),
          .missing = "uilabel_global_notenough_shards",
          .work = [slot = slotType] { model::Workshop(Hero()).SharpSlot(slot); },
          .sound = "Slot_OnSharpen"});
}

}  // namespace ui
