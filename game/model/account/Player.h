#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/foundation/ModelItem.h"
#include "game/model/account/AutoOperationLootSetting.h"
#include "game/model/account/Character.h"
#include "game/model/account/PlayerTimers.h"

namespace model {

namespace save {
struct Character;
struct PlayerSave;
}  // namespace save

// The player's account: their heroes, one of whom is selected, and their crystals.
//
// If somebody plays on two computers, the game server gets two different saves, and keeps the one with more progress.
// Only what the player has done counts as progress, but heroes also fight while nobody plays. So the account keeps two
// numbers apart from everything else:
// - The played experience is what all heroes have won while the player was there. The save with more of it is kept.
// - The number of actions is how often the player has gained, spent or changed something. It decides if both saves have
//   the same experience. See ActionPause.
class Player : public IWallet {
 public:
  explicit Player(Context& context);                        // a new account without heroes
  Player(Context& context, const save::PlayerSave& saved);  // no hero is selected yet
  ~Player() override;
  save::PlayerSave Write() const;

  // Saved data without functions of its own in this class. Others read and change it directly. It includes the number
  // of actions, but neither the heroes nor anything else that has a function or member here.
  save::PlayerSave& Record() { return *record; }

  // An account has at most one hero of each class and sex.
  Character& AddCharacter(const std::string& id, const std::string& name,
                          const std::vector<std::string>& startingSkills);
  bool HasCharacter(const std::string& id) const { return FindCharacter(id) != nullptr; }
  const std::vector<std::unique_ptr<Character>>& Characters() const { return characters; }
  void SelectCharacter(const std::string& id);
  bool IsCharacterSelected() const { return selected != nullptr; }
  Character& GetSelectedCharacter() const;
  engine::Event<> OnCharacterSelected;
  // The hero who was selected when the account was saved. Empty if the account was new.
  const std::string& PrevSessionSelectedCharacterID() const { return lastSessionsHero; }

  // Crystals
  foundation::ModelPInt Hard;
  void ChangeHard(int value, const online::Reason& reason);  // throws if the result would be negative
  int Get(config::CurrencyEnum currency) const override;
  void Add(config::CurrencyEnum currency, int delta, const online::Reason& reason) override;

  int64_t PlayedExperience() const;
  // Call this whenever the player uses the mouse or a key. If they were away since the last call, what the heroes have
  // won in the meantime doesn't count as played.
  void NoticeInput(bool wasAway);

  PlayerTimers Timers;
  model::AutoOperationLootSetting AutoOperationLootSetting;

 private:
  void Read(const save::Character& saved);
  Character& Add(std::unique_ptr<Character> hero);
  Character* FindCharacter(const std::string& id) const;
  int64_t ExperienceSinceLastInput() const { return PlayedExperience() - playedUntilLastInput; }

  Context& context;
  std::unique_ptr<save::PlayerSave> record;
  std::vector<std::unique_ptr<Character>> characters;
  Character* selected = nullptr;
  std::string lastSessionsHero;      // their ID; empty if there was none
  int64_t playedUntilLastInput = 0;  // the played experience at that time
  std::vector<engine::Connection> connections;
};

// While this exists, the number of actions stays the same, whatever the player gains or spends. Use it for two kinds of
// gains:
// - Those that arrive by themselves, such as loot.
// - Those that the server sends again if the other save is kept, such as its rewards.
class ActionPause {
 public:
  explicit ActionPause(Player& account);
  ~ActionPause() { actions = previous; }

 private:
  int& actions;
  const int previous;
};

}  // namespace model
