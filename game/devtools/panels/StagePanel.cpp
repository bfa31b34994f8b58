/*
 * Draws the controls of the stage, with the theme buttons first because they work before a stage
 * is open. Once it is open, the hero or a monster can be chosen and animated, and an item placed
 * and broken. The panel keeps just the two chosen indexes; the lists they point into are rebuilt
 * from the tables and the stage on each call.
 */
#include "game/devtools/panels/StagePanel.h"

#include "engine/core/Enumeration.h"
#include "engine/ui/DeveloperGui.h"
#include "game/app/App.h"
#include "game/combat/Attack.h"
#include "game/config/DungeonThemes.h"
#include "game/config/MonsterRecords.h"
#include "game/config/Tables.h"
#include "game/devtools/Stage.h"

namespace devtools {

using engine::DeveloperGui;
using enum Stage::AnimationsEnum;

namespace {

// The hero comes first. The table's rows for the same monster are adjacent.
std::vector<std::string> MonsterIds() {
  std::vector<std::string> ids = {Stage::heroId};
  for (const auto& row : app::App::Service<config::Tables>().monstersParameters) {
    // Comparing with the last id is enough to drop repeats, because they are adjacent: rows a, a,
    // b give the hero, a, b.
    if (ids.empty() || ids.back() != row.Id) ids.push_back(row.Id);
  }
  return ids;
}

// Returns, for example, "mineshaft/destructible/barrel".
std::string NameOf(const std::string& path) {
  // Cuts off 21 characters without looking at them, so a path must begin with this folder. A path
  // shorter than that makes substr throw.
  return path.substr(std::string_view("Prefabs/Levels/Items/").size());
}

}  // namespace

void StagePanel::Show() {
  Stage& stage = Stage::Of(app::App::Game());
  for (const config::Theme theme : config::dungeonThemes) {
    if (DeveloperGui::Button(std::string(engine::NameOf(theme)))) stage.Load(theme);
    DeveloperGui::SameLine();
  }
  DeveloperGui::Text("go there");
  if (!stage.IsOpen()) return;
  ShowMonsters(stage);
  ShowItems(stage);
}

void StagePanel::ShowMonsters(Stage& stage) {
  const std::vector<std::string> ids = MonsterIds();
  if (DeveloperGui::Choice("monsters", ids, monster, 5)) stage.SetMonster(ids[static_cast<size_t>(monster)]);
  if (!stage.Monster()) return;

  const std::vector<Stage::Attack> attacks = stage.Attacks();
  std::vector<std::string> names;
  for (const Stage::Attack& attack : attacks) names.push_back(attack->id);
  // Starts at -1 on each call, so the panel remembers no attack, unlike the monster.
  int chosen = -1;
  if (DeveloperGui::Choice("attacks", names, chosen, 6))
    stage.PlayMobAnimation(Attack, attacks[static_cast<size_t>(chosen)]);

  const bool isHero = monster == 0;
  for (const auto& [name, animation] : engine::Members<Stage::AnimationsEnum>()) {
    // Attack has no button here because it needs one particular attack, which the list above
    // supplies.
    const bool isShown = animation != Attack && !(isHero && animation == GotHit);  // heroes never stagger
    if (!isShown) continue;
    if (DeveloperGui::Button(std::string(name))) stage.PlayMobAnimation(animation);
    DeveloperGui::SameLine();
  }
  DeveloperGui::Toggle("loop", stage.loop);
}

void StagePanel::ShowItems(Stage& stage) {
  const std::vector<std::string> paths = stage.PlaceableItems();
  std::vector<std::string> names;
  std::ranges::transform(paths, std::back_inserter(names), NameOf);
  if (DeveloperGui::Choice("things", names, item, 3)) stage.LoadPlaceableItem(paths[static_cast<size_t>(item)]);
  if (item >= 0 && DeveloperGui::Button("break it")) stage.BreakItem();
}

}  // namespace devtools
