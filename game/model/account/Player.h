#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/foundation/ModelItem.h"
#include "game/model/account/ActionCounter.h"
#include "game/model/account/AutoOperationLootSetting.h"
#include "game/model/account/AwayExperience.h"
#include "game/model/account/Character.h"
#include "game/model/account/PlayerTimers.h"

namespace model {

namespace save {
struct AccountRecord;
struct Character;
struct PlayerSave;
}  // namespace save

// The player's account: their heroes, one of whom is selected, and their crystals.
class Player {
 public:
  explicit Player(Context& context);                        // a new account without heroes
  Player(Context& context, const save::PlayerSave& saved);  // no hero is selected yet
  ~Player();
  save::PlayerSave Write() const;

  // Saved data that this class doesn't manage itself, such as the purchases that were granted.
  save::AccountRecord Record();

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
  model::Wallet Wallet;
  const foundation::ModelPInt& Hard = Wallet.Amount;
  void ChangeHard(int value, const online::Reason& reason) { Wallet.Change(value, reason); }

  // What the game server needs to compare two saves of this account
  AwayExperience& Away() { return away; }
  ActionCounter& Actions() { return actions; }

  PlayerTimers Timers;
  model::AutoOperationLootSetting AutoOperationLootSetting;

 private:
  void Read(const save::Character& saved);
  Character& Add(std::unique_ptr<Character> hero);
  Character* FindCharacter(const std::string& id) const;

  Context& context;
  std::unique_ptr<save::PlayerSave> record;
  std::vector<std::unique_ptr<Character>> characters;
  Character* selected = nullptr;
  std::string lastSessionsHero;  // their ID; empty if there was none
  AwayExperience away;
  ActionCounter actions;
};

}  // namespace model
