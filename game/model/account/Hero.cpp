/*
 * Keeps one hero's experience, skills, dungeon progress, bags and gem attempts, and keeps the save
 * and analytics in step with them. Live values such as experience, skills and bags are members,
 * while the rest stays in a save record that Write copies and completes. The loading constructor
 * goes the other way: it checks the saved values against the current tables, fills the members,
 * and then empties the parts of the record that they replace. Changes mark the context as changed,
 * for gear and bags through their events, and many also raise an event of the hero.
 */
#include "game/model/account/Hero.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/core/Text.h"
#include "game/config/HeroLookups.h"
#include "game/config/Locations.h"
#include "game/config/SkillDefinitions.h"
#include "game/foundation/Log.h"
#include "game/foundation/Numbers.h"
#include "game/model/Context.h"
#include "game/model/items/ItemConversion.h"
#include "game/model/items/ItemFactory.h"

namespace model {

using config::HeroLookups;

namespace {

constexpr int startingCapacity = 30;

int LevelAt(const config::Tables& tables, int experience) {
  return HeroLookups(tables).GetPlayerLevel(static_cast<float>(experience));
}
// The opposite of LevelAt: the experience at which a level begins.
int ExperienceAt(const config::Tables& tables, int level) {
  return static_cast<int>(tables.levelingExperience.At(level));
}

std::unique_ptr<save::Hero> NewRecord(const Context& context, std::string id, std::string name) {
  const int64_t now = context.clock.Time().UnixMilliseconds();
  auto record = std::make_unique<save::Hero>();
  record->id = std::move(id);
  record->name = std::move(name);
  record->rolls.seed = context.random.Next();
  // UnseenLevels subtracts this, so a new hero at level 1 has nothing to be told of.
  record->lastSeenLevel = 1;
  record->dailyEntryCounter = 1;
  record->progress.tower = {.maxUnlocked = 0, .maxCompleted = -1, .timer = now};
  record->progress.maze.timer = now;
  record->progress.arena = "";
  record->progress.fortuneWheelDto = {.firstTime = true,
                                      .freeRollsRemaining = context.tables.fortuneWheelParameters.FreeSpinsMaxCount};
  record->specialShop.emplace();
  record->specialOffers.emplace();
  return record;
}

}  // namespace

// The other two constructors delegate here. The record takes over `saved` at the end, so members
// that are initialized from `saved` have to be declared before `record`.
Hero::Hero(model::Context& context, std::unique_ptr<save::Hero> saved)
    : id(saved->id),
      name(engine::Trimmed(saved->name)),  // players often type a space at the end
      playerClass(HeroLookups(context.tables).GetPlayerClass(id)),
      sex(HeroLookups(context.tables).GetPlayerGender(id)),
      wallet(config::CurrencyEnum::Soft, context),
      equipment(context.tables),
      resources(Item::TypeEnum::Resources, startingCapacity),
      consumables(Item::TypeEnum::Consumables, 0),  // only the capacity for gear is ever checked
      inventory(startingCapacity),
      marketStock(context),
      rolls(saved->rolls),
      context(context),
      record(std::move(saved)) {
  // Gear and bags report their own changes, so a method that only changes them, such as Gain for
  // gear, needs no MarkChanged. The lambda holds the context, not the hero.
  const auto changed = [&context] { context.MarkChanged(); };
  connections.push_back(equipment.onChanged.Connect(changed));
  connections.push_back(inventory.newItems.onChange.Connect(changed));
  for (const Bag* bag : {&resources, &consumables, static_cast<Bag*>(&inventory)})
    connections.push_back(bag->Cells().onChange.Connect(changed));
}

Hero::Hero(model::Context& context, std::string id, std::string name, const std::vector<std::string>& startingSkills)
    : Hero(context, NewRecord(context, std::move(id), std::move(name))) {
  const ItemFactory items(context.tables);
  for (const auto& gear : items.GetStartGear({playerClass, sex})) equipment.PutOn(gear);
  for (const auto& token : items.GetStartConsumables()) consumables.Put(token);
  for (const std::string& skill : startingSkills) skills.push_back(std::make_shared<Skill>(skill, 1));
  // If there are more starting skills than buttons, the surplus is learned but gets no button.
  for (size_t i = 0; i < std::min(skills.size(), equippedSkills.size()); ++i)
    EquipSkill(skills[i]->id, static_cast<int>(i));
}

Hero::~Hero() = default;

// Saving and loading

save::Hero Hero::Write() const {
  // Starting from the record keeps the values that have no member. Its skill list is empty, both
  // for a new hero and after loading, so the loop below doesn't store skills twice.
  save::Hero saved = *record;
  saved.skillPoints = skillPoints;
  saved.experience = experience;
  saved.level = Level();
  // If the level begins at 1000, a hero with 1250 experience saves 250 here. Loading needs this to
  // restore the progress when the tables have changed.
  saved.expOnCurrentLevel = experience - ExperienceAt(context.tables, Level());
  saved.scrolls = scrolls;
  for (const auto& skill : skills) saved.skills.push_back({skill->id, skill->Level(), skill->equippedIndex});
  saved.stash.equipment = model::Write(equipment);
  saved.stash.inventory = model::Write(inventory);
  saved.stash.resources = model::Write(resources);
  saved.stash.consumables = model::Write(consumables);
  saved.stash.capacity = inventory.capacity;
  saved.shop = marketStock.Write();
  // This has to follow the assignment of the market stock, which replaces the whole shop entry.
  saved.shop.soft = Gold();
  return saved;
}

Hero::Hero(model::Context& context, const save::Hero& saved) : Hero(context, std::make_unique<save::Hero>(saved)) {
  wallet.Load(saved.shop.soft);
  // If levels now take more experience, the hero keeps the level that was last seen, and the progress in it.
  const int64_t seenLevelStart = ExperienceAt(context.tables, context.tables.levels.Clamp(saved.lastSeenLevel));
  // Suppose the hero was saved with 1050 experience, 50 of it in the last seen level, and that
  // level now begins at 1200. Then 1250 is larger than 1050 and is used.
  const int64_t total = std::max(saved.experience, seenLevelStart + saved.expOnCurrentLevel);
  // The sum is limited while it still has 64 bits, because narrowing it to int first could turn a
  // large value into a negative one.
  experience = static_cast<int>(std::clamp<int64_t>(total, 0, std::numeric_limits<int>::max()));
  record->awayExperience = std::clamp<int64_t>(saved.awayExperience, 0, experience);  // the save may be damaged
  // If levels now take less experience, the hero may have reached a higher one. They also get its skill points.
  const int newLevels = saved.level > 0 ? std::max(0, Level() - saved.level) : 0;
  // With 3 saved points, a saved level of 4 and a present level of 6, the hero has 5 points.
  // Level() depends on the experience, which therefore has to be set before. A save without a
  // level brings no extra points.
  skillPoints = foundation::Sum(std::max(0, saved.skillPoints), newLevels);

  const int lastDungeon = std::max(0, static_cast<int>(context.tables.dungeons.Count()) - 1);
  const int available = std::clamp(saved.progress.dungeon.max, 0, lastDungeon);
  // The current dungeon is limited by the available one, which is limited by the table. With 10
  // dungeons, a saved maximum of 12 becomes 9.
  record->progress.dungeon = {.max = available, .current = std::clamp(saved.progress.dungeon.current, 0, available)};
  scrolls = std::max(0, saved.scrolls);

  for (const save::Skill& skill : saved.skills) {
    // A skill that the tables no longer contain is reported and left out, before its highest level
    // is looked up by the same id.
    if (!context.tables.playerAttacks.skillGroups.Contains(skill.id)) {
      context.ReportUnreadable("the skill " + skill.id);
      continue;
    }
    const int highest = context.tables.playerAttacks.GetSkillMaxLevel(skill.id);
    skills.push_back(std::make_shared<Skill>(skill.id, std::clamp(skill.level, 1, highest)));
    // An index outside the buttons, such as -1, leaves the skill learned but without a button.
    // EquipSkill finds the skill by its id, so it has to be in the list already.
    if (skill.index >= 0 && skill.index < static_cast<int>(equippedSkills.size())) EquipSkill(skill.id, skill.index);
  }
  Read(saved.stash.equipment, equipment, context);
  // This needs the equipment and the experience, so both are loaded before.
  equipment.CheckSocketsCanUnlock(Level());
  equipment.ClearSocketNotifications();  // only a new level is news
  Read(saved.stash.inventory, inventory, context);
  Read(saved.stash.resources, resources, context);
  Read(saved.stash.consumables, consumables, context);
  if (saved.stash.capacity > 0) inventory.capacity = saved.stash.capacity;  // otherwise everything found would be sold
  marketStock.Read(saved.shop, context);

  // The model now holds this data; don't store it twice.
  record->skills.clear();
  record->shop = {};
  // The gem attempts are moved into the new stash before it replaces the old one. They have to
  // stay, because GetGemAttempts reads them from the record.
  record->stash = {.gemStats = std::move(record->stash.gemStats)};
}

save::HeroRecord Hero::Record() {
  return {.progress = record->progress,
          .specialShop = record->specialShop,
          .specialOffers = record->specialOffers,
          .adsData = record->adsData,
          .tutorialStage = record->tutorialStage,
          .lastUpdate = record->lastUpdate,
          .awayExperience = record->awayExperience};
}

// Companion

const std::string& Hero::CompanionID() const {
  return record->companionID;
}

void Hero::SetCompanionID(std::string id) {
  record->companionID = std::move(id);
  context.MarkChanged();
  // Raised after the id is stored, so listeners that ask for it get the new one.
  onCompanionIDChanged.RaiseSafely();
}

// Experience

int Hero::Level() const {
  // Computed from the experience on each call, so there is no stored level to keep up to date.
  // Whoever needs the old level has to read it before changing the experience.
  return LevelAt(context.tables, experience);
}

void Hero::AddExperience(int value, const online::Reason& reason) {
  SetExperience(foundation::Sum(experience, value), reason);
}

void Hero::AddExperienceLevelClamped(int value, int levels, const online::Reason& reason) {
  // The limit is the beginning of the level that is so many levels higher. With 950 experience and
  // a limit of 1000, a gain of 200 is cut to 50.
  const int highest = ExperienceAt(context.tables, context.tables.levels.Clamp(Level() + levels));
  // The inner maximum matters when the hero is already past the limit, as can happen on the last
  // level: std::clamp requires that the upper bound isn't below the lower one.
  AddExperience(std::clamp(value, 0, std::max(0, highest - experience)), reason);
}

void Hero::SetExperience(int value, const online::Reason& reason) {
  if (value < experience) LOG_ERROR("Negative experience. Was {} new {}", experience, value);
  const int previousLevel = Level(), previousExperience = experience;
  context.MarkChanged();
  // A lower value is logged but doesn't take effect: going from 500 to 400 leaves 500, and a gain
  // of 0 is reported.
  experience = std::max(value, previousExperience);
  context.analytics.ReportResource("experience", experience - previousExperience, reason);
  if (Level() > previousLevel) ReachLevel(previousLevel);
}

void Hero::ReachLevel(int previousLevel) {
  // One call can cover several levels. From level 3 to 6, the hero gets three points, but the
  // events are sent once. The sockets are checked before listeners hear of the new level.
  const int level = Level(), gained = level - previousLevel;
  skillPoints = foundation::Sum(skillPoints, gained);
  context.analytics.ReportResource("skill_point", gained, "level_up");
  context.analytics.ReportEvent("level_up", {{"new_level", level}});
  equipment.CheckSocketsCanUnlock(level);
  onLevelChanged.RaiseSafely();
}

int Hero::UnseenLevels() const {
  return Level() - record->lastSeenLevel;
}
void Hero::UpdateLastSeenLevel() {
  record->lastSeenLevel = Level();
  context.MarkChanged();
}

// If the last seen level stayed higher, the save would restore it at the next start.
void Hero::OverrideExperience(int value) {
  // Skips SetExperience, so the value may also fall, and there are no skill points, reports or
  // level event.
  experience = value;
  UpdateLastSeenLevel();
}
void Hero::OverrideSkillPoints(int value) {
  skillPoints = value;
  context.MarkChanged();
}

// Daily entries

void Hero::ServiceDailyEntryCounter() {
  const int days = context.DaysSince(engine::DateTime(record->lastEntryDate));
  // A second entry on the same day gives 0 days and keeps the count. After a count of 3, an entry
  // on the next day makes it 4, and one after a longer break starts again at 1.
  if (days == 1) ++record->dailyEntryCounter;
  if (days > 1) record->dailyEntryCounter = 1;
  // Stored without the time of day, so that calendar days are compared and not spans of 24 hours.
  record->lastEntryDate = context.clock.Time().Date().Ticks();
  context.MarkChanged();
}
int Hero::DailyEntryCounter() const {
  return record->dailyEntryCounter;
}

// Dungeons

int Hero::CurrentDungeon() const {
  return record->progress.dungeon.current;
}
int Hero::AvailableDungeon() const {
  return record->progress.dungeon.max;
}

void Hero::SetCurrentDungeon(int dungeon) {
  const std::string& id = context.tables.dungeons.At(dungeon).id;
  // Returning to an earlier dungeon doesn't close later ones: with 5 available, choosing 2 gives a
  // maximum of 5 and a current dungeon of 2.
  record->progress.dungeon = {.max = std::max(AvailableDungeon(), dungeon), .current = dungeon};
  context.MarkChanged();
  // The event is for the first visit, so it is skipped unless this dungeon lies beyond the
  // furthest one entered so far.
  if (dungeon <= record->progress.lastEnteredDungeon) return;
  record->progress.lastEnteredDungeon = dungeon;
  context.analytics.ReportEvent("first_enter_in_dungeon", {{"dungeon", id}});
}

void Hero::CompleteDungeon(int dungeon) {
  const int next = std::max(AvailableDungeon(), dungeon + 1);
  // With 4 available, winning 4 opens and selects 5, while winning 2 again selects 4. After the
  // last dungeon there is no next one, so the selection falls back to the available one.
  SetCurrentDungeon(context.tables.dungeons.Contains(next) ? next : AvailableDungeon());
}

void Hero::SetScrolls(int value) {
  scrolls = value;
  context.MarkChanged();
}

// Skills

std::shared_ptr<Skill> Hero::FindSkill(const std::string& id) const {
  const auto skill = std::ranges::find(skills, id, [](const auto& learned) { return learned->id; });
  return skill == skills.end() ? nullptr : *skill;
}

void Hero::EquipSkill(const std::string& id, int index) {
  auto& button = equippedSkills.at(static_cast<size_t>(index));
  context.MarkChanged();
  const auto skill = id.empty() ? nullptr : FindSkill(id);
  // Thrown before a button changes, so an unknown id leaves the skills where they are.
  if (!skill && !id.empty()) throw std::invalid_argument("The hero has not learned " + id);
  if (button) button->equippedIndex = -1;
  // The skill may come from another button, which becomes free, so that one skill doesn't occupy
  // two.
  if (skill && skill->IsEquipped()) equippedSkills.at(static_cast<size_t>(skill->equippedIndex)) = nullptr;
  if (skill) skill->equippedIndex = index;
  button = skill;
  onSkillsChanged.RaiseSafely();
}

void Hero::SwapSkills(int index, int other) {
  const auto idAt = [this](int button) {
    const auto& skill = equippedSkills.at(static_cast<size_t>(button));
    return skill ? skill->id : std::string();
  };
  // Both ids are read first, because the first EquipSkill already changes both buttons. With A on
  // 0 and B on 2, it moves A to 2, which leaves B without a button and 0 free; the second call
  // puts B on 0. A free button gives an empty id, which frees the other one.
  const std::string firstID = idAt(index), secondID = idAt(other);
  EquipSkill(firstID, other);
  EquipSkill(secondID, index);
}

void Hero::EquipSkillsOnFreeButtons() {
  // Runs backwards, so skills learned last get the free buttons first. The decrement is part of
  // the condition because an unsigned index can't go below 0.
  for (size_t i = skills.size(); i-- > 0;) {
    // Searched anew in each round, since EquipSkill may have filled the previous one.
    const auto free = std::ranges::find(equippedSkills, nullptr);
    if (free == equippedSkills.end()) return;
    if (!skills[i]->IsEquipped()) EquipSkill(skills[i]->id, static_cast<int>(free - equippedSkills.begin()));
  }
}

void Hero::UnequipAllSkills() {
  for (int i = 0; i < static_cast<int>(equippedSkills.size()); ++i) EquipSkill("", i);
}

void Hero::ResetSkills() {
  // Has to be counted before the skills are cleared.
  const int points = PointsSpentOnSkills();
  // The buttons share ownership of their skills, so without this they would keep skills that the
  // hero no longer has.
  UnequipAllSkills();
  skills.clear();
  skillPoints = foundation::Sum(skillPoints, points);
  context.MarkChanged();
  context.analytics.ReportResource("skill_point", points, "return_skill_points");
  onSkillsChanged.RaiseSafely();
}

int Hero::PointsSpentOnSkills() const {
  int points = 0;
  // Counts what unlocking has cost in points. Upgrades are paid in gold, which GoldSpentOnSkills
  // adds up.
  for (const auto& skill : skills) points += context.tables.playerAttacks.GetSkillGroup(skill->id).UnlockPrice;
  return points;
}

int Hero::GoldSpentOnSkills() const {
  int gold = 0;
  for (const auto& skill : skills) {
    // A skill of level 3 has cost the upgrade prices of levels 1 and 2; level 1 itself comes with
    // unlocking.
    for (int level = 1; level < skill->Level(); ++level)
      gold += context.tables.playerAttacks.GetSkillUpgradePrice(skill->id, level);
  }
  return gold;
}

bool Hero::HasAnyUpgradedSkill() const {
  return std::ranges::any_of(skills, [](const auto& skill) { return skill->Level() > 1; });
}

bool Hero::IsMaxUpgrade(const std::string& id) const {
  const auto skill = FindSkill(id);
  if (!skill) throw std::invalid_argument("The hero has not learned " + id);
  return skill->Level() == context.tables.playerAttacks.GetSkillMaxLevel(id);
}

bool Hero::IsSkillUnlockAllowed(const std::string& id) const {
  return !HasSkill(id) && Level() >= context.tables.playerAttacks.GetSkillGroup(id).UnlockLevel;
}
bool Hero::CanUnlockSkill(const std::string& id) const {
  return IsSkillUnlockAllowed(id) && skillPoints >= context.tables.playerAttacks.GetSkillGroup(id).UnlockPrice;
}

const config::PlayerSkillGroup* Hero::FindUnlockableSkill() const {
  // Takes the first match in the order of the table. The pointer refers to the entry in the
  // tables, so the caller doesn't own it.
  for (const auto& [id, skill] : context.tables.playerAttacks.skillGroups)
    if (skill.PlayerClass == playerClass && CanUnlockSkill(id)) return &skill;
  return nullptr;
}

void Hero::UnlockSkill(const std::string& id) {
  if (!CanUnlockSkill(id)) return;
  const int price = context.tables.playerAttacks.GetSkillGroup(id).UnlockPrice;
  skills.push_back(std::make_shared<Skill>(id, 1));
  skillPoints -= price;
  context.MarkChanged();
  context.analytics.ReportResource("skill_point", -price, {"unlock_skill", {{"skill_id", id}}});
  context.analytics.ReportEvent("skill_unlock", {{"skill_id", id}});
  onSkillsChanged.RaiseSafely();
}

bool Hero::IsSkillUpgradeAllowed(const std::string& id) const {
  const auto skill = FindSkill(id);
  // The order matters: IsMaxUpgrade throws for a skill that isn't learned, and the required level
  // is only looked up if there is a higher level to reach.
  return skill && !IsMaxUpgrade(id) && Level() >= context.tables.playerAttacks.GetSkillUpgradeLevel(id, skill->Level());
}
bool Hero::CanUpgradeSkill(const std::string& id) const {
  // FindSkill can't return null here, because the first condition already requires a learned
  // skill.
  return IsSkillUpgradeAllowed(id) &&
         CanAfford(context.tables.playerAttacks.GetSkillUpgradePrice(id, FindSkill(id)->Level()));
}

void Hero::UpgradeSkill(const std::string& id) {
  if (!CanUpgradeSkill(id)) return;
  const auto skill = FindSkill(id);
  // Paid before the level rises, because the price depends on the present level. An upgrade from 2
  // to 3 costs the price listed for 2 and is reported with level 3.
  ChangeGold(-context.tables.playerAttacks.GetSkillUpgradePrice(id, skill->Level()),
             {"skill_upgrade", {{"skill_id", id}, {"skill_level", skill->Level() + 1}}});
  skill->SetLevel(skill->Level() + 1);
  context.analytics.ReportEvent("skill_upgrade", {{"skill_id", id}});
  onSkillsChanged.RaiseSafely();
}

// Items

void Hero::Gain(const std::shared_ptr<Gear>& gear, const online::Reason& reason) {
  inventory.Put(gear);
  context.analytics.ReportResource(gear->TypeID(), 1, reason, gear->Details());
}

void Hero::Gain(const Stackable& stack, const online::Reason& reason) {
  // The bag gets its own copy, so the caller's stack stays independent of it.
  BagFor(stack).Put(stack.Copy());
  context.MarkChanged();
  context.analytics.ReportResource(stack.TypeID(), stack.Quantity(), reason, stack.Details());
}

void Hero::Spend(const Stackable& kind, int amount, const online::Reason& reason) {
  // Asking for 10 when the bag has 7 takes 7 and reports -7. Callers that need the full amount
  // have to check it before.
  const int spent = std::min(amount, BagFor(kind).Peek(kind));
  BagFor(kind).TakeStack(kind, spent);
  context.MarkChanged();
  context.analytics.ReportResource(kind.TypeID(), -spent, reason, kind.Details());
}

Bag& Hero::BagFor(const Stackable& stack) {
  // Whatever isn't a resource goes to the consumables.
  return stack.Type() == Item::TypeEnum::Resources ? resources : consumables;
}

// Gems

static auto FindAttempts(std::vector<save::GemStat>& stats, Gem::GemTypeEnum type, int level) {
  // An entry belongs to a pair of type and level, and the type is compared as the integer that the
  // save contains.
  return std::ranges::find_if(
      stats, [&](const save::GemStat& stat) { return stat.type == static_cast<int>(type) && stat.level == level; });
}

int Hero::GetGemAttempts(Gem::GemTypeEnum type, int level) const {
  const auto found = FindAttempts(record->stash.gemStats, type, level);
  // No entry means no attempts yet, so entries are created only when there is something to count.
  return found == record->stash.gemStats.end() ? 0 : found->attempts;
}

void Hero::IncrementGemAttempts(Gem::GemTypeEnum type, int level) {
  auto& stats = record->stash.gemStats;
  const auto found = FindAttempts(stats, type, level);
  if (found == stats.end())
    stats.push_back({.type = static_cast<int>(type), .level = level, .attempts = 1});
  else
    ++found->attempts;
  context.MarkChanged();
}

void Hero::ClearGemAttempts(Gem::GemTypeEnum type, int level) {
  auto& stats = record->stash.gemStats;
  // Removing the entry resets the count to 0. Without an entry there is nothing to remove.
  if (const auto found = FindAttempts(stats, type, level); found != stats.end()) stats.erase(found);
  context.MarkChanged();
}

}  // namespace model
