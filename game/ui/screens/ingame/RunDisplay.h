#pragma once
#include <array>
#include <climits>

#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/ui/screens/ingame/ActiveSkillsPanel.h"

namespace ui {

class IngameInterface;

// Shows the run in the template of the dungeon screen, and turns its buttons into calls of the views.
class RunDisplay : public engine::Component {
 public:
  void OnStart() override;
  void OnLateUpdate() override;

 private:
  // A text that is written only when its number changes.
  class Number {
   public:
    void Find(const engine::Object& above, std::string_view path);
    template <class Write>
    void Show(int newValue, Write write);

   private:
    engine::Ref<engine::Label> label;
    int value = INT_MIN;
  };

  // A skill or the potion.
  struct Slot {
    engine::Ref<engine::Icon> icon;
    engine::Ref<engine::Cover> cover;
    Number tenths;  // of the seconds left

    void Find(engine::Object& object);
    void Show(float timeLeft, float cooldown, bool isReady);
  };

  void FindHero();
  void FindSkills();
  void ShowHero();
  void ShowSkills();
  void ShowPortal();
  void ShowBoss();
  void ShowKills();

  engine::Ref<IngameInterface> views;

  Number level, gold, crystals, life, kills;
  engine::Ref<engine::Label> praise;
  engine::Ref<engine::Bar> lifeBar, experienceBar, headerExperienceBar;
  engine::Ref<engine::Object> purse[2];
  std::array<Slot, ActiveSkillsPanel::slots> skills;
  std::array<std::string, ActiveSkillsPanel::slots> shownSkills;
  Slot potion;
  engine::Ref<engine::Object> scrolls, portalButton, bossHealth;
  engine::Ref<engine::Bar> scrollsBar, bossBar;
};

}  // namespace ui
