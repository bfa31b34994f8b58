#pragma once
#include "engine/ui/Label.h"
#include "game/online/ArenaRecords.h"

namespace creatures {
class HeroFigure;
}

namespace ui {

class SkillPicture;

// An opponent of the arena, as he stands there, with his skills.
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
  engine::Ref<SkillPicture> skill;  // the pattern of all
  std::string dressed;              // whose gear the figure wears
};

}  // namespace ui
