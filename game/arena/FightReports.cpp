/*
 * Works directly on the list of reports in the save and has no list of its own, so sending simply
 * goes on after a restart. Begin appends to the list, End changes its last entry, and Confirm
 * removes entries by id. ApplyTo lays the remaining ones over the opponents that the server has
 * sent.
 */
#include "game/arena/FightReports.h"

#include <algorithm>

#include "engine/data/UniqueId.h"
#include "game/account/Rewards.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/online/NetworkClient.h"

namespace arena {

using model::save::ArenaReport;
using online::ArenaFightResultEnum;
using online::CharacterType;

FightReports::FightReports(online::NetworkClient& client, model::SavedGame& savedGame)
    : client(client), savedGame(savedGame) {}

// This is the list in the save itself, so whoever changes it must also mark the save as changed.
std::vector<ArenaReport>& FightReports::Unconfirmed() const {
  return savedGame.Account().Record().arenaReports;
}

// Other servers don't know the opponent. And reports of the other hero wait until the player selects them again,
// because the selected hero gets the gold of a victory.
bool FightReports::IsFromHere(const ArenaReport& report) const {
  const CharacterType selectedHero = account::TypeOf(savedGame.Hero());
  return report.server == client.server->Address() && report.hero == static_cast<int>(selectedHero);
}

void FightReports::Begin(const std::string& opponentId) {
  Unconfirmed().push_back({.id = engine::UniqueId(),
                           .hero = static_cast<int>(account::TypeOf(savedGame.Hero())),
                           .opponent = opponentId,
                           .result = static_cast<int>(online::heroLost),
                           .server = client.server->Address()});
  savedGame.Context().MarkChanged();
}

void FightReports::End(ArenaFightResultEnum result) {
  // Needs a preceding Begin. Confirmations of older reports may shrink the list during the fight,
  // but this one stays last as long as it isn't sent before its end.
  Unconfirmed().back().result = static_cast<int>(result);
  savedGame.Context().MarkChanged();
}

void FightReports::Send() {
  for (const ArenaReport& report : Unconfirmed())
    if (IsFromHere(report)) Send(report);
}

void FightReports::Send(const ArenaReport& report) {
  // The callback keeps a copy of the id instead of the report, because the list may have changed
  // by the time of the response.
  client.Send<online::FinishFightResponse>(
      "pvp/finish_fight",
      online::FinishFightRequest{.botId = report.opponent,
                                 .characterType = static_cast<CharacterType>(report.hero),
                                 .fightResult = static_cast<ArenaFightResultEnum>(report.result)},
      [self = engine::Ref<FightReports>(this), id = report.id](const online::FinishFightResponse& response) {
        if (self) self->Confirm(id, response);
      },
      report.id);
}

void FightReports::Confirm(const std::string& id, const online::FinishFightResponse& response) {
  // A report may have been sent several times before there is a response. Then there are several responses.
  const bool isFirstResponse = std::erase_if(Unconfirmed(), [&](const ArenaReport& each) { return each.id == id; }) > 0;
  // Later responses find nothing to remove and stop here, so a victory isn't rewarded twice.
  if (!isFirstResponse) return;
  savedGame.Context().MarkChanged();
  onConfirmed.Raise(response);
}

void FightReports::ApplyTo(std::vector<online::ArenaBotDto>& opponents) const {
  // Goes from old to new, so the latest result counts: a defeat followed by a victory over the
  // same opponent shows a victory. Opponents who are no longer in the list are skipped.
  for (const ArenaReport& report : Unconfirmed()) {
    const auto opponent = std::ranges::find(opponents, report.opponent, &online::ArenaBotDto::Id);
    if (IsFromHere(report) && opponent != opponents.end())
      opponent->Result = static_cast<ArenaFightResultEnum>(report.result);
  }
}

}  // namespace arena
