/*
 * Divides the heroes' experience into played, away and undecided parts, and counts the player's
 * actions. The undecided part is derived as the remainder, so adding it to one of the others
 * settles it. Actions arrive through events and are dropped while an ActionPause exists.
 */
#include "game/model/account/PlayedProgress.h"

#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/online/Analytics.h"

namespace model {

PlayedProgress::PlayedProgress(save::PlayerSave& record, const Heroes& heroes, const online::Analytics& analytics)
    : record(record), heroes(heroes) {
  // Everything that the player gains or spends is reported to analytics, so it can be counted there.
  const auto onResource = [this](std::string_view, int, const online::Reason& reason, const online::Details&) {
    const bool isAutomatic = reason.Name == "daily_gain";  // tokens arrive every day, even if nobody plays
    if (!isAutomatic) CountAction();
  };
  connections.push_back(analytics.OnResource.Connect(onResource));
}

// Experience

int64_t PlayedProgress::UndecidedExperience() const {
  // With 500 in total, 300 played and 150 away, 50 is undecided. NoticeInput(true) then raises
  // away to 200 and leaves nothing undecided.
  int64_t all = 0;
  for (const auto& hero : heroes) all += hero->Experience;
  return all - playedExperience - record.AwayExperience;
}

void PlayedProgress::NoticeInput(bool wasAway) {
  const int64_t undecided = UndecidedExperience();
  if (wasAway)
    record.AwayExperience += undecided;
  else
    playedExperience += undecided;
}

void PlayedProgress::AddAwayExperience(int64_t experience) {
  record.AwayExperience += experience;
}

// Changes nothing, so after a save the next input can still turn the undecided part into played
// experience.
int64_t PlayedProgress::AwayExperienceToSave() const {
  return record.AwayExperience + UndecidedExperience();
}

// Actions

void PlayedProgress::CountActionsOf(Character& hero) {
  connections.push_back(hero.Equipment.EquipChangeAction.Connect([this] { CountAction(); }));
  connections.push_back(hero.OnSkillsChanged.Connect([this] { CountAction(); }));
}

void PlayedProgress::CountAction() {
  // A counter instead of a flag lets pauses overlap: when one of two ends, actions stay uncounted.
  if (pauses == 0) ++record.Actions;
}

ActionPause::ActionPause(Player& account) : progress(account.Progress()) {
  ++progress.pauses;
}

ActionPause::~ActionPause() {
  --progress.pauses;
}

}  // namespace model
