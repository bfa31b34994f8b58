#include "game/server/Sessions.h"

#include "engine/data/Base64.h"
#include "game/online/Messages.h"
#include "game/server/ArenaFiles.h"
#include "game/server/Authentication.h"
#include "game/server/OfferedTables.h"
#include "game/server/RequestError.h"
#include "game/server/Rewards.h"
#include "game/server/SaveFiles.h"
#include "game/server/Saves.h"

namespace server {

namespace {

// Without a save. Callers only add one if the game must continue with it.
online::PlayerProfile ProfileOf(const RequestContext& context, const Account& account) {
  return {.name = account.id,  // the message has room for a name, but players only have an id
          .lastModified = account.lastModified,
          .replacesSave = true,
          .linkedName = context.accounts.LinkedNameOf(account),
          .time = context.now.UnixMilliseconds()};
}

// Takes the save of a device. Returns another save if the player must continue with that instead.
std::optional<std::string> TakeSave(const RequestContext& context, DeviceSession& session,
                                    const std::string& deviceSave) {
  const auto otherSave = ReceiveSave(context.files, session.account, session.device, deviceSave, context.now);
  MarkReceivedRewards(context, session);
  return otherSave;
}

// Handles what is the same in a registration and in the start of a session.
template <class Request>
online::PlayerProfile OpenSession(const RequestContext& context, DeviceSession& session, const Request& request) {
  if (!IsVersion(request.clientInfo.clientVersion)) throw RequestError{400, "not a version of the game"};
  Account& account = session.account;
  Device& device = account.devices.GetOrCreate(session.device);
  device.version = request.clientInfo.clientVersion;
  device.saveVersion = request.clientInfo.saveVersion;
  device.language = request.deviceInfo.language;

  // A device without a save gets the one that the server has. This also restores a save that the device has lost.
  const std::optional<std::string> saveToSend =
      request.playerSave ? TakeSave(context, session, *request.playerSave) : LoadCurrentSave(context.files, account);
  if (const auto& save = saveToSend ? saveToSend : request.playerSave) TakeArenasFrom(*save, context.files, session);
  // The response may get lost. EndSession finds out that the device has received it.
  device.sentMark = session.sentMark = saveToSend ? account.saves.front().progress.mark : "";
  context.accounts.Save(account);

  online::PlayerProfile profile = ProfileOf(context, account);
  profile.playerSave = saveToSend.value_or("");
  return profile;
}

// The data tables for this version of the game, unless the game already has them.
config::ClientConfig TablesFor(const RequestContext& context, const std::string& version, int64_t clientStamp) {
  const config::ClientConfig unchanged{.lastModified = clientStamp};
  const std::string tables = OfferedTables::ReadFile(context, version);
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

// The game repeats a request under the same id if it gets no response. The id of the account is derived from that, so
// that a repeated request doesn't create another account.
std::string Register(const RequestContext& context) {
  const auto request = context.ParseRequest<online::RegistrationRequest>();
  if (context.request.id.empty()) throw RequestError{400, "the request has no id"};
  const std::string id = context.signer.Sign("player " + context.request.id).substr(0, 12);
  DeviceSession session{.account = context.accounts.Load(id).value_or(Account{.id = id}),
                        .device = DeviceIdOf(context, request.deviceInfo)};
  const auto profile = OpenSession(context, session, request);
  return engine::ToWire(online::RegistrationResponse{
      .authToken = KeyFor(context, session), .playerId = PlayerIdWithSecret(context, id), .playerProfile = profile});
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
  DeviceSession session = Authenticate(context);
  Account& account = session.account;
  online::SyncResponse response{ProfileOf(context, account)};

  // The account gets another time stamp whenever its current save is replaced. If the game doesn't know the time stamp,
  // the player may have played on another device.
  Device& record = account.devices.GetOrCreate(session.device);
  const bool wasSaveReplaced = request.profileLastModified != account.lastModified;
  const bool isSaveOnDevice = !account.saves.empty() && account.saves.front().progress.mark == record.baseMark;
  if (wasSaveReplaced && !isSaveOnDevice)
    response.playerProfile.playerSave = LoadCurrentSave(context.files, account).value_or("");

  const bool hasOtherLanguage = !request.language.empty() && request.language != record.language;
  if (hasOtherLanguage) {
    record.language = request.language;
    context.accounts.Save(account);
  }

  response.config = TablesFor(context, record.version, request.configLastModified);
  return engine::ToWire(response);
}

std::string EndSession(const RequestContext& context) {
  const auto request = context.ParseRequest<online::SessionEndRequest>();
  DeviceSession session = Authenticate(context);

  // The key was in the same response as the save that the server sent. So a device with this key also has that save.
  Device& device = session.account.devices.GetOrCreate(session.device);
  const bool hasSentSave = !device.sentMark.empty() && device.sentMark == session.sentMark;
  if (hasSentSave) device.baseMark = std::exchange(device.sentMark, "");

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
  if (request.name.empty() || !context.signer.Verify(request.proof, TextToSign(request.name)))
    throw RequestError{401, "the name isn't signed"};

  // If the name already opens another account, the response offers that account to the player, with its save. But an
  // account that has no save has no heroes either. Nobody would choose it, so it loses the name.
  auto owner = context.accounts.FindByLinkedName(request.name);
  const bool belongsToOther = owner && owner->id != account.id;
  const auto otherSave = belongsToOther ? LoadCurrentSave(context.files, *owner) : std::nullopt;
  if (otherSave) {
    online::LinkProfileResponse response{owner->id, PlayerIdWithSecret(context, owner->id), ProfileOf(context, *owner)};
    response.playerProfile.playerSave = *otherSave;
    return engine::ToWire(response);
  }

  if (request.playerSave) TakeSave(context, session, *request.playerSave);
  context.accounts.Link(account, request.name);  // also saves the account
  return engine::ToWire(
      online::LinkProfileResponse{account.id, PlayerIdWithSecret(context, account.id), ProfileOf(context, account)});
}

std::string UnlinkProfile(const RequestContext& context) {
  const Account account = Authenticate(context).account;
  context.accounts.Unlink(account);
  return engine::ToWire(online::UnlinkProfileResponse{ProfileOf(context, account)});
}

}  // namespace server
