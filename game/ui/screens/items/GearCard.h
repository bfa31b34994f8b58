#pragma once
#include "engine/ui/Label.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/ui/controls/StatLine.h"
#include "game/ui/things/CellView.h"

namespace model {
class Gear;
class SlotInfo;
}  // namespace model

namespace ui {

float ValueOf(const model::Gear& gear, config::AttributeEnum type);  // 0 if it doesn't give that

// A piece of gear: what it is, its power and what it gives, alone or compared with another piece. Its panel takes the
// colours of the rarity.
class GearCard : public engine::Component {
 public:
  static void Describe(engine::Description<GearCard>& d);

  void Show(const model::Gear& gear);
  void Compare(const model::Gear& gear, const model::Gear* worn, bool isBetter = false);  // none: with nothing
  void ShowWorn(const model::SlotInfo& slot, config::PlayerClass wearer);                 // also that there is nothing

 private:
  std::string Called(const std::string& term) const;
  void ShowNumbers(const model::Gear& gear, const model::Gear& compared, config::ParameterEnum gift);

  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> title, rarity;
  engine::Ref<StatLine> power, gift, attribute;  // the last is the pattern of all
  bool isAmongItsLike = false;                   // a narrow card: names are short, and all have the same slot
};

}  // namespace ui
