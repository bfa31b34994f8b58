#pragma once
#include <string>

#include "game/server/RequestContext.h"

// Requests for opening an account, and for keeping it up to date while the player plays.
//
// At the start of a session, the device sends its save. If the player has played on another device in the meantime, the
// response has the save from there, and the game continues with that. During the session, the game regularly asks for
// news (Sync). At the end, the device sends its save again.
namespace server {

// Each of these handles one kind of request, and returns the response as JSON.
std::string GetSetupInfo(const RequestContext& context);
std::string Register(const RequestContext& context);
std::string StartSession(const RequestContext& context);
std::string Sync(const RequestContext& context);
std::string EndSession(const RequestContext& context);

// Links the account to a name, with which the player can open it on other devices.
std::string LinkProfile(const RequestContext& context);
std::string UnlinkProfile(const RequestContext& context);

// To link a name, the player needs a signature of this text. It proves that they may use the name.
std::string TextToSign(const std::string& name);

}  // namespace server
