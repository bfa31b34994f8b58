#pragma once
#include "engine/ui/Label.h"
#include "game/online/ArenaRecords.h"

namespace creatures {
class HeroFigure;
}

namespace ui {

class SkillPicture;

// An arena opponent in full gear, with their skills.
class OpponentCard : public engine::Component {
 public:
  static void Describe(engine::Description<OpponentCard>& d);
  void Show(const online::ArenaBotDto& opponent);
  void OnLateUpdate() override;

 private:
  void Dress(const online::ArenaBotDto& opponent);

  engine::Ref<creatures::HeroFigure> figure;
  engine::Ref<engine::Object> beaten, winner, skills;
  engine::Ref<engine::Label> name, level;
  engine::Ref<SkillPicture> skill;  // template for all skills
  std::string dressed;              // id and level of the opponent whose gear the figure wears
};

}  // namespace ui
