/*
 * Fills a card with the name, rarity, power and bonuses of a piece of gear, set against a second
 * piece. Show and Compare both end in ShowNumbers, which gives each line a pair of values.
 * ShowWorn goes through Show for a filled slot and fills the card itself for an empty one. Where
 * there is no second piece, a shared constant one takes its place, so ShowNumbers needs no null
 * checks.
 */
#include "game/ui/screens/items/GearCard.h"

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/Equipment.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Names.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Styles.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;

namespace {

// Gear with all values at 0.
const model::Gear& Nothing() {
  static const model::Gear nothing;
  return nothing;
}

}  // namespace

float ValueOf(const model::Gear& gear, config::AttributeEnum type) {
  const auto found = std::ranges::find(gear.attributes, type, &model::Attribute::type);
  return found == gear.attributes.end() ? 0 : found->value;
}

void GearCard::Describe(engine::Description<GearCard>& d) {
  FIELDS(cell, title, rarity, power, bonus, attribute, isCompact);
}

void GearCard::Show(const model::Gear& gear) {
  // Compared with itself, the gear has the same value on both sides of each line.
  Compare(gear, &gear);
}

void GearCard::Compare(const model::Gear& gear, const model::Gear* worn, bool isBetter) {
  ShowRarity(Owner().Need<engine::Panel>(), gear.Rarity());
  cell->Show(&gear, isBetter);
  title->SetText(NameOf(gear));
  rarity->SetText(isCompact ? Translate(KeyOf(gear.Rarity())) : KindOf(gear));
  rarity->SetTint(presentation::LookOf(gear.Rarity()).text);
  ShowNumbers(gear, worn ? *worn : Nothing(), gear.implicit.type);
}

void GearCard::ShowWorn(const model::GearSlot& slot, config::PlayerClass wearer) {
  if (const auto& gear = slot.Held()) {
    Show(*gear);
    // Replaces the text that Show has just set, which names the kind of gear unless the card is
    // compact.
    rarity->SetText(Translate(KeyOf(gear->Rarity())));
    return;
  }
  ShowRarity(Owner().Need<engine::Panel>(), config::RarityEnum::Common);
  cell->ShowEmptySlot(IconOf(slot.slotType, wearer));
  title->SetText(Translate("uilabel_itemchangingview_emptyslot"));
  rarity->SetText("");
  ShowNumbers(Nothing(), Nothing(), slot.ModType());
}

std::string GearCard::LabelText(const std::string& term) const {
  // A compact card prefers the short term, but falls back to the full one where no short one
  // exists.
  const std::string shorter = term + "_short";
  return Translate(isCompact && engine::HasTerm(shorter) ? shorter : term);
}

void GearCard::ShowNumbers(const model::Gear& gear, const model::Gear& compared, config::ParameterEnum kindOfBonus) {
  // Both powers are worked out by the equipment the hero has now, even for a piece that isn't
  // worn.
  const model::Equipment& worn = Hero().equipment;
  power->Show(Translate("uilabel_inventoryitemview_power"), worn.PowerOf(gear), worn.PowerOf(compared));
  bonus->Show(LabelText(KeyOf(kindOfBonus)), gear.implicit.value, compared.implicit.value);
  ShowEach(attribute, engine::Members<config::AttributeEnum>(), [&](StatLine& line, const auto& member) {
    line.Show(LabelText(KeyOf(member.value)), ValueOf(gear, member.value), ValueOf(compared, member.value));
  });
}

}  // namespace ui
