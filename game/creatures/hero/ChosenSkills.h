#pragma once
#include <memory>
#include <vector>

namespace combat {
class Skill;
}

namespace creatures {

class ActiveSkillState;
class BaseCreature;

// The skills that the player has chosen and the hero hasn't begun yet. The hero uses them one after another, in the
// order in which they were chosen. Only an answer to a heavy blow comes before the others.
//
// Players often press a skill a moment before it is ready. Then it waits here until it is.
class ChosenSkills {
 public:
  // Players can choose a skill so many seconds before it is ready: while it is still reloading, or while the hero still
  // has to walk to an enemy.
  static constexpr float anticipation = 0.7f;

  explicit ChosenSkills(BaseCreature& hero) : hero(hero) {}

  bool Add(const ActiveSkillState& skill);  // returns false if it is too early, or if the skill was already chosen
  bool Contains(const combat::Skill& skill) const;
  void Update();  // every frame: forgets what is no longer needed, and prepares the next skill as soon as it is ready
  void Clear();

 private:
  struct Choice {
    std::shared_ptr<const combat::Skill> skill;
    bool isAnswer;  // to a heavy blow that was about to hit the hero at that moment
  };

  bool IsInTimeForBlow(const ActiveSkillState& skill) const;
  bool IsOver(const Choice& choice) const;
  const ActiveSkillState* FindNext() const;
  void PrepareNext();

  BaseCreature& hero;
  std::vector<Choice> choices;  // the oldest first
};

}  // namespace creatures
