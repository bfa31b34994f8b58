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
int ExperienceAt(const config::Tables& tables, int level) {
  return static_cast<int>(tables.LevelingExperience.At(level));
}

std::unique_ptr<save::Hero> NewRecord(const Context& context, std::string id, std::string name) {
  const int64_t now = context.clock.Time().UnixMilliseconds();
  auto record = std::make_unique<save::Hero>();
  record->ID = std::move(id);
  record->Name = std::move(name);
  record->LastSeenLevel = 1;
  record->DailyEntryCounter = 1;
  record->Progress.Tower = {.MaxUnlocked = 0, .MaxCompleted = -1, .Timer = now};
  record->Progress.Maze.Timer = now;
  record->Progress.FortuneWheelDto = {.FirstTime = true,
                                      .FreeRollsRemaining = context.tables.FortuneWheelParameters.FreeSpinsMaxCount};
  record->SpecialShop.emplace();
  record->SpecialOffers.emplace();
  return record;
}

}  // namespace

Hero::Hero(model::Context& context, std::unique_ptr<save::Hero> saved)
    : Id(saved->ID),
      Name(engine::Trimmed(saved->Name)),  // players often type a space at the end
      Class(HeroLookups(context.tables).GetPlayerClass(Id)),
      Sex(HeroLookups(context.tables).GetPlayerGender(Id)),
      Wallet(config::CurrencyEnum::Soft, context),
      Equipment(context.tables),
      Resources(Item::TypeEnum::Resources, startingCapacity),
      Consumables(Item::TypeEnum::Consumables, 0),  // only the capacity for gear is ever checked
      Inventory(startingCapacity),
      MarketStock(context),
      context(context),
      record(std::move(saved)) {
  const auto changed = [&context] { context.MarkChanged(); };
  connections.push_back(Equipment.OnChanged.Connect(changed));
  connections.push_back(Inventory.NewItems.OnChange.Connect(changed));
  for (const Bag* bag : {&Resources, &Consumables, static_cast<Bag*>(&Inventory)})
    connections.push_back(bag->Cells().OnChange.Connect(changed));
}

Hero::Hero(model::Context& context, std::string id, std::string name, const std::vector<std::string>& startingSkills)
    : Hero(context, NewRecord(context, std::move(id), std::move(name))) {
  const ItemFactory items(context.tables);
  for (const auto& gear : items.GetStartGear({Class, Sex})) Equipment.PutOn(gear);
  for (const auto& token : items.GetStartConsumables()) Consumables.Put(token);
  for (const std::string& skill : startingSkills) Skills.push_back(std::make_shared<Skill>(skill, 1));
  for (size_t i = 0; i < std::min(Skills.size(), EquipSkills.size()); ++i)
    EquipSkill(Skills[i]->Id, static_cast<int>(i));
}

Hero::~Hero() = default;

// Saving and loading

save::Hero Hero::Write() const {
  save::Hero saved = *record;
  saved.SkillPoints = SkillPoints;
  saved.Experience = Experience;
  saved.Level = Level();
  saved.ExpOnCurrentLevel = Experience - ExperienceAt(context.tables, Level());
  for (const auto& skill : Skills) saved.Skills.push_back({skill->Id, skill->Level(), skill->EquippedIndex});
  saved.Stash.Equipment = model::Write(Equipment);
  saved.Stash.Inventory = model::Write(Inventory);
  saved.Stash.Resources = model::Write(Resources);
  saved.Stash.Consumables = model::Write(Consumables);
  saved.Stash.Capacity = Inventory.Capacity;
  saved.Shop = MarketStock.Write();
  saved.Shop.Soft = Gold;
  return saved;
}

