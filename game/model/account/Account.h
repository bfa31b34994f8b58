#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/foundation/Observable.h"
#include "game/model/account/AutoOperationLootSetting.h"
#include "game/model/account/Hero.h"
#include "game/model/account/SavedTimers.h"

namespace model {

namespace save {
struct AccountRecord;
struct Hero;
struct PlayerSave;
}  // namespace save

// The player's account: their heroes, one of whom is selected, and their crystals.
class Account {
 public:
  explicit Account(Context& context);                        // a new account without heroes
  Account(Context& context, const save::PlayerSave& saved);  // no hero is selected yet
  ~Account();
  save::PlayerSave Write() const;

  // Saved data that this class doesn't manage itself, such as the purchases that were granted.
  save::AccountRecord Record();

  // An account has at most one hero of each class and sex.
  Hero& AddHero(const std::string& id, const std::string& name, const std::vector<std::string>& startingSkills);
  bool HasHero(const std::string& id) const { return FindHero(id) != nullptr; }
  const std::vector<std::unique_ptr<Hero>>& Heroes() const { return heroes; }
  void SelectHero(const std::string& id);
  bool IsHeroSelected() const { return selected != nullptr; }
  Hero& SelectedHero() const;
  engine::Event<> onHeroSelected;
  // The hero who was selected when the account was saved. Empty if the account was new.
  const std::string& LastSessionsHero() const { return lastSessionsHero; }

  // Crystals
  model::Wallet wallet;
  int Crystals() const { return wallet.Amount(); }
  void ChangeCrystals(int value, const online::Reason& reason) { wallet.Change(value, reason); }

  SavedTimers timers;
  model::AutoOperationLootSetting autoOperationLootSetting;

 private:
  void Read(const save::Hero& saved);
  Hero* FindHero(const std::string& id) const;

  Context& context;
  std::unique_ptr<save::PlayerSave> record;
  std::vector<std::unique_ptr<Hero>> heroes;
  Hero* selected = nullptr;
  std::string lastSessionsHero;  // their ID; empty if there was none
};

}  // namespace model
