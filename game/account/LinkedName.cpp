/*
 * Links a name to the player's account and keeps the local copy of the profile in step with the
 * server. Link and Unlink send a request, and its callback stores the returned profile and raises
 * onChanged. If Link's answer belongs to another account, nothing is stored, and SwitchAccount can
 * take that account over.
 */
#include "game/account/LinkedName.h"

#include "game/account/StoredProfile.h"
#include "game/foundation/Preference.h"
#include "game/model/account/SavedGame.h"

namespace account {

std::string LinkedName::Get() {
  return StoredProfile().linkedName.value_or("");
}

void LinkedName::Store(const online::PlayerProfile& profile) {
  StoreProfile(profile);
  onChanged.Raise();
}

engine::Operation<online::LinkProfileResponse> LinkedName::Link(const services::SignedName& name) {
  const auto answered = [self = engine::Ref<LinkedName>(*this)](const online::LinkProfileResponse& answer) {
    // The answer may arrive after this object is gone, so self is checked first.
    if (self && !self->BelongsToOther(answer)) self->Store(answer.playerProfile);
  };
  const online::LinkProfileRequest request{name.name, name.proof, savedGame.GetSaveForServer()};
  return client.Send<online::LinkProfileResponse>("linkProfile", request, answered);
}

engine::Operation<online::UnlinkProfileResponse> LinkedName::Unlink() {
  const auto answered = [self = engine::Ref<LinkedName>(*this)](const online::UnlinkProfileResponse& answer) {
    if (self) self->Store(answer.playerProfile);
  };
  return client.Send<online::UnlinkProfileResponse>("unlinkProfile", online::UnlinkProfileRequest{}, answered);
}

bool LinkedName::BelongsToOther(const online::LinkProfileResponse& answer) const {
  const online::PlayerId own = StoredPlayerId(*client.server).value_or(online::PlayerId());
  return answer.playerId.id != own.id;
}

void LinkedName::SwitchAccount(const online::LinkProfileResponse& answer) {
  // This comes first because it can throw, and then the stored profile and player id must still be
  // the old ones.
  savedGame.SwitchAccount(answer.playerProfile.playerSave);
  StoreProfile(answer.playerProfile);
  StorePlayerId(*client.server, answer.playerId);
  foundation::SavePreferences();  // writes all of this at once, so that a crash can't mix the two accounts
}

}  // namespace account
