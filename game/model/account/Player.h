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
class Player : public IWallet {
 public:
  explicit Player(Context& context);
  Player(Context& context, const save::PlayerSave& saved);  // no hero is selected yet
  ~Player() override;
  save::PlayerSave Write() const;
  // Saved data that this class doesn't manage itself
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
  const std::string& PrevSessionSelectedCharacterID() const { return previousHero; }  // empty if none

  // Crystals
  foundation::ModelPInt Hard;
  // Throws if the result would be negative.
  void ChangeHard(int value, const online::Reason& reason);
  int Get(config::CurrencyEnum currency) const override;
  void Add(config::CurrencyEnum currency, int delta, const online::Reason& reason) override;

  // Heroes also fight while nobody plays. This is the experience of all heroes without what they won then. If the save
  // has changed on two computers, the game server keeps the one with more.
  int64_t PlayedExperience() const;
  // Call when the player uses the mouse or a key. Only then is it clear whether somebody has watched the hero since the
  // last call. If the player was away, what the hero has won doesn't count as played.
  void NoticeInput(bool wasAway);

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
  std::string previousHero;
  int64_t playedUntilLastInput = 0;
  std::vector<engine::Connection> connections;
};

// While this exists, nothing counts as an action of the player. Of two saves with the same experience, the game server
// keeps the one with more actions. Use a pause for gains that arrive automatically, such as loot, and for those that
// are sent again if they are lost, such as rewards from the server.
class ActionPause {
 public:
  explicit ActionPause(Player& account);
  ~ActionPause() { actions = previous; }

 private:
  int& actions;
  const int previous;
};

}  // namespace model