Hero::Hero(model::Context& context, const save::Hero& saved) : Hero(context, std::make_unique<save::Hero>(saved)) {
  Wallet.Load(saved.Shop.Soft);
  // If levels now take more experience, the hero keeps the level that was last seen, and the progress in it.
  const int64_t seenLevelStart = ExperienceAt(context.tables, context.tables.Levels.Clamp(saved.LastSeenLevel));
  const int64_t total = std::max(saved.Experience, seenLevelStart + saved.ExpOnCurrentLevel);
  experience = static_cast<int>(std::clamp<int64_t>(total, 0, std::numeric_limits<int>::max()));
  // If levels now take less experience, the hero may have reached a higher one. They also get its skill points.
  const int newLevels = saved.Level > 0 ? std::max(0, Level() - saved.Level) : 0;
  skillPoints = foundation::Sum(std::max(0, saved.SkillPoints), newLevels);

  const int lastDungeon = std::max(0, static_cast<int>(context.tables.Dungeons.Count()) - 1);
  const int available = std::clamp(saved.Progress.Dungeon.Max, 0, lastDungeon);
  record->Progress.Dungeon = {.Max = available, .Current = std::clamp(saved.Progress.Dungeon.Current, 0, available)};

  for (const save::Skill& skill : saved.Skills) {
    if (!context.tables.PlayerAttacks.SkillGroups.Contains(skill.ID)) {
      context.ReportUnreadable("the skill " + skill.ID);
      continue;
    }
    const int highest = context.tables.PlayerAttacks.GetSkillMaxLevel(skill.ID);
    Skills.push_back(std::make_shared<Skill>(skill.ID, std::clamp(skill.Level, 1, highest)));
    if (skill.Index >= 0 && skill.Index < static_cast<int>(EquipSkills.size())) EquipSkill(skill.ID, skill.Index);
  }
  Read(saved.Stash.Equipment, Equipment, context);
  Equipment.CheckSocketsCanUnlock(Level());
  Equipment.ClearSocketNotifications();  // only a new level is news
  Read(saved.Stash.Inventory, Inventory, context);
  Read(saved.Stash.Resources, Resources, context);
  Read(saved.Stash.Consumables, Consumables, context);
  if (saved.Stash.Capacity > 0) Inventory.Capacity = saved.Stash.Capacity;  // otherwise everything found would be sold
  MarketStock.Read(saved.Shop, context);

  // The model now holds this data; don't store it twice.
  record->Skills.clear();
  record->Shop = {};
  record->Stash = {.GemStats = std::move(record->Stash.GemStats)};
}

save::HeroRecord Hero::Record() {
  return {.Progress = record->Progress,
          .SpecialShop = record->SpecialShop,
          .SpecialOffers = record->SpecialOffers,
          .AdsData = record->AdsData,
          .TutorialStage = record->TutorialStage,
          .LastUpdate = record->LastUpdate};
}

// Companion

const std::string& Hero::CompanionID() const {
  return record->CompanionID;
}

void Hero::SetCompanionID(std::string id) {
  record->CompanionID = std::move(id);
  context.MarkChanged();
  OnCompanionIDChanged.RaiseSafely();
}

// Experience

int Hero::Level() const {
  return LevelAt(context.tables, Experience);
}

void Hero::AddExperience(int value, const online::Reason& reason) {
  SetExperience(foundation::Sum(Experience, value), reason);
}

void Hero::AddExperienceLevelClamped(int value, int levels, const online::Reason& reason) {
  const int highest = ExperienceAt(context.tables, context.tables.Levels.Clamp(Level() + levels));
  AddExperience(std::clamp(value, 0, std::max(0, highest - Experience)), reason);
}

void Hero::SetExperience(int value, const online::Reason& reason) {
  if (value < Experience) LOG_ERROR("Negative experience. Was {} new {}", Experience, value);
  const int previousLevel = Level(), previousExperience = Experience;
  context.MarkChanged();
  experience = std::max(value, previousExperience);
  context.analytics.ReportResource("experience", Experience - previousExperience, reason);
  if (Level() > previousLevel) ReachLevel(previousLevel);
}

void Hero::ReachLevel(int previousLevel) {
  const int level = Level(), gained = level - previousLevel;
  skillPoints = foundation::Sum(SkillPoints, gained);
  context.analytics.ReportResource("skill_point", gained, "level_up");
  context.analytics.ReportEvent("level_up", {{"new_level", level}});
  Equipment.CheckSocketsCanUnlock(level);
  OnLevelChanged.RaiseSafely();
}

int Hero::UnseenLevels() const {
  return Level() - record->LastSeenLevel;
}
void Hero::UpdateLastSeenLevel() {
  record->LastSeenLevel = Level();
  context.MarkChanged();
}

