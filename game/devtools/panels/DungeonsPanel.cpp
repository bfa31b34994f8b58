/*
 * Starts a dungeon from the table or one put together in the panel, and edits the progress of
 * three game modes. Both ways of starting end in Load, which stores an optional custom location
 * and then sends the event. The custom dungeon is kept as a template between frames, and
 * LoadCustomDungeon completes a copy of it with data from the regular dungeon of the same level.
 */
#include "game/devtools/panels/DungeonsPanel.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/ui/DeveloperGui.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/config/DungeonThemes.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/ui/common/Tables.h"

namespace devtools {

using app::App;
using config::Location;
using config::MonsterClass;
using engine::DeveloperGui;
using ui::Tables;

namespace {

// The location must be stored before the event is sent. Null removes a custom one that was set
// earlier, so the hero's current dungeon has to be chosen first.
void Load(std::shared_ptr<const Location> custom) {
  App::Game().nextLocation = std::move(custom);
  App::FSM().Event(app::Event::LoadLocation);
}

// Returns the first match in table order as a pointer into the table, or null if no dungeon has
// that level.
const Location* FindOfLevel(int level) {
  for (const auto& [index, dungeon] : Tables().dungeons)
    if (dungeon.level == level) return &dungeon;
  return nullptr;
}

// `count` is the number of bosses or floors.
template <class Set>
void ShowProgress(const char* mode, size_t count, int value, Set set) {
  // With 12 bosses the label for the maze reads "Maze (0 - 11)".
  const std::string label = fmt::format("{} (0 - {})", mode, count - 1);
  if (DeveloperGui::Field(label.c_str(), value)) set(value);
}

// "Goblin, Trolls, Spider"
std::string MonstersOf(const Location& dungeon) {
  std::vector<std::string_view> names;
  for (const config::MonsterSignature& monster : dungeon.monsterSignatures) {
    const std::string_view name = engine::NameOf(monster.monsterClass);
    // Several signatures can share a class, so each name is kept once, in the order of its first
    // appearance.
    if (std::ranges::count(names, name) == 0) names.push_back(name);
  }
  return fmt::format("{}", fmt::join(names, ", "));
}

void ShowDungeons() {
  for (const auto& [index, dungeon] : Tables().dungeons) {
    const DeveloperGui::IdScope scope(&dungeon);
    if (DeveloperGui::Button("Load")) {
      App::SavedGame().Hero().SetCurrentDungeon(dungeon.index);
      Load(nullptr);
    }
    DeveloperGui::SameLine();
    DeveloperGui::Text(fmt::format("{:<16} lvl{:<4} {:<12} {:<22} boss: {}", dungeon.id, dungeon.level,
                                   engine::NameOf(dungeon.theme), MonstersOf(dungeon), dungeon.boss));
  }
}

}  // namespace

DungeonsPanel::DungeonsPanel() : DeveloperPanel("Dungeons", engine::Key::F6) {
  customDungeon.id = customDungeon.localeID = "custom_dungeon";
  customDungeon.level = 1;
  customDungeon.bossSouls = 500;
  for (const auto& [name, kind] : engine::Members<config::InteractiveType>()) customDungeon.interactives[kind] = 0.03f;
}

void DungeonsPanel::Show() {
  ShowCustomDungeon();
  DeveloperGui::Text("Last unlocked boss and highest cleared floor, counted from 0");
  auto& services = App::Game().services;
  auto& maze = services.Get<model::Maze>();
  auto& portals = services.Get<model::InvasionPortals>();
  auto& tower = services.Get<model::Tower>();
  ShowProgress("Maze", maze.Bosses().size(), maze.LastUnlockedBossIndex(),
               [&](int value) { maze.SetLastUnlockedBossIndex(value); });
  ShowProgress("Portal", portals.Bosses().size(), portals.LastUnlockedBossIndex(),
               [&](int value) { portals.SetLastUnlockedBossIndex(value); });
  // The tower stores the next floor, but the field shows the last cleared one. A next floor of 5
  // is shown as 4, entering 7 goes to floor 8, and -1 means that none is cleared.
  ShowProgress("Tower", Tables().towerFloors.Count(), tower.NextFloorIndex() - 1,
               [&](int value) { tower.GoToFloor(value + 1); });
  if (DeveloperGui::Section("Dungeons")) ShowDungeons();
}

void DungeonsPanel::ShowCustomDungeon() {
  // An emptied boss field gets this default again in the next frame.
  if (customDungeon.boss.empty()) customDungeon.boss = Tables().dungeons.At(0).boss;
  DeveloperGui::Text("Custom dungeon");
  DeveloperGui::Field("level", customDungeon.level);
  DeveloperGui::Field("boss", customDungeon.boss);
  for (const config::Theme theme : config::dungeonThemes) {
    if (DeveloperGui::Button(std::string(engine::NameOf(theme)), customDungeon.theme == theme))
      customDungeon.theme = theme;
    DeveloperGui::SameLine();
  }
  DeveloperGui::Text("class");
  for (const auto& [name, kind] : engine::Members<MonsterClass>()) {
    const bool isPressed = DeveloperGui::Button(std::string(name), monsters.contains(kind));
    // Toggles the class: erase returns 0 if it wasn't in the set, and only then is it inserted.
    if (isPressed && monsters.erase(kind) == 0) monsters.insert(kind);
    // Also after the last button, so the label that follows ends up in the same row.
    DeveloperGui::SameLine();
  }
  DeveloperGui::Text("monsters");
  if (!DeveloperGui::Button("Load")) return;
  LoadCustomDungeon();
  Close();
}

void DungeonsPanel::LoadCustomDungeon() const {
  using enum config::MonsterType;
  // The loaded dungeon is a copy, so editing the panel later doesn't change it.
  auto dungeon = std::make_shared<Location>(customDungeon);
  const Location* regular = FindOfLevel(dungeon->level);
  // Thrown before Load, so nothing has been started and the panel is still open.
  if (!regular) throw std::runtime_error(fmt::format("There is no regular dungeon of level {}", dungeon->level));
  dungeon->scrollsAmount = regular->scrollsAmount;
  dungeon->bossChests = regular->bossChests;
  dungeon->monsterSignatures = regular->monsterSignatures;
  // Chosen classes replace the regular monsters completely, with four types each: two classes give
  // 8 signatures. With none chosen, the regular ones stay.
  if (!monsters.empty()) dungeon->monsterSignatures.clear();
  for (const MonsterClass kind : monsters)
    for (const auto type : {Heavy, Melee, Range, Zerg})
      dungeon->monsterSignatures.push_back({kind, type, dungeon->level});
  Load(std::move(dungeon));
}

}  // namespace devtools
