#pragma once
#include "engine/ui/Label.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/ui/common/CellView.h"
#include "game/ui/controls/StatLine.h"

namespace model {
class Gear;
class GearSlot;
}  // namespace model

namespace ui {

float ValueOf(const model::Gear& gear, config::AttributeEnum type);  // 0 if the gear doesn't have this attribute

// A piece of gear with its power and bonuses, on its own or compared with another piece. The panel is coloured by
// rarity.
class GearCard : public engine::Component {
 public:
  static void Describe(engine::Description<GearCard>& d);

  void Show(const model::Gear& gear);
  void Compare(const model::Gear& gear, const model::Gear* worn, bool isBetter = false);  // null: an empty slot

  // Shows what is worn in a slot, even if that is nothing. Omits the slot, because the gear beside it has the same.
  void ShowWorn(const model::GearSlot& slot, config::PlayerClass wearer);

 private:
  std::string LabelText(const std::string& term) const;
  void ShowNumbers(const model::Gear& gear, const model::Gear& compared, config::ParameterEnum kindOfBonus);

  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> title, rarity;
  engine::Ref<StatLine> power, bonus, attribute;  // the last one is the template for all attributes
  bool isCompact = false;  // narrow card in a list for a single slot: uses short names and omits the slot
};

}  // namespace ui