// If the last seen level stayed higher, the save would restore it at the next start.
void Hero::OverrideExperience(int value) {
  experience = value;
  UpdateLastSeenLevel();
}
void Hero::OverrideSkillPoints(int value) {
  skillPoints = value;
  context.MarkChanged();
}

// Daily entries

void Hero::ServiceDailyEntryCounter() {
  const int days = context.DaysSince(engine::DateTime(record->LastEntryDate));
  if (days == 1) ++record->DailyEntryCounter;
  if (days > 1) record->DailyEntryCounter = 1;
  record->LastEntryDate = context.clock.Time().Date().Ticks();
  context.MarkChanged();
}
int Hero::DailyEntryCounter() const {
  return record->DailyEntryCounter;
}

// Dungeons

int Hero::CurrentDungeon() const {
  return record->Progress.Dungeon.Current;
}
int Hero::AvailableDungeon() const {
  return record->Progress.Dungeon.Max;
}

void Hero::SetCurrentDungeon(int dungeon) {
  const std::string& id = context.tables.Dungeons.At(dungeon).Id;
  record->Progress.Dungeon = {.Max = std::max(AvailableDungeon(), dungeon), .Current = dungeon};
  context.MarkChanged();
  if (dungeon <= record->Progress.LastEnteredDungeon) return;
  record->Progress.LastEnteredDungeon = dungeon;
  context.analytics.ReportEvent("first_enter_in_dungeon", {{"dungeon", id}});
}

void Hero::CompleteDungeon(int dungeon) {
  const int next = std::max(AvailableDungeon(), dungeon + 1);
  SetCurrentDungeon(context.tables.Dungeons.Contains(next) ? next : AvailableDungeon());
}

// Skills

std::shared_ptr<Skill> Hero::FindSkill(const std::string& id) const {
  const auto skill = std::ranges::find(Skills, id, [](const auto& learned) { return learned->Id; });
  return skill == Skills.end() ? nullptr : *skill;
}

void Hero::EquipSkill(const std::string& id, int index) {
  auto& button = equipSkills.at(static_cast<size_t>(index));
  context.MarkChanged();
  const auto skill = id.empty() ? nullptr : FindSkill(id);
  if (!skill && !id.empty()) throw std::invalid_argument("The hero has not learned " + id);
  if (button) button->EquippedIndex = -1;
  if (skill && skill->IsEquipped()) equipSkills.at(static_cast<size_t>(skill->EquippedIndex)) = nullptr;
  if (skill) skill->EquippedIndex = index;
  button = skill;
  OnSkillsChanged.RaiseSafely();
}

void Hero::SwapSkills(int index, int other) {
  const auto idAt = [this](int button) {
    const auto& skill = EquipSkills.at(static_cast<size_t>(button));
    return skill ? skill->Id : std::string();
  };
  const std::string firstID = idAt(index), secondID = idAt(other);
  EquipSkill(firstID, other);
  EquipSkill(secondID, index);
}

void Hero::UnequipAllSkills() {
  for (int i = 0; i < static_cast<int>(EquipSkills.size()); ++i) EquipSkill("", i);
}

void Hero::ResetSkills() {
  int points = 0;
  for (const auto& skill : Skills) points += context.tables.PlayerAttacks.GetSkillGroup(skill->Id).UnlockPrice;
  UnequipAllSkills();
  Skills.clear();
  skillPoints = foundation::Sum(SkillPoints, points);
  context.MarkChanged();
  context.analytics.ReportResource("skill_point", points, "return_skill_points");
  OnSkillsChanged.RaiseSafely();
}

bool Hero::HasAnyUpgradedSkill() const {
  return std::ranges::any_of(Skills, [](const auto& skill) { return skill->Level() > 1; });
}

bool Hero::IsMaxUpgrade(const std::string& id) const {
  const auto skill = FindSkill(id);
  if (!skill) throw std::invalid_argument("The hero has not learned " + id);
  return skill->Level() == context.tables.PlayerAttacks.GetSkillMaxLevel(id);
}

