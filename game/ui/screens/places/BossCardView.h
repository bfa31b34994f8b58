#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace ui {

// One of several bosses, in the colour of his hide. He lives and breathes, unless he is locked.
class BossCardView : public engine::Component {
 public:
  static void Describe(engine::Description<BossCardView>& d);

  void Show(const std::string& boss, int bossLevel, bool isLocked);
  void SetTexts(std::string_view newName, std::string_view newLevel, std::string_view newPower = {});
  void SetGlow(engine::Colour colour);  // from below, until the next boss

 private:
  void Place(const std::string& newFigure);

  engine::Ref<engine::Object> stage, lock;
  engine::Ref<engine::Object> figure;  // holds him
  engine::Ref<engine::Panel> glow;
  engine::Ref<engine::Label> name, level, power;
  std::string shown;  // whose template stands there
};

}  // namespace ui
