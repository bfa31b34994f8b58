#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "game/config/SkillDefinitions.h"
#include "game/devtools/panels/DeveloperPanel.h"

namespace combat {
class Skill;
}

namespace devtools {

// Makes the hero use any skill of their class immediately, or one put together here.
class SkillsPanel : public DeveloperPanel {
 public:
  SkillsPanel() : DeveloperPanel("Skills", engine::Key::F3) {}

  void Attack();  // only during a run; closes the panel

 protected:
  void Show() override;

 private:
  // What a skill or one of its effects looks like. The tables call that a resource.
  struct Look {
    config::AttackVisuals visuals;  // a copy, so that the tables stay unchanged
    int chosen = -1;                // index of the resource that was copied, or -1
  };
  struct Effect {
    config::PlayerSkillEffectGroup group;
    config::PlayerSkillEffectLevel level;
    Look look;
  };

  void Init();  // once, when first shown: the hero can't change while this panel exists
  std::shared_ptr<combat::Skill> BuildCustom();

  void ShowCustom();
  void ShowArea();
  void ShowSpreading();
  void ShowAnimation();
  void ShowLook(const char* id, Look& look);
  void ShowEffects();
  void ShowEffect(Effect& effect);

  bool isInit = false, isCustom = false;
  bool editsLooks = false;  // edit the looks of the skill and of all its effects, instead of choosing them
  std::vector<const config::PlayerSkillGroup*> skills;
  std::vector<const config::PlayerAttackAnimation*> animations;
  std::vector<const config::AttackVisuals*> resources;
  int selectedSkill = 0, selectedAnimation = 0;

  config::PlayerSkillGroup group;
  config::PlayerSkill skill;
  Look look;
  std::vector<std::unique_ptr<Effect>> effects;
  // Copies of the looks of all effects used so far. Attacks point to them, even after an effect was removed here.
  std::deque<config::AttackVisuals> effectLooks;
};

}  // namespace devtools
