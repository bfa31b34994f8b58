#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "game/config/PlayerClass.h"
#include "game/model/account/MarketStock.h"
#include "game/model/account/Rolls.h"
#include "game/model/account/Skill.h"
#include "game/model/account/Wallet.h"
#include "game/model/items/Bag.h"
#include "game/model/items/Equipment.h"

namespace config {
struct PlayerSkillGroup;
}

namespace model {

struct Context;
enum class Deed;
namespace save {
struct Hero;
struct HeroRecord;
}  // namespace save

// One of the player's heroes: identity, progress, skills, items and equipment. The level follows from the experience,
// which never decreases. Each level brings a skill point.
class Hero {
 public:
  Hero(model::Context& context, std::string id, std::string name, const std::vector<std::string>& startingSkills);
  Hero(model::Context& context, const save::Hero& saved);
  ~Hero();
  save::Hero Write() const;
  // Saved data that this class doesn't manage itself. It belongs to game modes, offers, videos and the tutorial.
  save::HeroRecord Record();

  const std::string id;  // class and sex, as named in the tables
  const std::string name;
  const config::PlayerClass playerClass;
  const config::PlayerSex sex;
  model::Context& Context() const { return context; }

  const std::string& CompanionID() const;  // empty if none
  bool HasCompanion() const { return !CompanionID().empty(); }
  void SetCompanionID(std::string id);
  engine::Event<> onCompanionIDChanged;

  // Gold
  model::Wallet wallet;
  int Gold() const { return wallet.Amount(); }
  bool CanAfford(int price) const { return Gold() >= price; }
  void ChangeGold(int value, const online::Reason& reason) { wallet.Change(value, reason); }

  // Experience
  int Experience() const { return experience; }
  int SkillPoints() const { return skillPoints; }
  int Level() const;
  void AddExperience(int value, const online::Reason& reason = "loot");
  // Stops at the start of the level that is `levels` above the current one.
  void AddExperienceLevelClamped(int value, int levels, const online::Reason& reason = "loot");
  void SetExperience(int value, const online::Reason& reason = "loot");
  engine::Event<> onLevelChanged;
  int UnseenLevels() const;  // levels gained that the player hasn't seen yet
  void UpdateLastSeenLevel();
  // For developers and tests. The value may be lower. New levels aren't reported or announced, and bring no points.
  void OverrideExperience(int value);
  void OverrideSkillPoints(int value);

  // Deeds that count for quests and achievements
  void ReportDeed(Deed deed, int amount = 1) { onDeed.RaiseSafely(deed, amount); }
  engine::Event<Deed, int> onDeed;

  // Consecutive days on which this hero was played
  void ServiceDailyEntryCounter();
  int DailyEntryCounter() const;

  // Dungeons, by index in the table. All before the available one have been won.
  int CurrentDungeon() const;
  int AvailableDungeon() const;
  void SetCurrentDungeon(int dungeon);  // also makes it available
  void CompleteDungeon(int dungeon);    // the latest one that the hero can enter becomes the current one

  // Scrolls open the portal to the boss of the dungeon. Heroes keep them, also while they fight somewhere else, until
  // they go through this portal or die on the way to it.
  int Scrolls() const { return scrolls; }
  void SetScrolls(int value);

  // Skills. Three of the learned ones can be equipped on buttons.
  std::vector<std::shared_ptr<Skill>> skills;
  const std::array<std::shared_ptr<Skill>, 3>& EquippedSkills() const { return equippedSkills; }
  engine::Event<> onSkillsChanged;                    // skills learned, upgraded or put on other buttons
  void EquipSkill(const std::string& id, int index);  // an empty id clears the button
  void SwapSkills(int index, int other);              // either button may be empty
  void EquipSkillsOnFreeButtons();                    // starts with those learned last
  void UnequipAllSkills();
  void ResetSkills();  // refunds the skill points spent on learning, but not the gold
  int PointsSpentOnSkills() const;
  int GoldSpentOnSkills() const;
  bool HasAnyUpgradedSkill() const;
  std::shared_ptr<Skill> FindSkill(const std::string& id) const;  // null if not learned
  bool HasSkill(const std::string& id) const { return FindSkill(id) != nullptr; }
  bool IsMaxUpgrade(const std::string& id) const;
  // `Is...Allowed` checks the hero's level, `Can...` also the price. Unlocking and upgrading do nothing if that fails.
  bool IsSkillUnlockAllowed(const std::string& id) const;
  bool CanUnlockSkill(const std::string& id) const;
  const config::PlayerSkillGroup* FindUnlockableSkill() const;  // the first one in the tables; null if there is none
  void UnlockSkill(const std::string& id);
  bool IsSkillUpgradeAllowed(const std::string& id) const;
  bool CanUpgradeSkill(const std::string& id) const;
  void UpgradeSkill(const std::string& id);

  // Items. Everything gained or spent is reported to analytics with a reason.
  model::Equipment equipment;
  Bag resources, consumables;
  GearBag inventory;
  void Gain(const std::shared_ptr<Gear>& gear, const online::Reason& reason);   // even if the bag is full
  void Gain(const Stackable& stack, const online::Reason& reason);              // adds a copy
  void Spend(const Stackable& kind, int amount, const online::Reason& reason);  // or as many as there are

  model::MarketStock marketStock;
  model::Rolls rolls;

  int GetGemAttempts(Gem::GemTypeEnum type, int level) const;  // failed upgrades of such a gem since the last success
  void IncrementGemAttempts(Gem::GemTypeEnum type, int level);
  void ClearGemAttempts(Gem::GemTypeEnum type, int level);

 private:
  Hero(model::Context& context, std::unique_ptr<save::Hero> saved);

  void ReachLevel(int previousLevel);
  Bag& BagFor(const Stackable& stack);

  model::Context& context;
  std::unique_ptr<save::Hero> record;
  int experience = 0, skillPoints = 0, scrolls = 0;
  std::array<std::shared_ptr<Skill>, 3> equippedSkills;
  std::vector<engine::Connection> connections;
};

}  // namespace model
