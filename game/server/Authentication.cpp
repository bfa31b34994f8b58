/*
 * Proves who is calling by verifying signatures, with no list of open sessions to keep.
 * LoadAccount opens an account with its secret, KeyFor packs the resulting session into a key, and
 * Authenticate unpacks that key on later requests. Authenticate loads the account again for each
 * request, so the session it returns has the stored state and not that of the login.
 */
#include "game/server/Authentication.h"

#include "engine/core/Text.h"
#include "game/server/RequestError.h"

namespace server {

std::string DeviceIdOf(const RequestContext& context, const online::DeviceInfo& device) {
  return context.signer.Sign("device " + device.uniqueId).substr(0, 16);
}

online::PlayerId PlayerIdWithSecret(const RequestContext& context, const std::string& account) {
  // The word in front of each signed text keeps the purposes apart: a signature made for "secret "
  // doesn't verify as one for "key ".
  return {account, context.signer.Sign("secret " + account)};
}

Account LoadAccount(const RequestContext& context, const online::PlayerId& player) {
  if (!context.signer.Verify(player.secret, "secret " + player.id)) throw RequestError{404, "unknown player"};
  const auto account = context.accounts.Load(player.id);
  if (!account) throw RequestError{404, fmt::format("player {} has no account", player.id)};
  return *account;
}

// A key has the form "account.device.mark.signature"; see DeviceSession. It never expires, so a session on another
// device doesn't end this one.
std::string KeyFor(const RequestContext& context, const DeviceSession& session) {
  const std::string identity = session.account.id + "." + session.device + "." + session.sentMark;
  return identity + "." + context.signer.Sign("key " + identity);
}

DeviceSession Authenticate(const RequestContext& context) {
  const std::string& key = context.request.key;
  // The signature follows the last dot, so it must not contain a dot itself. In "a.b.c.s", the
  // identity is "a.b.c" and the signature is "s".
  const size_t lastDot = key.rfind('.');
  if (lastDot == std::string::npos) throw RequestError{403, "the request has no key"};
  const std::string identity = key.substr(0, lastDot);
  const std::string signature = key.substr(lastDot + 1);
  if (!context.signer.Verify(signature, "key " + identity)) throw RequestError{403, "the key is from another server"};

  // These are views into `identity`, so they are copied into strings before it goes out of scope.
  std::vector<std::string_view> parts = engine::Split(identity, '.');
  parts.resize(3);  // keys of earlier versions have no mark
  const auto account = context.accounts.Load(std::string(parts[0]));
  if (!account) throw RequestError{403, "the account of this key is missing"};
  return {.account = *account, .device = std::string(parts[1]), .sentMark = std::string(parts[2])};
}

}  // namespace server
