#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace ui {

// A card with an animated boss, in the boss's colour. Locked bosses stay hidden.
class BossCardView : public engine::Component {
 public:
  static void Describe(engine::Description<BossCardView>& d);

  void Show(const std::string& boss, int bossLevel, bool isLocked);
  void SetTexts(std::string_view newName, std::string_view newLevel, std::string_view newPower = {});
  void SetGlow(engine::Colour colour);  // lights the card from below until the next call of `Show`

 private:
  void ShowFigure(const std::string& newFigure);

  engine::Ref<engine::Object> stage, lock;
  engine::Ref<engine::Object> figure;  // parent of the boss's model
  engine::Ref<engine::Panel> glow;
  engine::Ref<engine::Label> name, level, power;
  std::string shown;  // template of the boss on display
};

}  // namespace ui
