/*
 * Lets the hero use a skill from the tables or one composed in the panel. The first Show calls
 * Init, which collects pointers to table rows and sets the starting values; the fields then edit
 * the group, skill, look and effects directly. Attack turns the current choice into a new
 * combat::Skill, gives it to the hero and closes the panel. The effects and their looks are joined
 * only when a custom skill is built, so edits take effect with the next attack.
 */
#include "game/devtools/panels/SkillsPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ui/DeveloperGui.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/combat/HeroStats.h"
#include "game/combat/factories/AttackBuilder.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"

namespace devtools {

namespace {

using engine::DeveloperGui;

constexpr const char* customID = "skill_custom";

// One button for each value of an enumeration.
template <class E>
void ChooseValue(const char* label, std::initializer_list<E> values, E& value, int perRow) {
  std::vector<std::string> names;
  for (const E choice : values) names.emplace_back(engine::NameOf(choice));
  // The position in the list serves as the button index: in {Physical, Fire, Water}, Fire is 1. A
  // value that isn't listed gives the list's size, so no button matches it, and it stays unchanged
  // until one is chosen.
  int chosen = static_cast<int>(std::ranges::find(values, value) - values.begin());
  DeveloperGui::Text(label);
  if (DeveloperGui::Choice(label, names, chosen, perRow)) value = *(values.begin() + chosen);
}

// One button for each row of a table. Returns true if another one was chosen.
template <class Definition>
bool ChooseRow(const char* id, const std::vector<const Definition*>& all, std::string Definition::* name, int& chosen) {
  // `name` is a pointer to a member and says which column to show, so the same code serves skills,
  // animations and looks.
  std::vector<std::string> names;
  for (const Definition* definition : all) names.push_back(definition->*name);
  return DeveloperGui::Choice(id, names, chosen, 2);
}

template <class... Fields>
void SideBySide(Fields&&... fields) {
  // The calls run from left to right, and each field except the first is put beside the one before
  // it.
  bool isFirst = true;
  const auto show = [&isFirst](const auto& showField) {
    if (!isFirst) DeveloperGui::SameLine();
    isFirst = false;
    showField();
  };
  (show(fields), ...);
}

// Draws nothing yet. It returns a function that SideBySide calls once it has placed the field, and
// `value` must live until then.
auto Field(const char* label, auto& value) {
  return [label, &value] { DeveloperGui::Field(label, value); };
}

// Replaces the hero's own skill with the same id, if there is one.
void AddAndUseActiveSkill(creatures::HeroBody& hero, std::shared_ptr<const combat::Skill> skill) {
  const combat::Attack* current = hero.Attacker().CurrentAttack();
  if (current && current->id == customID) return;  // still busy with the last one
  // Has to come before the next line, which moves `skill` away after it has been compared here.
  std::erase_if(hero.Attacker().skillStates,
                [&](const auto& state) { return state.skill->id == customID || *state.skill == *skill; });
  hero.ChooseSkill(hero.Attacker().skillStates.emplace_back(hero, std::move(skill)));
}

}  // namespace

// Must run only once, as a second run would add each row again. The lists point into the tables,
// so the rows have to stay where they are.
void SkillsPanel::Init() {
  const config::PlayerAttackTables& attacks = app::App::Service<config::Tables>().playerAttacks;
  const config::PlayerClass heroClass = app::Session<combat::HeroStats>().playerClass;
  for (const auto& [id, row] : attacks.skillGroups) {
    if (row.PlayerClass == heroClass) skills.push_back(&row);
  }
  for (const auto& [id, row] : attacks.animations) {
    // Rows without an id are left out.
    if (row.PlayerClass == heroClass && !id.empty()) animations.push_back(&row);
  }
  for (const auto& [id, row] : attacks.resources) resources.push_back(&row);

  group.SkillGroupID = customID;
  group.DamageType = config::DamageType::Physical;
  group.SkillClass = config::SkillClassEnum::MeleeInstant;
  skill.DamageAmount = 100;
  skill.CastSpeed = 1;
  skill.Cooldown = 3;
  skill.AreaType = config::AreaTypeEnum::Sector;
  skill.AreaParam0 = 3;   // radius
  skill.AreaParam1 = 45;  // opening angle in degrees
  look.visuals.projectile = "projectile/stone";
  isInit = true;
}

// Attacking

void SkillsPanel::Attack() {
  // In other states the click has no effect and the panel stays open.
  if (app::App::FSM().CurrentState() != app::State::Game) return;
  std::shared_ptr<combat::Skill> built;
  if (isCustom) {
    built = BuildCustom();
  } else {
    // The index counts only the skills of the hero's class, in the order in which ChooseRow shows
    // them. If there are none, `at` throws.
    const config::PlayerSkillGroup& chosen = *skills.at(static_cast<size_t>(selectedSkill));
    // Uses the first level in the group, and copies the skill so that changing its cooldown leaves
    // the factory's result as it was.
    built = std::make_shared<combat::Skill>(*combat::AttackFactory(app::App::Service<config::Tables>())
                                                 .GetGameSkill(chosen.GroupID(), chosen.levels.begin()->first));
  }
  // Applies to both kinds: a custom skill with a cooldown of 3 gets 0.1 as well.
  built->cooldown = 0.1f;
  AddAndUseActiveSkill(app::Session<creatures::HeroBody>(), built);
  Close();
}

std::shared_ptr<combat::Skill> SkillsPanel::BuildCustom() {
  std::vector<combat::EffectAtLevel> effectLevels;
  for (const auto& effect : effects) {
    // The group stores the address of this copy, so effectLooks must not move its elements when it
    // grows. Each attack adds new copies, and later edits don't reach those of earlier skills.
    effect->group.visuals = &effectLooks.emplace_back(effect->look.visuals);
    effectLevels.push_back({effect->group, effect->level});
  }
  // Init leaves these two pointers unset, so they have to be filled in before BuildSkill reads the
  // group.
  group.visuals = &look.visuals;
  group.animation = animations.at(static_cast<size_t>(selectedAnimation));
  return combat::BuildSkill(group, skill, combat::BuildEffects(effectLevels));
}

// Panel contents

void SkillsPanel::Show() {
  if (!isInit) Init();
  if (DeveloperGui::Button("ATTACK!")) return Attack();
  // The part after ### stays the same when the visible text switches between True and False, so
  // the button keeps its identity.
  if (DeveloperGui::Button(fmt::format("Custom: [{}]###custom", isCustom ? "True" : "False"))) isCustom = !isCustom;
  if (isCustom)
    ShowCustom();
  else
    ChooseRow<config::PlayerSkillGroup>("skills", skills, &config::PlayerSkillGroup::SkillGroupID, selectedSkill);
}

void SkillsPanel::ShowCustom() {
  using enum config::SkillClassEnum;
  using config::DamageType;
  if (DeveloperGui::Section("=== BASE PARAMETERS ===")) {
    ChooseValue("class:",
                {MeleeInstant, MeleeFreeMovement, MeleeAura, RangeInstant, RangeAura, NoDamage, DashStart, DashDuring,
                 DashEnd, LeapStart, LeapDuring, LeapEnd},
                group.SkillClass, 3);
    ChooseValue(
        "type:", {DamageType::Physical, DamageType::Fire, DamageType::Water, DamageType::Air, DamageType::Earth},
        group.DamageType, 5);
    SideBySide(Field("range", skill.Range), Field("duration", skill.Duration));
  }
  if (DeveloperGui::Section("=== AREA PARAMETERS ===")) ShowArea();
  if (DeveloperGui::Section("=== ADDITIONAL PARAMETERS ===")) {
    SideBySide(Field("damage", skill.DamageAmount), Field("cooldown", skill.Cooldown),
               Field("castspeed", skill.CastSpeed));
    DeveloperGui::Toggle("interuptable", group.Interuptable);
    DeveloperGui::Toggle("targetable", group.Targetable);
  }
  if (DeveloperGui::Section("=== SPREADING PARAMETERS ===")) ShowSpreading();
  if (DeveloperGui::Section("=== RESOURCE PARAMETERS ===")) ShowLook("skill", look);
  if (DeveloperGui::Section("=== ANIMATION PARAMETERS ===")) ShowAnimation();
  ShowEffects();
}

void SkillsPanel::ShowArea() {
  using enum config::AreaTypeEnum;
  ChooseValue("area:", {Sector, Circular, Trapezium, Dot}, skill.AreaType, 4);
  SideBySide(Field("areaParam0", skill.AreaParam0), Field("areaParam1", skill.AreaParam1),
             Field("areaParam2", skill.AreaParam2));
}

void SkillsPanel::ShowSpreading() {
  SideBySide(Field("spr_count", skill.SpreadingCount), Field("spr_range", skill.SpreadingRange),
             Field("spr_length", skill.SpreadingLength));
}

void SkillsPanel::ShowAnimation() {
  ChooseRow<config::PlayerAttackAnimation>("animations", animations, &config::PlayerAttackAnimation::AnimationID,
                                           selectedAnimation);
}

void SkillsPanel::ShowLook(const char* id, Look& shown) {
  using enum config::ProjectileTargetingEnum;
  // One switch for all looks: turning it on for the skill also turns it on for each effect.
  DeveloperGui::Toggle("custom resource", editsLooks);
  config::AttackVisuals& visuals = shown.visuals;
  if (!editsLooks) {
    // The row is copied only when another one is chosen. Fields edited before therefore survive
    // switching back to the list, and editing never changes the table.
    if (ChooseRow<config::AttackVisuals>(id, resources, &config::AttackVisuals::resourceID, shown.chosen))
      visuals = *resources[static_cast<size_t>(shown.chosen)];
    return;
  }
  ChooseValue("type:", {FromSender, AboveSender, AboveTarget}, visuals.projectileTargeting, 3);
  SideBySide(Field("on_cast", visuals.casterEffects.cast), Field("on_hit", visuals.casterEffects.hit),
             Field("on_hold", visuals.casterEffects.hold));
  SideBySide(Field("t_on_hit", visuals.targetEffects.hit), Field("t_on_hold", visuals.targetEffects.hold),
             Field("projectile", visuals.projectile));
}

void SkillsPanel::ShowEffects() {
  for (const auto& effect : effects) ShowEffect(*effect);
  if (DeveloperGui::Button("ADD EFFECT")) {
    // Each effect has its own allocation, so its address, which ShowEffect uses as an id, stays
    // the same when the vector grows.
    auto added = std::make_unique<Effect>();
    added->group.UIID = "effect_custom";
    added->group.Type = config::SkillEffectType::MovementSpeed;
    added->group.IsSelf = true;
    added->level.Assign({.Chance = 1, .Duration = 3, .Amount = 1.5f});
    effects.push_back(std::move(added));
  }
  // Removes the newest effect. This happens after the loop above, so no effect vanishes while they
  // are being drawn.
  if (!effects.empty() && DeveloperGui::Button("REMOVE EFFECT")) effects.pop_back();
}

void SkillsPanel::ShowEffect(Effect& effect) {
  // The section titles and field labels are the same for all effects, so the address tells them
  // apart.
  const DeveloperGui::IdScope scope(&effect);
  if (!DeveloperGui::Section(fmt::format("=== EFFECT {} ===###effect", engine::NameOf(effect.group.Type)))) return;
  if (DeveloperGui::Section("=== EFFECT TYPE ===")) {
    std::vector<std::string> names;
    for (const auto& [name, type] : engine::Members<config::SkillEffectType>()) names.emplace_back(name);
    // The enumeration value is used directly as the button index and cast back, so the values must
    // run from 0 without gaps in the order of Members. The third name, for example, has to have
    // the value 2.
    int chosen = static_cast<int>(effect.group.Type);
    if (DeveloperGui::Choice("types", names, chosen, 3))
      effect.group.Type = static_cast<config::SkillEffectType>(chosen);
  }
  if (DeveloperGui::Section("=== EFFECT BASE ===")) {
    SideBySide(Field("chance", effect.level.Chance), Field("duration", effect.level.Duration));
    SideBySide(Field("amount", effect.level.Amount), Field("flat", effect.level.Flat));
    DeveloperGui::Toggle("isself", effect.group.IsSelf);
  }
  if (DeveloperGui::Section("=== EFFECT RESOURCE ===")) ShowLook("looks", effect.look);
}

}  // namespace devtools
