#pragma once
#include <string>

#include "game/online/Messages.h"
#include "game/server/RequestContext.h"

// How the server recognises players. It gives them texts that it has signed, and only has to verify the signature when
// they send them back:
// - The player id has a secret that opens the account in the next sessions.
// - The key accompanies all other requests of a session.
namespace server {

// A player on one of their devices.
struct DeviceSession {
  Account account;
  std::string device;
  std::string sentMark;  // of the save that the device has received together with its key; empty if there was none
};

std::string DeviceIdOf(const RequestContext& context, const online::DeviceInfo& device);

online::PlayerId PlayerIdWithSecret(const RequestContext& context, const std::string& account);
Account LoadAccount(const RequestContext& context, const online::PlayerId& player);  // throws a RequestError

std::string KeyFor(const RequestContext& context, const DeviceSession& session);
DeviceSession Authenticate(const RequestContext& context);  // by the key of the request; throws a RequestError

}  // namespace server
