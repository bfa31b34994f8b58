#include "game/server/Sessions.h"

#include "engine/data/Base64.h"
#include "game/online/Messages.h"
#include "game/server/Authentication.h"
#include "game/server/RequestError.h"
#include "game/server/Rewards.h"

namespace server {

namespace {

online::PlayerProfile ProfileOf(const RequestContext& context, const Account& account) {
  return {
      .name = account.id, .lastModified = account.lastModified, .linkedName = context.accounts.LinkedNameOf(account)};
}

// Takes the save of a device. Returns another save if the player must continue with that instead.
std::optional<std::string> TakeSave(const RequestContext& context, DeviceSession& session,
                                    const std::string& deviceSave) {
  const auto otherSave = context.saves.Resolve(session.account, session.device, deviceSave, context.now);
  MarkReceivedRewards(context, session.account);
  return otherSave;
}

// Returns the profile, with a save if the player must continue with another one than that of the device.
template <class Request>
online::PlayerProfile OpenSession(const RequestContext& context, DeviceSession& session, const Request& request) {
  Account& account = session.account;
  Device& device = account.devices.GetOrCreate(session.device);
  device.version = request.clientInfo.clientVersion;
  device.language = request.deviceInfo.language;

  std::optional<std::string> saveToSend;
  if (request.playerSave) {
    saveToSend = TakeSave(context, session, *request.playerSave);
  } else {
    saveToSend = context.saves.LoadCurrent(account);  // the device may have had a save that it can't read any more
  }
  device.sentMark = saveToSend ? account.saves.front().progress.mark : "";
  context.accounts.Save(account);

  online::PlayerProfile profile = ProfileOf(context, account);
  profile.playerSave = saveToSend.value_or("");
  return profile;
}

// The data tables for this version of the game, unless the game already has them.
config::ClientConfig TablesFor(const RequestContext& context, const std::string& version, int64_t clientStamp) {
  const config::ClientConfig unchanged{.lastModified = clientStamp};
  const auto asText = [](std::string_view text) { return std::string(text); };
  const std::string tables = context.ReadConfigFile<std::string>("Config." + version, asText).value_or("");
  if (tables.empty()) return unchanged;

  // The game only checks whether the time stamp has changed. So it doesn't have to be a time: a part of the digest
  // changes whenever the tables do.
  constexpr size_t hexDigits = 13;  // 52 bits, so that the number is exact in JSON
  const int64_t stamp = std::stoll(engine::DigestOf(tables).substr(0, hexDigits), nullptr, 16);
  if (stamp == clientStamp) return unchanged;
  return {.lastModified = stamp, .bodyLz4Base64 = engine::ToBase64(tables)};
}

}  // namespace

std::string GetSetupInfo(const RequestContext& context) {
  return engine::ToWire(
      context.ReadConfigFile<online::ClientSetupInfoDto>("setup_info.json").value_or(online::ClientSetupInfoDto()));
}

// The id of the account depends only on the id of the request. So repeating a request doesn't create another account.
std::string Register(const RequestContext& context) {
  const auto request = context.ParseRequest<online::RegistrationRequest>();
  if (context.request.id.empty()) throw RequestError{400};
  const std::string id = context.signer.Sign("player " + context.request.id).substr(0, 12);
  DeviceSession session{.account = context.accounts.Load(id).value_or(Account{.id = id}),
                        .device = DeviceIdOf(context, request.deviceInfo)};
  const auto profile = OpenSession(context, session, request);
  return engine::ToWire(online::RegistrationResponse{
      .authToken = KeyFor(context, session), .playerId = PlayerIdFor(context, id), .playerProfile = profile});
}

std::string StartSession(const RequestContext& context) {
  const auto request = context.ParseRequest<online::SessionStartRequest>();
  DeviceSession session{.account = LoadAccount(context, request.playerId),
                        .device = DeviceIdOf(context, request.deviceInfo)};
  const auto profile = OpenSession(context, session, request);
  return engine::ToWire(online::SessionStartResponse{.authToken = KeyFor(context, session), .playerProfile = profile});
}

std::string Sync(const RequestContext& context) {
  const auto request = context.ParseRequest<online::SyncRequest>();
  auto [account, device] = Authenticate(context);
  online::SyncResponse response{ProfileOf(context, account)};
  const bool hasAccountChanged = request.profileLastModified != account.lastModified;
  if (hasAccountChanged)
    response.playerProfile.playerSave = context.saves.FindSaveFromOtherDevice(account, device).value_or("");
  response.config = TablesFor(context, account.devices.GetOrCreate(device).version, request.configLastModified);
  return engine::ToWire(response);
}

std::string EndSession(const RequestContext& context) {
  const auto request = context.ParseRequest<online::SessionEndRequest>();
  DeviceSession session = Authenticate(context);

  // A device that ends its session has also received the response to the start, with the save in it.
  Device& device = session.account.devices.GetOrCreate(session.device);
  if (!device.sentMark.empty()) {
    device.knownMark = device.sentMark;
    device.sentMark.clear();
  }

  if (request.playerSave) TakeSave(context, session, *request.playerSave);
  context.accounts.Save(session.account);
  return {};
}

// Linking names to accounts

std::string TextToSign(const std::string& name) {
  return "name " + name;
}

std::string LinkProfile(const RequestContext& context) {
  const auto request = context.ParseRequest<online::LinkProfileRequest>();
  DeviceSession session = Authenticate(context);
  Account& account = session.account;
  if (request.name.empty() || !context.signer.Verify(request.proof, TextToSign(request.name))) throw RequestError{401};

  // If the name already belongs to another account, the response offers that one instead. But an account without heroes
  // loses the name, because nobody would choose it.
  auto owner = context.accounts.FindByLinkedName(request.name);
  const bool belongsToOther = owner && owner->id != account.id;
  const auto otherSave = belongsToOther ? context.saves.LoadCurrent(*owner) : std::nullopt;
  if (otherSave) {
    online::LinkProfileResponse response{owner->id, PlayerIdFor(context, owner->id), ProfileOf(context, *owner)};
    response.playerProfile.playerSave = *otherSave;
    return engine::ToWire(response);
  }

  if (request.playerSave) TakeSave(context, session, *request.playerSave);
  context.accounts.Link(account, request.name);
  return engine::ToWire(
      online::LinkProfileResponse{account.id, PlayerIdFor(context, account.id), ProfileOf(context, account)});
}

std::string UnlinkProfile(const RequestContext& context) {
  const Account account = Authenticate(context).account;
  context.accounts.Unlink(account);
  return engine::ToWire(online::UnlinkProfileResponse{ProfileOf(context, account)});
}

}  // namespace server
