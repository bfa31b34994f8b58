#pragma once
#include <memory>
#include <vector>

namespace combat {
class Skill;
}

namespace creatures {

class ActiveSkillState;
class BaseCreature;

// The skills that the player has chosen and the hero hasn't begun yet.
//
// Players often press a skill a moment before it is ready. Then it waits here until it is, and becomes the hero's next
// attack. If several are ready, the hero begins with the one that was chosen first. But if a heavy blow is about to hit
// them, a skill that can answer it comes before all others.
//
// Some choices are forgotten, so that the hero doesn't waste the skill: if all enemies nearby have died, or if it was
// chosen to answer a heavy blow that can no longer hit the hero.
class ChosenSkills {
 public:
  // How many seconds before the hero can use a skill players can choose it. Until then, it may still be reloading, or
  // the hero may have to walk to an enemy.
  static constexpr float anticipation = 0.7f;

  explicit ChosenSkills(BaseCreature& hero) : hero(hero) {}

  bool Add(const ActiveSkillState& skill);  // returns false if it is too early, or if the skill was already chosen
  bool Contains(const combat::Skill& skill) const;
  void Update();  // call it every frame
  void Clear();

 private:
  struct Choice {
    std::shared_ptr<const combat::Skill> skill;
    bool isAnswer;  // to a heavy blow that was about to hit the hero when the player chose it
  };

  bool CanAnswerBlow(const ActiveSkillState& skill) const;
  bool IsOver(const Choice& choice) const;
  void PrepareNext();
  const ActiveSkillState* FindNext() const;

  BaseCreature& hero;
  std::vector<Choice> choices;  // the oldest first
};

}  // namespace creatures
