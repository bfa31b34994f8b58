#include "services/SignIn.h"

#include "engine/core/Aside.h"

namespace services {

// A name signed by one server must not be sent to any other.
OwnSignIn::OwnSignIn(const engine::ServiceSettings& settings, const std::string& server) {
  const std::string signer = settings.Get("GameServer", "address"), proof = settings.Get("SignIn", "proof");
  const bool isAsked = !signer.empty() && (server == signer || server == signer + "/");
  if (isAsked && !proof.empty()) known = {settings.Get("SignIn", "name"), proof};
}

engine::Operation<SignedName> OwnSignIn::Login() {
  return engine::RunAside([known = known] { return known; });
}

}  // namespace services
