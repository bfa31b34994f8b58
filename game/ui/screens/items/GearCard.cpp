#include "game/ui/screens/items/GearCard.h"

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/LKeys.h"
#include "game/ui/controls/Looks.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/things/Icons.h"
#include "game/ui/things/Names.h"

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
  const auto found = std::ranges::find(gear.Attributes, type, &model::Attribute::Type);
  return found == gear.Attributes.end() ? 0 : found->Value;
}

void GearCard::Describe(engine::Description<GearCard>& d) {
  FIELDS(cell, title, rarity, power, gift, attribute, isAmongItsLike);
}

void GearCard::Show(const model::Gear& gear) {
  Compare(gear, &gear);
}

void GearCard::Compare(const model::Gear& gear, const model::Gear* worn, bool isBetter) {
  ShowRarity(Owner().Need<engine::Panel>(), gear.Rarity());
  cell->Show(&gear, isBetter);
  title->SetText(NameOf(gear));
  rarity->SetText(isAmongItsLike ? Translate(KeyOf(gear.Rarity())) : KindOf(gear));
  rarity->SetTint(presentation::LookOf(gear.Rarity()).word);
  ShowNumbers(gear, worn ? *worn : Nothing(), gear.Implicit.Type);
}

void GearCard::ShowWorn(const model::SlotInfo& slot, config::PlayerClass wearer) {
  if (slot.Held()) return Show(*slot.Held());
  ShowRarity(Owner().Need<engine::Panel>(), config::RarityEnum::Common);
  cell->ShowEmptySlot(IconOf(slot.SlotType, wearer));
  title->SetText(Translate("uilabel_itemchangingview_emptyslot"));
  rarity->SetText("");
  ShowNumbers(Nothing(), Nothing(), slot.ModType());
}

std::string GearCard::Called(const std::string& term) const {
  const std::string shorter = term + "_short";
  return Translate(isAmongItsLike && engine::HasTerm(shorter) ? shorter : term);
}

void GearCard::ShowNumbers(const model::Gear& gear, const model::Gear& compared, config::ParameterEnum kindOfGift) {
  power->Show(Translate("uilabel_inventoryitemview_power"), gear.Power(), compared.Power());
  gift->Show(Called(KeyOf(kindOfGift)), gear.Implicit.Value, compared.Implicit.Value);
  ShowEach(attribute, engine::Members<config::AttributeEnum>(), [&](StatLine& line, const auto& member) {
    line.Show(Called(KeyOf(member.value)), ValueOf(gear, member.value), ValueOf(compared, member.value));
  });
}

}  // namespace ui
