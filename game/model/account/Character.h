#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "game/config/PlayerClass.h"
#include "game/foundation/ModelItem.h"
#include "game/model/account/IWallet.h"
#include "game/model/account/Shop.h"
#include "game/model/account/Skill.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/InventoryInfo.h"

namespace model {

struct Context;
enum class Deed;
namespace save {
struct Character;
}

// One hero of the player: who he is, how far he has come, what he has learned, owns and wears. His level follows from
// his experience, which never falls; each level brings a skill point.
class Character : public IWallet {
 public:
  Character(model::Context& context, std::string id, std::string name, const std::vector<std::string>& startingSkills);
  Character(model::Context& context, const save::Character& saved);
  ~Character() override;
  save::Character Write() const;
  // What is only remembered of him: plain records, for the modes, offers and videos whose they are.
  save::Character& Record() { return *record; }

  const std::string Id;  // of his class and sex in the tables
  const std::string Name;
  const config::PlayerClass Class;
  const config::PlayerSex Sex;
  model::Context& Context() const { return context; }

  const std::string& CompanionID() const;  // empty for none
  bool HasCompanion() const { return !CompanionID().empty(); }
  void SetCompanionID(std::string id);
  engine::Event<> OnCompanionIDChanged;

  // Gold
  foundation::ModelPInt Soft;
  bool DoesHaveCurrency(int price) const { return Soft >= price; }
  // Throws rather than fall below 0.
  void ChangeSoft(int value, const online::Reason& reason);
  int Get(config::CurrencyEnum currency) const override;
  void Add(config::CurrencyEnum currency, int delta, const online::Reason& reason) override;

  // Experience
  foundation::ModelPInt Experience, SkillPoints;
  int Level() const;
  void AddExperience(int value, std::string_view reason = "loot");
  // No further than to the beginning of so many levels above
  void AddExperienceLevelClamped(int value, int levels, std::string_view reason = "loot");
  void SetExperience(int value, std::string_view reason = "loot");
  engine::Event<> OnLevelChanged;
  int SkillPointFromLastSeenLevel() const;  // the levels that the player has not been told of
  void UpdateLastSeenLevel();

  // What he does that quests and achievements count
  void Did(Deed deed, int amount = 1) { OnDid.RaiseEach(deed, amount); }
  engine::Event<Deed, int> OnDid;

  // Days in a row on which he was played
  void ServiceDailyEntryCounter();
  int DailyEntryCounter() const;

  // The road of dungeons, by their places in the table. All before the open one are won.
  int CurrentLocation() const { return currentLocation; }
  int AvailableLocation() const { return availableLocation; }
  void SetCurrentLocation(int dungeon);  // which is open from then on
  void CompleteLocation(int dungeon);
  int CurrentScrolls = 0;  // gathered in this run, to open the boss's portal

  // Skills: three of those he has learned have a button in the run.
  std::vector<std::shared_ptr<Skill>> Skills;
  std::array<foundation::ModelItem<std::shared_ptr<Skill>>, 3> EquipSkills;
  engine::Event<> OnSkillsChanged;                    // what he has learned, how well, and their buttons
  void EquipSkill(const std::string& id, int index);  // an empty id frees the button
  void SwapSkills(int index, int other);              // of two buttons, which may be free
  void UnEquipAllSkills();
  void ForgetSkills();  // he gets back the points that learning them has cost
  bool HasAnyUpgradedSkill() const;
  std::shared_ptr<Skill> FindSkill(const std::string& id) const;  // none if he has not learned it
  bool IsSkillUnlock(const std::string& id) const { return FindSkill(id) != nullptr; }
  bool IsMaxUpgrade(const std::string& id) const;
  // Whether his level allows it, and whether he can pay for it too. What he cannot do does nothing.
  bool IsSkillUnlockAllowed(const std::string& id) const;
  bool CanUnlockSkill(const std::string& id) const;
  void UnlockSkill(const std::string& id);
  bool IsSkillUpgradeAllowed(const std::string& id) const;
  bool CanUpgradeSkill(const std::string& id) const;
  void UpgradeSkill(const std::string& id);

  // What he owns. Whatever he gains or spends is reported with its reason.
  EquipmentInfo Equipment;
  InventoryInfo Resources, Consumables;
  GearInventoryInfo Inventory;
  void Gain(const std::shared_ptr<Gear>& gear, const online::Reason& reason);   // also into a full bag
  void Gain(const Stackable& stack, const online::Reason& reason);              // he gets a copy
  void Spend(const Stackable& kind, int amount, const online::Reason& reason);  // or as many as he has

  model::Shop Shop;

  int GetGemAttempts(Gem::GemTypeEnum type, int level) const;  // to raise a gem of this level, since the last success
  void IncrementGemAttempts(Gem::GemTypeEnum type, int level);
  void ClearGemAttempts(Gem::GemTypeEnum type, int level);

 private:
  Character(model::Context& context, std::unique_ptr<save::Character> record);

  void ReachLevel(int before);
  InventoryInfo& BagFor(const Stackable& stack);

  model::Context& context;
  std::unique_ptr<save::Character> record;
  int currentLocation = 0, availableLocation = 0;
  std::vector<engine::Connection> changes;
};

}  // namespace model
