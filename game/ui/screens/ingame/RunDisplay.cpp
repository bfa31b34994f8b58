/*
 * Binds the labels, bars and buttons of the dungeon screen at the start, then copies the state of
 * the run into them each frame while there is a player. OnStart finds the parts by their paths and
 * connects the button presses, mostly to the views, which decide what a press does. OnLateUpdate
 * only reads: life comes from the player's creature, level and purse from the account, and skills,
 * potion, portal, boss and kills from the views. Number keeps a label from being written again
 * while its number stays the same.
 */
#include "game/ui/screens/ingame/RunDisplay.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/data/Localisation.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Hotkey.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/config/Locations.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/Texts.h"
#include "game/model/account/Data.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/NumberFormatter.h"
#include "game/ui/screens/ingame/IngameInterface.h"

namespace ui {

using engine::Translate;

namespace {

// Indexed by slot in FindSkills, so there must be at least as many keys as
// ActiveSkillsPanel::slots.
constexpr engine::Key skillKeys[] = {engine::Key::Digit1, engine::Key::Digit2, engine::Key::Digit3};
constexpr float dimmed = 0.45f;  // a picture while its skill cools down

// The character as the account holds it. The life that changes in a fight is read from
// Player()->Parameters() instead.
const model::Character& Hero() {
  return app::App::Data().Player().GetSelectedCharacter();
}

std::string Short(int number) {
  return NumberFormatter::Format(static_cast<float>(number));
}

// Finds a part of the template or throws with both paths in the message, so a renamed object shows
// up in OnStart and not as an empty reference in some later frame. Asking for an Object gives the
// found object itself; any other type is taken from it as a component.
template <class T>
engine::Ref<T> Part(const engine::Object& above, std::string_view path) {
  engine::Object* found = above.Find(path);
  if (!found) throw std::runtime_error(fmt::format("{} has no {}", above.Path(), path));
  if constexpr (std::is_same_v<T, engine::Object>)
    return found;
  else
    return found->Need<T>();
}

}  // namespace

void RunDisplay::Number::Find(const engine::Object& above, std::string_view path) {
  label = Part<engine::Label>(above, path);
}

// Calls write only if the number differs from the last one. The value starts at INT_MIN, so a
// first 0 is still written. Whatever write does besides making the text is skipped along with it,
// which ShowKills relies on. The template is defined here, so only this file can use it.
template <class Write>
void RunDisplay::Number::Show(int newValue, Write write) {
  if (newValue == value) return;
  value = newValue;
  label->SetText(write(newValue));
}

// What there is to show

void RunDisplay::OnStart() {
  views = Owner().Need<IngameInterface>();
  FindHero();
  FindSkills();
  const engine::Object& corner = *Part<engine::Object>(Owner(), "MenuCanvas/Header/HeaderContent");
  Part<engine::Object>(corner, "InventoryButtonView")->SetActive(false);  // there is no bag to look into yet
  Listen(Part<engine::Button>(corner, "LeaveButtonHolder/ShowSettings")->OnClick,
         [] { app::App::Game().Gui()->ShowExitScreen(); });
  const engine::Object& spree = *Part<engine::Object>(Owner(), "KillingSpreeCanvas/KillingSpreeView");
  kills.Find(spree, "SecondLine");
  praise = Part<engine::Label>(spree, "FirstLine");

  scrolls = Part<engine::Object>(Owner(), "MenuCanvas/Scrolls");
  scrollsBar = Part<engine::Bar>(*scrolls, "Slider");
  portalButton = Part<engine::Object>(Owner(), "MenuCanvas/PortalButton");
  Part<engine::Label>(*portalButton, "Text")->SetText(Translate("uilabel_ingame_portal"));
  Listen(portalButton->Need<engine::Button>().OnClick,
         [this] { views->View<PortalCurrencyView>().OnPortalButtonClick(); });
  bossHealth = Part<engine::Object>(Owner(), "BossConditionCanvas/BossHealthbar");
  bossBar = Part<engine::Bar>(*bossHealth, "HealthBg/Bar");

  // The names of the place and its boss are written once here; the methods that run each frame do
  // not touch them.
  const config::DungeonLocation& location = *app::App::Game().Location();
  const std::string place = Translate(location.LocaleID);
  Part<engine::Label>(*scrolls, "Dungeon")->SetText(fmt::format("{} {}", place, location.LevelToDisplay()));
  Part<engine::Label>(*bossHealth, "BossName")->SetText(Translate("monster_" + location.Boss));
}

void RunDisplay::FindHero() {
  const engine::Object& header = *Part<engine::Object>(Owner(), "HeaderCanvas/Header/HeaderContent");
  const bool isDwarf = Hero().Class == config::PlayerClass::Dwarf;
  Part<engine::Icon>(header, "Player/PlayerIcon/Image")->SetIcon(isDwarf ? "hero-dwarf" : "hero-drow");
  Part<engine::Label>(header, "Player/PlayerName/Name")->SetText(Hero().Name);
  headerExperienceBar = Part<engine::Bar>(header, "Player/PlayerName/ExperienceBar/Progress/Progress");
  level.Find(header, "Player/PlayerIcon/Level");
  gold.Find(header, "Soft/Text");
  crystals.Find(header, "Hard/Text");
  // The objects around the two coin labels, kept so that ShowBoss can hide them together.
  purse[0] = Part<engine::Object>(header, "Soft");
  purse[1] = Part<engine::Object>(header, "Hard");

  const engine::Object& footer = *Part<engine::Object>(Owner(), "FooterCanvas/Footer");
  lifeBar = Part<engine::Bar>(footer, "HealthBg/Bar");
  life.Find(footer, "HealthBg/Label");
  experienceBar = Part<engine::Bar>(footer, "ManaBg/Bar");
}

void RunDisplay::FindSkills() {
  const engine::Object& row = *Part<engine::Object>(Owner(), "SkillsCanvas/ActiveSkills");
  engine::Object& pattern = *Part<engine::Object>(row, "SkillRow");
  for (int slot = 0; slot < ActiveSkillsPanel::slots; ++slot) {
    // The pattern serves as the first button itself, and only the further slots get copies. Copies
    // are made after the pattern has received its own key, so each one needs its plate and hotkey
    // set again below.
    engine::Object& button = slot == 0 ? pattern : engine::Instantiate(pattern, pattern.Parent());
    // Puts the buttons at the front of their parent in the order of their keys, wherever the copy
    // was inserted.
    button.SetSiblingIndex(slot);
    Part<engine::Label>(button, "KeyPlate/Key")->SetText(std::to_string(slot + 1));
    skills[static_cast<size_t>(slot)].Find(button);
    button.Need<engine::Hotkey>().SetKey(skillKeys[slot]);
    // The slot is captured by value, because the loop variable is gone when the button is pressed.
    Listen(button.Need<engine::Button>().OnClick, [this, slot] { views->View<ActiveSkillsPanel>().Press(slot); });
  }
  engine::Object& potionButton = *Part<engine::Object>(row, "ItemRow");
  potion.Find(potionButton);
  Listen(potionButton.Need<engine::Button>().OnClick, [this] { views->View<ActiveItemView>().Press(); });
}

void RunDisplay::Slot::Find(engine::Object& object) {
  icon = Part<engine::Icon>(object, "Icon");
  cover = Part<engine::Cover>(object, "CooldownFader");
  tenths.Find(object, "Label");
}

// Each frame

void RunDisplay::OnLateUpdate() {
  // ShowHero follows the player pointer unchecked, so nothing is shown until there is a player.
  if (!app::App::Game().Player()) return;
  ShowHero();
  ShowSkills();
  ShowPortal();
  ShowBoss();
  ShowKills();
}

void RunDisplay::ShowHero() {
  const combat::Creature& hero = app::App::Game().Player()->Parameters();
  const float left = hero.CurrentLife(), full = hero.MaximumLife();
  // 45 of 60 life fill the bar to 0.75. A maximum of 0 gives an empty bar instead of a division by
  // zero.
  lifeBar->SetAmount(full > 0 ? left / full : 0);
  // Rounded up, so a hero with 0.3 life left reads 1 and not 0.
  life.Show(static_cast<int>(std::ceil(left)), [full](int value) {
    return fmt::format("{} / {}", Short(value), Short(static_cast<int>(std::ceil(full))));
  });

  // Worked out once for both bars, the one in the header and the one in the footer, so they agree.
  const float progress = app::App::Service<config::StuffStorage>().Characters.GetPlayerLevelProgress(
      static_cast<float>(Hero().Experience.Value()));
  experienceBar->SetAmount(progress);
  headerExperienceBar->SetAmount(progress);
  level.Show(Hero().Level(), Short);
  gold.Show(Hero().Soft, Short);
  crystals.Show(app::App::Data().Player().Hard, Short);
}

void RunDisplay::ShowSkills() {
  const ActiveSkillsPanel& panel = views->View<ActiveSkillsPanel>();
  for (int i = 0; i < ActiveSkillsPanel::slots; ++i) {
    const auto slot = static_cast<size_t>(i);
    const combat::ActiveSkillState* skill = panel.Skill(i);
    const std::string_view id = skill ? std::string_view(skill->Skill->Id) : std::string_view();
    // The icon is looked up only when another skill takes the slot, not each frame. An empty slot
    // has an empty id, so a skill that leaves its slot counts as a change too and clears the icon.
    if (id != shownSkills[slot]) {
      shownSkills[slot] = id;
      skills[slot].icon->SetIcon(
          skill ? app::App::Service<config::StuffStorage>().PlayerAttacks.GetSkillGroup(skill->Skill->Id).UIID : "");
    }
    // An empty slot has no times to read, so its cover and number are left alone.
    if (skill) skills[slot].Show(skill->TimeLeftToReload(), skill->ResultCooldown(), panel.CanPress(i));
  }
  const ActiveItemView& item = views->View<ActiveItemView>();
  potion.Show(item.TimeLeft(), ActiveItemView::cooldown, item.CanPress());
}

void RunDisplay::Slot::Show(float timeLeft, float cooldown, bool isReady) {
  const bool isCooling = timeLeft > 0;
  // Follows isReady and not the time left, so whatever else makes CanPress refuse dims the picture
  // as well.
  icon->SetAlpha(isReady ? 1 : dimmed);
  // With 3 of 12 seconds left the cover takes a share of 0.25. The cap keeps it at 1 if more time
  // is left than the cooldown given.
  cover->SetShare(isCooling ? std::min(1.0f, timeLeft / cooldown) : 0);
  // Counts in whole tenths, cut off, so the label changes at most ten times a second: 3.27 seconds
  // become 32 and read as 3.2. Below a tenth the value is 0 and the text is empty.
  tenths.Show(isCooling ? static_cast<int>(timeLeft * 10) : 0,
              [](int value) { return value > 0 ? foundation::NumericString(value / 10.0, 1, 1, ',') : std::string(); });
}

void RunDisplay::ShowPortal() {
  const PortalCurrencyView& view = views->View<PortalCurrencyView>();
  scrolls->SetActive(view.IsTeleportationEnabled());
  scrollsBar->SetAmount(view.Progress());
  portalButton->SetActive(view.CanPress());
}

void RunDisplay::ShowBoss() {
  const BossConditionView& view = views->View<BossConditionView>();
  // The view may be active without a boss, so both are checked; the early return below then
  // protects the access to Boss().
  const bool isShown = view.IsActive() && view.Boss();
  bossHealth->SetActive(isShown);
  // The coins make way while the boss bar is shown and come back after it.
  for (auto& coins : purse) coins->SetActive(!isShown);
  if (!isShown) return;
  const combat::Creature& boss = view.Boss()->Parameters();
  bossBar->SetAmount(boss.CurrentLife() / boss.MaximumLife());
}

void RunDisplay::ShowKills() {
  // The praise is set inside the callback, so both lines change together and only when the count
  // does.
  kills.Show(views->View<KillingSpreeView>().Kills(), [this](int count) {
    const config::KillingSpreeMap* reached = nullptr;
    for (const config::KillingSpreeMap& step : app::App::Service<config::StuffStorage>().KillingSpree) {
      // The last match wins, so the steps must be sorted by rising Kills. With steps at 10, 25 and
      // 50, a count of 30 ends at 25; a count of 5 reaches none, and both lines stay empty.
      if (step.Kills <= count) reached = &step;
    }
    praise->SetText(reached ? Translate(reached->LocaleKey) : "");
    return reached ? Translate("uilabel_killingspreeview_monstersslainformat", count) : "";
  });
}

}  // namespace ui