bool Hero::IsSkillUnlockAllowed(const std::string& id) const {
  return !HasSkill(id) && Level() >= context.tables.PlayerAttacks.GetSkillGroup(id).UnlockLevel;
}
bool Hero::CanUnlockSkill(const std::string& id) const {
  return IsSkillUnlockAllowed(id) && SkillPoints >= context.tables.PlayerAttacks.GetSkillGroup(id).UnlockPrice;
}

void Hero::UnlockSkill(const std::string& id) {
  if (!CanUnlockSkill(id)) return;
  const int price = context.tables.PlayerAttacks.GetSkillGroup(id).UnlockPrice;
  Skills.push_back(std::make_shared<Skill>(id, 1));
  skillPoints = SkillPoints - price;
  context.MarkChanged();
  context.analytics.ReportResource("skill_point", -price, {"unlock_skill", {{"skill_id", id}}});
  context.analytics.ReportEvent("skill_unlock", {{"skill_id", id}});
  OnSkillsChanged.RaiseSafely();
}

bool Hero::IsSkillUpgradeAllowed(const std::string& id) const {
  const auto skill = FindSkill(id);
  return skill && !IsMaxUpgrade(id) && Level() >= context.tables.PlayerAttacks.GetSkillUpgradeLevel(id, skill->Level());
}
bool Hero::CanUpgradeSkill(const std::string& id) const {
  return IsSkillUpgradeAllowed(id) &&
         CanAfford(context.tables.PlayerAttacks.GetSkillUpgradePrice(id, FindSkill(id)->Level()));
}

void Hero::UpgradeSkill(const std::string& id) {
  if (!CanUpgradeSkill(id)) return;
  const auto skill = FindSkill(id);
  ChangeGold(-context.tables.PlayerAttacks.GetSkillUpgradePrice(id, skill->Level()),
             {"skill_upgrade", {{"skill_id", id}, {"skill_level", skill->Level() + 1}}});
  skill->SetLevel(skill->Level() + 1);
  context.analytics.ReportEvent("skill_upgrade", {{"skill_id", id}});
  OnSkillsChanged.RaiseSafely();
}

// Items

void Hero::Gain(const std::shared_ptr<Gear>& gear, const online::Reason& reason) {
  Inventory.Put(gear);
  context.analytics.ReportResource(gear->TypeID(), 1, reason, gear->Details());
}

void Hero::Gain(const Stackable& stack, const online::Reason& reason) {
  BagFor(stack).Put(stack.Copy());
  context.MarkChanged();
  context.analytics.ReportResource(stack.TypeID(), stack.Quantity(), reason, stack.Details());
}

void Hero::Spend(const Stackable& kind, int amount, const online::Reason& reason) {
  const int spent = std::min(amount, BagFor(kind).Peek(kind));
  BagFor(kind).TakeStack(kind, spent);
  context.MarkChanged();
  context.analytics.ReportResource(kind.TypeID(), -spent, reason, kind.Details());
}

Bag& Hero::BagFor(const Stackable& stack) {
  return stack.Type() == Item::TypeEnum::Resources ? Resources : Consumables;
}

// Gems

static auto FindAttempts(std::vector<save::GemStat>& stats, Gem::GemTypeEnum type, int level) {
  return std::ranges::find_if(
      stats, [&](const save::GemStat& stat) { return stat.Type == static_cast<int>(type) && stat.Level == level; });
}

int Hero::GetGemAttempts(Gem::GemTypeEnum type, int level) const {
  const auto found = FindAttempts(record->Stash.GemStats, type, level);
  return found == record->Stash.GemStats.end() ? 0 : found->Attempts;
}

void Hero::IncrementGemAttempts(Gem::GemTypeEnum type, int level) {
  auto& stats = record->Stash.GemStats;
  const auto found = FindAttempts(stats, type, level);
  if (found == stats.end())
    stats.push_back({.Type = static_cast<int>(type), .Level = level, .Attempts = 1});
  else
    ++found->Attempts;
  context.MarkChanged();
}

void Hero::ClearGemAttempts(Gem::GemTypeEnum type, int level) {
  auto& stats = record->Stash.GemStats;
  if (const auto found = FindAttempts(stats, type, level); found != stats.end()) stats.erase(found);
  context.MarkChanged();
}

}  // namespace model
