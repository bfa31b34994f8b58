#include "game/ui/screens/results/VictoryInterface.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/model/items/BetterGear.h"
#include "game/model/modes/Tower.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/things/CellView.h"
#include "game/ui/things/Hero.h"

namespace ui {

using app::App;
using config::Mode;
using engine::Translate;
using Kinds = model::LootInfo::Kinds;

namespace {

constexpr float counting = 0.6f;  // seconds, as all below
constexpr float firstItem = 0.35f, betweenItems = 0.09f, arriving = 0.18f;

// A thing comes a little too large, then finds its size.
float SizeAfter(float seconds) {
  constexpr float start = 0.6f, most = 1.08f, turn = 0.7f;
  const float share = std::min(seconds / arriving, 1.0f);
  if (share <= 0) return 0;
  return share < turn ? engine::Lerp(start, most, share / turn) : engine::Lerp(most, 1, (share - turn) / (1 - turn));
}

int GoldIn(const model::Loot& loot) {
  int gold = 0;
  for (const model::LootInfo& entry : loot) gold += entry.Kind == Kinds::Soft ? entry.Amount : 0;
  return gold;
}

// What lies in the cells; gold has its own place.
model::LootView ThingsIn(model::Loot loot) {
  std::erase_if(loot, [](const model::LootInfo& entry) { return entry.Kind == Kinds::Soft; });
  return ViewOf(loot);
}

// What the buttons say. One without a text is missing, and the other takes all of their row.
struct WaysOn {
  std::string mapIcon, map, next;
};

WaysOn WaysAfter(Mode mode) {
  switch (mode) {
    case Mode::Maze:
      return {.mapIcon = "maze", .map = "uilabel_victoryview_button_backtomaze", .next = ""};
    case Mode::Arena:
      return {.mapIcon = "arena", .map = "uilabel_victoryview_button_backtoarena", .next = ""};
    case Mode::Tower:
      return {.mapIcon = "tower", .map = "location_tower", .next = "uilabel_towerview_button_start"};
    default:
      return {.mapIcon = "hall", .map = "uilabel_victoryview_button_map", .next = "uilabel_victoryview_button_next"};
  }
}

}  // namespace

void VictoryInterface::Describe(engine::Description<VictoryInterface>& d) {
  FIELDS(line, level, experience, progress, gold, count, item, map, mapIcon, mapText, next, nextText);
}

void VictoryInterface::Show(model::Spoils won) {
  Show(std::move(won), App::Game().Location()->Mode);
  wasSkipped = false;
}

void VictoryInterface::Show(model::Spoils won, Mode skipped) {
  spoils = std::move(won);
  mode = skipped;
  wasSkipped = true;
  shownFor = 0;
}

void VictoryInterface::Refresh() {
  line->SetText(WhatHappened());
  level->SetText(std::to_string(Hero().Level()));
  progress->SetAmount(LevelProgress());
  ShowGains();
  RefreshLoot();
  RefreshButtons();
}

std::string VictoryInterface::WhatHappened() const {
  const bool isTower = mode == Mode::Tower;
  if (mode == Mode::Arena) return Told("arena_victory");
  if (!wasSkipped)
    return Told(isTower ? "uilabel_victoryview_towerclearedformat" : "uilabel_victoryview_bossslainformat");
  if (isTower) return Translate("uilabel_victoryview_towerblitzresultwindowmessage");
  return Translate("uilabel_victoryview_bossslainformat", Translate("monster_" + spoils.Skipped),
                   Translate("location_maze"));
}

void VictoryInterface::RefreshLoot() {
  const model::LootView things = ThingsIn(spoils.Treasure);
  const model::BetterGear better(Hero().Inventory, Hero().Equipment);
  count->SetText(Translate("uilabel_victoryview_items", things.size()));
  ShowEach(item, things, [&](CellView& cell, const auto& thing) { cell.Show(thing.get(), better.Has(thing.get())); });
}

void VictoryInterface::RefreshButtons() {
  const WaysOn ways = wasSkipped ? WaysOn{.next = "ok"} : WaysAfter(mode);
  const bool isTopOfTower = !wasSkipped && mode == Mode::Tower && !app::Session<model::Tower>().NextFloor();
  next->Owner().SetActive(!ways.next.empty());
  next->Owner().Need<engine::Button>().SetInteractable(!isTopOfTower);
  nextText->SetText(Translate(ways.next));
  map->Owner().SetActive(!ways.map.empty());
  map->SetFlexible({ways.next.empty() ? 1.0f : 0.0f, 0});
  map->Owner().Need<engine::Button>().SetInteractable(
      !App::Service<app::Gates>().IsOpen(app::Gate::IsFirstBossTutorial));
  mapIcon->SetIcon(ways.mapIcon);
  mapText->SetText(Translate(ways.map));

  ShowWayBack(map->Owner(), ways.next.empty() || isTopOfTower);
}

void VictoryInterface::ShowGains() {
  const auto counted = [share = std::min(1.0f, shownFor / counting)](int all) {
    return presentation::NumberFormatter::Format(std::trunc(share * static_cast<float>(all)));
  };
  experience->Owner().SetActive(spoils.Experience > 0);
  experience->SetText(Translate("uilabel_victoryview_experience", counted(spoils.Experience)));
  gold->Owner().Parent()->SetActive(GoldIn(spoils.Treasure) > 0);
  gold->SetText("+" + counted(GoldIn(spoils.Treasure)));
}

void VictoryInterface::OnUpdate() {
  const auto& cells = item->Owner().Parent()->Children();
  if (shownFor > firstItem + betweenItems * static_cast<float>(cells.size()) + arriving) return;
  shownFor += engine::Time::RealDelta();
  ShowGains();
  float due = firstItem;
  for (const auto& cell : cells) {
    cell->SetScale(SizeAfter(shownFor - due));
    due += betweenItems;
  }
}

}  // namespace ui
