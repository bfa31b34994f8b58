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

int64_t PlayedProgress::PlayedExperience() const {
  int64_t experience = 0;
  for (const auto& hero : heroes) experience += hero->Experience;
  return experience - record.AwayExperience;
}

int64_t PlayedProgress::SinceLastInput() const {
  return PlayedExperience() - playedAtLastInput;
}

int64_t PlayedProgress::AwayExperienceToSave() const {
  return record.AwayExperience + SinceLastInput();
}

void PlayedProgress::AddAwayExperience(int64_t experience) {
  record.AwayExperience += experience;
}

void PlayedProgress::NoticeInput(bool wasAway) {
  if (wasAway) AddAwayExperience(SinceLastInput());
  playedAtLastInput = PlayedExperience();
}

// Actions

void PlayedProgress::CountActionsOf(Character& hero) {
  connections.push_back(hero.Equipment.EquipChangeAction.Connect([this] { CountAction(); }));
  connections.push_back(hero.OnSkillsChanged.Connect([this] { CountAction(); }));
}

void PlayedProgress::CountAction() {
  if (pauses == 0) ++record.Actions;
}

ActionPause::ActionPause(Player& account) : progress(account.Progress()) {
  ++progress.pauses;
}

ActionPause::~ActionPause() {
  --progress.pauses;
}

}  // namespace model
